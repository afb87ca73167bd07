/*
 * Holds the settings pages in one ordered table and looks entries up by id. Each entry pairs the
 * texts for navigation and header with a lazyPanel, whose callback imports the page's module and
 * picks its named export. The table is checked against the page interface yet keeps its literal
 * ids, so the id type is derived from the entries and grows with them. Text that may or may not be
 * an id goes through the lookup, which yields an entry or undefined.
 */
import type { ComponentType } from 'react';
import { lazyPanel } from '@/core/ui/lazyPanel';
import type { SettingsNavItem } from '@/core/ui/settings/SettingsNav';

/**
 * Builds on the navigation's item, so one entry serves both the list and the panel. Page and Bar
 * must carry a preload function besides being components, so a plain component does not fit. Bar
 * and fills are optional: of the entries below, only the profile has a Bar and only the character
 * page sets fills.
 */
interface SettingsPage extends SettingsNavItem {
  /** Shown in the page's header. */
  description: string;
  /** Loaded when it is first opened, or once the window has nothing better to do. */
  Page: ComponentType & { preload: () => void };
  /** Takes the whole panel, with a header of its own. */
  fills?: boolean;
  /** Stands under the page and stays in view while it scrolls. */
  Bar?: ComponentType & { preload: () => void };
}

/**
 * Written once so that entries of one group carry exactly the same text: three use this one, the
 * other eight use the next.
 */
const USER = 'User Settings';
const APP = 'App Settings';

/** In the order of the navigation. */
export const SETTINGS_PAGES = [
  {
    id: 'profile',
    label: 'Profile',
    icon: 'user',
    group: USER,
    description: 'How others see you: avatar, banner, name, badge and bio.',
    Page: lazyPanel(() => import('./profile/ProfilePage').then((module) => module.ProfilePage)),
    Bar: lazyPanel(() => import('./profile/ProfileSaveBar').then((module) => module.ProfileSaveBar)),
  },
  {
    id: 'character',
    label: '3D Character',
    icon: 'cube',
    group: USER,
    description: 'Dress up the 3D you that walks around rooms.',
    fills: true,
    Page: lazyPanel(() => import('./CharacterPage').then((module) => module.CharacterPage)),
  },
  {
    id: 'account',
    label: 'Account & Security',
    icon: 'shield',
    group: USER,
    description: 'Your login, password, email verification and MFA.',
    Page: lazyPanel(() => import('./account/AccountPage').then((module) => module.AccountPage)),
  },
  {
    id: 'appearance',
    label: 'Appearance',
    icon: 'palette',
    group: APP,
    description: 'Theme, accent colour, density and text size.',
    Page: lazyPanel(() => import('./appearance/AppearancePage').then((module) => module.AppearancePage)),
  },
  {
    id: 'layout',
    label: 'Layout',
    icon: 'layout',
    group: APP,
    description: 'Arrange panels and pick a layout template.',
    Page: lazyPanel(() => import('./layout/LayoutPage').then((module) => module.LayoutPage)),
  },
  {
    id: 'voice',
    label: 'Voice & Video',
    icon: 'mic',
    group: APP,
    description: 'Microphone, speakers, camera and noise gate.',
    Page: lazyPanel(() => import('./voice/VoicePage').then((module) => module.VoicePage)),
  },
  {
    id: 'activity',
    label: 'Activity',
    icon: 'activity',
    group: APP,
    description: 'Choose which games and apps show on your profile.',
    Page: lazyPanel(() => import('./activity/ActivityPage').then((module) => module.ActivityPage)),
  },
  {
    id: 'notifications',
    label: 'Notifications',
    icon: 'bell',
    group: APP,
    description: 'Sounds, ringtone and alerts worth your attention.',
    Page: lazyPanel(() =>
      import('./notifications/NotificationsPage').then((module) => module.NotificationsPage),
    ),
  },
  {
    id: 'keybinds',
    label: 'Keybinds',
    icon: 'keyboard',
    group: APP,
    description: 'Shortcuts for the things you do most.',
    Page: lazyPanel(() => import('./keybinds/KeybindEditor').then((module) => module.KeybindEditor)),
  },
  {
    id: 'performance',
    label: 'Performance',
    icon: 'gauge',
    group: APP,
    description: 'Animations, graphics and memory: make Velmora lighter on slower PCs.',
    Page: lazyPanel(() => import('./performance/PerformancePage').then((module) => module.PerformancePage)),
  },
  {
    id: 'updates',
    label: 'Software Update',
    icon: 'download',
    group: APP,
    className: 'settings-update',
    description: 'Check for and install the latest Velmora.',
    Page: lazyPanel(() => import('./updates/UpdatesPage').then((module) => module.UpdatesPage)),
  },
] as const satisfies readonly SettingsPage[];

/**
 * A union of the literal ids, 'profile' | 'character' and so on. It depends on "as const": a plain
 * SettingsPage[] annotation would widen it to whatever id type the navigation item declares.
 */
export type SettingsPageId = (typeof SETTINGS_PAGES)[number]['id'];

/** The page with that id; nothing for any other text. */
export function findSettingsPage(
  id: string | undefined,
): (SettingsPage & { id: SettingsPageId }) | undefined {
  // Compares exactly, so 'voice' finds its entry while 'Voice' and undefined find none. The
  // declared return type widens the entry to SettingsPage, which lets callers read Bar or fills on
  // whichever page was found.
  return SETTINGS_PAGES.find((page) => page.id === id);
}
