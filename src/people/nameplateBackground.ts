import { mediaUrl } from '@/core/ui/mediaUrl';

/** Keeps the name readable on any picture. */
const VEIL =
  'linear-gradient(90deg, color-mix(in srgb, var(--bg-sidebar) 88%, transparent) 30%, transparent 140%)';

/** The background of a row that shows a person's nameplate behind the name; none without one. */
export function nameplateBackground(nameplateUrl: string | null | undefined): string | undefined {
  if (!nameplateUrl) return undefined;
  return `${VEIL}, center / cover no-repeat url(${JSON.stringify(mediaUrl(nameplateUrl))})`;
}
