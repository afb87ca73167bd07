/*
 * Shows the picture quality settings for camera and screen share, and below them the switch for a
 * share's sound. The values shown come from the settings store, and the panel keeps no state of
 * its own, so a chip lights up once the store holds the choice. Camera and screen choices go out
 * through the two callbacks, while the sound switch writes to the store directly. The rows are all
 * drawn by one generic component from lists of value and label.
 */
import { MonitorUp, Video, X } from 'lucide-react';
import { isNativeAndroid } from '@/core/api/platform';
import { useSettingsStore } from '@/core/settings/settingsStore';
import type { UserSettings } from '@/core/settings/userSettings';
import { Chip } from '@/core/ui/Chip';
import { IconButton } from '@/core/ui/IconButton';
import type { TalkActions } from '../session/talkState';
import styles from './QualitySettings.module.css';
import { type ScreenAudio, useScreenAudio } from './screenAudioSupport';

/**
 * Pairs of the value to store and the text to show. The text is the chip's React key as well, so
 * it has to be unique within a list.
 */
type Choices<Value> = readonly (readonly [value: Value, label: string])[];

const CAMERA_RESOLUTIONS: Choices<UserSettings['cameraResolution']> = [
  ['480', '480p'],
  ['720', '720p'],
  ['1080', '1080p'],
];
const SCREEN_RESOLUTIONS: Choices<UserSettings['screenResolution']> = [
  ['720', '720p'],
  ['1080', '1080p'],
  ['1440', '1440p'],
  ['source', 'Source'],
];
/**
 * Keeps the numbers as literal types: `frameRates(15, 30, 60)` is a list of `15 | 30 | 60` that
 * starts with `[15, '15 fps']`. A plain `number` would lose the check against the rates that the
 * setters take.
 */
const frameRates = <Rate extends number>(...rates: Rate[]): Choices<Rate> =>
  rates.map((rate) => [rate, `${rate} fps`]);
const CAMERA_RATES = frameRates(15, 30, 60);
const SCREEN_RATES = frameRates(30, 60, 120);
const ON_OFF: Choices<boolean> = [
  [true, 'On'],
  [false, 'Off'],
];

/**
 * Leaves out 'none', which has nothing to switch. A kind added to `ScreenAudio` will not compile
 * until it has its texts here.
 */
const SCREEN_AUDIO: Record<Exclude<ScreenAudio, 'none'>, { label: string; hint: string }> = {
  device: {
    label: 'Device audio',
    hint: 'Shares eligible game and media audio from your device. Call voices are excluded; some apps block capture. Applies to your next share.',
  },
  tab: {
    label: 'Tab audio',
    hint: 'When sharing a browser tab, enable “Share tab audio” in the browser picker. Whole-screen audio is excluded.',
  },
  app: {
    label: 'App audio',
    hint: 'Shares what you play in the selected window. Call voices are excluded. Applies to your next share.',
  },
};

interface QualitySettingsProps {
  setCamera: TalkActions['setCameraQuality'];
  setScreen: TalkActions['setScreenQuality'];
  onClose: () => void;
}

/**
 * The setters take resolution and frame rate together, so each row passes the other value along
 * unchanged. At 720p and 30 fps, a click on "1080p" calls `setCamera('1080', 30)`.
 */
export function QualitySettings({ setCamera, setScreen, onClose }: QualitySettingsProps) {
  const cameraResolution = useSettingsStore((state) => state.cameraResolution);
  const cameraFps = useSettingsStore((state) => state.cameraFps);
  const screenResolution = useSettingsStore((state) => state.screenResolution);
  const screenFps = useSettingsStore((state) => state.screenFps);
  return (
    <div className={styles.settings}>
      <header>
        <h3 className="grow">Quality settings</h3>
        <IconButton size="s" label="Close quality settings" icon={<X />} onClick={onClose} />
      </header>
      <section aria-label="Camera">
        <h4>
          <Video aria-hidden /> Camera
        </h4>
        <ChoiceRow
          label="Resolution"
          choices={CAMERA_RESOLUTIONS}
          value={cameraResolution}
          onChange={(resolution) => setCamera(resolution, cameraFps)}
        />
        <ChoiceRow
          label="Frame rate"
          choices={CAMERA_RATES}
          value={cameraFps}
          onChange={(fps) => setCamera(cameraResolution, fps)}
        />
      </section>
      <hr />
      <section aria-label="Screen share">
        <h4>
          <MonitorUp aria-hidden /> Screen share
        </h4>
        <ChoiceRow
          label="Resolution"
          choices={SCREEN_RESOLUTIONS}
          value={screenResolution}
          onChange={(resolution) => setScreen(resolution, screenFps)}
        />
        <ChoiceRow
          label="Frame rate"
          choices={SCREEN_RATES}
          value={screenFps}
          onChange={(fps) => setScreen(screenResolution, fps)}
        />
        <ScreenAudioRow />
      </section>
    </div>
  );
}

function ScreenAudioRow() {
  const audio = useScreenAudio();
  const shared = useSettingsStore((state) => state.shareAppAudio);
  // An empty answer differs from 'none': here nothing is drawn, whereas 'none' gets an explanation
  // on native Android.
  if (!audio) return null;
  if (audio === 'none') {
    return (
      isNativeAndroid && (
        <>
          <span className={styles.label}>Device audio</span>
          <p>Sharing device audio requires Android 10 or later. Screen video sharing is still available.</p>
        </>
      )
    );
  }
  // With 'none' returned above, the remaining kinds all have an entry, which is what lets this
  // lookup compile.
  const { label, hint } = SCREEN_AUDIO[audio];
  return (
    <>
      <ChoiceRow
        label={label}
        choices={ON_OFF}
        value={shared}
        onChange={(shareAppAudio) => useSettingsStore.getState().update({ shareAppAudio })}
      />
      <p>{hint}</p>
    </>
  );
}

interface ChoiceRowProps<Value> {
  label: string;
  choices: Choices<Value>;
  value: Value;
  onChange: (value: Value) => void;
}

/**
 * Chips are compared by strict equality, so a value outside the list lights none. The chip that is
 * on can still be clicked and reports its value again.
 */
function ChoiceRow<Value>({ label, choices, value, onChange }: ChoiceRowProps<Value>) {
  return (
    <fieldset>
      <legend className={styles.label}>{label}</legend>
      <div className={styles.choices}>
        {choices.map(([choice, text]) => (
          <Chip key={text} on={choice === value} onClick={() => onChange(choice)}>
            {text}
          </Chip>
        ))}
      </div>
    </fieldset>
  );
}
