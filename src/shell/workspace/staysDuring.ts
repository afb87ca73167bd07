import { onPageEvent } from '@/core/pageEvents';
import { isTabletAway } from '@/core/rooms/roomStore';
import { useSocialStore } from '@/core/social/socialStore';
import { writesDuring } from '@/core/ui/writesDuring';
import { selectedChannelId, useWorkspaceStore } from './workspaceStore';

/** The conversation, page of Home or channel on show, or the 3D room. */
export function place(): string | null {
  if (isTabletAway()) return 'room';
  const { homeShown, homeSection } = useWorkspaceStore.getState();
  return homeShown ? (useSocialStore.getState().activeConvoId ?? homeSection) : selectedChannelId();
}

let newest: Promise<unknown> | undefined;
// Whoever has taken a call meanwhile stays in it, and is not heard at somebody's door as well.
onPageEvent('velmora:talk-begins', (talk) => {
  if (talk === 'call') newest = undefined;
});

/**
 * Waits, and tells whether the person is still where they were and writes nothing: else they are left alone there. Of
 * two places that they want to go to, the later one counts.
 */
export async function staysDuring(waiting: Promise<unknown>): Promise<boolean> {
  const before = place();
  newest = waiting;
  return !(await writesDuring(waiting)) && newest === waiting && place() === before;
}
