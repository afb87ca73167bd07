import { useEffect, useMemo, useState } from 'react';
import { useAuthStore } from '@/core/auth/authStore';
import { useSocialStore } from '@/core/social/socialStore';
import { lazyScreen } from '@/core/ui/lazyPanel';
import type { CurrentUser } from '@/core/wire/people';
import { fetchRoom } from '@/rooms/fetchRoom';
import { useCallStore } from '@/voice/callStore';
import { callFillsWindow } from '@/voice/controls/callFillsWindow';
import { useDenVisitStore } from './denVisitStore';
import { DenEntryRequests } from './entry/DenEntryRequests';
import { DenLoader } from './room/DenLoader';

const LazyDenRoom = lazyScreen(
  () => import('./room/DenRoom').then((module) => module.DenRoom),
  <OpeningHome />,
);

/** The way into one's own Den shows from the first moment; at others' the door comes first. */
function OpeningHome() {
  const isHome = useAuthStore(({ user }) => useDenVisitStore.getState().open?.id === user?.id);
  return isHome && <DenLoader name="My Room" onCancel={useDenVisitStore.getState().close} />;
}

/** Shows the Den that is being visited, and who stands at the own one. */
export function DenHost() {
  const user = useAuthStore((state) => state.user);
  const userId = user?.id;
  const visitedId = useDenVisitStore((state) => state.open?.id);

  // A visit belongs to the person who began it, which a room link may have done before this was here.
  useEffect(() => (userId ? useDenVisitStore.getState().close : undefined), [userId]);

  if (!user) return null;
  return (
    <>
      <DenEntryRequests key={user.id} userId={user.id} />
      {/* Anew for each: a call may cover the next door as well, which is knocked at from inside this Den. */}
      {visitedId && <OpenDen key={visitedId} user={user} />}
    </>
  );
}

function OpenDen({ user }: { user: CurrentUser }) {
  const open = useDenVisitStore((state) => state.open);
  const close = useDenVisitStore((state) => state.close);
  useEffect(() => fetchRoom('Den'), []);
  const [isCovered, setIsCovered] = useState(() => callFillsWindow(useCallStore.getState()));
  useEffect(() => {
    // A call over the whole window would hide the door.
    const call = useCallStore.getState();
    if (open && callFillsWindow(call)) call.setDocked(true);
    // Whoever writes beside it is led to the field behind by the next frame. The door takes the keyboard from there, or
    // Enter would post what is half written, and gives it back.
    requestAnimationFrame(() => requestAnimationFrame(() => setIsCovered(false)));
  }, [open]);
  const friends = useSocialStore((state) => state.friends);
  const usersById = useMemo(
    () => new Map([...friends, user].map((person) => [person.id, person])),
    [friends, user],
  );
  if (!open || isCovered) return null;
  return (
    <LazyDenRoom
      ownerId={open.id}
      ownerName={open.name}
      userId={user.id}
      usersById={usersById}
      // One that is being left for another Den says goodbye as well.
      onClose={() => useDenVisitStore.getState().open === open && close()}
    />
  );
}
