import type { NavigationTarget, SpotifyActivity } from '@/core/wire/records';

export interface UpdateStatus {
  state: 'checking' | 'up-to-date' | 'downloading' | 'downloaded' | 'error';
  version?: string;
  percent?: number;
  message?: string;
}

export interface CaptureSource {
  id: string;
  name: string;
  kind: 'screen' | 'window';
  /** Image address; may be empty in a refreshed list. */
  thumbnail: string;
}

type Unsubscribe = () => void;

/**
 * What the desktop shell offers to the page. Shells differ by age and system, so every member is
 * optional and tested where it is used.
 */
export interface DesktopBridge {
  /** The operating system, such as `win32`; `e2e` under automated tests. */
  platform?: string;
  secureStore?: {
    get?: (key: string) => Promise<string | null>;
    set?: (key: string, value: string) => Promise<void>;
    delete?: (key: string) => Promise<void>;
  };
  notifications?: {
    show?: (notification: {
      title: string;
      body: string;
      silent: boolean;
      target?: NavigationTarget;
    }) => void;
    /** The callback gets the `target` of the notification that was clicked. */
    onActivate?: (callback: (target?: NavigationTarget | null) => void) => Unsubscribe | undefined;
  };
  app?: {
    /** Images are data URLs; none at a count of 0. */
    setBadge?: (count: number, image: string | null) => void;
    setTrayBadge?: (count: number, image: string | null) => void;
    restart?: () => void;
    version?: () => Promise<string>;
  };
  updates?: {
    status?: () => Promise<UpdateStatus>;
    check?: () => Promise<unknown>;
    install?: () => Promise<unknown>;
    onStatus?: (callback: (status: UpdateStatus) => void) => Unsubscribe | undefined;
    onAvailable?: (callback: () => void) => Unsubscribe | undefined;
    onDownloaded?: (callback: (version: string) => void) => Unsubscribe | undefined;
  };
  window?: {
    minimize?: () => void;
    toggleMaximize?: () => void;
    close?: () => void;
    isMaximized?: () => Promise<boolean>;
    onMaximized?: (callback: (maximized: boolean) => void) => Unsubscribe | undefined;
  };
  screen?: {
    onSources?: (callback: (sources: CaptureSource[]) => void) => Unsubscribe | undefined;
    /** Null cancels the capture that is waiting. */
    pick?: (sourceId: string | null) => void;
  };
  activity?: {
    enable?: (on: boolean) => void;
    setInterval?: (seconds: number) => void;
    onChanged?: (callback: (game: string | null) => void) => Unsubscribe;
    onSpotifyChanged?: (callback: (track: SpotifyActivity | null) => void) => Unsubscribe;
    current?: () => Promise<string | null>;
    currentSpotify?: () => Promise<SpotifyActivity | null>;
  };
  appAudio?: {
    start?: () => Promise<{ started: boolean }>;
    /** Samples are interleaved by channel. */
    onData?: (callback: (samples: Float32Array, sampleRate: number, channels: number) => void) => void;
    clear?: () => void;
    stop?: () => void;
  };
  performance?: {
    get?: () => Promise<{ hardwareAcceleration: boolean; hardwareAccelerationAtLaunch: boolean }>;
    memory?: () => Promise<{ totalKb: number }>;
    /** Answers the number of bytes cleared. */
    clearCache?: () => Promise<number>;
    setHardwareAcceleration?: (on: boolean) => Promise<boolean>;
    setBackgroundThrottling?: (on: boolean) => void;
  };
  startup?: {
    get?: () => Promise<boolean>;
    set?: (on: boolean) => Promise<boolean>;
  };
  deepLink?: {
    on?: (callback: (url: string) => void) => Unsubscribe | undefined;
  };
}

declare global {
  interface Window {
    velmora?: DesktopBridge;
  }
}

/** The desktop shell's bridge; nothing in a browser or on a phone. */
export function desktopBridge(): DesktopBridge | undefined {
  return window.velmora;
}
