/*
 * Picks from the current state of the stores one stream to float for a direct call or a voice
 * channel, along with a name, an avatar and the target that returnToCall checks later. It
 * subscribes to nothing, so a caller that must follow changes has to ask again. Both kinds of talk
 * share one rule of choice and differ in which streams they offer to it.
 */
import { useSettingsStore } from '@/core/settings/settingsStore';
import { useCallStore } from '../callStore';
import { useVoiceStore } from '../voiceStore';
import { type TalkSession, useCallFocusStore } from './callFocusStore';

/** The talk to go back to when the floating window closes. */
export type ReturnTarget =
  | { session: 'direct'; conversationId: string | null; userId: string }
  | { session: 'voice'; channelId: string; serverId: string | null };

/**
 * A null stream means that the talk goes on without a picture to show; a null source means that
 * there is no talk.
 */
export interface PipSource {
  stream: MediaStream | null;
  name: string;
  avatarUrl: string | null;
  target: ReturnTarget;
}

/** What picture-in-picture can show of a talk; null where none is going on. */
export function pipSourceFor(session: TalkSession): PipSource | null {
  const { hiddenVideoUsers } = useSettingsStore.getState();
  const focus = useCallFocusStore.getState().focus[session];
  // A focus on a stream that has ended or is hidden is not in the lists and is passed over.
  // Screens are no fallback: with one screen, no camera and no focus the result is null.
  const choose = (cameras: MediaStream[], screens: MediaStream[]) =>
    (focus && [...cameras, ...screens].includes(focus) && focus) || cameras[0] || null;

  if (session === 'direct') {
    const { status, other, conversationId, videoStreams, screenStreams, watchedScreenIds } =
      useCallStore.getState();
    if (status !== 'active' || !other) return null;
    const isHidden = hiddenVideoUsers.includes(other.id);
    const screens = Object.values(screenStreams).filter(({ id }) => watchedScreenIds.includes(id));
    return {
      stream: isHidden ? null : choose(Object.values(videoStreams), screens),
      name: other.displayName,
      avatarUrl: other.avatarUrl,
      target: { session, conversationId, userId: other.id },
    };
  }

  const { channelId, channelName, serverId, peers, videoStreams, screenStreams } = useVoiceStore.getState();
  if (!channelId) return null;
  const seen = (streams: Record<string, MediaStream>) =>
    Object.entries(streams).filter(([peerId]) => !hiddenVideoUsers.includes(peers[peerId]?.userId ?? ''));
  const cameras = seen(videoStreams).filter(([peerId]) => !peerId.startsWith('bot:'));
  return {
    stream: choose(
      cameras.map(([, stream]) => stream),
      seen(screenStreams).map(([, stream]) => stream),
    ),
    name: channelName ?? 'Voice call',
    avatarUrl: null,
    target: { session, channelId, serverId },
  };
}
