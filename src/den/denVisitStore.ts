import { create } from 'zustand';
import { confirmRoomSwitch, densAvailable, useRoomStore } from '@/core/rooms/roomStore';
import { useVoiceStore } from '@/voice/voiceStore';
import { requestLeave } from './leaveRequest';

interface DenVisitState {
  /** The owner of the Den being visited. */
  open: { id: string; name: string } | null;
  /** Goes to a person's Den, or to its door. */
  visit(ownerId: string, ownerName: string): Promise<void>;
  close(): void;
}

export const useDenVisitStore = create<DenVisitState>()((set, get) => ({
  open: null,
  async visit(id, name) {
    if (!densAvailable || !(await confirmRoomSwitch(id, `${name}'s room`))) return;
    const { room, closeTablet, exit } = useRoomStore.getState();
    if (room?.id === id) return closeTablet();

    const enter = () => {
      if (room) exit(room.id);
      set({ open: { id, name } });
    };
    // A Den that is being furnished may ask first, and its editor has to be there for that.
    if (room && get().open?.id === room.id) return requestLeave(enter, true);
    room?.close();
    const { channelId, muted, deafened, leave } = useVoiceStore.getState();
    // The next door may stay closed for long, and whoever has left must not be heard meanwhile.
    if (room && channelId === room.id) void leave({ muted, deafened });
    enter();
  },
  close: () => set({ open: null }),
}));
