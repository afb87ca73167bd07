/*
 * Draws one bot as a card: its picture and names, what it does, and which of the person's servers
 * have it. It keeps no state: the list is worked out from the props on each render, so a new
 * overview shows at once. The button only calls back, and the panel then opens the dialog.
 */
import { Check } from 'lucide-react';
import type { CSSProperties } from 'react';
import { PlaceIcon } from '@/core/ui/Avatar';
import { Button } from '@/core/ui/Button';
import type { Bot, BotServerOption } from '@/core/wire/media';
import { NameBadge } from '@/people/NameBadge';
import { BotAvatar } from './BotAvatar';
import styles from './BotCard.module.css';
import { hasAlerts } from './hasAlerts';

interface BotCardProps {
  bot: Bot;
  /** The person's own. */
  servers: readonly BotServerOption[];
  /**
   * Gets no bot id, so the parent has to bind the one it means.
   */
  onManage: () => void;
}

/** What a bot does and where it is. */
export function BotCard({ bot, servers, onManage }: BotCardProps) {
  // Keeps the order of the person's servers and drops ids that aren't among them: with servers a
  // and b, and a bot in b and z, only b is listed and the text says "1 server".
  const joined = servers.filter(({ id }) => bot.inServerIds.includes(id));
  return (
    <article className={styles.card} style={{ '--c': bot.accentColor || 'var(--accent)' } as CSSProperties}>
      <header>
        <BotAvatar bot={bot} />
        <span className="grow two">
          <h2>
            <span className="cut">{bot.displayName}</span>
            <NameBadge text={bot.badgeText} icon={null} color={bot.badgeColor} />
          </h2>
          <small className="cut">@{bot.userName}</small>
        </span>
      </header>
      <p>{bot.description}</p>
      {joined.length > 0 ? (
        <div className={styles.servers}>
          <span className={styles.added}>
            <Check className="s" aria-hidden />
            Added to {joined.length === 1 ? '1 server' : `${joined.length} servers`}
          </span>
          <ul>
            {joined.map(({ id, name, iconUrl, iconColor }) => (
              <li key={id}>
                <PlaceIcon name={name} url={iconUrl} color={iconColor} size={20} />
                <span className="cut">{name}</span>
                <Check aria-hidden />
              </li>
            ))}
          </ul>
        </div>
      ) : (
        <span className={styles.none}>
          <i aria-hidden />
          Not added to any server yet
        </span>
      )}
      <Button onClick={onManage}>{hasAlerts(bot) ? 'Manage servers & alerts' : 'Manage servers'}</Button>
    </article>
  );
}
