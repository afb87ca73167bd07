import type { MusicAction } from './voice';

export type MusicCommandName = MusicAction | 'play' | 'queue' | 'nowplaying' | 'music';

interface MusicCommand {
  usage: string;
  description: string;
  /** Other words for the same. */
  aliases: readonly string[];
}

const command = (usage: string, description: string, ...aliases: string[]): MusicCommand => ({
  usage,
  description,
  aliases,
});

/** What the music bot answers to, in the order in which it is offered. People write it as ordinary messages. */
export const MUSIC_COMMANDS: Readonly<Record<MusicCommandName, MusicCommand>> = {
  play: command('/play <song or link>', 'Queue a track and start playing (YouTube & more)', 'p'),
  skip: command('/skip', 'Skip the current track', 's', 'next'),
  queue: command('/queue', "Show what's playing and what's next", 'q'),
  nowplaying: command('/nowplaying', 'Show the current track', 'np'),
  pause: command('/pause', 'Pause playback'),
  resume: command('/resume', 'Resume playback', 'unpause'),
  stop: command('/stop', 'Stop and clear the queue', 'clear'),
  leave: command('/leave', 'Disconnect the bot from voice', 'dc', 'disconnect'),
  music: command('/music', 'Show the music bot help', 'help'),
};

/** The commands of which the name or another word for them passes. */
export const findMusicCommands = (passes: (word: string) => boolean): MusicCommandName[] =>
  (Object.keys(MUSIC_COMMANDS) as MusicCommandName[]).filter((name) =>
    [name, ...MUSIC_COMMANDS[name].aliases].some(passes),
  );
