import { lazyPanel } from '@/core/ui/lazyPanel';
import { useEntryRequests } from './useEntryRequests';

const EntryCard = lazyPanel(() => import('./EntryCard').then((module) => module.EntryCard));

/** Lets the owner of a Den know who stands at its door, wherever in the program they are. */
export function DenEntryRequests({ userId }: { userId: string }) {
  const entries = useEntryRequests(userId);
  return entries.isShown && <EntryCard {...entries} />;
}
