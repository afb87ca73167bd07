import { type ComponentProps, useEffect } from 'react';
import { create } from 'zustand';
import { ProfileOverlay } from './profilePieces';

type Card = Omit<ComponentProps<typeof ProfileOverlay>, 'onClose'>;

const useOpenProfile = create<{ card: Card | null }>(() => ({ card: null }));

export const openProfile = (card: Card) => useOpenProfile.setState({ card });
export const isProfileOpen = () => !!useOpenProfile.getState().card;
const close = () => useOpenProfile.setState({ card: null });

/**
 * The profile that somebody's avatar, name or row has opened. It stands apart from them: rows move when their person
 * comes or goes, which must not take away what is being written to them.
 */
export function OpenProfile() {
  const card = useOpenProfile((state) => state.card);
  useEffect(() => close, []);
  return card && <ProfileOverlay {...card} onClose={close} />;
}
