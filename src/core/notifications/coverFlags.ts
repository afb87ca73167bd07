import { deviceValues } from '@/core/state/storedValues';
import { isWindowFocused } from './windowFocus';

/** Facts about the workspace that decide whether a message counts as seen, and where it is announced. */
let dmViewVisible = false;
let forceDesktopNotifications = false;

export function setDmViewVisible(visible: boolean): void {
  dmViewVisible = visible;
}

export function isDmViewVisible(): boolean {
  return dmViewVisible;
}

/** Set while the open conversation stands beside a call, which covers everything else. */
let dmViewEmbedded = false;

export function setDmViewEmbedded(embedded: boolean): void {
  dmViewEmbedded = embedded;
}

export function isDmViewEmbedded(): boolean {
  return dmViewEmbedded;
}

/** Set while a call or a 3D room covers the chat, although the window has the focus. */
export function setForceDesktopNotifications(force: boolean): void {
  forceDesktopNotifications = force;
}

export function getForceDesktopNotifications(): boolean {
  return forceDesktopNotifications;
}

const WATCHED_KEY = 'velmora:watched';
let watchedHere: string | null = null;

/** The channel or direct conversation that the person looks at in this page. */
export function setWatchedPlace(id: string | null): void {
  // Whoever has the focus also clears away what a page that crashed has left.
  if (id === watchedHere && !isWindowFocused()) return;
  watchedHere = id;
  deviceValues.write(WATCHED_KEY, id);
}

// A busy page hears late that the person has left it for this one, and would then clear away what this one has written.
window.addEventListener('storage', ({ key, newValue }) => {
  if (key === WATCHED_KEY && newValue === null && isWindowFocused())
    deviceValues.write(WATCHED_KEY, watchedHere);
});

/** The one that they look at, in whichever page of this browser. */
export const watchedPlace = () => deviceValues.read(WATCHED_KEY);

/** Whether they look at it in another page, which tells them of its news itself. */
export const isWatchedElsewhere = (id: string): boolean => id !== watchedHere && watchedPlace() === id;
