import { create } from 'zustand';
import { addLiveFeature } from '@/core/hub/liveFeatures';
import type { OwnGame } from '@/core/wire/rooms';

/** The running table game that the person plays in, wherever they are now. */
export const useOwnGameStore = create<{ game: OwnGame | null }>()(() => ({ game: null }));

addLiveFeature({
  attach: (hub) => hub.on('OwnGameChanged', (game) => useOwnGameStore.setState({ game })),
});
