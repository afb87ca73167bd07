import { useSocialStore } from '@/core/social/socialStore';
import { writesDuring } from '@/core/ui/writesDuring';
import { selectedChannelId, useWorkspaceStore } from './workspaceStore';

const place = () =>
  useWorkspaceStore.getState().homeShown ? useSocialStore.getState().activeConvoId : selectedChannelId();

/** Waits, and tells whether the person is still where they were and writes nothing: else they are left alone there. */
export async function staysDuring(waiting: Promise<unknown>): Promise<boolean> {
  const before = place();
  return !(await writesDuring(waiting)) && place() === before;
}
