/** A bot that posts what can be had for nothing, in a channel of its own. */
import { FREE_GAMES_BOT_ID } from '@/core/notifications/freeGamesBot';
import type { BotEmbed } from '@/core/wire/messages';
import { memberKey } from '../access';
import { addChannel } from '../founding';
import type { MessageDraft } from '../messageLog';
import { createUser } from '../people';
import { newId, type World } from '../state';

/**
 * One hour in milliseconds, 3,600,000. The ages of the posts and the bot's joining date are both
 * counted in it.
 */
const HOUR_MS = 60 * 60_000;

/**
 * The posts stand oldest first, at 75, 49 and 22 hours before the start, and the map below keeps
 * that order. Everything besides hoursAgo goes into the embed as it stands, so a new field here
 * has to be one that BotEmbed knows.
 */
const POSTS: (BotEmbed & { hoursAgo: number })[] = [
  {
    hoursAgo: 75,
    category: 'loot',
    color: '#c4a7ff',
    authorName: 'Harbour Lights',
    title: 'The Lantern Keeper’s coat and hat',
    url: 'https://harbourlights.example/keeper',
    description: 'Six warm things to wear on the pier. Yours to keep once they are in your wardrobe.',
    tags: ['Cosmetic', 'Any edition'],
    ctaUrl: 'https://harbourlights.example/keeper',
    ctaText: 'Claim the set',
    footerText: 'Until Sunday evening',
  },
  {
    hoursAgo: 49,
    category: 'earlyaccess',
    color: '#8fd9c4',
    authorName: 'Little Ferry Studio',
    title: 'Moss & Mortar',
    url: 'https://mossandmortar.example',
    description: 'Mend a ruined village with up to three friends. Open to everyone while it is being built.',
    fields: [
      { name: 'Players', value: '**1–4**, together online', inline: true },
      { name: 'Size', value: '2.1 GB', inline: true },
    ],
    tags: ['Building', 'Co-op'],
    ctaUrl: 'https://mossandmortar.example',
    footerText: 'Early access',
  },
  {
    hoursAgo: 22,
    category: 'game',
    color: '#ff9d68',
    authorName: 'Free this week',
    title: 'Paper Boats',
    url: 'https://paperboats.example',
    description:
      'Fold a boat, pick a gutter, hope for rain. A quiet racing game for people who are in no hurry.',
    fields: [
      { name: 'Price', value: '14.99 → **free**', inline: true },
      { name: 'Reviews', value: '**94 %** like it', inline: true },
      { name: 'Plays on', value: 'Windows, macOS and Linux' },
    ],
    tags: ['Racing', 'Cosy', 'Split screen'],
    ctaUrl: 'https://paperboats.example/free',
    ctaText: 'Get it for free',
    footerText: 'Until Thursday, 5 PM',
  },
];

/** Adds the channel with its bot, and gives the posts and their place. */
export function addDeals(world: World, serverId: string): { placeId: string; posts: MessageDraft[] } {
  // Made before the channel, because the channel has to name the category it belongs to.
  const categoryId = newId();
  // The id is both the key in the map and a field of the record, and the two must stay equal.
  world.categories.set(categoryId, { id: categoryId, serverId, name: 'Bots', position: 99, isBots: true });
  const { id: placeId } = addChannel(world, serverId, {
    name: 'free-games',
    type: 'Text',
    topic: 'What can be had for nothing this week',
    roomTheme: 'None',
    categoryId,
  });
  // The bot takes its id from a shared constant instead of newId, so other code can tell it by
  // that id.
  const bot = createUser(world, {
    id: FREE_GAMES_BOT_ID,
    userName: 'free-games',
    displayName: 'Free Games',
    accentColor: '#2c8a6b',
    badgeText: 'Deals',
    badgeColor: '#2c8a6b',
    isBot: true,
    scene: { presence: 'online' },
  });
  const id = memberKey(serverId, bot.id);
  // Thirty days back, well before the oldest post at 75 hours, so the bot never seems to have
  // spoken before it joined.
  const joinedAt = new Date(Date.now() - 30 * 24 * HOUR_MS).toISOString();
  world.members.set(id, { id, serverId, userId: bot.id, roleIds: [], joinedAt });

  // Taking hoursAgo out first keeps it from ending up in the embed. For the newest post it gives
  // 22 × 3,600,000, so createdAt lies 79,200,000 ms before now.
  const posts = POSTS.map(({ hoursAgo, ...embed }) => ({
    placeId,
    direct: false,
    authorId: bot.id,
    content: '',
    createdAt: new Date(Date.now() - hoursAgo * HOUR_MS).toISOString(),
    embed,
  }));
  // The drafts are only handed back here. The caller has to put them into the message log.
  return { placeId, posts };
}
