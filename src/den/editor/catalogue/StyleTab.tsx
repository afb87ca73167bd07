/*
 * Changes the size, the hanging lamp, the theme and the look of the room. StyleTab reads one den
 * and hands it to its sections; each of them makes a new layout from it and passes that to the
 * store's edit, never altering the den in place. A new size can be refused, and then the den stays
 * as it is and the pieces in the way are named. A theme takes a den of its own making from
 * applyPreset.
 */
import { useEffect, useRef, useState } from 'react';
import { DEFAULT_PENDANT, DEN_SIZES, denHalfSize, denPendant } from '@/core/den/denParts';
import { DEN_PRESETS } from '@/core/den/presets';
import { resizeDen } from '@/core/den/resizeDen';
import {
  CEILING_STYLES,
  DEFAULT_CEILING_COLOR,
  DEFAULT_WINDOW_POT_COLOR,
  DEN_MOODS,
  DEN_VIEWS,
  DEN_WEATHER,
  FLOOR_STYLES,
  WALL_STYLES,
  WOOD_CEILING_COLOR,
} from '@/core/den/styles';
import { readableOn } from '@/core/settings/appearance';
import { Button } from '@/core/ui/Button';
import type { DenLayout } from '@/core/wire/den';
import { ChoiceGroup } from '../controls/ChoiceGroup';
import { ChoiceLine, ColorLine, Line } from '../controls/lines';
import { denAtRest } from '../denEditorStore';
import { applyPreset } from '../edits/applyPreset';
import { useDenEditor, useDenEditorStore } from '../useDenEditor';
import { Blueprint } from './Blueprint';
import styles from './StyleTab.module.css';

/**
 * Further names are left out, to keep the message short.
 */
const MAX_BLOCKING_NAMES = 4;

type PresetName = keyof typeof DEN_PRESETS;

/**
 * Typed as a record over all preset names, so a new preset without a sign here does not compile.
 */
const PRESET_SIGNS: Readonly<Record<PresetName, string>> = {
  readingNook: '📖',
  rainyCabin: '🌧️',
  rooftop: '🌃',
  cafe: '☕',
  greenhouse: '🌱',
};
/**
 * Each button is its own sample: the wall colour fills the first 55 % and the floor colour begins
 * at 55.5 %, which leaves a narrow blend between them. The text colour is chosen for the wall
 * colour only.
 */
const PRESET_CHOICES = (Object.keys(DEN_PRESETS) as PresetName[]).map((name) => {
  const { label, data } = DEN_PRESETS[name];
  return {
    value: name,
    label: (
      <>
        <span>{PRESET_SIGNS[name]}</span>
        {label}
      </>
    ),
    style: {
      background: `linear-gradient(135deg, ${data.wall} 55%, ${data.floor} 55.5%)`,
      color: readableOn(data.wall),
    },
  };
});

const WEATHER_CHOICES = { '': { label: 'Follow the view' }, ...DEN_WEATHER };

function RoomSize({ den }: { den: DenLayout }) {
  const store = useDenEditorStore();
  /** Another object for every press, so that its answer comes into view again. */
  const [refused, setRefused] = useState<{ size: number } | null>(null);
  const answer = useRef<HTMLParagraphElement>(null);
  // The full side in metres, to match the values of DEN_SIZES.
  const side = 2 * denHalfSize(den);

  // Only the refused size is kept as state. Resizing is tried again at every render and its result
  // used just for the names, so the message grows shorter as pieces are moved away or deleted.
  const attempt = refused && resizeDen(den, refused.size);
  const blocked = attempt && 'blocked' in attempt ? attempt.blocked : [];
  // Repeats are dropped before the cut: Sofa, Sofa, Armchair, Beanbag, Globe, Vase gives Sofa,
  // Armchair, Beanbag, Globe. Once no name is left, the refusal is cleared during the render
  // itself; its check for refused keeps that from going round in circles.
  const names = [...new Set(blocked)].slice(0, MAX_BLOCKING_NAMES);
  // What was in the way may come back later, when nobody asks for that size any more.
  if (refused && !names.length) setRefused(null);
  useEffect(() => {
    // The second question mark is for surroundings without scrollIntoView, such as jsdom in tests.
    // With 'nearest' nothing scrolls if the answer is already in view.
    if (refused) answer.current?.scrollIntoView?.({ block: 'nearest' });
  }, [refused]);

  function resize(size: number) {
    const resized = resizeDen(den, size);
    // A refusal ends here, before the selection or the den is touched.
    if ('blocked' in resized) return setRefused({ size });
    setRefused(null);
    store.setState({ selection: null });
    store.getState().edit(resized.data);
  }

  return (
    <section aria-label="Room blueprint">
      <div className={styles.blueprint}>
        <Blueprint side={side} items={den.items} />
        <div>
          <b>Room blueprint</b>
          <p className="num">
            {side} × {side} m · {side * side} m². Pick a size; wall pieces move with their wall.
          </p>
        </div>
      </div>
      <ChoiceGroup
        label="Room size"
        className={styles.sizes}
        choices={DEN_SIZES.map((size) => ({ value: size, label: size }))}
        value={side}
        onChoose={resize}
      />
      <p ref={answer} role="status" className={styles.error}>
        {names.length > 0 && `Move or delete these first: ${names.join(', ')}.`}
      </p>
    </section>
  );
}

/**
 * Removing sets only the hidden flag, so place and brightness stay in the den. Adding back writes
 * the lamp over DEFAULT_PENDANT, which fills in just the fields it lacks, and then hidden as null:
 * a lamp at x 2, z 1 with brightness 0.5 returns exactly there.
 */
function HangingLamp({ den }: { den: DenLayout }) {
  const edit = useDenEditor((state) => state.edit);
  const lamp = denPendant(den);
  return (
    <Line label="💡 Hanging lamp">
      {lamp.hidden ? (
        <Button
          size="s"
          onClick={() => edit({ ...den, pendant: { ...DEFAULT_PENDANT, ...lamp, hidden: null } })}
        >
          ＋ Add back
        </Button>
      ) : (
        <Button size="s" onClick={() => edit({ ...den, pendant: { ...lamp, hidden: true } })}>
          Remove
        </Button>
      )}
    </Line>
  );
}

function RoomLook({ den }: { den: DenLayout }) {
  const edit = useDenEditor((state) => state.edit);
  // Makes the handler for one field. TypeScript does not check the value against a computed key,
  // so each control must be given the choices that belong to its field.
  const write = (field: keyof DenLayout) => (value: string | null) => edit({ ...den, [field]: value });
  // Shown only while the den has no ceiling colour of its own. Until one is picked, the shown
  // colour therefore changes with the ceiling style.
  const ceilingColor = den.ceilingStyle === 'wood' ? WOOD_CEILING_COLOR : DEFAULT_CEILING_COLOR;
  return (
    <div>
      <ColorLine label="Walls" value={den.wall} onPick={write('wall')} />
      <ColorLine label="Floor" value={den.floor} onPick={write('floor')} />
      <ChoiceLine
        label="Floor style"
        choices={FLOOR_STYLES}
        value={den.floorStyle}
        onChoose={write('floorStyle')}
      />
      <ChoiceLine
        label="Wall style"
        choices={WALL_STYLES}
        value={den.wallStyle}
        onChoose={write('wallStyle')}
      />
      <ChoiceLine
        label="Ceiling"
        name="Ceiling style"
        choices={CEILING_STYLES}
        value={den.ceilingStyle}
        onChoose={write('ceilingStyle')}
      />
      <ColorLine
        label="Ceiling colour"
        value={den.ceilingColor ?? ceilingColor}
        onPick={write('ceilingColor')}
      />
      <ColorLine
        label="Window plant pots"
        name="Window plant pot colour"
        value={den.windowPlantPotColor ?? DEFAULT_WINDOW_POT_COLOR}
        onPick={write('windowPlantPotColor')}
      />
      <ChoiceLine label="Light" choices={DEN_MOODS} value={den.mood} onChoose={write('mood')} storesUsual />
      <ChoiceLine label="Window" choices={DEN_VIEWS} value={den.view} onChoose={write('view')} storesUsual />
      <ChoiceLine
        label="Weather"
        name="Weather outside"
        choices={WEATHER_CHOICES}
        value={den.weather}
        onChoose={write('weather')}
      />
    </div>
  );
}

export function StyleTab() {
  const store = useDenEditorStore();
  // All sections get this same den, so each edit starts from the layout that is on show.
  const den = useDenEditor(denAtRest);
  return (
    <div className={styles.style}>
      <RoomSize den={den} />
      <HangingLamp den={den} />
      <ChoiceGroup
        label="Theme presets"
        className={styles.presets}
        choices={PRESET_CHOICES}
        value={den.preset as PresetName}
        onChoose={(name) => {
          // The theme replaces the furniture, so a selected piece would no longer be there.
          store.setState({ selection: null });
          // The present den goes in too, because its size, walls and windows outlive the theme.
          store.getState().edit(applyPreset(den, DEN_PRESETS[name]));
        }}
      />
      <p className={styles.hint}>A theme replaces all your furniture.</p>
      <RoomLook den={den} />
    </div>
  );
}
