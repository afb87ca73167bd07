import type { SpotifyActivity } from '@/core/wire/activity';
import type { NavigationTarget } from '@/core/wire/navigation';

type Unsubscribe = () => void;

export interface DesktopUpdateStatus {
  state: 'checking' | 'up-to-date' | 'downloading' | 'downloaded' | 'error';
  version?: string;
  percent?: number;
  message?: string;
}

export interface CaptureSource {
  id: string;
  name: string;
  kind: 'screen' | 'window';
  thumbnail: string;
}

export interface DesktopNotification {
  title: string;
  body: string;
  silent: boolean;
  target?: NavigationTarget;
}

/**
 * What the desktop shell puts on the window as `velmora`.
 * Shells of different ages offer different members, so each one is tested before use.
 */
export interface DesktopBridge {
  /** `win32`, `darwin`, `linux`; `e2e` under test. */
  platform?: string;
  secureStore?: {
    get(key: string): Promise<string | null>;
    set(key: string, value: string): Promise<void>;
    delete(key: string): Promise<void>;
  };
  notifications?: {
    show?(notification: DesktopNotification): void;
    onActivate?(listener: (target: NavigationTarget | undefined) => void): Unsubscribe | undefined;
  };
  app?: {
    /** The image is a data address, or null for no badge. */
    setBadge?(count: number, image: string | null): void;
    setTrayBadge?(count: number, image: string | null): void;
    restart?(): void;
    version?(): Promise<string>;
  };
  updates?: {
    status?(): Promise<DesktopUpdateStatus | null>;
    check?(): Promise<unknown>;
    install?(): void;
    onStatus?(listener: (status: DesktopUpdateStatus) => void): Unsubscribe | undefined;
    onAvailable?(listener: () => void): Unsubscribe | undefined;
    onDownloaded?(listener: (version: string) => void): Unsubscribe | undefined;
  };
  window?: {
    minimize?(): void;
    toggleMaximize?(): void;
    close?(): void;
    isMaximized?(): Promise<boolean>;
    onMaximized?(listener: (maximized: boolean) => void): Unsubscribe | undefined;
  };
  screen?: {
    onSources?(listener: (sources: CaptureSource[]) => void): Unsubscribe | undefined;
    /** Null cancels the capture that asked. */
    pick?(sourceId: string | null): void;
  };
  activity?: {
    enable?(enabled: boolean): void;
    setInterval?(seconds: number): void;
    onChanged?(listener: (game: string | null) => void): Unsubscribe | undefined;
    onSpotifyChanged?(listener: (track: SpotifyActivity | null) => void): Unsubscribe | undefined;
    current?(): Promise<string | null>;
    currentSpotify?(): Promise<SpotifyActivity | null>;
  };
  appAudio?: {
    start?(): Promise<{ started: boolean }>;
    /** The samples interleave their channels. */
    onData?(listener: (samples: Float32Array, sampleRate: number, channels: number) => void): void;
    clear?(): void;
    stop?(): void;
  };
  performance?: {
    get?(): Promise<{ hardwareAcceleration: boolean; hardwareAccelerationAtLaunch: boolean }>;
    memory?(): Promise<{ totalKb: number }>;
    /** Answers the number of bytes cleared. */
    clearCache?(): Promise<number>;
    setHardwareAcceleration?(enabled: boolean): Promise<boolean>;
    setBackgroundThrottling?(allowed: boolean): void;
  };
  startup?: {
    get?(): Promise<boolean>;
    set?(enabled: boolean): Promise<boolean>;
  };
  deepLink?: {
    on?(listener: (address: string) => void): Unsubscribe | undefined;
  };
}

declare global {
  interface Window {
    velmora?: DesktopBridge;
  }
}

/** The desktop shell's bridge; undefined in browsers and in the phone shell. */
export function desktopBridge(): DesktopBridge | undefined {
  return typeof window === 'undefined' ? undefined : window.velmora;
}
