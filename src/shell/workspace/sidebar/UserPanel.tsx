/*
 * Shows the signed-in person with their presence, and gives the microphone and the sound one
 * button each, though voice and call keep these flags in separate stores. useOwnSound gathers the
 * talks that count, derives one state from them, and on a press toggles only the stores that have
 * to change. The shared silencedLast record decides whether one talk or all of them are heard
 * again. A press that concerns other windows too is passed on at the end.
 */
import { HeadphoneOff, Headphones, Mic, MicOff, Settings } from 'lucide-react';
import { useAuthStore } from '@/core/auth/authStore';
import { usePresence } from '@/core/presence/presenceStore';
import { tellOtherWindows } from '@/core/state/storedValues';
import { Avatar } from '@/core/ui/Avatar';
import { useMediaQuery } from '@/core/ui/hooks/useMediaQuery';
import { IconButton } from '@/core/ui/IconButton';
import { PRESENCE_NAMES } from '@/core/ui/presenceNames';
import { nameplateBackground } from '@/people/nameplateBackground';
import { useCallStore } from '@/voice/callStore';
import { OWN_SOUND_KEY, type OwnSound, SILENT_FLAGS, silencedLast } from '@/voice/silencedLast';
import { useVoiceStore } from '@/voice/voiceStore';
import { openSettings } from '../homeActions';
import { openOverlay } from '../overlaysStore';
import styles from './UserPanel.module.css';

/** The signed-in person at the foot of every sidebar. */
export function UserPanel() {
  const user = useAuthStore((state) => state.user);
  const status = usePresence(user?.id ?? '');
  const isPhone = useMediaQuery();
  const mic = useOwnSound('muted', 'toggleMute');
  const sound = useOwnSound('deafened', 'toggleDeafen');
  // This return has to stay below the hooks, which React needs in the same order at each render.
  if (!user) return null;
  return (
    <div className={styles.panel} style={{ background: nameplateBackground(user.nameplateUrl) }}>
      <button
        type="button"
        className={styles.who}
        title="Edit profile"
        aria-label="Edit profile"
        onClick={(event) =>
          openOverlay('profile', { person: user, anchor: event.currentTarget.getBoundingClientRect() })
        }
      >
        <Avatar
          name={user.displayName}
          url={user.avatarUrl}
          color={user.accentColor}
          size={34}
          status={status}
        />
        <span className="two grow">
          <b className="cut">{user.displayName}</b>
          <small>{PRESENCE_NAMES[status]}</small>
        </span>
      </button>
      <IconButton
        label={mic.off ? 'Unmute' : 'Mute'}
        icon={mic.off ? <MicOff /> : <Mic />}
        danger={mic.off}
        onClick={mic.toggle}
      />
      <IconButton
        label={sound.off ? 'Undeafen' : 'Deafen'}
        icon={sound.off ? <HeadphoneOff /> : <Headphones />}
        danger={sound.off}
        onClick={sound.toggle}
      />
      <IconButton
        label="User Settings"
        icon={<Settings />}
        onClick={() => openSettings(isPhone ? undefined : 'profile')}
      />
    </div>
  );
}

/** The microphone or the sound: off once it is so in every running talk; outside any, in the next one. */
function useOwnSound(flag: 'muted' | 'deafened', action: 'toggleMute' | 'toggleDeafen') {
  const inVoice = useVoiceStore((state) => !!state.channelId);
  const voiceOff = useVoiceStore((state) => state[flag]);
  const inCall = useCallStore((state) => state.status === 'active');
  const callOff = useCallStore((state) => state[flag]);
  // Never empty: with no talk running, the voice store alone is listed, so its flag is what the
  // button shows and changes. An empty list would make every() below true and show the button as
  // off.
  const talks = [
    ...(inVoice || !inCall ? [{ store: useVoiceStore, isOff: voiceOff }] : []),
    ...(inCall ? [{ store: useCallStore, isOff: callOff }] : []),
  ];
  // With voice muted and the call heard this is false: the button reads "Mute", and a press
  // silences the call alone.
  const off = talks.every(({ isOff }) => isOff);
  return {
    off,
    toggle() {
      // The stores only offer toggles, so a talk that is already silent must be left out when the
      // rest are silenced, or it would be heard again.
      const alike = talks.filter(({ isOff }) => isOff === off);
      // Looked for only when something is to be heard again. If the recorded store is not among
      // the running talks, all of them are toggled.
      const last = off && alike.find(({ store }) => store === silencedLast[flag]);
      // Has to be read before the toggles change the flags. If voice was muted before the call,
      // "muted" is not in here, the record stays, and "Unmute" later frees the call only.
      const heard = SILENT_FLAGS.filter((each) => talks.every(({ store }) => !store.getState()[each]));
      for (const { store } of last ? [last] : alike) store.getState()[action]();
      // Silenced together, they are heard together again.
      for (const each of heard) silencedLast[each] = undefined;
      // Whoever is heard again in a talk here did not mean the one in another window.
      if (off && (inVoice || inCall)) return;
      // Here off is still the value from before the press, so !off is the new one.
      tellOtherWindows(OWN_SOUND_KEY, JSON.stringify({ flag, isOff: !off } satisfies OwnSound));
    },
  };
}
