import { type RefObject, useEffect, useRef } from 'react';
import { useRoomStore } from '@/core/rooms/roomStore';
import { tableOfSeat } from '@/core/rooms/tableLayouts';
import { hasLostField, hasLostWords } from '@/core/ui/focusReturn';
import { isTextField } from '@/core/ui/keepFocus';
import type { DenVisit } from '../denVisit';
import { useLastFocus } from '../useLastFocus';
import { useVisitStore } from '../visitStore';

const PANELS = 'aside[data-keeps-keys]';

/** Tells the scene, and others in the room, what the person and the Den's owner have switched on or off. */
export function useSceneSwitches(
  overlay: RefObject<HTMLElement | null>,
  isBlocked: boolean,
  den?: DenVisit,
): void {
  const scene = useVisitStore((state) => state.scene);
  const session = useVisitStore((state) => state.session);
  const isFirstPerson = useVisitStore((state) => state.isFirstPerson);
  const soundsOn = useVisitStore((state) => state.soundsOn);
  const tabletOpen = useRoomStore((state) => state.tabletOpen);
  const wasOpen = useRef(false);
  const { data, tables, dashboard, musicPlaying = false, decorating = false } = den ?? {};

  useEffect(() => scene?.setFirstPerson(isFirstPerson), [scene, isFirstPerson]);
  useEffect(() => scene?.setSoundsEnabled(soundsOn), [scene, soundsOn]);
  useEffect(() => scene?.setInputEnabled(!isBlocked), [scene, isBlocked]);
  useEffect(() => void session?.setTablet(tabletOpen), [session, tabletOpen]);

  const lastFocus = useLastFocus(overlay, PANELS);
  // Whoever looks for an emoji there as it rings would go on in their message, and send it half-written.
  const lastSearch = useLastFocus(overlay, `${PANELS}, .reaction-picker`);
  useEffect(() => {
    if (!isBlocked) return;
    // Windows give the focus back by a timer, which may wait for many frames of a slow picture.
    return () => {
      if (document.activeElement !== document.body) return;
      // One over the room, open since before a call, gets it: typed behind it, an "m" would unmute.
      if (document.querySelector('.scrim:not(.leaving)')) return;
      const last = lastSearch.current?.isConnected ? lastSearch : lastFocus;
      // The rest of what somebody writes in the chat of a call that ends is no message to the room.
      const isLost = hasLostField() || hasLostWords() || !last.current?.isConnected;
      if (!isLost) last.current?.focus({ preventScroll: true });
      // Where a pressed button has gone, what was around it has the focus only for once.
      if (document.activeElement === document.body) overlay.current?.focus({ preventScroll: true });
    };
  }, [isBlocked, lastFocus, lastSearch, overlay]);
  useEffect(() => {
    const hasClosed = wasOpen.current && !tabletOpen;
    wasOpen.current = tabletOpen;
    // Whoever furnishes needs the mouse for the plan.
    if (!hasClosed || decorating) return;
    const field = lastFocus.current;
    // Whoever was writing to the others goes on: the next letters would get them up from a game.
    if (field?.isConnected && isTextField(field)) return field.focus({ preventScroll: true });
    document.querySelector<HTMLElement>('[data-room-tablet-launcher]')?.focus({ preventScroll: true });
    if (!scene) return;
    // The browser gives the mouse only to what can be reached, which the room is from the next turn on.
    const timer = setTimeout(() => scene.resumeMouseLook());
    return () => clearTimeout(timer);
  }, [scene, tabletOpen, decorating, lastFocus]);

  useEffect(() => {
    if (data) scene?.setDen(data, decorating);
  }, [scene, data, decorating]);
  useEffect(() => {
    const seat = useVisitStore.getState().session?.self?.seat ?? null;
    // A game would begin with them once the others sit down, and while it runs the room can't be saved.
    if (decorating && tables && tableOfSeat(tables, seat) !== null) scene?.sitOrStand();
  }, [scene, decorating, tables]);
  useEffect(() => {
    if (dashboard) scene?.setDenDashboard(dashboard.text, !!dashboard.onOpen);
  }, [scene, dashboard]);
  useEffect(() => scene?.setDenMusic(musicPlaying), [scene, musicPlaying]);
  useEffect(() => {
    if (session && decorating !== session.decorating) void session.setDecorating(decorating);
  }, [session, decorating]);
}
