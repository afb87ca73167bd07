/*
 * Shows the pins of one channel, each with a jump button and, for those who may pin, an unpin
 * button. Loading and drawing are separate: `loadPins` puts the pins into the chat store, and the
 * list is drawn from the store's entry for the channel, not from the result of `useLoaded`.
 * `LoadedPart` is therefore used only while that entry is missing.
 */
import { Pin } from 'lucide-react';
import { useCallback, useEffect } from 'react';
import { useChatStore } from '@/core/chat/chatStore';
import { onLiveChange } from '@/core/hub/onLiveChange';
import { useServerRights } from '@/core/servers/serverRights';
import { Button } from '@/core/ui/Button';
import { EmptyState } from '@/core/ui/EmptyState';
import { useLoaded } from '@/core/ui/hooks/useLoaded';
import { MarkedMessageArt } from '../emptyArt';
import { JumpButton } from './JumpButton';
import { LoadedPart } from './LoadedPart';
import type { ChannelListProps } from './listProps';
import { PinnedMessageCard } from './PinnedMessageCard';
import tools from './tools.module.css';

export function PinnedMessagesList({ channelId, channelNames, usersById, onJump }: ChannelListProps) {
  const { canPin } = useServerRights();
  const pinned = useChatStore((state) => state.pinned[channelId]);
  const loaded = useLoaded(
    useCallback(async () => {
      await useChatStore.getState().loadPins(channelId);
      // A load that leaves no entry in the store counts as failed, and the throw hands that to
      // `useLoaded`. A channel without pins passes, because an empty array is truthy.
      if (!useChatStore.getState().pinned[channelId]) {
        throw new Error('The pinned messages could not be loaded.');
      }
    }, [channelId]),
  );
  const { reload } = loaded;
  // What `onLiveChange` returns becomes the effect's cleanup, so a new `reload` replaces the
  // earlier subscription.
  useEffect(() => onLiveChange([], reload), [reload]);

  // With an entry in the store the state of the load is ignored, so a reload does not take the
  // shown pins away.
  if (!pinned) return <LoadedPart loaded={loaded}>{() => null}</LoadedPart>;
  if (pinned.length === 0) {
    return (
      <EmptyState
        art={<MarkedMessageArt icon={Pin} />}
        title={`No pinned messages in #${channelNames.get(channelId) ?? 'this channel'} yet.`}
        text="Open a message’s ⋯ menu to pin it."
      />
    );
  }
  return (
    <>
      <p className={tools.count}>Pinned · {pinned.length}</p>
      {pinned.map((message) => (
        <PinnedMessageCard
          key={message.id}
          message={message}
          usersById={usersById}
          actions={
            <>
              <JumpButton onClick={() => onJump(message)} />
              {canPin && (
                <Button
                  size="s"
                  variant="quiet"
                  onClick={() => void useChatStore.getState().pin(message.id, false)}
                >
                  Unpin
                </Button>
              )}
            </>
          }
        />
      ))}
    </>
  );
}
