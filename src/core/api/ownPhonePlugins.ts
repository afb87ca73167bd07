import { type PluginListenerHandle, registerPlugin } from '@capacitor/core';

interface CallKeepAlivePlugin {
  start(): Promise<void>;
  stop(): Promise<void>;
}

interface ScreenCaptureEvents {
  /** A JPEG image in base64. */
  frame: { data: string };
  /** Signed 16-bit little-endian samples in base64: 48 kHz, two channels interleaved. */
  audio: { data: string };
  audioUnavailable: unknown;
  /** The person ended the capture from the system's own controls. */
  stopped: unknown;
}

interface ScreenCapturePlugin {
  audioCaptureSupported(): Promise<{ supported: boolean }>;
  start(options: {
    maxWidth: number;
    fps: number;
    /** Of the JPEG images, 0 to 100. */
    quality: number;
    includeAudio: boolean;
  }): Promise<{ width: number; height: number }>;
  stop(): Promise<void>;
  addListener<Name extends keyof ScreenCaptureEvents>(
    event: Name,
    listener: (detail: ScreenCaptureEvents[Name]) => void,
  ): Promise<PluginListenerHandle>;
}

/** Keeps the microphone working while the app is in the background. */
export const CallKeepAlive = registerPlugin<CallKeepAlivePlugin>('CallKeepAlive');
export const ScreenCapture = registerPlugin<ScreenCapturePlugin>('ScreenCapture');

interface CallPipPlugin {
  /** While enabled, the app becomes a small floating window when the person leaves it. */
  configure(options: { enabled: boolean }): Promise<{ supported: boolean }>;
}

export const CallPictureInPicture = registerPlugin<CallPipPlugin>('CallPictureInPicture');
