import { CROP_PRESETS, type CropPreset } from '@/core/crop/cropPresets';

export type ImageKind = 'avatar' | 'banner' | 'nameplate' | 'badge';

interface ImageTarget {
  crop: CropPreset;
  /** The field of the account that is saved at once; the badge's icon is an edit like the others. */
  field: 'avatarUrl' | 'bannerUrl' | 'nameplateUrl' | null;
}

export const IMAGE_KINDS: Readonly<Record<ImageKind, ImageTarget>> = {
  avatar: { crop: CROP_PRESETS.avatar, field: 'avatarUrl' },
  banner: { crop: CROP_PRESETS.profileBanner, field: 'bannerUrl' },
  nameplate: { crop: CROP_PRESETS.nameplate, field: 'nameplateUrl' },
  badge: { crop: CROP_PRESETS.badgeIcon, field: null },
};
