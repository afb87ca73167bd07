import { useEffect, useMemo } from 'react';
import { serverMembers } from '@/core/servers/serverLists';
import { useServersStore } from '@/core/servers/serversStore';
import type { PersonSummary } from '@/core/wire/people';
import { DenEntryGate } from '../entry/DenEntryGate';
import { DenRoomView } from './DenRoomView';

type PeopleById = ReadonlyMap<string, PersonSummary>;

export interface DenRoomProps {
  /** Also the id of the Den's voice channel and of its room. */
  ownerId: string;
  ownerName: string;
  userId: string;
  /** The person and their friends. */
  usersById: PeopleById;
  onClose: () => void;
}

/** Guests of one Den need not be friends of each other: those who share a server have names, too. */
function useWithMembers(friends: PeopleById): PeopleById {
  const servers = useServersStore((state) => state.servers);
  useEffect(() => {
    const stops = servers.map(({ id }) => serverMembers.watch(id));
    return () => {
      for (const stop of stops) stop();
    };
  }, [servers]);
  const known = serverMembers.useStore();
  // What is known has changed when the store has.
  return useMemo(() => {
    const members = servers.flatMap(({ id }) => serverMembers.get(id).value);
    return new Map([...members.map((person) => [person.id, person] as const), ...friends]);
  }, [servers, known, friends]);
}

/** One visit to a Den. Owners have a key; everybody else knocks. */
export function DenRoom(props: DenRoomProps) {
  const { ownerId, ownerName, userId, onClose } = props;
  const usersById = useWithMembers(props.usersById);
  const room = <DenRoomView key={ownerId} {...props} usersById={usersById} />;
  if (ownerId === userId) return room;
  return (
    <DenEntryGate key={ownerId} {...{ ownerId, ownerName, onClose }}>
      {room}
    </DenEntryGate>
  );
}
