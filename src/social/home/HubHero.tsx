/*
 * Draws the welcome card: time, date and greeting on one side, a speech bubble on the other. The
 * bubble shows one thing by rank: unread messages first, then the number of friends online, then a
 * nudge to invite someone. A timer renews the time, and each tick renders the card again, so the
 * greeting and date move on by themselves.
 */
import { useEffect, useState } from 'react';
import { Button } from '@/core/ui/Button';
import { formatClock } from '@/core/ui/formatClock';
import { HeroFigure, HeroSky } from './HeroArt';

/**
 * The time shown can lag behind the real one by about this much.
 */
const CLOCK_MS = 15_000;

/**
 * Built once for the module, as making a formatter costs far more than using it. An undefined
 * locale means the default one of the browser.
 */
const dateFormat = new Intl.DateTimeFormat(undefined, { weekday: 'long', month: 'long', day: 'numeric' });

/**
 * Takes an hour from 0 to 23. Each range includes its start and not its end: 11 is still morning,
 * 12 is afternoon, 21 is evening, and both 22 and 4 fall through to night.
 */
function greetingFor(hour: number): string {
  if (hour >= 5 && hour < 12) return 'Good morning';
  if (hour >= 12 && hour < 17) return 'Good afternoon';
  return hour >= 17 && hour < 22 ? 'Good evening' : 'Good night';
}

interface HubHeroProps {
  name: string;
  onlineFriends: number;
  /** The first conversation with something new in it. */
  waiting?: { from: string; count: number };
  onRead: () => void;
}

/** The welcome, with the one thing that is most worth a look. */
export function HubHero({ name, onlineFriends, waiting, onRead }: HubHeroProps) {
  const now = useClock();
  return (
    <section className="hero" aria-label="Welcome">
      <HeroSky />
      <div className="words">
        <small className="num">
          {formatClock(now)} · {dateFormat.format(now)}
        </small>
        <h2>
          {greetingFor(now.getHours())}, {name}
        </h2>
        <p>Here's what's happening across Velmora right now.</p>
      </div>
      <div className="char">
        <div className="bubble">
          {waiting ? (
            <>
              <p>
                {waiting.from} sent you {waiting.count === 1 ? 'a message' : `${waiting.count} messages`} 💬
              </p>
              <Button size="s" onClick={onRead}>
                Read
              </Button>
            </>
          ) : onlineFriends > 0 ? (
            `${onlineFriends} ${onlineFriends === 1 ? 'friend is' : 'friends are'} online 🟢`
          ) : (
            'No friends online yet. Invite someone? 💌'
          )}
        </div>
        <HeroFigure />
      </div>
    </section>
  );
}

function useClock(): Date {
  const [now, setNow] = useState(() => new Date());
  useEffect(() => {
    const timer = setInterval(() => setNow(new Date()), CLOCK_MS);
    // Without this the interval would go on setting state after the card is gone.
    return () => clearInterval(timer);
  }, []);
  return now;
}
