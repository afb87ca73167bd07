/*
 * Shows the channels of one category, or those in none, as a card with heading, rows and a form
 * for a new channel. Which card has the form open, and the draft in it, are kept in the organiser,
 * so a half-typed channel outlives the card it was begun in. Creating goes through
 * organiser.change, and the form closes afterwards unless the name was typed on.
 */
import { Hash, Plus, Volume2 } from 'lucide-react';
import { type ReactNode, useRef } from 'react';
import { createChannel, type ServerLayout } from '@/core/servers/serverLists';
import { Button } from '@/core/ui/Button';
import { Chip } from '@/core/ui/Chip';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import type { ChannelCategory } from '@/core/wire/servers';
import { useFocusBack } from '../useFocusBack';
import styles from './ChannelGroup.module.css';
import { ChannelRow } from './ChannelRow';
import { runOf } from './channelOrder';
import { InlineForm } from './InlineForm';
import { TextField } from './TextField';
import { NEW_CHANNEL, type Organiser, UNCATEGORIZED } from './useOrganiser';

interface ChannelGroupProps {
  organiser: Organiser;
  layout: ServerLayout;
  /** Null for the channels in none. */
  category: ChannelCategory | null;
  /** The heading. */
  children: ReactNode;
}

export function ChannelGroup({ organiser, layout, category, children }: ChannelGroupProps) {
  const groupId = category?.id ?? null;
  // The group without a category needs a key of its own, because an empty newChannel means that no
  // form is open.
  const key = groupId ?? UNCATEGORIZED;
  const { newChannel } = organiser.opened;
  // If the form is open in "talk" and others delete that category, newChannel still says "talk"
  // but no category has this id. The group without a category then takes the form over, and the
  // channel is created with a null categoryId.
  const isLeftOver = !category && !!newChannel && !layout.categories.some(({ id }) => id === newChannel);
  const isAdding = newChannel === key || isLeftOver;
  const addButton = useFocusBack(isAdding);
  // Text channels stand before voice channels, and index and count are those within one type. With
  // two text channels and one voice channel, the voice channel has index 0 of 1, not 2 of 3.
  const runs = [runOf(layout, groupId, 'Text'), runOf(layout, groupId, 'Voice')];
  return (
    <SettingsCard className={styles.group} label={category?.name ?? 'Uncategorized'}>
      <header>
        {children}
        <Button ref={addButton} size="s" onClick={() => organiser.open('newChannel', key)}>
          <Plus className="s" aria-hidden />
          Add channel
        </Button>
      </header>
      {isAdding && <NewChannel organiser={organiser} categoryId={groupId} />}
      <ul>
        {runs.flatMap((run) =>
          run.map((channel, index) => (
            <ChannelRow
              key={channel.id}
              organiser={organiser}
              layout={layout}
              channel={channel}
              inBots={category?.isBots ?? false}
              index={index}
              count={run.length}
            />
          )),
        )}
      </ul>
      {runs.every((run) => run.length === 0) && <p className={`dim ${styles.none}`}>No channels yet.</p>}
    </SettingsCard>
  );
}

function NewChannel({ organiser, categoryId }: { organiser: Organiser; categoryId: string | null }) {
  const { channelDraft: draft, setChannelDraft: setDraft } = organiser;
  const { name, type } = draft;
  const field = useRef<HTMLInputElement>(null);
  // Trimmed for sending and for the checks, while the field keeps the raw text. A name of mere
  // spaces is not unsaved and leaves "Create" disabled.
  const wanted = name.trim();
  const close = () => {
    // The draft lives on in the organiser when the form goes, so the next form would otherwise
    // begin with the old name and type, whichever group it is opened in.
    setDraft(NEW_CHANNEL);
    organiser.close('newChannel');
  };

  return (
    <InlineForm
      label="Add channel"
      unsaved={wanted !== ''}
      className={styles.new}
      onCancel={close}
      onSubmit={() =>
        void organiser.change(
          () => createChannel(organiser.serverId, wanted, type, categoryId),
          // Whoever types the next one meanwhile goes on.
          () => field.current?.value === name && close(),
        )
      }
    >
      <span className="row">
        <Chip on={type === 'Text'} onClick={() => setDraft({ ...draft, type: 'Text' })}>
          <Hash className="s" aria-hidden /> Text
        </Chip>
        <Chip on={type === 'Voice'} onClick={() => setDraft({ ...draft, type: 'Voice' })}>
          <Volume2 className="s" aria-hidden /> Voice
        </Chip>
      </span>
      <TextField
        ref={field}
        label="Channel name"
        value={name}
        onChange={(typed) => setDraft({ ...draft, name: typed })}
        counted
        takesFocus
        movesAs={`new in ${organiser.opened.newChannel}`}
      />
      <span className="row">
        <Button variant="quiet" onClick={close}>
          Cancel
        </Button>
        <Button type="submit" variant="primary" disabled={organiser.busy || !wanted}>
          Create
        </Button>
      </span>
    </InlineForm>
  );
}
