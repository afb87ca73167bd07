/*
 * Holds the text of one release's notes and joins it to the client's version in one exported
 * constant. The prose is typed without version or date, and both are added at the end. The version
 * comes from the same constant that the hook for the notes stores as seen, so what is announced
 * and what is remembered cannot drift apart.
 */
import { CURRENT_RELEASE } from './currentRelease';

export interface ReleaseFeature {
  title: string;
  description: string;
  /** How to reach it: screens and controls joined by " > ". */
  where?: string;
  emoji: string;
  /**
   * Not unique: two features below carry 'Chat', so a tag cannot serve as a key.
   */
  tag?: string;
  /** Absent means every platform. */
  platform?: 'windows' | 'android';
}

/**
 * Has no version of its own, so the type check refuses one written into `content`, and the
 * constant stays the one source.
 */
interface ReleaseContent {
  name: string;
  summary: string;
  /**
   * To the type check this is any string: a misspelt name compiles.
   */
  visual: string;
  features: ReleaseFeature[];
  fixes: string[];
}

export interface ReleaseNotes extends ReleaseContent {
  version: string;
  /** Calendar date, YYYY-MM-DD. */
  date: string;
}

const content: ReleaseContent = {
  name: 'Everything has a place now.',
  summary:
    'Home, your servers and the people in them each got a corner of their own. Your friends, messages and pictures are where you left them; the way between them is shorter.',
  visual: 'lounge',
  features: [
    {
      title: 'One rail for every place',
      description:
        'Home sits at the top, your servers below it. A small count shows who has written while you were away, and the bar beside a server tells you where you are.',
      where: 'Left rail',
      emoji: '🧭',
      tag: 'Navigation',
    },
    {
      title: 'A lounge for the people around',
      description:
        'Members now hang out beside the chat. See who is online, who is in voice and what everyone is up to, without leaving the conversation.',
      where: 'Any server > Members',
      emoji: '🛋️',
      tag: 'People',
    },
    {
      title: 'Make the room yours',
      description:
        'Choose a theme and an accent, set the text size, and decide how close together messages stand. Each choice shows at once.',
      where: 'Settings > Appearance',
      emoji: '🎨',
      tag: 'Layout',
    },
    {
      title: 'You decide what others see',
      description:
        'Share the game you are playing or the song you are hearing with friends, with single servers, or with nobody at all.',
      where: 'Settings > Activity',
      emoji: '🎮',
      tag: 'Activity',
    },
    {
      title: 'Find tonight’s film together',
      description:
        'Films and series have their own corner. Send a title to a friend and it arrives as a card that opens right there.',
      where: 'Left rail > Watch',
      emoji: '🍿',
      tag: 'Watch',
    },
    {
      title: 'Jump anywhere from the keyboard',
      description:
        'Type a few letters of a channel, a friend or a server and press Enter. That’s the whole trick.',
      where: 'Ctrl K',
      emoji: '⚡',
      tag: 'Chat',
    },
    {
      title: 'Keep what matters within reach',
      description:
        'Save a message for yourself, set a reminder, or look through everything pinned in a channel. Threads and search live in the same panel.',
      where: 'Text channel > Chat tools',
      emoji: '🔖',
      tag: 'Chat',
    },
  ],
  fixes: [
    'Unread counts clear as soon as you have read the channel, on every device.',
    'The list keeps its place while older messages load.',
    'Messages you missed while your computer slept appear without a restart.',
    'Long names end in an ellipsis and no longer push buttons aside.',
    'Menus stay inside the window, also near its edges.',
    'With reduced motion on, nothing moves that doesn’t have to.',
  ],
};

/**
 * The spread comes last, so a version or date inside `content` would win over the two before it;
 * its type has neither. New text alone does not make the notes open by themselves again: a device
 * that has stored '0.1.0' as seen waits until CURRENT_RELEASE differs from it.
 */
export const RELEASE_NOTES: ReleaseNotes = { version: CURRENT_RELEASE, date: '2026-11-27', ...content };
