import { type ComponentProps, useEffect } from 'react';
import { create } from 'zustand';
import { useMembersById } from '@/core/servers/serverRights';
import { useSocialStore } from '@/core/social/socialStore';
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
  const id = card?.person.id ?? '';
  const member = useMembersById().get(id);
  const friend = useSocialStore(({ friends }) => friends.find((one) => one.id === id));
  if (!card) return null;
  // Name and picture may change while it is open. The roles may be those of another server than the current one.
  const person = { ...card.person, ...(member ?? friend), roles: card.person.roles };
  return <ProfileOverlay {...card} person={person} onClose={close} />;
}
