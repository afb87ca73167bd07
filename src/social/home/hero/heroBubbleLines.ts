import { greetingFor } from './timeOfDay';

/** What goes on around the person right now, as far as the hub knows. */
export interface HubContext {
  onlineFriends: number;
  /** The liveliest voice room. */
  room?: { server: string; channel: string; theme: string | null; count: number };
  /** The first conversation with something new in it. */
  dm?: { from: string; count: number; isMissedCall: boolean };
  /** People inside one's own Den. */
  visitors?: { name: string; count: number };
  highlight?: { name: string; kind: 'room' };
}

export type BubbleAction = 'dm' | 'join' | 'room';

export interface BubbleLine {
  text: string;
  action?: BubbleAction;
}

const BUBBLE_MESSAGES = [
  'Try the Cute and Stylish looks in 3D Character ✨',
  'Click me for a surprise 🎉',
  'Hover a shortcut and I will react 👀',
  'Press the keyboard tile to see your shortcuts ⌨️',
];

interface Moment {
  hour: number;
  displayName: string;
  /** Picks the tip. */
  tip: number;
}

/** What the character says in turn. The most personal comes first. */
export function heroBubbleLines(context: HubContext, { hour, displayName, tip }: Moment): BubbleLine[] {
  const { dm, room, visitors, highlight, onlineFriends } = context;
  const lines: BubbleLine[] = [];
  if (dm) {
    const messages = dm.count === 1 ? 'a message' : `${dm.count} messages`;
    const text = dm.isMissedCall
      ? `You missed a call from ${dm.from} 📞`
      : `${dm.from} sent you ${messages} 💬`;
    lines.push({ text, action: 'dm' });
  }
  if (room) {
    const people = room.count === 1 ? '1 person' : `${room.count} people`;
    lines.push({
      text: `${room.server} has ${people} in ${room.theme ?? room.channel}. Join them?`,
      action: 'join',
    });
  }
  if (visitors) {
    const who =
      visitors.count === 1 ? `${visitors.name} is` : `${visitors.name} and ${visitors.count - 1} more are`;
    lines.push({ text: `${who} in your room 🏡`, action: 'room' });
  }
  if (highlight) lines.push({ text: `${highlight.name} just redecorated their room 🛋️` });
  lines.push({ text: `${greetingFor(hour)}, ${displayName}!` });
  lines.push({ text: friendsText(onlineFriends) });
  lines.push({ text: BUBBLE_MESSAGES[tip % BUBBLE_MESSAGES.length] ?? '' });
  return lines;
}

function friendsText(count: number): string {
  if (count === 0) return 'No friends online yet. Invite someone? 💌';
  return count === 1 ? '1 friend is online 🟢' : `${count} friends are online 🟢`;
}
