import { desktopBridge } from '@/core/api/desktopBridge';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { uiSounds } from '@/core/sounds/uiSounds';
import type { NavigationTarget } from '@/core/wire/navigation';
import { getForceDesktopNotifications, isWatchedElsewhere, watchedPlace } from './coverFlags';
import { showOnPage } from './pageNotices';
import { isWindowFocused } from './windowFocus';

/** Chooses the sound. A mention is never folded into a group. */
export type NotificationKind = 'message' | 'mention' | 'notify';

export interface AppNotification {
  title: string;
  body: string;
  kind: NotificationKind;
  /** Where a click leads. */
  target?: NavigationTarget;
  /** Items with the same key that follow closely are summed up. */
  groupKey?: string;
  /** Title of the summary; else that of the group's first item. */
  groupLabel?: string;
  /** Plural, for the summary's body; else "messages". */
  groupNoun?: string;
  isBot?: boolean;
  fromServerChannel?: boolean;
  /** Also to be read on the page, where nothing else says it. */
  onPage?: boolean;
  /** For `notifyDesktop` alone: no sound of the system's own. */
  silent?: boolean;
}

type Delivery = Pick<AppNotification, 'title' | 'body' | 'kind' | 'target' | 'onPage'>;

/** Applies the notification settings, folds bursts, and announces what is left with its sound. */
export function notify(item: AppNotification): void {
  const settings = useSettingsStore.getState();
  const isMention = item.kind === 'mention';
  const placeId = item.target?.channelId ?? item.target?.conversationId;
  if (placeId && isWatchedElsewhere(placeId)) return;
  if (settings.notifyMentionsOnly && item.fromServerChannel && !isMention) return;

  if (item.isBot) {
    if (settings.botNotifications === 'all') deliver(item);
    else if (settings.botNotifications === 'digest') fold(item, item.groupKey ?? 'bot', 'digest');
  } else if (settings.groupNotifications && item.groupKey && !isMention) {
    fold(item, item.groupKey, 'burst');
  } else {
    deliver(item);
  }
}

/** A group is summed up once nothing has joined it for this long. */
const NOTIFICATION_GROUP_MS = 4000;

interface Group {
  /** A burst shows its first item at once and counts the rest; a digest holds back and counts them all. */
  style: 'burst' | 'digest';
  count: number;
  label: string;
  noun: string;
  latest: Delivery;
  timer: ReturnType<typeof setTimeout>;
}

const groups = new Map<string, Group>();

function fold(item: AppNotification, key: string, style: Group['style']): void {
  const timer = setTimeout(() => closeGroup(key), NOTIFICATION_GROUP_MS);
  const open = groups.get(key);
  if (open) {
    clearTimeout(open.timer);
    open.timer = timer;
    open.count += 1;
    open.latest = {
      title: item.title,
      body: item.body,
      kind: open.latest.kind,
      target: item.target ?? open.latest.target,
    };
    return;
  }

  groups.set(key, {
    style,
    count: style === 'digest' ? 1 : 0,
    label: item.groupLabel ?? item.title,
    noun: item.groupNoun ?? 'messages',
    latest: item,
    timer,
  });
  if (style === 'burst') deliver(item);
}

function closeGroup(key: string): void {
  const group = groups.get(key);
  if (!group) return;
  groups.delete(key);

  const { style, count, label, noun, latest } = group;
  const { channelId, conversationId = channelId } = latest.target ?? {};
  // Meanwhile the person has gone there to read, or wants to hear no more of it.
  const quiet: unknown[] = [watchedPlace(), ...useSettingsStore.getState().mutedChannels];
  if (count === 0 || (style === 'burst' && quiet.includes(conversationId))) return;
  if (style === 'digest' && count === 1) {
    deliver(latest);
    return;
  }
  const body = `${count} ${style === 'digest' ? 'new' : 'more'} ${noun}`;
  deliver({ title: label, body, kind: 'notify', target: latest.target });
}

function deliver({ title, body, kind, target, onPage }: Delivery): void {
  if (onPage) showOnPage({ title, body, target });
  if (!isWindowFocused() || getForceDesktopNotifications()) {
    // Always silent, because the sound below is ours.
    showNative({ title, body, target, silent: true });
  }
  uiSounds[kind]();
}

/** For what has its own sound and its own place on screen: shown only while the window is elsewhere. */
export function notifyDesktop(item: Pick<AppNotification, 'title' | 'body' | 'target' | 'silent'>): void {
  if (isWindowFocused()) return;
  const { title, body, target } = item;
  showNative({ title, body, target, silent: !!item.silent || !useSettingsStore.getState().sounds });
}

function showNative(notification: Pick<Delivery, 'title' | 'body' | 'target'> & { silent: boolean }): void {
  if (!useSettingsStore.getState().desktopNotifications) return;
  desktopBridge()?.notifications?.show?.(notification);
}
