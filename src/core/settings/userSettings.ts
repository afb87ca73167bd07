import { DEFAULT_ACCENT } from './appearance';
import { DEFAULT_KEYBINDS, type KeybindAction, type KeyCombo } from './keybinds';

export type Theme = 'dark' | 'light' | 'amoled' | 'custom';
export type Side = 'left' | 'right';
export type SidePanel = 'members' | 'activity';

/** The settings of this device. Only `mutedChannels` is also kept on the server. */
export interface UserSettings {
  // Appearance and layout
  theme: Theme;
  /** "#" and six hex digits. */
  accent: string;
  /** Colour variable → colour; used by the `custom` theme alone. */
  customColors: Record<string, string>;
  density: 'cozy' | 'compact';
  channelDensity: 'comfortable' | 'compact';
  /** Pixels, 12 to 20. */
  fontSize: number;
  channelsSide: Side;
  membersSide: Side;
  showMembers: boolean;
  showSectionLabels: boolean;
  showActivity: boolean;
  /** User id → panel → width in pixels. */
  sidebarWidths: Record<string, Partial<Record<SidePanel, number>>>;

  // Voice, video and sound
  /** Device ids are empty for the system's default. */
  inputDeviceId: string;
  outputDeviceId: string;
  noiseSuppression: boolean;
  /** 0 to 0.4. */
  micGateThreshold: number;
  sounds: boolean;
  /** 0 to 1, as `soundboardVolume`. */
  soundVolume: number;
  soundboardVolume: number;
  /** By user id, or by user id and ":stream" for the sound of that person's screen. */
  userVolumes: Record<string, number>;
  mutedUsers: string[];
  hiddenVideoUsers: string[];
  screenResolution: '720' | '1080' | '1440' | 'source';
  screenFps: 30 | 60 | 120;
  shareAppAudio: boolean;
  cameraResolution: '480' | '720' | '1080';
  cameraFps: 15 | 30 | 60;

  // Notifications and mutes
  desktopNotifications: boolean;
  notifyMentionsOnly: boolean;
  groupNotifications: boolean;
  botNotifications: 'digest' | 'all' | 'off';
  reactionNotifications: boolean;
  gameActivityNotifications: boolean;
  buzzNotifications: boolean;
  suggestionAlerts: 'all' | 'mine' | 'off';
  /** Ids of channels and of direct conversations alike. */
  mutedChannels: string[];

  // Activity, shortcuts, motion and graphics
  shareActivity: boolean;
  /** Names of games and apps that are never shared. */
  hiddenActivities: string[];
  /** Newest first, at most 50. */
  knownActivities: string[];
  keybinds: Record<KeybindAction, KeyCombo>;
  motion: 'system' | 'reduce';
  show3dCharacters: boolean;
  gifAutoplay: 'always' | 'hover';
  roomQuality: 'high' | 'medium' | 'low';
  /** 0 turns detection off. */
  activityScanSeconds: 8 | 30 | 60 | 0;
  backgroundPowerSave: boolean;
  fxBackdrop: 'animated' | 'still' | 'off';
  fxGlass: boolean;
  fxGlow: boolean;
}

export const DEFAULT_SETTINGS: Readonly<UserSettings> = {
  theme: 'dark',
  accent: DEFAULT_ACCENT,
  customColors: {},
  density: 'cozy',
  channelDensity: 'comfortable',
  fontSize: 14,
  channelsSide: 'left',
  membersSide: 'right',
  showMembers: true,
  showSectionLabels: true,
  showActivity: false,
  sidebarWidths: {},

  inputDeviceId: '',
  outputDeviceId: '',
  noiseSuppression: true,
  micGateThreshold: 0.12,
  sounds: true,
  soundVolume: 0.8,
  soundboardVolume: 1,
  userVolumes: {},
  mutedUsers: [],
  hiddenVideoUsers: [],
  screenResolution: '1080',
  screenFps: 60,
  shareAppAudio: false,
  cameraResolution: '1080',
  cameraFps: 30,

  desktopNotifications: true,
  notifyMentionsOnly: false,
  groupNotifications: true,
  botNotifications: 'digest',
  reactionNotifications: true,
  gameActivityNotifications: true,
  buzzNotifications: true,
  suggestionAlerts: 'all',
  mutedChannels: [],

  shareActivity: true,
  hiddenActivities: [],
  knownActivities: [],
  keybinds: DEFAULT_KEYBINDS,
  motion: 'system',
  show3dCharacters: true,
  gifAutoplay: 'always',
  roomQuality: 'high',
  activityScanSeconds: 8,
  backgroundPowerSave: true,
  fxBackdrop: 'animated',
  fxGlass: true,
  fxGlow: true,
};
