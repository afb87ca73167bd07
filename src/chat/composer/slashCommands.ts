/**
 * Holds the list of music commands and finds those that fit what has been typed so far. Names and
 * aliases are stored without the slash, which only the usage text carries, so a prefix has to come
 * without it too.
 */
interface SlashCommand {
  name: string;
  usage: string;
  description: string;
  aliases: readonly string[];
}

const command = (name: string, usage: string, description: string, ...aliases: string[]): SlashCommand => ({
  name,
  usage,
  description,
  aliases,
});

/** What the music bot answers to. They are sent as ordinary messages, and the bot reads them. */
export const MUSIC_COMMANDS: readonly SlashCommand[] = [
  command('play', '/play <song or link>', 'Queue a track and start playing (YouTube & more)', 'p'),
  command('skip', '/skip', 'Skip the current track', 's', 'next'),
  command('queue', '/queue', "Show what's playing and what's next", 'q'),
  command('nowplaying', '/nowplaying', 'Show the current track', 'np'),
  command('pause', '/pause', 'Pause playback'),
  command('resume', '/resume', 'Resume playback', 'unpause'),
  command('stop', '/stop', 'Stop and clear the queue', 'clear'),
  command('leave', '/leave', 'Disconnect the bot from voice', 'dc', 'disconnect'),
  command('music', '/music', 'Show the music bot help', 'help'),
];

/**
 * An empty prefix gives the whole list. Matches keep the list's order, and an alias counts like a
 * name: "n" finds skip, through "next", and then nowplaying.
 */
export function matchMusicCommands(prefix: string): SlashCommand[] {
  const typed = prefix.toLowerCase();
  return MUSIC_COMMANDS.filter(({ name, aliases }) =>
    [name, ...aliases].some((one) => one.startsWith(typed)),
  );
}
