import type { PersonSummary } from '@/core/wire/people';
import { DenEntryGate } from '../entry/DenEntryGate';
import { DenRoomView } from './DenRoomView';

export interface DenRoomProps {
  /** Also the id of the Den's voice channel and of its room. */
  ownerId: string;
  ownerName: string;
  userId: string;
  usersById: ReadonlyMap<string, PersonSummary>;
  onClose: () => void;
}

/** One visit to a Den. Owners have a key; everybody else knocks. */
export function DenRoom(props: DenRoomProps) {
  const { ownerId, ownerName, userId, onClose } = props;
  const room = <DenRoomView key={ownerId} {...props} />;
  if (ownerId === userId) return room;
  return (
    <DenEntryGate key={ownerId} {...{ ownerId, ownerName, onClose }}>
      {room}
    </DenEntryGate>
  );
}
