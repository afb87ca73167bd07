/*
 * Draws a bot's picture at the asked size, or an icon when it has no picture. Size and colour
 * reach the stylesheet as custom properties.
 */
import { Bot as BotIcon, Music } from 'lucide-react';
import type { CSSProperties } from 'react';
import { mediaUrl } from '@/core/ui/mediaUrl';
import type { Bot } from '@/core/wire/media';
import styles from './BotAvatar.module.css';

interface BotAvatarProps {
  bot: Bot;
  sizePx?: number;
}

/** A bot's picture, or a tile that tells what kind it is. */
export function BotAvatar({ bot, sizePx = 56 }: BotAvatarProps) {
  // Lower case only, and anywhere in the name: "my-dj-bot" gets the note, "DJ" the robot.
  const Glyph = bot.userName.includes('dj') ? Music : BotIcon;
  // An empty colour becomes undefined, so that React sets no property at all.
  const style = { '--s': `${sizePx}px`, '--c': bot.accentColor || undefined } as CSSProperties;
  return (
    <span className={`place ${styles.avatar}`} style={style} aria-hidden>
      {bot.avatarUrl ? <img className="pic" src={mediaUrl(bot.avatarUrl)} alt="" /> : <Glyph />}
    </span>
  );
}
