/*
 * Passes cameras, the shared screen and game activities from the stores on to the scene. Two
 * selector hooks gather cameras and games by user id, and effects hand them over again whenever
 * they or the scene change. Other people's streams are also held with keepInView for as long as
 * they are shown, and released when they change or the room unmounts.
 */
import { useEffect } from 'react';
import { useShallow } from 'zustand/shallow';
import { usePresenceStore } from '@/core/presence/presenceStore';
import { useSettingsStore } from '@/core/settings/settingsStore';
import type { PersonSummary } from '@/core/wire/people';
import { groupGameActivities } from '@/rooms/scene/groupGameActivities';
import { keepInView } from '@/voice/trackInView';
import { useVoiceStore } from '@/voice/voiceStore';
import { useVisitStore } from '../visitStore';

type ById = ReadonlyMap<string, PersonSummary>;

/** Shows in the room what happens outside it: cameras, a shared screen, and who plays what. */
export function useSceneFeeds(userId: string, usersById: ById): void {
  const scene = useVisitStore((state) => state.scene);
  const shownScreen = useVisitStore((state) => state.shownScreen);
  const cameras = useCameras(userId);
  const games = useGames();

  useEffect(() => scene?.setScreen(shownScreen?.stream ?? null), [scene, shownScreen]);
  useEffect(() => {
    // The person's own camera needs no hold, but it still goes to the scene below.
    const { [userId]: _, ...others } = cameras;
    const releases = Object.values(others).map(keepInView);
    // Runs before the next set is held as well as on unmount, so no hold outlasts its stream's
    // place in the room.
    return () => {
      for (const release of releases) release();
    };
  }, [cameras, userId]);
  useEffect(() => {
    if (shownScreen && shownScreen.userId !== userId) return keepInView(shownScreen.stream);
  }, [shownScreen, userId]);
  useEffect(() => scene?.setCameraFeeds(new Map(Object.entries(cameras))), [scene, cameras]);
  useEffect(() => {
    const players = Object.entries(games).map(([id, game]) => {
      const person = usersById.get(id);
      // Somebody who isn't in usersById still shows up as a player, under a general name and
      // without a colour.
      return { id, game, name: person?.displayName ?? 'Member', color: person?.accentColor ?? undefined };
    });
    scene?.setGameActivities(groupGameActivities(players));
  }, [scene, games, usersById]);
}

/** By user id. Those whom the person doesn't want to see are left out. */
function useCameras(ownId: string): Readonly<Record<string, MediaStream>> {
  const hidden = useSettingsStore((state) => state.hiddenVideoUsers);
  // The selector builds a new object each time; useShallow returns the former one while ids and
  // streams are the same, so the effects above don't run for every voice change.
  return useVoiceStore(
    useShallow(({ videoStreams, peers, cameraOn, selfVideo }) => {
      const cameras: Record<string, MediaStream> = {};
      for (const [peerId, stream] of Object.entries(videoStreams)) {
        // Streams come by peer id, the scene wants user ids. A stream whose peer isn't known yet
        // is left out.
        const id = peers[peerId]?.userId;
        if (id && !hidden.includes(id)) cameras[id] = stream;
      }
      // Set last and past the hidden list, so the person's own picture wins under their id.
      if (cameraOn && selfVideo) cameras[ownId] = selfVideo;
      return cameras;
    }),
  );
}

/** What the people in the room play, by user id. */
function useGames(): Readonly<Record<string, string>> {
  const people = useVisitStore((state) => state.people);
  return usePresenceStore(
    useShallow(({ activities }) => {
      const games: Record<string, string> = {};
      // Going through the people in the room keeps out activities of those who are elsewhere.
      for (const { userId } of people) {
        const game = activities[userId];
        if (game) games[userId] = game;
      }
      return games;
    }),
  );
}
