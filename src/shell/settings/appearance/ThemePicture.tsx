import type { Palette } from '@/core/settings/appearance';
import styles from './ThemePicture.module.css';

interface ThemePictureProps {
  palette: Palette;
  accent: string;
  /** Marks the theme whose colours are the person's own. */
  editable: boolean;
}

/** The workspace in small, in a theme's own colours. */
export function ThemePicture({ palette, accent, editable }: ThemePictureProps) {
  return (
    <svg className={styles.picture} viewBox="0 0 140 80" aria-hidden="true">
      <rect width="140" height="80" fill={palette['--bg-app']} />
      {/* Black pixels are the point of a black theme: it has no coloured backdrop. */}
      {palette['--bg-app'] !== '#000000' && <rect width="140" height="80" fill={accent} opacity=".14" />}
      <rect x="6" y="6" width="12" height="68" rx="4" fill={palette['--bg-rail']} />
      <rect x="22" y="6" width="32" height="68" rx="4" fill={palette['--bg-sidebar']} />
      <rect x="58" y="6" width="76" height="68" rx="4" fill={palette['--bg-main']} />
      <g fill={palette['--text']}>
        <rect x="66" y="16" width="34" height="4" rx="2" />
        <rect x="66" y="25" width="56" height="4" rx="2" opacity=".5" />
        <rect x="66" y="34" width="44" height="4" rx="2" opacity=".5" />
        <rect x="27" y="16" width="20" height="4" rx="2" opacity=".5" />
        <rect x="27" y="25" width="15" height="4" rx="2" opacity=".5" />
      </g>
      {editable ? (
        ['#6d5cff', '#3bc9e2', '#3ba55d', '#e2a23b', '#e23b9a'].map((color, index) => (
          <circle key={color} cx={71 + index * 13} cy="64" r="5" fill={color} />
        ))
      ) : (
        <rect x="66" y="60" width="60" height="8" rx="4" fill={accent} />
      )}
    </svg>
  );
}
