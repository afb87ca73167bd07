import { absent } from '@/core/ui/absent';

export const RoomSwitchDialog = absent();
