/*
 * Lists the saved messages of all channels, each with buttons to jump to it and to remove it. Two
 * sources are joined: the messages come from one fetch through `useLoaded`, while the store's
 * `ids` say which of them are still saved. A press on Remove only toggles the id in the store; the
 * card goes or returns because the filter runs again.
 */
import { Bookmark } from 'lucide-react';
import { Button } from '@/core/ui/Button';
import { EmptyState } from '@/core/ui/EmptyState';
import { useLoaded } from '@/core/ui/hooks/useLoaded';
import { MarkedMessageArt } from '../emptyArt';
import { JumpButton } from './JumpButton';
import { LoadedPart } from './LoadedPart';
import type { ListProps } from './listProps';
import { PinnedMessageCard } from './PinnedMessageCard';
import { useSavedMessagesStore } from './useSavedMessagesStore';

/**
 * Defined outside the component, so that `useLoaded` gets the same function on each render.
 */
const fetchSaved = () => useSavedMessagesStore.getState().fetch();

export function SavedMessagesList({ channelNames, usersById, onJump }: ListProps) {
  const loaded = useLoaded(fetchSaved);
  /** Follows what is saved: a refused removal brings its card back. */
  const ids = useSavedMessagesStore((state) => state.ids);
  return (
    <LoadedPart loaded={loaded}>
      {(messages) => {
        // The filter can only take away: with 1 and 2 fetched and `ids` holding 2 and 9, just 2 is
        // shown, and 9 has to wait for another fetch.
        const saved = messages.filter(({ id }) => ids.has(id));
        if (saved.length === 0) {
          return (
            <EmptyState
              art={<MarkedMessageArt icon={Bookmark} />}
              title="Nothing saved yet."
              text="Open a message’s ⋯ menu and choose Save message."
            />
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
                  // A refusal brings the card back.
                  onClick={() =>
                    useSavedMessagesStore
                      .getState()
                      .toggle(message.id)
                      .catch(() => undefined)
                  }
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
