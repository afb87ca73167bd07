/*
 * Renders the welcome section and wires its parts together. A ticking clock gives the hour, and
 * from the hour come the sky, the orb's angle, the greeting and one of the bubble's lines. Text
 * pushed from elsewhere arrives through the handler that `useNews` registers, which also moves the
 * character by way of its ref. Pointer movement bypasses React state: it writes custom properties
 * straight onto the section and calls the character's handle, so that moving the pointer causes no
 * render here.
 */
import { type CSSProperties, type PointerEvent, useEffect, useRef, useState } from 'react';
import { isReducedMotion } from '@/core/presence/quietMotion';
import { Button } from '@/core/ui/Button';
import { formatClock } from '@/core/ui/formatClock';
import { useDocumentVisible } from '@/core/ui/hooks/useDocumentVisible';
import { localFormat } from '@/core/ui/localFormat';
import type { CurrentUser } from '@/core/wire/people';
import { setEasterEggHandler } from './easterEggs';
import { HeroBubble } from './HeroBubble';
import { type CharacterHandle, HeroCharacter } from './HeroCharacter';
import { HeroSky } from './HeroSky';
import styles from './HomeHero.module.css';
import { type HubContext, heroBubbleLines } from './heroBubbleLines';
import { greetingFor, orbAngle, timeOfDay } from './timeOfDay';

const CLOCK_MS = 15_000;
/**
 * Holds for text that arrives through the easter egg handler; the character passes its own
 * duration to `say`.
 */
const NEWS_MS = 5000;

const dateFormat = localFormat({ weekday: 'long', month: 'long', day: 'numeric' });

interface HomeHeroProps {
  user: CurrentUser;
  /** Days in a row; 0 leaves them out. */
  streak: number;
  context: HubContext;
  onOpenCharacter: () => void;
  /**
   * Left out, it hides the visit button. Like the two below, it is also handed to the bubble as an
   * action, possibly undefined.
   */
  onOpenRoom?: () => void;
  onJoinRoom?: () => void;
  onOpenDm?: () => void;
}

/** The welcome: the time of day, and a character that tells what is worth a look. */
export function HomeHero(props: HomeHeroProps) {
  const { user, streak, context, onOpenRoom } = props;
  const now = useClock();
  const hour = now.getHours();
  const time = timeOfDay(hour);
  const character = useRef<CharacterHandle>(null);
  // A ref shared by the bubble and the character, so that a change of hover renders neither of
  // them anew.
  const isBubbleHovered = useRef(false);
  const { news, announced, say } = useNews(character);
  // Drawn once per mount, or the tip would change with each tick of the clock. `heroBubbleLines`
  // takes it modulo its four messages, so a 7 picks the one at index 3.
  const [tip] = useState(() => Math.floor(Math.random() * 10));
  const lines = heroBubbleLines(context, { hour, displayName: user.displayName, tip });

  return (
    <section
      className={`${styles.hero} sky-${time}`}
      data-time={time}
      aria-label="Welcome"
      style={{ '--orb-angle': `${orbAngle(hour)}deg` } as CSSProperties}
      onPointerMove={(event) => lookAlong(event, character.current)}
      onPointerLeave={({ currentTarget }) => {
        // Back to the middle, where both offsets are 0; otherwise the sky would stay shifted to
        // where the pointer left.
        shiftSky(currentTarget, 0, 0);
        character.current?.lookTowards(null);
      }}
    >
      <HeroSky time={time} />
      <div className={styles.words}>
        <small className="num">
          {formatClock(now)} · {dateFormat.format(now)}
          {streak > 0 && (
            <>
              {' · '}
              <span title="Days in a row you opened Velmora">
                🔥 {streak} {streak === 1 ? 'day' : 'days'}
              </span>
            </>
          )}
        </small>
        <h2>
          {greetingFor(hour)}, {user.displayName}{' '}
          <span className={styles.hand} aria-hidden>
            👋
          </span>
        </h2>
        <p>Here's what's happening across Velmora right now.</p>
        <div className={styles.actions}>
          {onOpenRoom && (
            <Button className={styles.visit} onClick={onOpenRoom}>
              🏡 Visit My Room
            </Button>
          )}
          <Button
            className={styles.edit}
            aria-label="Open the 3D character customiser"
            onClick={props.onOpenCharacter}
          >
            Edit character
          </Button>
        </div>
      </div>
      <HeroBubble
        lines={lines}
        news={news}
        isHovered={isBubbleHovered}
        actions={{ join: props.onJoinRoom, room: onOpenRoom, dm: props.onOpenDm }}
      />
      <HeroCharacter user={user} handle={character} isBubbleHovered={isBubbleHovered} onSecret={say} />
      <span className="sr" role="status">
        {announced}
      </span>
    </section>
  );
}

function useClock(): Date {
  const [now, setNow] = useState(() => new Date());
  const isVisible = useDocumentVisible();
  useEffect(() => {
    // A hidden page runs no timer. When it shows again the effect runs anew, and the immediate
    // `renew` below replaces the old time without waiting up to 15 seconds for the first tick.
    if (!isVisible) return;
    const renew = () => setNow(new Date());
    renew();
    const timer = setInterval(renew, CLOCK_MS);
    return () => clearInterval(timer);
  }, [isVisible]);
  return now;
}

/** What the character has just been told to say. */
function useNews(character: { current: CharacterHandle | null }) {
  const [news, setNews] = useState<string>();
  // Text for the status region. Only the easter egg handler sets it, so what the character says
  // through `say` directly is shown but not announced.
  const [announced, setAnnounced] = useState('');
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  function say(text: string, forMs: number) {
    // Without this, the timeout of an earlier text would cut the new one short.
    clearTimeout(timer.current);
    setNews(text);
    timer.current = setTimeout(() => setNews(undefined), forMs);
  }
  // Keeps the newest `say` within reach of the effect below, which can then register its handler
  // once and need not list `say` as a dependency.
  const hear = useRef(say);
  hear.current = say;

  useEffect(() => {
    setEasterEggHandler(
      (emote, text) => {
        character.current?.play(emote);
        // A bare emote moves the character and leaves the text that is showing, and its timer,
        // alone.
        if (!text) return;
        hear.current(text, NEWS_MS);
        setAnnounced(text);
      },
      (text) => {
        // Clears the text only if it is still the one being said; a newer text stays. The updater
        // form compares with the current state, not with the value from the render in which the
        // handler was registered.
        setNews((said) => (said === text ? undefined : said));
        setAnnounced((said) => (said === text ? '' : said));
      },
    );
    return () => {
      // The second argument falls back to null, so this drops the silencing callback as well.
      setEasterEggHandler(null);
      clearTimeout(timer.current);
    };
  }, [character]);
  return { news, announced, say };
}

/** Both from -1 to 1. */
function shiftSky(hero: HTMLElement, x: number, y: number) {
  hero.style.setProperty('--mx', x.toFixed(3));
  hero.style.setProperty('--my', y.toFixed(3));
}

function lookAlong(event: PointerEvent<HTMLElement>, character: CharacterHandle | null) {
  // Under reduced motion neither the sky nor the character follows the pointer.
  if (isReducedMotion()) return;
  const { currentTarget, clientX, clientY } = event;
  const view = currentTarget.getBoundingClientRect();
  const { left, top, width, height } = view;
  // Maps the pointer's place within the hero to -1 to 1 on both axes. In a hero 800 px wide that
  // starts at 100, a pointer at 700 gives 600 / 800 * 2 - 1 = 0.5.
  shiftSky(currentTarget, ((clientX - left) / width) * 2 - 1, ((clientY - top) / height) * 2 - 1);
  character?.lookTowards({ x: clientX, y: clientY, view });
}
