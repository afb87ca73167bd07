import { Check, Hash, Pencil, Volume2 } from 'lucide-react';
import { useState } from 'react';
import { ChannelTypeSettings } from '@/chat/lazyPieces';
import { api } from '@/core/api/api';
import type { ServerLayout } from '@/core/servers/serverLists';
import { Button } from '@/core/ui/Button';
import { IconButton } from '@/core/ui/IconButton';
import { SelectBox } from '@/core/ui/SelectBox';
import type { Channel, RoomTheme } from '@/core/wire/servers';
import { useFocusBack } from '../useFocusBack';
import { orderedCategories, orderedChannels, withChannelInGroup, withChannelMoved } from './channelOrder';
import { DeleteButton } from './DeleteButton';
import { InlineForm } from './InlineForm';
import { MoveButtons } from './MoveButtons';
import { TextField } from './TextField';
import type { Organiser } from './useOrganiser';

const ROOM_THEMES: readonly (readonly [RoomTheme, string])[] = [
  ['None', 'Flat voice'],
  ['Lounge', 'Lounge'],
  ['NightLounge', 'Night Lounge'],
  ['GameRoom', 'Game Room'],
  ['Campfire', 'Campfire'],
  ['Cinema', 'Cinema'],
];
const MAX_TOPIC_LENGTH = 200;
const NO_CATEGORY = '';

interface ChannelRowProps {
  organiser: Organiser;
  layout: ServerLayout;
  channel: Channel;
  /** Stands among the channels that the server keeps for bots. */
  inBots: boolean;
  /** Its place among the `count` channels it can change places with. */
  index: number;
  count: number;
}

export function ChannelRow({ organiser, layout, channel, inBots, index, count }: ChannelRowProps) {
  const { serverId, busy, opened, open, close, arrange, change } = organiser;
  const { id, name, topic, type } = channel;
  const [choosingType, setChoosingType] = useState(false);
  const editButton = useFocusBack(opened.channelEditor === id);
  const categories = orderedCategories(layout);
  const idsOf = (next: ServerLayout) => orderedChannels(next).map((one) => one.id);

  function move(step: 1 | -1) {
    const next = withChannelMoved(layout, id, step);
    arrange(next, () => api.reorderChannels(serverId, idsOf(next)));
  }
  function moveToCategory(chosen: string) {
    const categoryId = chosen || null;
    if (categoryId === channel.categoryId) return;
    const next = withChannelInGroup(layout, id, categoryId);
    arrange(next, () => api.moveChannel(serverId, id, categoryId, idsOf(next)));
  }

  const Glyph = type === 'Voice' ? Volume2 : Hash;
  if (opened.channelEditor === id) {
    return (
      <li>
        <Glyph className="dim" aria-hidden />
        <ChannelForm organiser={organiser} channel={channel} />
      </li>
    );
  }
  return (
    <li aria-label={name}>
      <Glyph className="dim" aria-hidden />
      <span className="organiser-name">
        <b className="cut">{name}</b>
        {topic && <small className="cut">{topic}</small>}
      </span>
      <span className="organiser-tools">
        {type === 'Text' && !inBots && (
          <Button
            size="s"
            aria-label={`Channel type for ${name}`}
            disabled={busy}
            onClick={() => setChoosingType(true)}
          >
            Channel type
          </Button>
        )}
        {type === 'Voice' && (
          <SelectBox
            title="3D room theme"
            label={`3D room theme for ${name}`}
            options={ROOM_THEMES}
            value={channel.roomTheme}
            disabled={busy}
            onChange={(roomTheme) => void change(() => api.updateChannel(serverId, id, { roomTheme }))}
          />
        )}
        <SelectBox
          title="Move to category"
          label="Move to category"
          options={[[NO_CATEGORY, 'No category'], ...categories.map((one) => [one.id, one.name] as const)]}
          value={channel.categoryId ?? NO_CATEGORY}
          disabled={busy}
          onChange={moveToCategory}
        />
        <span className="organiser-icons">
          <MoveButtons label="Move" index={index} count={count} busy={busy} onMove={move} />
          <IconButton
            ref={editButton}
            size="s"
            label="Edit channel"
            icon={<Pencil className="s" />}
            onClick={() => open('channelEditor', id)}
          />
          <DeleteButton
            label="Delete channel"
            asking={opened.channelDeletion === id}
            busy={busy}
            onAsk={() => open('channelDeletion', id)}
            onCancel={() => close('channelDeletion')}
            onDelete={() => void change(() => api.deleteChannel(serverId, id))}
          />
        </span>
      </span>
      {choosingType && <ChannelTypeSettings channel={channel} onClose={() => setChoosingType(false)} />}
    </li>
  );
}

function ChannelForm({ organiser, channel }: Pick<ChannelRowProps, 'organiser' | 'channel'>) {
  const [name, setName] = useState(channel.name);
  const [topic, setTopic] = useState(channel.topic ?? '');
  const close = () => organiser.close('channelEditor');

  function save() {
    const fields = { name: name.trim(), topic: topic.trim() };
    if (!fields.name) return close();
    void organiser.change(() => api.updateChannel(organiser.serverId, channel.id, fields), close);
  }

  return (
    <InlineForm label="Edit channel" className="grow" onSubmit={save} onCancel={close}>
      <TextField label="Channel name" value={name} onChange={setName} takesFocus />
      <TextField
        label="Channel topic (optional)"
        value={topic}
        onChange={setTopic}
        maxLength={MAX_TOPIC_LENGTH}
      />
      <IconButton type="submit" label="Save" icon={<Check className="s" />} disabled={organiser.busy} />
    </InlineForm>
  );
}
