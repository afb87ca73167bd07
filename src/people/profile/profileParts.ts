import type { ComponentType } from 'react';
import type { PersonSummary } from '@/core/wire/people';

/** What a profile shows of features, each of which offers its own part: people/ knows none of them. */
interface ProfileParts {
  /** Calls a friend. */
  CallButtons: ComponentType<{ friend: PersonSummary; onCalled: () => void }>;
  /** Goes to the Den of a friend who is there. Missing where Dens cannot be visited. */
  VisitButton: ComponentType<{ friend: PersonSummary; onVisit: () => void }>;
  /** What the person has played and watched. */
  ActivityTab: ComponentType<{ userId: string; onClose: () => void }>;
  /** Shows one picture over the whole window. */
  PictureViewer: ComponentType<{ url: string; name: string; onClose: () => void }>;
}

const offered: Partial<ProfileParts> = {};

/** Called before anybody can open a profile. */
export function offerProfileParts(parts: Partial<ProfileParts>): void {
  Object.assign(offered, parts);
}

export const profileParts: Readonly<Partial<ProfileParts>> = offered;
