/*
 * Builds a list of tiles on each render and draws them all with the same button. Two of them
 * depend on live state: the soundboard needs a joined voice channel, and inviting needs a server.
 * Without it, such a tile has no `run` and its hint tells what to do first. The others go straight
 * to a callback from the props or to a page of the settings.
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
  Sparkles,
  TicketPlus,
  UserPlus,
} from 'lucide-react';
import type { CSSProperties } from 'react';
import { useServersStore } from '@/core/servers/serversStore';
import { useVoiceStore } from '@/voice/voiceStore';
import type { HomeProps } from '../Home';

interface ShortcutTilesProps {
  /**
   * The callbacks Home was given for its hub; they lead to settings, voice, invites and the server
   * dialogs.
   */
  actions: HomeProps['hub'];
  onAddFriend: () => void;
  onBots: () => void;
  onWhatsNew: () => void;
}

/**
 * The label also serves as the React key, so no two tiles may share one.
 */
interface Tile {
  icon: LucideIcon;
  color: string;
  label: string;
  hint: string;
  /** Missing while it cannot be done; the hint then says why. */
  run?: () => void;
}

/** What people look for most, one press away. */
export function ShortcutTiles({ actions, onAddFriend, onBots, onWhatsNew }: ShortcutTilesProps) {
  // Falls back to the first server when none is current, so an invite can still be made. Undefined
  // is left for somebody with no servers, and that turns the invite tile off.
  const serverId = useServersStore(({ currentId, servers }) => currentId ?? servers[0]?.id);
  // Decides both the hint and the action of the soundboard tile, which have to change together.
  const voiceChannelId = useVoiceStore((state) => state.channelId);
  // Returns a handler instead of opening anything: `settings('character')` in the list below runs
  // at render, and the page opens on the press.
  const settings = (page: string) => () => actions.onOpenSettings(page);
  // Made inside the component because hints and actions are bound to the current ids; a list kept
  // outside would hold on to old ones.
  const tiles: Tile[] = [
    {
      icon: Box,
      color: '#8a6cf0',
      label: '3D Character',
      hint: 'Dress up your avatar for the 3D rooms',
      run: settings('character'),
    },
    {
      icon: Palette,
      color: '#e0609a',
      label: 'Profile & Appearance',
      hint: 'Themes, colours and your look',
      run: settings('appearance'),
    },
    {
      icon: Settings,
      color: '#8190ac',
      label: 'Settings',
      hint: 'Account, voice and more',
      run: settings('profile'),
    },
    {
      icon: AudioLines,
      color: '#e2953b',
      label: 'Soundboard',
      hint: voiceChannelId ? 'Play sounds in your voice channel' : 'Join a voice channel first',
      run: voiceChannelId ? () => actions.onOpenVoice(voiceChannelId) : undefined,
    },
    {
      icon: UserPlus,
      color: '#45ad6c',
      label: 'Add friend',
      hint: 'Send a request by username',
      run: onAddFriend,
    },
    {
      icon: Plus,
      color: '#35aec4',
      label: 'Create a server',
      hint: 'Start a new hangout',
      run: actions.onCreateServer,
    },
    {
      icon: LogIn,
      color: '#5b8def',
      label: 'Join a server',
      hint: 'Got an invite code? Hop in',
      run: actions.onJoinServer,
    },
    { icon: Bot, color: '#2fa89a', label: 'Bots', hint: 'Music and helpers for your servers', run: onBots },
    {
      icon: Sparkles,
      color: '#d9a62e',
      label: "What's New",
      hint: 'Latest features and fixes',
      run: onWhatsNew,
    },
    {
      icon: TicketPlus,
      color: '#e0566f',
      label: 'Invite friends',
      hint: serverId ? 'Create an invite code' : 'Create or join a server first',
      run: serverId ? () => actions.onInvite(serverId) : undefined,
    },
    {
      icon: Bell,
      color: '#e87a44',
      label: 'Notifications',
      hint: 'Sounds, alerts and quiet hours',
      run: settings('notifications'),
    },
    {
      icon: Keyboard,
      color: '#7077e8',
      label: 'Keyboard shortcuts',
      hint: 'Push-to-talk, mute and more',
      run: settings('keybinds'),
    },
  ];
  // A tile without `run` is marked as disabled for assistive technology but can still be focused,
  // and pressing it does nothing. Its spoken name joins label and hint, so the reason comes along.
  return (
    <section className="tiles" aria-labelledby="home-shortcuts">
      <h3 id="home-shortcuts">Shortcuts</h3>
      {tiles.map(({ icon: Icon, color, label, hint, run }) => (
        <button
          key={label}
          type="button"
          className="tile2"
          aria-label={`${label}: ${hint}`}
          // Still reachable, so that the reason can be heard.
          aria-disabled={!run}
          onClick={run}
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
    </section>
  );
}
