/*
 * Derives a kind and a title from three stores and hands them to the title bar's store, as long as
 * the workspace runs.
 */
import { useServersStore } from '@/core/servers/serversStore';
import { useSocialStore } from '@/core/social/socialStore';
import { type TitleBarView, useTitleBarStore } from '../titlebar/titleBarStore';
import { follow } from './follow';
import { useWorkspaceStore } from './workspaceStore';

function currentView(): TitleBarView {
  if (useWorkspaceStore.getState().homeShown) {
    const { conversations, activeConvoId } = useSocialStore.getState();
    // On a page of Home without an open conversation nobody is found, and the general title is
    // used.
    const person = conversations.find(({ id }) => id === activeConvoId)?.user;
    return { kind: 'home', title: person?.displayName ?? 'Direct Messages' };
  }
  const { servers, currentId } = useServersStore.getState();
  return { kind: 'server', title: servers.find(({ id }) => id === currentId)?.name ?? 'Velmora' };
}

/** Names the place on screen in the desktop title bar. */
export function startTitleBar(onWhatsNew: () => void): () => void {
  const titleBar = useTitleBarStore.getState();
  titleBar.set({ onWhatsNew });
  const stop = follow([useWorkspaceStore, useSocialStore, useServersStore], currentView, (view) =>
    titleBar.set({ view }),
  );
  // Following ends before the reset, or a later change could put a title back.
  return () => {
    stop();
    titleBar.reset();
  };
}
