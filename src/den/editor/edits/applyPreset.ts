import { DEFAULT_DEN_SIZE } from '@/core/den/denParts';
import type { DEN_PRESETS } from '@/core/den/presets';
import { resizeDen } from '@/core/den/resizeDen';
import type { DenLayout } from '@/core/wire/den';

type Preset = (typeof DEN_PRESETS)[keyof typeof DEN_PRESETS];

/** Everything comes from the preset but the size, the inner walls and the windows. */
export function applyPreset({ size, walls, windows }: DenLayout, preset: Preset): DenLayout {
  // Growing never fails: all that stood in the smaller room still fits.
  const grown = size && size !== DEFAULT_DEN_SIZE && resizeDen(preset.data, size);
  return {
    ...(grown && 'data' in grown ? grown.data : preset.data),
    ...(walls && { walls }),
    ...(windows && { windows }),
  };
}
