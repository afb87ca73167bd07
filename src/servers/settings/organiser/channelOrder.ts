import type { ServerLayout } from '@/core/servers/serverLists';
import type { Channel, ChannelType } from '@/core/wire/servers';

/** A category's id, or null for the channels in none. */
type GroupId = string | null;

const byPosition = (a: { position: number }, b: { position: number }) => a.position - b.position;

const renumber = <Item extends object>(items: readonly Item[]) =>
  items.map((item, position) => ({ ...item, position }));

export const orderedCategories = ({ categories }: ServerLayout) => [...categories].sort(byPosition);

/** A group's channels of one kind, among which each can be moved up and down. */
export function runOf(layout: ServerLayout, groupId: GroupId, type: ChannelType): Channel[] {
  const isKnown = (id: GroupId) => layout.categories.some((category) => category.id === id);
  return layout.channels
    .filter((channel) => {
      // The two lists are loaded side by side: a category may have gone in between, its channels have not.
      const group = isKnown(channel.categoryId) ? channel.categoryId : null;
      return group === groupId && channel.type === type;
    })
    .sort(byPosition);
}

/** All channels as people see them, which is the order that the server keeps. */
export function orderedChannels(layout: ServerLayout): Channel[] {
  const groups: GroupId[] = [null, ...orderedCategories(layout).map(({ id }) => id)];
  return groups.flatMap((id) => [...runOf(layout, id, 'Text'), ...runOf(layout, id, 'Voice')]);
}

function swapped<Item extends { id: string }>(items: readonly Item[], id: string, step: 1 | -1): Item[] {
  const from = items.findIndex((item) => item.id === id);
  const [item, neighbour] = [items[from], items[from + step]];
  if (!item || !neighbour) return [...items];
  return items.map((one) => (one === item ? neighbour : one === neighbour ? item : one));
}

export const withCategoryMoved = (layout: ServerLayout, id: string, step: 1 | -1): ServerLayout => ({
  ...layout,
  categories: renumber(swapped(orderedCategories(layout), id, step)),
});

/** For a channel that has a neighbour on that side in its run. */
export const withChannelMoved = (layout: ServerLayout, id: string, step: 1 | -1): ServerLayout => ({
  ...layout,
  channels: renumber(swapped(orderedChannels(layout), id, step)),
});

/** Puts a channel after the others of its kind in another group. */
export function withChannelInGroup(layout: ServerLayout, id: string, categoryId: GroupId): ServerLayout {
  const channels = layout.channels.map((channel) =>
    channel.id === id ? { ...channel, categoryId, position: Number.MAX_SAFE_INTEGER } : channel,
  );
  return { ...layout, channels: renumber(orderedChannels({ ...layout, channels })) };
}
