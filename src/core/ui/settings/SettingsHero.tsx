/*
 * Draws a title and a description beside an icon that is looked up by its name in
 * `SETTINGS_ICONS`. The icon is hidden from screen readers, as the title already tells the
 * subject.
 */
import { cx } from '../cx';
import { SETTINGS_ICONS, type SettingsIcon } from './settingsIcons';
import './settings.css';

interface SettingsHeroProps {
  title: string;
  description: string;
  icon: SettingsIcon;
  className?: string;
}

/** The header of a settings page. */
export function SettingsHero({ title, description, icon, className }: SettingsHeroProps) {
  const Icon = SETTINGS_ICONS[icon];
  return (
    <header className={cx('sx-hero', className)}>
      <div>
        <h1>{title}</h1>
        <p>{description}</p>
      </div>
      <span className="sx-orbit" aria-hidden>
        <i />
        <Icon />
      </span>
    </header>
  );
}
