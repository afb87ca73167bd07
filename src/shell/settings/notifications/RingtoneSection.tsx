/*
 * Shows the card for the call ringtone, where a clip can be picked, heard or dropped for the
 * default tone. The saved clip comes from `useRingtoneStore`, the progress and error of a pick
 * from `useRingtoneUpload`.
 */
import { useRingtoneStore } from '@/core/settings/ringtoneStore';
import { playSoundUrl } from '@/core/sounds/playSound';
import { Button } from '@/core/ui/Button';
import { useFileChooser } from '@/core/ui/hooks/useFileChooser';
import { SettingsCard } from '@/core/ui/settings/SettingsCard';
import { SettingsHint } from '@/core/ui/settings/SettingsHint';
import { StatusLine } from '../controls/StatusLine';
import { useRingtoneUpload } from './ringtoneUpload';

export function RingtoneSection() {
  const { dataUrl, name } = useRingtoneStore();
  // Kept apart from the saved clip, so a failed pick shows its error while the earlier ringtone
  // and its buttons stay.
  const { loading, error, choose, reset } = useRingtoneUpload((state) => state);
  // The type only narrows what the picker offers; `choose` checks the file itself.
  const chooser = useFileChooser('audio/*', choose);

  return (
    <SettingsCard title="Call ringtone">
      {chooser.input}
      <div className="wrap">
        <Button disabled={loading} onClick={chooser.open}>
          <span className="cut">{loading ? 'Loading…' : dataUrl ? `🎵 ${name}` : 'Upload a ringtone'}</span>
        </Button>
        {dataUrl && (
          <>
            <Button variant="quiet" title="Preview" onClick={() => void playSoundUrl(dataUrl)}>
              Preview
            </Button>
            <Button variant="quiet" title="Reset to default" onClick={reset}>
              Reset
            </Button>
          </>
        )}
      </div>
      {error ? (
        <StatusLine failed>{error}</StatusLine>
      ) : (
        <SettingsHint>
          Plays when you join a voice call. Max 5s, 1 MB. Reset to use the default tone.
        </SettingsHint>
      )}
    </SettingsCard>
  );
}
