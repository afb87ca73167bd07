import type { Channel, ChannelCategory } from '@/core/wire/servers';

interface ChannelGroupView {
  /** Under which the group's collapsed state is kept. */
  key: string;
  label: string;
  channels: Channel[];
}

const byPosition = (a: { position: number }, b: { position: number }) => a.position - b.position;

/**
 * The channel list as it is shown: channels without a category first, bots last, and in every group text before
 * voice. A search leaves only the channels whose name contains it, and the groups that hold one.
 */
export function groupChannels(
  channels: Channel[],
  categories: ChannelCategory[],
  search: string,
): ChannelGroupView[] {
  const wanted = search.trim().toLocaleLowerCase();
  const found = channels
    .filter(({ name }) => name.toLocaleLowerCase().includes(wanted))
    .sort((a, b) => Number(a.type === 'Voice') - Number(b.type === 'Voice') || byPosition(a, b));
  const loose = found.filter(({ categoryId }) => !categoryId);
  const looseGroup = (type: Channel['type'], label: string): ChannelGroupView => ({
    key: `navigation-${type}`,
    label,
    channels: loose.filter((channel) => channel.type === type),
  });

  const named = [...categories]
    .sort((a, b) => Number(a.isBots) - Number(b.isBots) || byPosition(a, b))
    .map(({ id, name }) => ({
      key: id,
      label: name,
      channels: found.filter(({ categoryId }) => categoryId === id),
    }));
  return [
    ...[looseGroup('Text', 'Conversations'), looseGroup('Voice', 'Hang out')].filter(hasChannels),
    // Someone who manages the server has to see the categories that are still empty.
    ...(wanted ? named.filter(hasChannels) : named),
  ];
}

const hasChannels = ({ channels }: ChannelGroupView): boolean => channels.length > 0;
