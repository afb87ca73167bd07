/*
 * Lets the user choose microphone and speakers, try them out, and set the noise gate and noise
 * suppression. Settings are read from and written to the settings store, while the device lists
 * and the running test live in stores of their own, so this component keeps no state. Choosing a
 * device stores it first and then tells voice, calls and a running test to pick it up. The level
 * meter is mounted only while the test runs, so it listens for levels only then.
 */
import { Mic, Square, Volume2 } from 'lucide-react';
import { useSettingsStore } from '@/core/settings/settingsStore';
import type { UserSettings } from '@/core/settings/userSettings';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { SelectBox } from '@/core/ui/SelectBox';
import { Slider } from '@/core/ui/Slider';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import { SettingsHint } from '@/core/ui/settings/SettingsHint';
import { useCallStore } from '@/voice/callStore';
import { useVoiceStore } from '@/voice/voiceStore';
import { SettingRow } from '../controls/SettingRow';
import { SwitchRow } from '../controls/SwitchRow';
import { playTestTone } from './audioOutput';
import { LevelMeter } from './LevelMeter';
import { useMediaDevices } from './mediaDevices';
import styles from './VoicePage.module.css';
import { useVoiceTest } from './voiceTest';

/**
 * The top of the slider, and what its percentage is measured against: a stored threshold of 0.1 is
 * shown as 0.1 / 0.4 = 25%. The level meter draws its line on the full 0 to 1 scale instead, so
 * the same threshold stands at 10% of its width.
 */
const MAX_THRESHOLD = 0.4;

export function VoicePage() {
  const { inputDeviceId, outputDeviceId, micGateThreshold, noiseSuppression, update } = useSettingsStore();
  const test = useVoiceTest((state) => state);
  const { running } = test;
  const devices = useMediaDevices((state) => state);

  async function startTest() {
    // start swallows a refusal, so the code below runs also when the microphone was not allowed.
    // The input list begins with the system default alone, so a length of 1 means that no real
    // microphone has been listed yet.
    await test.start();
    // Browsers tell the devices apart only once the microphone has been allowed.
    if (devices.inputs.length <= 1) await devices.list();
  }

  /** Calls and voice channels follow at once, and so does a running test. */
  function choose(device: Partial<UserSettings>, change: 'changeInputDevice' | 'changeOutputDevice') {
    // Stored before the calls below, because none of them is handed the new device's id.
    update(device);
    // The name of the change is also the name of the method, so both stores must offer
    // changeInputDevice and changeOutputDevice.
    void useVoiceStore.getState()[change]();
    void useCallStore.getState()[change]();
    // An open test keeps the stream and audio context it began with, so it has to begin anew.
    // start ends the old run itself; no stop is needed first.
    if (running) void test.start();
  }

  return (
    <>
      <SettingsCard>
        <SettingRow title="Microphone">
          <SelectBox
            label="Microphone"
            options={devices.inputs}
            value={inputDeviceId}
            onChange={(id) => choose({ inputDeviceId: id }, 'changeInputDevice')}
          />
        </SettingRow>
        <SettingRow title="Output device">
          <SelectBox
            label="Output device"
            options={devices.outputs}
            value={outputDeviceId}
            onChange={(id) => choose({ outputDeviceId: id }, 'changeOutputDevice')}
          />
        </SettingRow>
      </SettingsCard>
      <SettingsCard title="Test your devices">
        <div className="wrap">
          <Button
            className={cx(running && styles.running)}
            aria-pressed={running}
            onClick={() => (running ? test.stop() : void startTest())}
          >
            {running ? <Square className="s" aria-hidden /> : <Mic className="s" aria-hidden />}
            {running ? 'Stop mic test' : 'Test mic'}
          </Button>
          <Button onClick={() => void playTestTone()}>
            <Volume2 className="s" aria-hidden />
            Test output
          </Button>
        </div>
        {running && (
          <div className={styles.test}>
            <LevelMeter />
            <SwitchRow
              title="Hear myself (use headphones to avoid echo)"
              label="Hear myself"
              on={test.hearMyself}
              onChange={test.setHearMyself}
            />
            <SettingsHint>
              Speak — the bar should cross the line when you talk, and stay below it when you're quiet. Only
              sound past the line is transmitted.
            </SettingsHint>
          </div>
        )}
      </SettingsCard>
      <SettingsCard>
        <SettingRow
          title={
            <span className="num">
              Input sensitivity — {Math.round((micGateThreshold / MAX_THRESHOLD) * 100)}%
            </span>
          }
          hint="Drag right so quiet background noise (typing, breathing, chewing) isn't picked up. Far left turns the gate off and transmits everything. Use the mic test above to set the line just above your background level."
        >
          <Slider
            label="Input sensitivity"
            min={0}
            max={MAX_THRESHOLD}
            step={0.01}
            value={micGateThreshold}
            onChange={(threshold) => update({ micGateThreshold: threshold })}
          />
        </SettingRow>
        <SwitchRow
          title="Noise suppression"
          on={noiseSuppression}
          onChange={(on) => update({ noiseSuppression: on })}
        />
      </SettingsCard>
      <p className={styles.closing}>Device changes apply the next time you join a voice channel.</p>
    </>
  );
}
