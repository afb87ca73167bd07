/*
 * Lays out a single card for signing in, registering, MFA, confirmation, Google and password
 * reset. `useAuthCard` holds the state and the actions, and `AUTH_VIEWS` tells which fields,
 * tagline and submit text the current view has. What is typed goes to the card by field name and
 * comes back as `values`, and submitting is left to it. Login and register are switched by tabs,
 * while the other views have their ways out at the foot.
 */
import { Pause, Play } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { moveByArrows } from '@/core/ui/moveByArrows';
import { ProductLogo } from '@/core/ui/ProductLogo';
import { AuthField } from './AuthField';
import { AuthScene } from './AuthScene';
import styles from './AuthScreen.module.css';
import { GoogleMark } from './GoogleMark';
import { type AuthCard, useAuthCard } from './useAuthCard';
import { AUTH_VIEWS } from './views';

/** What a signed-out person sees: one card for every way in. */
export function AuthScreen() {
  const card = useAuthCard();
  // Reaches the page only as `data-motion` on the outermost element; the scenes get no prop for
  // it.
  const [playing, setPlaying] = useState(true);
  const texts = AUTH_VIEWS[card.view];
  // Also decides whether the panel is a `tabpanel`: without tabs, `aria-labelledby` would name an
  // element that is not there.
  const hasTabs = card.view === 'login' || card.view === 'register';

  // Fields other than `code` are keyed by name alone, so one that both views list keeps its
  // element, and with it the focus, when the view changes.
  return (
    <div className={styles.screen} data-motion={playing ? 'play' : 'pause'}>
      <AuthScene side="left" />
      <div className={styles.middle}>
        <main className={styles.card}>
          <header>
            <ProductLogo size={56} />
            <h1 aria-label="Velmora">
              Come <em>hang out.</em>
            </h1>
            <p className={styles.tagline}>
              {typeof texts.tagline === 'string' ? texts.tagline : texts.tagline(card)}
            </p>
          </header>

          {hasTabs && <Tabs view={card.view} onSelect={card.turnTo} />}

          <div
            id="auth-panel"
            {...(hasTabs && { role: 'tabpanel', 'aria-labelledby': `auth-tab-${card.view}` })}
          >
            <form
              onSubmit={(event) => {
                // The browser's own submit would load the page anew and lose what the card holds.
                event.preventDefault();
                card.submit();
              }}
            >
              {texts.fields.map((name) => (
                <AuthField
                  // A code field that turns into another one must take the focus again.
                  key={name === 'code' ? `${card.view}-code` : name}
                  name={name}
                  view={card.view}
                  value={card.values[name]}
                  onChange={(value) => card.setValue(name, value)}
                />
              ))}
              {card.view === 'mfa' && (
                <label className={styles.trust}>
                  <input
                    type="checkbox"
                    checked={card.trustDevice}
                    onChange={(event) => card.setTrustDevice(event.target.checked)}
                  />
                  Trust this device for 30 days
                </label>
              )}
              {card.view === 'login' && (
                <div className={styles.hint}>
                  <span>Authenticator code is asked next if MFA is on</span>
                  <TextLink accent onClick={() => card.turnTo('forgot')}>
                    Forgot password?
                  </TextLink>
                </div>
              )}
              {card.info && (
                <p className="note" role="status">
                  {card.info}
                </p>
              )}
              {card.error && <ErrorNote>{card.error}</ErrorNote>}
              {texts.submit && (
                <Button type="submit" variant="primary" wide busy={card.busy}>
                  {card.busy ? 'Please wait…' : texts.submit}
                </Button>
              )}
            </form>
          </div>

          {hasTabs && card.googleAvailable && (
            <>
              <div className={styles.or}>or</div>
              <Button wide busy={card.busy} onClick={card.startGoogle}>
                <GoogleMark />
                Continue with Google
              </Button>
            </>
          )}
          <OtherWays card={card} />
        </main>
        <Button
          className={styles.motion}
          variant="quiet"
          size="s"
          aria-label={playing ? 'Pause character animations' : 'Play character animations'}
          onClick={() => setPlaying(!playing)}
        >
          {playing ? <Pause className="s" aria-hidden /> : <Play className="s" aria-hidden />}
          {playing ? 'Pause animations' : 'Play animations'}
        </Button>
      </div>
      <AuthScene side="right" />
    </div>
  );
}

/**
 * The order on screen. Each first entry is both the view to turn to and the end of the
 * `auth-tab-…` id by which the panel finds its label.
 */
const TABS = [
  ['login', 'Sign in'],
  ['register', 'Create account'],
] as const;

/**
 * Only the selected tab has `tabIndex` 0, so the Tab key stops here once and the arrows do the
 * rest. The tab that `moveByArrows` returns is clicked, so keys and pointer select by the same
 * handler, which ignores the tab already selected.
 */
function Tabs({ view, onSelect }: { view: string; onSelect: (view: 'login' | 'register') => void }) {
  return (
    <div
      className="seg fill"
      role="tablist"
      aria-label="Sign in or create an account"
      onKeyDown={(event) => moveByArrows(event, '[role="tab"]', 'row')?.click()}
    >
      {TABS.map(([tab, label]) => (
        <button
          key={tab}
          id={`auth-tab-${tab}`}
          type="button"
          role="tab"
          aria-selected={tab === view}
          aria-controls="auth-panel"
          tabIndex={tab === view ? 0 : -1}
          className={cx(tab === view && 'on')}
          onClick={() => tab !== view && onSelect(tab)}
        >
          {label}
        </button>
      ))}
    </div>
  );
}

/** The ways out of a flow, at the foot of the card. */
function OtherWays({ card }: { card: AuthCard }) {
  // A plain function that returns elements. As a component defined in here, it would be a new type
  // on each render and its link would be mounted again.
  const back = (question: string) => (
    <p>
      {question} <TextLink onClick={() => card.turnTo('login')}>Back to log in</TextLink>
    </p>
  );
  // A new view needs its case added by hand: `ReactNode` admits undefined, so the type check would
  // accept a forgotten one, and the foot would be empty.
  let ways: ReactNode;
  switch (card.view) {
    // The tabs already lead from one to the other, so these two get no foot at all.
    case 'login':
    case 'register':
      return null;
    case 'mfa':
      ways = <TextLink onClick={card.cancelMfa}>Cancel MFA sign-in</TextLink>;
      break;
    case 'confirmRegistration':
      // Only resending is barred while the card is busy; starting over stays possible.
      ways = (
        <>
          <TextLink accent disabled={card.busy} onClick={card.resendCode}>
            Resend code
          </TextLink>
          <p>
            Wrong details? <TextLink onClick={card.startOver}>Start over</TextLink>
          </p>
        </>
      );
      break;
    case 'googleReturn':
      ways = (
        <>
          <p>
            Didn’t come back here?{' '}
            <TextLink accent onClick={card.typeCodeInstead}>
              Enter the code instead
            </TextLink>
          </p>
          {back('Changed your mind?')}
        </>
      );
      break;
    case 'googleCode':
    case 'googleInvite':
      ways = back('Changed your mind?');
      break;
    case 'forgot':
    case 'reset':
      ways = back('Remembered it?');
  }
  return <div className={styles.ways}>{ways}</div>;
}

interface TextLinkProps {
  accent?: boolean;
  disabled?: boolean;
  onClick: () => void;
  children: ReactNode;
}

/**
 * `accent` is taken out because the rest is spread onto the button, which knows no such attribute.
 * `type="button"` matters within the form: without it, “Forgot password?” would submit the login.
 */
function TextLink({ accent, ...button }: TextLinkProps) {
  return <button type="button" className={cx('textlink', accent && 'accent')} {...button} />;
}
