import { useCallback, useEffect, useState } from 'react';
import { api } from '@/core/api/api';
import { failureText } from '@/core/api/failureText';
import { useAuthStore } from '@/core/auth/authStore';
import { getHubConnection } from '@/core/hub/hub';
import { keepSame } from '@/core/state/records';
import type { DenLayout } from '@/core/wire/den';
import type { DenStats, RoomPhoto } from '@/core/wire/rooms';
import type { VisitSession } from '@/rooms/session/visitSession';

const NO_PHOTOS: readonly RoomPhoto[] = [];

/** How often each part was to be loaded anew. */
const AT_FIRST = { den: 0, photos: 0, notes: 0, tracks: 0 };

/** A Den as the server has it, kept up to date while somebody is inside. */
export function useDen(ownerId: string) {
  const [den, setDen] = useState<DenLayout>();
  const [error, setError] = useState('');
  const [stats, setStats] = useState<DenStats>();
  const [photos, setPhotos] = useState(NO_PHOTOS);
  const [versions, setVersions] = useState(AT_FIRST);

  // An unchanged Den stays the same object, or its room would be built anew.
  const showDen = useCallback((next: DenLayout) => setDen((old) => (old ? keepSame(old, next) : next)), []);
  const showPhotos = useCallback((next: readonly RoomPhoto[]) => setPhotos((old) => keepSame(old, next)), []);

  // Asked for again after a lost connection
  useEffect(() => {
    let isWanted = true;
    api.den(ownerId).then(
      (loaded) => isWanted && showDen(loaded),
      (failure) =>
        isWanted && versions.den === 0 && setError(failureText(failure, 'Could not open this den.')),
    );
    api.denStats(ownerId).then(
      (loaded) => isWanted && setStats(loaded),
      () => undefined,
    );
    return () => {
      isWanted = false;
    };
  }, [ownerId, versions.den, showDen]);

  useEffect(() => {
    if (useAuthStore.getState().user?.id !== ownerId) return;
    const hub = getHubConnection();
    hub.on('DenStatsChanged', setStats);
    return () => hub.off('DenStatsChanged', setStats);
  }, [ownerId]);

  // Asked for again when somebody pinned or took one
  useEffect(() => {
    let isWanted = true;
    api.memories(ownerId).then(
      (loaded) => isWanted && showPhotos(loaded.photos),
      () => undefined,
    );
    return () => {
      isWanted = false;
    };
  }, [ownerId, versions.photos, showPhotos]);

  const follow = useCallback(
    (session: VisitSession) => {
      const again = (...parts: (keyof typeof AT_FIRST)[]) =>
        setVersions((old) => ({ ...old, ...Object.fromEntries(parts.map((part) => [part, old[part] + 1])) }));
      const { connection } = session;
      connection.on('DenChanged', showDen);
      connection.on('MemoriesChanged', () => again('photos'));
      connection.on('NotesChanged', () => again('notes'));
      connection.on('DenTracksChanged', () => again('tracks'));
      let wasInside = false;
      // Before it, and while the line was lost, nothing was told. In an empty home nothing can have changed meanwhile.
      session.onJoined(() => {
        const isUnchanged = !wasInside && session.userId === ownerId && session.avatars.size === 1;
        wasInside = true;
        if (!isUnchanged) again('den', 'photos', 'notes', 'tracks');
      });
    },
    [showDen, ownerId],
  );

  return {
    ...{ den, photos, stats, error, versions, showDen, showPhotos, follow },
    async like() {
      try {
        const now = await api.denStats(ownerId);
        // The server turns a like round, and another device may have given or taken it.
        setStats(now.liked === stats?.liked ? await api.likeDen(ownerId) : now);
      } catch {
        // The heart stays as it is.
      }
    },
  };
}
