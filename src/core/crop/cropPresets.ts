export interface CropPreset {
  /** Width divided by height. */
  readonly aspect: number;
  readonly outWidth: number;
  /** Shows the window as a circle; the output stays a full rectangle. */
  readonly round: boolean;
  readonly title: string;
  /** Cropping stills an animation, so most targets keep a GIF as it is. */
  readonly gif: 'keep' | 'refuse' | 'crop';
}

/** Every frame that pictures are uploaded for. */
export const CROP_PRESETS = {
  avatar: { aspect: 1, outWidth: 512, round: true, title: 'Adjust avatar', gif: 'keep' },
  profileBanner: { aspect: 1024 / 384, outWidth: 1024, round: false, title: 'Adjust banner', gif: 'keep' },
  nameplate: { aspect: 4, outWidth: 1024, round: false, title: 'Adjust nameplate', gif: 'keep' },
  badgeIcon: { aspect: 1, outWidth: 128, round: false, title: 'Adjust icon', gif: 'keep' },
  serverIcon: { aspect: 1, outWidth: 512, round: false, title: 'Adjust server icon', gif: 'keep' },
  serverBanner: { aspect: 256 / 120, outWidth: 1024, round: false, title: 'Adjust banner', gif: 'keep' },
  channelBackground: {
    aspect: 16 / 9,
    outWidth: 1600,
    round: false,
    title: 'Adjust channel background',
    gif: 'refuse',
  },
  dmBackground: {
    aspect: 16 / 9,
    outWidth: 1600,
    round: false,
    title: 'Adjust chat background',
    gif: 'refuse',
  },
  eventCover: { aspect: 800 / 320, outWidth: 1024, round: false, title: 'Adjust cover image', gif: 'crop' },
  sticker: { aspect: 1, outWidth: 512, round: false, title: 'Adjust sticker', gif: 'keep' },
} as const satisfies Record<string, CropPreset>;

/** Why a file cannot become a background, or null when it can. */
export function backgroundFileError(file: File): string | null {
  if (file.type === 'image/gif') return 'Backgrounds must be a still image — GIFs are not allowed.';
  return file.type.startsWith('image/') ? null : 'Please choose an image file.';
}
