/*
 * Draws the banner that offers to go on here with a game, a direct call or a voice session. The
 * exported component only chooses among three private ones by the prop that is set, and each of
 * these passes its button on to a store, a callback or a page event. Whether a banner is due is
 * for the caller to decide, apart from a short delay for voice.
 */
import { Dices, Phone, Volume2 } from 'lucide-react';
import { useState } from 'react';
import { sendPageEvent } from '@/core/pageEvents';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { settleBelow } from '@/core/ui/settleMoved';
import type { OwnGame } from '@/core/wire/rooms';
import type { Channel } from '@/core/wire/servers';
import type { CallInfo } from '@/core/wire/voice';
import { useCallStore } from '../callStore';
import { useDelayedFlag } from '../controls/useDelayedFlag';
import { useVoiceInviteStore } from '../voiceInviteStore';
import styles from './CallElsewhereBanner.module.css';

/** Whoever changes channels is seen in the old one for a moment. */
const VOICE_SHOWN_AFTER_MS = 1500;

/**
 * Spread onto the section of all three banners. The ref is one stable function, so React calls it
 * when a banner comes or goes and not on each render.
 */
const BANNER = { ref: settleBelow, className: cx('sudden', styles.banner) };

interface CallElsewhereBannerProps {
  /** A table game, a direct call, or else the voice channel. */
  game?: OwnGame;
  call?: CallInfo;
  voice?: { serverId: string; channel: Channel };
  /** Opens the call's conversation, from where that is not to be seen. */
  onOpenCall?: (conversationId: string) => void;
}

export function CallElsewhereBanner({ game, call, voice, onOpenCall }: CallElsewhereBannerProps) {
  // The order is the precedence: a game hides a call, and a call hides a voice session. With none
  // of them set nothing is drawn.
  if (game) return <TableGame game={game} />;
  if (call) return <DirectCall call={call} onOpenCall={onOpenCall} />;
  return voice && <VoiceSession {...voice} />;
}

/**
 * The flag call.left changes only the words: true gives "Call still going" and "Rejoin", false
 * gives "Call on another device" and "Join here". Both buttons run the same transfer.
 */
function DirectCall({ call, onOpenCall }: { call: CallInfo } & Pick<CallElsewhereBannerProps, 'onOpenCall'>) {
  const [isJoining, setJoining] = useState(false);
  const { displayName } = call.other;
  async function join() {
    // Disables the button during the transfer, so that a second press cannot start another one.
    setJoining(true);
    await useCallStore.getState().transferHere();
    setJoining(false);
  }
  return (
    <section {...BANNER} aria-label={`Active call with ${displayName}`}>
      <Phone aria-hidden />
      <span className="two grow">
        <b>{call.left ? 'Call still going' : 'Call on another device'}</b>
        <small className="cut">{displayName}</small>
      </span>
      <span className={styles.buttons}>
        {onOpenCall && (
          <Button size="s" onClick={() => onOpenCall(call.conversationId)}>
            Open DM
          </Button>
        )}
        <Button size="s" variant="primary" disabled={isJoining} onClick={() => void join()}>
          {isJoining ? 'Joining...' : call.left ? 'Rejoin' : 'Join here'}
        </Button>
      </span>
    </section>
  );
}

function TableGame({ game }: { game: OwnGame }) {
  // A game on a server is named as it is. Without a server the name becomes an owner's: "Ben"
  // reads "Ben's room".
  const place = game.serverId ? game.name : `${game.name}'s room`;
  return (
    <section {...BANNER} aria-label={`Active game in ${place}`}>
      <Dices aria-hidden />
      <span className="two grow">
        <b>Game still going</b>
        <small className="cut">{place}</small>
      </span>
      <Button size="s" variant="primary" onClick={() => sendPageEvent('velmora:return-to-game', game)}>
        Rejoin
      </Button>
    </section>
  );
}

function VoiceSession({ serverId, channel }: { serverId: string; channel: Channel }) {
  // The wait belongs to the mounted component and does not start again when the channel prop
  // changes, so a caller that moves to another channel has to give a new key. A session that ends
  // within the 1500 ms is never shown.
  const isShown = useDelayedFlag(true, VOICE_SHOWN_AFTER_MS);
  if (!isShown) return null;
  return (
    <section {...BANNER} aria-label={`Active voice in ${channel.name}`}>
      <Volume2 aria-hidden />
      <span className="two grow">
        <b>Voice on another device</b>
        <small className="cut">{channel.name}</small>
      </span>
      <Button
        size="s"
        variant="primary"
        onClick={() => useVoiceInviteStore.getState().go(serverId, channel.id)}
      >
        Join here
      </Button>
    </section>
  );
}
