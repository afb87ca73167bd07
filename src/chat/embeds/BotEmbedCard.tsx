import type { BotEmbed } from '@/core/wire/records';

/** The card of a bot's message. */
export function BotEmbedCard(_props: { embed: BotEmbed }) {
  return null;
}
