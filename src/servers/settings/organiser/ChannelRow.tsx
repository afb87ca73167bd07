/*
 * Shows one channel as a row that can be moved, put in another category, edited or deleted. What
 * is open lives in the organiser and not in the row, so the row only compares ids to learn whether
 * to show its form or its delete question. Moves go through `arrange`, which shows the new order
 * before the server has it; other changes go through `change`, which waits for the server. The
 * form sends only the fields that the person changed, after comparing them with the channel as it
 * is on the server at that time.
 */
import { Check, Hash, Pencil, Table2, Trash2, Volume2 } from 'lucide-react';
import { useRef } from 'react';
import { api } from '@/core/api/api';
import { useLastWords } from '@/core/notifications/useLastWords';
import { isKnownWithout, type ServerLayout } from '@/core/servers/serverLists';
import { ownPermissions, rightsFrom } from '@/core/servers/serverRights';
import { useServersStore } from '@/core/servers/serversStore';
import { ownChanges } from '@/core/state/ownChanges';
import { refuseOvertaken } from '@/core/state/refuseOvertaken';
import { MenuItem, MenuLabel, MenuRule } from '@/core/ui/ContextMenu';
import { IconButton } from '@/core/ui/IconButton';
import { SelectBox } from '@/core/ui/SelectBox';
import type { Channel, RoomTheme } from '@/core/wire/servers';
import styles from './ChannelRow.module.css';
import { ConfirmDelete } from './ConfirmDelete';
import { orderedCategories, orderedChannels, withChannelInGroup, withChannelMoved } from './channelOrder';
import { InlineForm } from './InlineForm';
import { MoveButtons } from './MoveButtons';
import { RowMenu } from './RowMenu';
import { TextField } from './TextField';
import type { ChannelEdits, Organiser } from './useOrganiser';

/**
 * The first of each pair is what is sent and compared with the channel's `roomTheme`, the second
 * is what people read. The menu keeps this order.
 */
const ROOM_THEMES: readonly (readonly [RoomTheme, string])[] = [
  ['None', 'Flat voice'],
  ['Lounge', 'Lounge'],
  ['NightLounge', 'Night Lounge'],
  ['GameRoom', 'Game Room'],
  ['Campfire', 'Campfire'],
  ['Cinema', 'Cinema'],
];
const MAX_TOPIC_LENGTH = 200;
/**
 * Stands in the select box for a `categoryId` of null, which is no option value. `moveToCategory`
 * turns it back into null before it compares or sends anything.
 */
const NO_CATEGORY = '';

/**
 * A missing topic becomes an empty text here, so that it equals an empty topic field and does not
 * count as a change.
 */
const textsOf = ({ name, topic }: Channel) => ({ name, topic: topic ?? '' });

interface ChannelRowProps {
  organiser: Organiser;
  layout: ServerLayout;
  channel: Channel;
  /** Stands among the channels that the server keeps for bots. */
  inBots: boolean;
  /** Its place among the `count` channels it can change places with. */
  index: number;
  /**
   * Must count only the channels of the same run. `withChannelMoved` swaps neighbours in the order
   * of the whole server, so the arrows have to stop at the run's ends: with a count of 3, index 0
   * cannot go up and index 2 cannot go down.
   */
  count: number;
}

export function ChannelRow({ organiser, layout, channel, inBots, index, count }: ChannelRowProps) {
  const { serverId, busy, opened, open, close, arrange, change } = organiser;
  const { id, name, topic, type } = channel;
  const categories = orderedCategories(layout);
  // The ids of the whole server in order, not just those of this channel's group, because both
  // requests for a new order send the full list.
  const idsOf = (next: ServerLayout) => orderedChannels(next).map((one) => one.id);

  // `arrange` runs the first function twice, on the layout shown and again on the one just loaded.
  // It must therefore work from `now` and not from the `layout` of this render, or changes by
  // others would be undone.
  function move(step: 1 | -1) {
    arrange(
      (now) => withChannelMoved(now, id, step),
      (next) => api.reorderChannels(serverId, idsOf(next)),
    );
  }
  function moveToCategory(chosen: string) {
    const categoryId = chosen || null;
    // Without this, choosing the same category again would send the channel to the end of its run.
    // A channel whose category is gone still carries the old id, so choosing no category for it
    // does go through.
    if (categoryId === channel.categoryId) return;
    arrange(
      (now) => withChannelInGroup(now, id, categoryId),
      (next) => api.moveChannel(serverId, id, categoryId, idsOf(next)),
    );
  }

  // `before` stays as it is while name and topic are typed over, so the form can tell what the
  // person changed. `open` may first ask about another form with unsaved text.
  function edit() {
    const before = textsOf(channel);
    open('channelEditor', { id, before, ...before });
  }

  const Glyph = type === 'Voice' ? Volume2 : Hash;
  // There is one editor for all the rows, and it belongs to the row whose id it carries.
  const edits = opened.channelEditor?.id === id ? opened.channelEditor : undefined;
  const isDeleting = opened.channelDeletion === id;
  return (
    <li className={styles.row} aria-label={name}>
      <Glyph className="dim" aria-hidden />
      {edits ? (
        <ChannelForm organiser={organiser} edits={edits} />
      ) : (
        <>
          <span className={styles.name}>
            <b className="cut">{name}</b>
            {topic && <small className="cut">{topic}</small>}
          </span>
          <MoveButtons label="Move" index={index} count={count} busy={busy} onMove={move} />
          {isDeleting ? (
            <ConfirmDelete
              busy={busy}
              onCancel={() => close('channelDeletion')}
              onDelete={() => void change(() => api.deleteChannel(serverId, id))}
            />
          ) : (
            <SelectBox
              title="Move to category"
              label="Move to category"
              options={[
                [NO_CATEGORY, 'No category'],
                ...categories.map((one) => [one.id, one.name] as const),
              ]}
              value={channel.categoryId ?? NO_CATEGORY}
              acts
              disabled={busy}
              onChange={moveToCategory}
            />
          )}
        </>
      )}
      <RowMenu name={name} isAway={!!edits || isDeleting}>
        <MenuItem icon={<Pencil />} onSelect={edit}>
          Edit channel
        </MenuItem>
        {type === 'Text' && !inBots && (
          <MenuItem icon={<Table2 />} disabled={busy} onSelect={() => open('channelType', id)}>
            Channel type
          </MenuItem>
        )}
        {type === 'Voice' && (
          <>
            <MenuRule />
            <MenuLabel>3D room theme</MenuLabel>
            {ROOM_THEMES.map(([roomTheme, label]) => (
              <MenuItem
                key={roomTheme}
                checked={roomTheme === channel.roomTheme}
                disabled={busy}
                onSelect={() => void change(() => api.updateChannel(serverId, id, { roomTheme }))}
              >
                {label}
              </MenuItem>
            ))}
          </>
        )}
        <MenuRule />
        <MenuItem icon={<Trash2 />} danger onSelect={() => open('channelDeletion', id)}>
          Delete channel
        </MenuItem>
      </RowMenu>
    </li>
  );
}

function ChannelForm({ organiser, edits }: { organiser: Organiser; edits: ChannelEdits }) {
  const { id, before, name, topic } = edits;
  // Each keystroke makes a new edits object. `close` relies on that: it leaves the editor open if
  // the object is no longer the one it knew when saving began.
  const type = (typed: Partial<ChannelEdits>) => organiser.type({ ...edits, ...typed });
  const close = () => organiser.close('channelEditor');
  /** As it was when the person began to change it, or was told that others have. */
  const known = useRef(before);

  // Somebody else may have changed the other field meanwhile. Without a name, the channel keeps its own.
  const changes = ownChanges({ name: name.trim() || before.name, topic: topic.trim() }, before);
  // An emptied name falls back to the old one and spaces at the ends are dropped, so typing
  // "general " over "general" leaves nothing to save.
  const isChanged = Object.keys(changes).length > 0;
  useLastWords({
    title: 'Your changes to the channel were not saved',
    words: Object.values(changes).join('\n').trim(),
    // Others have deleted it, taken the right to change it, or removed the writer from the server.
    isLost: () =>
      isKnownWithout(organiser.serverId, id) ||
      !rightsFrom(ownPermissions(organiser.serverId)).canManageChannels ||
      !useServersStore.getState().servers.some((server) => server.id === organiser.serverId),
  });

  // Runs inside `organiser.change`, so an error thrown at any step ends the saving and leaves the
  // form open with its text.
  async function send() {
    const channels = await api.serverChannels(organiser.serverId);
    // If the channel is no longer in the list, the texts last known are used, and the update
    // itself has to report the failure.
    const now = channels.filter((one) => one.id === id).map(textsOf)[0] ?? known.current;
    const last = known.current;
    // Set before the check, with the older texts kept in `last`. If the check throws, the next
    // save compares with what was found now, so a person who has been told of the other change can
    // still save over it.
    known.current = now;
    refuseOvertaken(changes, last, now);
    // More may have been typed meanwhile, and is saved next.
    known.current = textsOf(await api.updateChannel(organiser.serverId, id, changes));
  }
  // With nothing changed, the form closes without a request. Otherwise `close` runs only after
  // success, and keeps the form open if more was typed during the wait.
  function save() {
    if (!isChanged) return close();
    void organiser.change(send, close);
  }

  return (
    <InlineForm label="Edit channel" unsaved={isChanged} className="grow" onSubmit={save} onCancel={close}>
      <TextField
        label="Channel name"
        value={name}
        onChange={(typed) => type({ name: typed })}
        takesFocus
        movesAs={`name of ${id}`}
      />
      <TextField
        label="Channel topic (optional)"
        value={topic}
        onChange={(typed) => type({ topic: typed })}
        maxLength={MAX_TOPIC_LENGTH}
        movesAs={`topic of ${id}`}
      />
      <IconButton type="submit" label="Save" icon={<Check className="s" />} disabled={organiser.busy} />
    </InlineForm>
  );
}
