/*
 * Builds a list of tiles and draws each as a button that runs its action and makes the character
 * react on hover or focus. What the tiles do is handed in through props, either as direct
 * callbacks or as settings pages opened through actions. The stores supply what some tiles depend
 * on: a voice channel for the sounds, a server for the invite. Without it such a tile stays in its
 * place, with a hint that says so and no action.
 */
import {
  AudioLines,
  Bell,
  Bot,
  Box,
  Keyboard,
  LogIn,
  type LucideIcon,
  Palette,
  Plus,
  Settings,
  Sofa,
  Sparkles,
  TicketPlus,
  UserPlus,
} from 'lucide-react';
import type { CSSProperties } from 'react';
import { densAvailable } from '@/core/rooms/roomStore';
import { useServersStore } from '@/core/servers/serversStore';
import type { HomeProps } from '@/social/Home';
import { useVoiceStore } from '@/voice/voiceStore';
import { type HeroEmote, triggerEasterEgg } from '../hero/easterEggs';
import styles from './ShortcutTiles.module.css';

interface ShortcutTilesProps {
  actions: HomeProps['hub'];
  onAddFriend: () => void;
  onBots: () => void;
  onWhatsNew: () => void;
  onMyRoom: () => void;
}

interface Tile {
  icon: LucideIcon;
  color: string;
  /**
   * Doubles as the React key, so two tiles must not share one.
   */
  label: string;
  /**
   * Shown and also read out after the label, so where run can be missing the hint has to change
   * with it.
   */
  hint: string;
  /** Missing while it cannot be done; the hint then says why. */
  run?: () => void;
  /** How the character answers to the pointer over it. */
  emote: HeroEmote;
}

/** What people look for most, one press away. */
export function ShortcutTiles({ actions, onAddFriend, onBots, onWhatsNew, onMyRoom }: ShortcutTilesProps) {
  // The current server, or else the first in the list: with servers A and B and no current one,
  // invites are for A. It is undefined when there is neither, which takes the action from the
  // invite tile.
  const serverId = useServersStore(({ currentId, servers }) => currentId ?? servers[0]?.id);
  const voiceChannelId = useVoiceStore((state) => state.channelId);
  // Returns a handler instead of opening the page, so it can be called while the list is built:
  // settings('profile') opens nothing until its tile is pressed.
  const settings = (page: string) => () => actions.onOpenSettings(page);
  // The order here is the order on screen and for the Tab key. My Room is spread in only where
  // dens are available, so elsewhere it is absent instead of disabled.
  const tiles: Tile[] = [
    ...(densAvailable
      ? [
          {
            icon: Sofa,
            color: '#e2953b',
            label: 'My Room',
            hint: 'Decorate your cosy den and invite friends',
            run: onMyRoom,
            emote: 'wave' as const,
          },
        ]
      : []),
    {
      icon: Box,
      color: '#8a6cf0',
      label: '3D Character',
      hint: 'Dress up your avatar for the 3D rooms',
      run: settings('character'),
      emote: 'spin',
    },
    {
      icon: Palette,
      color: '#e0609a',
      label: 'Profile & Appearance',
      hint: 'Themes, colours and your look',
      run: settings('appearance'),
      emote: 'cheer',
    },
    {
      icon: Settings,
      color: '#8190ac',
      label: 'Settings',
      hint: 'Account, voice and more',
      run: settings('profile'),
      emote: 'no',
    },
    {
      icon: AudioLines,
      color: '#e2953b',
      label: 'Soundboard',
      hint: voiceChannelId ? 'Play sounds in your voice channel' : 'Join a voice channel first',
      run: voiceChannelId ? () => actions.onOpenVoice(voiceChannelId) : undefined,
      emote: 'dance',
    },
    {
      icon: UserPlus,
      color: '#45ad6c',
      label: 'Add friend',
      hint: 'Send a request by username',
      run: onAddFriend,
      emote: 'wave',
    },
    {
      icon: Plus,
      color: '#35aec4',
      label: 'Create a server',
      hint: 'Start a new hangout',
      run: actions.onCreateServer,
      emote: 'jump',
    },
    {
      icon: LogIn,
      color: '#5b8def',
      label: 'Join a server',
      hint: 'Got an invite code? Hop in',
      run: actions.onJoinServer,
      emote: 'jump',
    },
    {
      icon: Bot,
      color: '#2fa89a',
      label: 'Bots',
      hint: 'Music and helpers for your servers',
      run: onBots,
      emote: 'yes',
    },
    {
      icon: Sparkles,
      color: '#d9a62e',
      label: "What's New",
      hint: 'Latest features and fixes',
      run: onWhatsNew,
      emote: 'cheer',
    },
    {
      icon: TicketPlus,
      color: '#e0566f',
      label: 'Invite friends',
      hint: serverId ? 'Create an invite code' : 'Create or join a server first',
      run: serverId ? () => actions.onInvite(serverId) : undefined,
      emote: 'wave',
    },
    {
      icon: Bell,
      color: '#e87a44',
      label: 'Notifications',
      hint: 'Sounds, alerts and quiet hours',
      run: settings('notifications'),
      emote: 'yes',
    },
    {
      icon: Keyboard,
      color: '#7077e8',
      label: 'Keyboard shortcuts',
      hint: 'Push-to-talk, mute and more',
      run: settings('keybinds'),
      emote: 'crouch',
    },
  ];
  // run goes to onClick as it is, so a callback handed straight through, such as onAddFriend, is
  // called with the click event. One that gains an optional parameter needs a wrapper in the list
  // above. aria-disabled does not block a press by itself; a tile without run does nothing because
  // it has no handler. Its emote still plays.
  return (
    <section className={styles.shortcuts}>
      <h3>Shortcuts</h3>
      <nav className={styles.tiles} aria-label="Quick actions">
        {tiles.map(({ icon: Icon, color, label, hint, run, emote }) => (
          <button
            key={label}
            type="button"
            className={styles.tile}
            aria-label={`${label}: ${hint}`}
            // Still reachable, so that the reason can be heard.
            aria-disabled={!run}
            onClick={run}
            onPointerEnter={() => triggerEasterEgg(emote)}
            onFocus={() => triggerEasterEgg(emote)}
          >
            <span className="tone" style={{ '--c': color } as CSSProperties}>
              <Icon aria-hidden />
            </span>
            <span className="two grow">
              <b className="cut">{label}</b>
              <small>{hint}</small>
            </span>
          </button>
        ))}
      </nav>
    </section>
  );
}
