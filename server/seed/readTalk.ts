/**
 * What people of the demo world have said. A conversation starts with `== {days ago} {hour}` (for today: how
 * many minutes ago it ended), a line is `name: text`. Marks at its end: `^` answers the line before, `*` is
 * pinned, `[👍 2]` a reaction of two people, `(lake: Words)` a picture with its description. `{Soup 3 | Bread 2}`
 * makes the line the question of a poll with that many votes; after `!` it has ended.
 */

export interface Line {
  author: string;
  text: string;
  isReply: boolean;
  isPinned: boolean;
  picture?: string;
  pictureText?: string;
  reactions: [emoji: string, count: number][];
  poll?: { options: [text: string, votes: number][]; closed: boolean };
}

interface Conversation {
  daysAgo: number;
  /** The hour of the day, or for today how many minutes ago the talk ended. */
  start: number;
  lines: Line[];
}

const REACTION = /\s*\[(\S+) (\d+)\]\s*$/;
const POLL = /\s*\{([^}]+)\}(!?)$/;
const PICTURE = /\s*\((\w+): ([^)]+)\)\s*$/;

export function readTalk(talk: string): Conversation[] {
  const conversations: Conversation[] = [];
  for (const row of talk.split('\n')) {
    const start = /^== (\d+) (\d+)/.exec(row);
    const said = /^(\w+): (.*)$/.exec(row);
    if (start) conversations.push({ daysAgo: Number(start[1]), start: Number(start[2]), lines: [] });
    else if (said?.[1]) conversations.at(-1)?.lines.push(readLine(said[1], said[2] ?? ''));
  }
  return conversations;
}

function readLine(author: string, said: string): Line {
  const line: Line = { author, text: said, isReply: false, isPinned: false, reactions: [] };
  const cut = (mark: RegExp) => {
    const found = mark.exec(line.text);
    if (found) line.text = line.text.slice(0, found.index);
    return found;
  };
  for (let found = cut(REACTION); found; found = cut(REACTION)) {
    line.reactions.unshift([found[1] ?? '', Number(found[2])]);
  }
  line.isPinned = cut(/ \*$/) !== null;
  line.isReply = cut(/ \^$/) !== null;
  const poll = cut(POLL);
  if (poll) {
    const options = (poll[1] ?? '').split('|').map((option): [string, number] => {
      const [, text = '', votes] = /^(.*) (\d+)$/.exec(option.trim()) ?? [];
      return [text, Number(votes)];
    });
    line.poll = { options, closed: poll[2] === '!' };
  }
  const picture = cut(PICTURE);
  if (picture) {
    line.picture = picture[1];
    line.pictureText = picture[2];
  }
  return line;
}
