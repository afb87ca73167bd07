/*
 * Lays out a server's channel settings: a form for new categories, the channels in no category,
 * then one group for each category in order. A single organiser is made here and handed to the
 * form, the groups and their heads, so they share one layout, one busy flag and one record of what
 * is open. A change goes through that organiser, which sends it and loads the lists again, and the
 * new layout comes back down as props.
 */
import { useState } from 'react';
import { ChannelTypeSettings } from '@/chat/lazyPieces';
import { api } from '@/core/api/api';
import { addOnce } from '@/core/messages/addOnce';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useHoldsUnsaved } from '@/core/ui/leaveDialog';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import { SettingsHint } from '@/core/ui/settings/SettingsHint';
import { settleMoved } from '@/core/ui/settleMoved';
import type { Server } from '@/core/wire/servers';
import { CategoryHead } from './CategoryHead';
import { ChannelGroup } from './ChannelGroup';
import styles from './ChannelOrganiser.module.css';
import { orderedCategories } from './channelOrder';
import forms from './InlineForm.module.css';
import { TextField } from './TextField';
import { type Organiser, useOrganiser } from './useOrganiser';

/** A channel made or deleted in one category moves all that stand below it. */
const settleGroups = (page: Element | null) => settleMoved(page, false, 'section > header, li');

/** Arranges a server's channels without dragging. Each change goes to the server at once. */
export function ChannelOrganiser({ server }: { server: Server }) {
  const organiser = useOrganiser(server.id);
  const { layout, error, reload, opened, close } = organiser;

  // The organiser gives no layout while nothing has been loaded, so this covers the first load and
  // its failure. Once channels are known, a later failure leaves the lists in place and shows its
  // error above them.
  if (!layout) {
    return (
      <SettingsCard title="Channels & Categories">
        {error ? (
          <ErrorNote onRetry={() => void reload()}>{error}</ErrorNote>
        ) : (
          <p className="dim" role="status">
            Loading…
          </p>
        )}
      </SettingsCard>
    );
  }
  // A sorted copy, so the index given to each head is the category's place on the page and not its
  // `position`. Positions 2 and 7 become 0 and 1.
  const categories = orderedCategories(layout);
  // Only the id is kept as open. Looking the channel up on each render hands the dialog its
  // current data, and takes the dialog away once the channel is no longer in the layout.
  const typed = layout.channels.find(({ id }) => id === opened.channelType);
  return (
    <div ref={settleGroups}>
      <SettingsCard
        title="Channels & Categories"
        hint="Group channels into categories, rename or delete them, add channels, and reorder with the arrows — no dragging needed. Everyone in the server sees changes instantly."
      >
        <SettingsHint as="p" className={styles.hint}>
          Choose Channel type beside a text channel to configure Chat or Table for everyone. Bot channels
          always use Chat. A 3D room for a voice channel is chosen in the channel’s ⋯ menu.
        </SettingsHint>
        <NewCategory organiser={organiser} />
      </SettingsCard>
      {error && <ErrorNote className={cx('stays', styles.error)}>{error}</ErrorNote>}
      <ChannelGroup organiser={organiser} layout={layout} category={null}>
        <h2 className="grow cut">Uncategorized</h2>
      </ChannelGroup>
      {categories.map((category, index) => (
        <ChannelGroup key={category.id} organiser={organiser} layout={layout} category={category}>
          <CategoryHead organiser={organiser} layout={layout} category={category} index={index} />
        </ChannelGroup>
      ))}
      {typed && <ChannelTypeSettings channel={typed} onClose={() => close('channelType')} />}
    </div>
  );
}

function NewCategory({ organiser }: { organiser: Organiser }) {
  const [name, setName] = useState('');
  // Both the check for a duplicate and the request use the trimmed name, so that the comparison in
  // `isThis` is made with exactly what was sent. Spaces alone count as nothing typed.
  const wanted = name.trim();
  useHoldsUnsaved(wanted !== '');
  return (
    <form
      className={forms.form}
      onSubmit={(event) => {
        event.preventDefault();
        // The field is emptied only when the request and the reload after it have both succeeded.
        // A failure leaves the name there for another try.
        void organiser.change(
          () =>
            addOnce(() => api.createCategory(organiser.serverId, wanted), {
              known: organiser.layout?.categories,
              load: () => api.serverCategories(organiser.serverId),
              isThis: ({ name }) => name === wanted,
            }),
          // What was typed meanwhile stays.
          () => setName((now) => (now === name ? '' : now)),
        );
      }}
    >
      <TextField label="New category name" value={name} onChange={setName} counted />
      <Button type="submit" variant="primary" disabled={organiser.busy || !wanted}>
        Create category
      </Button>
    </form>
  );
}
