/*
 * Draws a bot's embed as a card and leaves out whatever part is missing. Texts reach the page as
 * React text, and `withBold` makes elements only of double-asterisk runs in field values.
 * Addresses pass `safeHttpUrl` and the colour passes a pattern before either is used.
 */
import type { CSSProperties } from 'react';
import { cx } from '@/core/ui/cx';
import { OutsideLink } from '@/core/ui/OutsideLink';
import { safeHttpUrl } from '@/core/ui/safeHttpUrl';
import type { BotEmbed } from '@/core/wire/messages';
import { OutsideMedia } from '../media/OutsideMedia';
import styles from './BotEmbedCard.module.css';

/**
 * Three or six hex digits: `#0aF` passes, the five of `#12345` do not. Being anchored at both
 * ends, it lets nothing follow the digits into the style.
 */
const COLOUR = /^#(?:[\da-f]{3}|[\da-f]{6})$/i;
const DEFAULT_COLOUR = '#f2a900';

/** The card of a bot's message. */
export function BotEmbedCard({ embed }: { embed: BotEmbed }) {
  // The defaults stand in for undefined, so the length checks below need no guard for absent
  // lists.
  const { color = '', authorName, title, description, fields = [], tags = [], footerText } = embed;
  // Without a usable address the title is plain text and the picture links to itself; without the
  // other two, picture and button are left out.
  const url = safeHttpUrl(embed.url);
  const imageUrl = safeHttpUrl(embed.imageUrl);
  const ctaUrl = safeHttpUrl(embed.ctaUrl);
  // The cast is needed because `CSSProperties` knows no custom properties.
  const style = { '--embed-accent': COLOUR.test(color) ? color : DEFAULT_COLOUR } as CSSProperties;
  return (
    <section className={styles.card} style={style}>
      {authorName && (
        <span className={styles.author}>
          <i aria-hidden />
          {authorName}
        </span>
      )}
      {title && <b>{url ? <OutsideLink href={url}>{title}</OutsideLink> : title}</b>}
      {description && <p>{description}</p>}
      {fields.length > 0 && (
        <dl>
          {fields.map(({ name, value, inline }, index) => (
            <div key={index} className={cx(inline && styles.inline)}>
              <dt>{name}</dt>
              <dd>{withBold(value)}</dd>
            </div>
          ))}
        </dl>
      )}
      {tags.length > 0 && (
        <ul aria-label="Tags">
          {tags.map((tag, index) => (
            <li key={index} className="tag">
              {tag}
            </li>
          ))}
        </ul>
      )}
      {imageUrl && (
        <div className={styles.image}>
          <OutsideMedia url={imageUrl} what="picture">
            <OutsideLink href={url ?? imageUrl}>
              <img src={imageUrl} alt={title ?? 'Picture'} loading="lazy" decoding="async" />
            </OutsideLink>
          </OutsideMedia>
        </div>
      )}
      {ctaUrl && (
        <OutsideLink className="btn sm" href={ctaUrl}>
          {embed.ctaText ?? 'Open'} ↗
        </OutsideLink>
      )}
      {footerText && <small>{footerText}</small>}
    </section>
  );
}

/** Splitting at a group keeps what it matched, so that every second run was between asterisks. */
const withBold = (text: string) =>
  text.split(/\*\*([^*]+)\*\*/).map((run, index) => (index % 2 ? <strong key={index}>{run}</strong> : run));
