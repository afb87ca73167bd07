/*
 * Chooses between placeholders for a column without a channel, from what is known about the server
 * and its channels. The checks run from the least known to the most: no current server, then
 * channels to pick from or a failed load, then a load under way, and last a server that has none.
 * Each later branch relies on the earlier ones having returned.
 */
import { serverLayout, useServerData } from '@/core/servers/serverLists';
import { useServerRights } from '@/core/servers/serverRights';
import { useServersStore } from '@/core/servers/serversStore';
import { Bones } from '@/core/ui/Bones';
import { Button } from '@/core/ui/Button';
import { EmptyState } from '@/core/ui/EmptyState';
import { openOverlay } from '../overlaysStore';
import { channelsArt, pickArt, serversArt } from './emptyArt';
import styles from './WorkspaceEmptyState.module.css';

/** Fills the main column while no channel is selected, and says what to do about it. */
export function WorkspaceEmptyState() {
  const serversLoaded = useServersStore((state) => state.loaded);
  // Undefined when nothing is selected and also when the current id is not in the list.
  const server = useServersStore(({ servers, currentId }) => servers.find(({ id }) => id === currentId));
  const layout = useServerData(serverLayout);
  const { isStaff } = useServerRights();

  if (!server) return serversLoaded ? <Welcome /> : <Bones rows={4} />;
  // Channels already known win over a reload in progress. A failed load lands here too, since an
  // empty list then does not prove that the server has no channels.
  if (layout.value.channels.length > 0 || layout.state === 'failed') {
    return (
      <EmptyState
        art={pickArt}
        title="Pick a channel"
        text="Choose a channel on the left to start chatting or hop into voice."
      />
    );
  }
  // Must come before the last return, or "No channels yet" would flash up while the list is on its
  // way.
  if (layout.state === 'loading') return <Bones rows={4} className={styles.bones} />;
  // The list is known to be empty here. Text and button follow the same `isStaff`, so nobody is
  // told to add a channel without being given the button.
  return (
    <EmptyState
      art={channelsArt}
      title="No channels yet"
      text={
        isStaff
          ? `Add the first text or voice channel to ${server.name} so everyone can start talking.`
          : `An admin hasn't added any channels to ${server.name} yet. Check back soon.`
      }
      action={
        isStaff && (
          <Button variant="primary" onClick={() => openOverlay('prompt', 'create-channel')}>
            Create a channel
          </Button>
        )
      }
    />
  );
}

/**
 * Both buttons open the same `prompt` overlay, and the second argument alone tells which form it
 * shows.
 */
function Welcome() {
  return (
    <EmptyState
      art={serversArt}
      title="Welcome to Velmora"
      text="You're not in any server yet. Create your own and invite friends, or join one with an invite code."
      action={
        <>
          <Button variant="primary" onClick={() => openOverlay('prompt', 'create-server')}>
            Create a server
          </Button>
          <Button onClick={() => openOverlay('prompt', 'join-server')}>Join with a code</Button>
        </>
      }
    />
  );
}
