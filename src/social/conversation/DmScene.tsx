/*
 * Wraps a conversation in an element that carries its background picture as the CSS variable
 * --picture. Without a picture, or while the conversation isn't in the store, the element stays
 * plain.
 */
import type { CSSProperties, ReactNode } from 'react';
import { API_BASE_URL } from '@/core/config';
import { useSocialStore } from '@/core/social/socialStore';
import { cx } from '@/core/ui/cx';
import styles from './DmScene.module.css';

/** A conversation with all that belongs to it, over the picture that the two have chosen. */
export function DmScene({ conversationId, children }: { conversationId: string; children: ReactNode }) {
  const backgroundUrl = useSocialStore(
    ({ conversations }) => conversations.find(({ id }) => id === conversationId)?.backgroundUrl,
  );
  // JSON.stringify adds the quotes and escapes those inside the address, so a quote or bracket in
  // it can't end the url() early.
  const picture = backgroundUrl && `url(${JSON.stringify(API_BASE_URL + backgroundUrl)})`;
  return (
    <div
      className={cx(styles.scene, picture && `on-picture ${styles.pictured}`)}
      style={picture ? ({ '--picture': picture } as CSSProperties) : undefined}
    >
      {children}
    </div>
  );
}
