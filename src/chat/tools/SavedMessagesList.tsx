import { Button } from '@/core/ui/Button';
import { useLoaded } from '@/core/ui/hooks/useLoaded';
import { JumpButton } from './JumpButton';
import { LoadedPart } from './LoadedPart';
import type { ListProps } from './listProps';
import { PinnedMessageCard } from './PinnedMessageCard';
import { useSavedMessagesStore } from './useSavedMessagesStore';

const fetchSaved = () => useSavedMessagesStore.getState().fetch();

export function SavedMessagesList({ channelNames, usersById, onJump }: ListProps) {
  const loaded = useLoaded(fetchSaved);
  /** Follows what is saved: a refused removal brings its card back. */
  const ids = useSavedMessagesStore((state) => state.ids);
  return (
    <LoadedPart loaded={loaded}>
      {(messages) => {
        const saved = messages.filter(({ id }) => ids.has(id));
        if (saved.length === 0) {
          return (
            <p className="chat-tools-text">
              Nothing saved yet. Open a message’s ⋯ menu and choose Save message.
            </p>
          );
        }
        return saved.map((message) => (
          <PinnedMessageCard
            key={message.id}
            message={message}
            channelName={channelNames.get(message.channelId)}
            usersById={usersById}
            actions={
              <>
                <JumpButton onClick={() => onJump(message)} />
                <Button
                  size="s"
                  variant="quiet"
                  onClick={() => void useSavedMessagesStore.getState().toggle(message.id)}
                >
                  Remove
                </Button>
              </>
            }
          />
        ));
      }}
    </LoadedPart>
  );
}
