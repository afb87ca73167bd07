import { useEffect, useMemo, useState } from 'react';
import { useShallow } from 'zustand/shallow';
import { useSettingsStore } from '@/core/settings/settingsStore';
import type { PersonSummary } from '@/core/wire/people';
import type { TalkTile, TileFace } from '../tiles/talkTiles';
import { useTalkTiles } from '../tiles/useTalkTiles';
import type { UserMenuTarget } from '../userMenu/UserMenu';
import { useVoiceStore } from '../voiceStore';

/** What presses on a tile do. They stay the same functions, so that tiles redraw for themselves only. */
export interface TileActions {
  /** Makes it the large one, or one of many again. */
  toggleSpotlight(tile: TalkTile): void;
  watch(tile: TalkTile): void;
  openMenu(tile: TalkTile, x: number, y: number): void;
}

interface StageOptions {
  channelId: string;
  currentUser: PersonSummary;
  usersById: ReadonlyMap<string, PersonSummary>;
  botIds: ReadonlySet<string>;
  onMenu: (target: UserMenuTarget) => void;
}

const STRANGER: TileFace = { displayName: 'Member', avatarUrl: null, accentColor: null };

/** Connections come and go, the person stays. */
const isSame = (a: Pick<TalkTile, 'userId' | 'kind'>, b: Pick<TalkTile, 'userId' | 'kind'>) =>
  a.userId === b.userId && a.kind === b.kind;

export type Stage = ReturnType<typeof useStage>;

/** Who stands on the stage of a voice channel, which of them is large, and whose screen is watched. */
export function useStage({ channelId, currentUser, usersById, botIds, onMenu }: StageOptions) {
  const hiddenUsers = useSettingsStore((state) => state.hiddenVideoUsers);
  const watchedIds = useVoiceStore((state) => state.watchedScreenIds);
  const [spotlight, setSpotlight] = useState<Pick<TalkTile, 'userId' | 'kind'>>();

  const faceOf = (userId: string) => usersById.get(userId) ?? STRANGER;
  const here = useTalkTiles(useVoiceStore, {
    me: currentUser,
    faceOf,
    hiddenUsers,
    isWatched: (id) => watchedIds.includes(id),
  });
  const awaited = useAwaited(channelId, currentUser.id).map(
    (userId): TalkTile => ({
      id: userId,
      peerId: userId,
      userId,
      face: faceOf(userId),
      watchable: false,
      mirror: false,
      showsSpeech: true,
    }),
  );
  const tiles = [...here, ...awaited];

  const actions = useMemo(() => {
    const follow = ({ stream, userId }: TalkTile, watching: boolean) => {
      if (!stream) return;
      const { watchScreen, watchScreenAudio, unwatchScreenAudio } = useVoiceStore.getState();
      (watching ? watchScreenAudio : unwatchScreenAudio)(stream.id);
      watchScreen(userId, watching);
    };
    return {
      follow,
      toggleSpotlight: (tile: TalkTile) =>
        setSpotlight((former) => (former && isSame(former, tile) ? undefined : tile)),
      watch: (tile: TalkTile) => follow(tile, true),
      openMenu({ ...tile }: TalkTile, x: number, y: number) {
        const { userId, face, kind, watchable } = tile;
        onMenu({
          x,
          y,
          userId,
          name: face.displayName,
          ...(kind === 'screen' && {
            hasStream: true,
            screen: { watching: !watchable, onToggle: () => follow(tile, watchable) },
          }),
        });
      },
    };
  }, [onMenu]);

  // Somebody's screen that was asked for elsewhere, as soon as it is there.
  const wantedUser = useVoiceStore(({ watchRequest }) =>
    watchRequest?.channelId === channelId ? watchRequest.userId : undefined,
  );
  const wanted = tiles.find(({ userId, kind }) => kind === 'screen' && userId === wantedUser);
  useEffect(() => {
    if (!wanted) return;
    if (wanted.peerId) actions.watch(wanted);
    setSpotlight(wanted);
    useVoiceStore.getState().clearWatchRequest();
  }, [wanted, actions]);

  const people = tiles.filter(({ userId }) => !botIds.has(userId));
  const watchedTiles = people.filter(
    ({ peerId, kind, watchable }) => peerId && kind === 'screen' && !watchable,
  );
  return {
    people,
    bots: tiles.filter(({ userId }) => botIds.has(userId)),
    large: spotlight && people.find((tile) => isSame(tile, spotlight)),
    actions: actions as TileActions,
    isWatching: watchedTiles.length > 0,
    stopWatching() {
      for (const tile of watchedTiles) actions.follow(tile, false);
      if (spotlight?.kind === 'screen' && spotlight.userId !== currentUser.id) setSpotlight(undefined);
    },
  };
}

/** Who is known to be in the channel while the person is on the way in. Their connections are still to come. */
function useAwaited(channelId: string, ownId: string): string[] {
  return useVoiceStore(
    useShallow(({ connecting, presence, peers }) => {
      if (!connecting) return [];
      const here = new Set(Object.values(peers).map(({ userId }) => userId)).add(ownId);
      return presence[channelId]?.filter((id) => !here.has(id)) ?? [];
    }),
  );
}
