/*
 * Opens the chat forwarding dialog with a text, and sends that text through the hub for each
 * target it is asked to share to.
 */
import { ShareForwardDialog } from '@/chat/lazyPieces';
import { getHubConnection, startHub } from '@/core/hub/hub';

async function share(kind: 'dm' | 'channel', id: string, text: string) {
  // The connection must be up before the call; a failure of either step reaches the dialog as a
  // rejected promise.
  await startHub();
  await getHubConnection().invoke('ShareWatchMessage', kind, id, text);
}

/** Posts a title or a collection into chats. */
export function WatchShareDialog({ content, onClose }: { content: string; onClose: () => void }) {
  return (
    <ShareForwardDialog
      source={{ content, attachment: null, authorName: '', isImage: false }}
      onShare={share}
      onClose={onClose}
    />
  );
}
