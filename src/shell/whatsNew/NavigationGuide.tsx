/*
 * Draws a fixed picture of two paths, one from Home and one from a server, each with a short list
 * of what is found there. It takes no props, keeps no state and has nothing to click.
 */
import { Clapperboard, Gamepad2, House, MessageCircle, Sofa } from 'lucide-react';
import { cx } from '@/core/ui/cx';
import styles from './NavigationGuide.module.css';

/** A small map of the program. Screen readers get it as one sentence. */
export function NavigationGuide() {
  // With `role="img"` the content counts as part of one picture, so assistive technology gets the
  // label in its place. That is why the icons need no `aria-hidden`, and why a change to the
  // places shown below has to be made in the label as well.
  return (
    <div
      className={styles.guide}
      role="img"
      aria-label="Navigation guide: the rail chooses Home or a server. Home holds conversations, Games and Watch. Servers hold channels and the Members Lounge."
    >
      <p className={styles.title}>
        <i /> A place for everything
      </p>
      <div className={styles.path}>
        <span className={cx(styles.place, styles.home)}>
          <House />
        </span>
        <div className="two">
          <b>Home</b>
          <small>Your everyday corner</small>
        </div>
        <ul>
          <li>
            <MessageCircle className="s" /> Conversations
          </li>
          <li>
            <Gamepad2 className="s" /> Games
          </li>
          <li>
            <Clapperboard className="s" /> Watch
          </li>
        </ul>
      </div>
      <div className={styles.path}>
        <span className={styles.place}>V</span>
        <div className="two">
          <b>Your server</b>
          <small>Your shared space</small>
        </div>
        <ul>
          <li># Channels</li>
          <li>
            <Sofa className="s" /> Members Lounge
          </li>
        </ul>
      </div>
      <p className="dim">Your artwork and personal touches stay.</p>
    </div>
  );
}
