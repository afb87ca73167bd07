/*
 * Sets how the figure walks, idles and sits, its signature emote and the emotes at hand in rooms.
 * Each movement choice also puts the preview into the matching pose, so its effect can be seen at
 * once.
 */
import { EMOTES } from '@/core/characters/emotes';
import { MOVE_STYLES } from '@/core/characters/extraOptions';
import { FieldChoice } from '../controls/FieldChoice';
import { OptionGroup } from '../controls/OptionGroup';
import { usePreviewStage } from '../stage/previewStage';
import { EmoteMenu } from './EmoteMenu';

/**
 * `field` names both the look's field and its list in `MOVE_STYLES`; `pose` is what shows that
 * style.
 */
const MOVE_ROWS = [
  { field: 'walkStyle', label: 'Walk', pose: 'walk' },
  { field: 'idleStyle', label: 'Idle', pose: 'idle' },
  { field: 'sitStyle', label: 'Sit', pose: 'sit' },
] as const;

export function MotionTab() {
  const stage = usePreviewStage((state) => state.stage);
  const setPose = usePreviewStage((state) => state.setPose);
  return (
    <>
      {MOVE_ROWS.map(({ field, label, pose }) => (
        <OptionGroup key={field} title={label}>
          <FieldChoice
            label={label}
            field={field}
            options={MOVE_STYLES[field]}
            onPick={() => setPose(pose)}
          />
        </OptionGroup>
      ))}
      <OptionGroup title="Signature emote">
        <FieldChoice
          label="Signature emote"
          field="signature"
          options={[
            'None',
            ...EMOTES.map(({ id, emoji, label }) => (
              <span key={id} role="img" title={label} aria-label={label}>
                {emoji}
              </span>
            )),
          ]}
          onPick={(place) => {
            // 'None' takes place 0, so the emotes start one later: place 3 is `EMOTES[2]`. Place 0
            // reads `EMOTES[-1]`, which is undefined, and nothing is played.
            const emote = EMOTES[place - 1];
            // Without a stage there is nothing to play the emote on, and the call is skipped.
            if (emote) stage?.emote(emote.id);
          }}
        />
      </OptionGroup>
      <EmoteMenu />
    </>
  );
}
