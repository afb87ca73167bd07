/*
 * Holds the gradients a person can choose for a banner and works out the CSS background from what
 * that person has set.
 */
import { mediaUrl } from '@/core/ui/mediaUrl';
import type { PersonSummary } from '@/core/wire/people';

/**
 * The keys are what a person's bannerPreset is matched against; one that is renamed here no longer
 * finds its gradient.
 */
export const BANNER_PRESETS = [
  {
    key: 'ember',
    label: 'Ember',
    background: 'linear-gradient(135deg, #3a1d14 0%, #9c4a23 55%, #e8a35c 100%)',
  },
  {
    key: 'sunset',
    label: 'Sunset',
    background: 'linear-gradient(135deg, #4a2338 0%, #c0566a 50%, #f1b27a 100%)',
  },
  {
    key: 'forest',
    label: 'Forest',
    background: 'linear-gradient(135deg, #1d2b20 0%, #3f6141 55%, #a4b77b 100%)',
  },
  {
    key: 'dusk',
    label: 'Dusk',
    background: 'linear-gradient(135deg, #1e1b33 0%, #4b3d6e 55%, #c08a8a 100%)',
  },
  {
    key: 'ocean',
    label: 'Ocean',
    background: 'linear-gradient(135deg, #14262f 0%, #2d5e6c 55%, #8fc1bd 100%)',
  },
  {
    key: 'rose',
    label: 'Rose',
    background: 'linear-gradient(135deg, #3b2026 0%, #a35d6a 55%, #f0c4b8 100%)',
  },
  {
    key: 'latte',
    label: 'Latte',
    background: 'linear-gradient(135deg, #3b2a20 0%, #8a6446 55%, #e3c9a6 100%)',
  },
  {
    key: 'aurora',
    label: 'Aurora',
    background: 'linear-gradient(135deg, #142420 0%, #2f6b5c 40%, #6d5c9c 75%, #e0a3b8 100%)',
  },
] as const;

/**
 * Null and unknown keys both give undefined, which lets the caller go on to the colours.
 */
function presetGradient(key: string | null): string | undefined {
  return BANNER_PRESETS.find((preset) => preset.key === key)?.background;
}

type BannerOwner = Pick<PersonSummary, 'bannerUrl' | 'bannerColor' | 'accentColor'>;

/** An uploaded image wins over a gradient, and a gradient over the person's colours. */
export function bannerBackground(person: BannerOwner, preset: string | null): string {
  // JSON.stringify quotes the address and escapes quotes within it, so that spaces or brackets do
  // not end url() early.
  if (person.bannerUrl) return `center / cover no-repeat url(${JSON.stringify(mediaUrl(person.bannerUrl))})`;
  // With `||`, an empty string is passed over like null.
  return presetGradient(preset) || person.bannerColor || person.accentColor || 'var(--accent)';
}
