/** The platform's bots, and the servers they are in. */
import { FREE_GAMES_BOT_ID } from '@/core/notifications/freeGamesBot';
import type { Bot } from '@/core/wire/media';
import { Permission } from '@/core/wire/permissions';
import { may, memberKey, serverFor } from '../access';
import type { Area } from '../area';
import { joinServer, leaveServer } from '../joining';
import { DJ_USER_ID } from '../music/djAccount';
import { notFound } from '../refusal';
import type { MemberRecord, UserRecord } from '../state';

/**
 * Looked up by the bot's id. A bot without an entry is shown with an empty description.
 */
const DESCRIPTIONS: Record<string, string> = {
  [DJ_USER_ID]: 'Plays music in voice channels. Join one and write /play with a title or a mood.',
  [FREE_GAMES_BOT_ID]: 'Tells you which games cost nothing this week.',
};

/**
 * The source is what a member's record stores, so changing one here would cut existing
 * subscriptions loose. Name and colour are only for show.
 */
const ALERT_ROLES = [
  { source: 'steam', name: 'Steam', color: '#5aa9ff' },
  { source: 'epic', name: 'Epic Games', color: '#b9b2cb' },
  { source: 'gog', name: 'GOG', color: '#c39bff' },
  { source: 'other', name: 'Other stores', color: null },
];

export function botRoutes(area: Area): void {
  const { handle, world } = area;
  // A person's id is refused just like an unknown one. Without this, the routes that add and
  // remove bots would work on ordinary members too.
  const botFor = (id: string): UserRecord => {
    const bot = world.users.get(id);
    if (!bot?.isBot) throw notFound('That bot');
    return bot;
  };

  handle('bots', ({ user }) => {
    // Only servers that the person belongs to. The bot's list of servers is drawn from these, so
    // its presence elsewhere isn't told.
    const servers = [...world.servers.values()].filter(({ id }) => world.members.has(memberKey(id, user.id)));
    const view = (bot: UserRecord): Bot => ({
      id: bot.id,
      userName: bot.userName,
      displayName: bot.displayName,
      description: DESCRIPTIONS[bot.id] ?? '',
      avatarUrl: bot.avatarUrl,
      accentColor: bot.accentColor,
      badgeText: bot.badgeText,
      badgeColor: bot.badgeColor,
      inServerIds: servers.map(({ id }) => id).filter((id) => world.members.has(memberKey(id, bot.id))),
    });
    return {
      bots: [...world.users.values()].filter(({ isBot }) => isBot).map(view),
      servers: servers.map(({ id, name, iconUrl, iconColor }) => {
        // The same right that adding and removing a bot ask for, so the page can offer just the
        // servers where it would work.
        return { id, name, iconUrl, iconColor, canManage: may(world, user.id, id, Permission.ManageServer) };
      }),
    };
  });

  handle('addBotToServer', ({ user, params }) => {
    // The bot and the server are both checked before joinServer is called, so a refusal changes
    // nothing.
    joinServer(
      area,
      botFor(params.botId),
      serverFor(world, user, params.serverId, Permission.ManageServer).id,
    );
  });

  handle('removeBotFromServer', ({ user, params }) => {
    const server = serverFor(world, user, params.serverId, Permission.ManageServer);
    leaveServer(area, botFor(params.botId).id, server.id);
  });

  /** The person as a member of a server that has the bot. */
  const subscriberIn = (user: UserRecord, serverId: string): MemberRecord => {
    const { id } = serverFor(world, user, serverId);
    const member = world.members.get(memberKey(id, user.id));
    // Subscribing makes sense only where the bot is present, so its membership is needed as well
    // as the person's.
    if (!member || !world.members.has(memberKey(id, FREE_GAMES_BOT_ID))) throw notFound('That bot');
    return member;
  };

  handle('botAlertRoles', ({ user, params }) => {
    // Members who have never chosen have no list, which counts as no subscription.
    const { alertSources = [] } = subscriberIn(user, params.serverId);
    return ALERT_ROLES.map((role) => ({ ...role, subscribed: alertSources.includes(role.source) }));
  });

  handle('setBotAlertRole', ({ user, params, body }) => {
    const member = subscriberIn(user, params.serverId);
    // Sources outside the list are refused, so nothing unknown ends up in the member's record.
    if (!ALERT_ROLES.some(({ source }) => source === params.source)) throw notFound('That alert role');
    // The source is taken out first in either case, so subscribing twice leaves no duplicate:
    // steam and gog, with steam chosen again, become gog and steam.
    const others = (member.alertSources ?? []).filter((source) => source !== params.source);
    member.alertSources = body.subscribed ? [...others, params.source] : others;
  });
}
