import { memo, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { onPageEvent } from '@/core/pageEvents';
import { useRoomStore } from '@/core/rooms/roomStore';
import { cx } from '@/core/ui/cx';
import { useMediaQuery } from '@/core/ui/hooks/useMediaQuery';
import { guardWork } from '@/core/ui/unsavedWork';
import type { DenLayout } from '@/core/wire/den';
import { onLeaveRequest } from '../leaveRequest';
import { PieceLight } from '../pieces/PieceLight';
import { EditorAlerts } from './alerts/EditorAlerts';
import { ResizeNote } from './alerts/ResizeNote';
import { Catalogue } from './catalogue/Catalogue';
import styles from './DenEditor.module.css';
import { createDenEditorStore } from './denEditorStore';
import { EditorFooter } from './EditorFooter';
import { EditorHeader } from './EditorHeader';
import { HelpGuide } from './HelpGuide';
import { PlanPanel } from './plan/PlanPanel';
import { SelectionPanel } from './properties/SelectionPanel';
import { RoomOutline } from './RoomOutline';
import { DenEditorContext, useDenEditor } from './useDenEditor';
import { useEditorFocus } from './useEditorFocus';
import { useEditorKeys } from './useEditorKeys';
import { useFollowSelection } from './useFollowSelection';

const WIDE = '(min-width: 1100px)';

export interface DenEditorProps {
  /** The working copy, which whoever shows the editor keeps. It is never changed in place. */
  data: DenLayout;
  /** What the work began with: it may have been left unsaved, and is gone on with. */
  before: DenLayout;
  onChange: (den: DenLayout) => void;
  /** `then` runs once the work is saved. */
  onSave: (then?: () => void) => void;
  /** Drops the working copy. */
  onCancel: () => void;
  saving: boolean;
  /** Why saving failed; empty when it did not. */
  error: string;
  /** The piece that kept the Den from being saved: another object with every try. */
  refused?: { index: number } | undefined;
}

/** Furnishes the owner's Den, which shows every change at once. Only saving sends them. */
export function DenEditor(props: DenEditorProps) {
  const latest = useRef(props);
  const [store] = useState(() => createDenEditorStore(props.before, (den) => latest.current.onChange(den)));

  useLayoutEffect(() => {
    latest.current = props;
  });
  useLayoutEffect(() => store.getState().receive(props.data), [store, props.data]);

  useEffect(() => {
    store.setState({ isOpen: true });
    return () => store.setState({ isOpen: false });
  }, [store]);

  useEffect(() => {
    const { den, select } = store.getState();
    const index = props.refused?.index ?? -1;
    if (den.items[index]) select({ kind: 'item', index });
  }, [store, props.refused]);

  useEffect(() => guardWork(store.getState().isDirty), [store]);
  useEffect(
    () =>
      onLeaveRequest((leaving) => {
        const isDirty = store.getState().isDirty();
        // The question would open under the tablet, where such requests come from.
        if (isDirty) useRoomStore.getState().closeTablet();
        if (isDirty) store.setState({ leaving });
        return isDirty;
      }),
    [store],
  );
  // Whoever takes a call stays: "Save room" must not lead them into the voice channel that they were on the way to.
  useEffect(
    () =>
      onPageEvent('velmora:talk-begins', (talk) => {
        if (talk === 'call') store.setState({ leaving: null });
      }),
    [store],
  );

  // Each edit brings new props, of which the panels need none: they read the store.
  const [decisions] = useState(() => ({
    // By either "Save room" while the question is open: whoever switches rooms goes on once their work is saved.
    onSave() {
      const { leaving } = store.getState();
      store.setState({ leaving: null });
      latest.current.onSave(leaving?.isSwitch ? leaving.proceed : undefined);
    },
    onCancel: () => latest.current.onCancel(),
  }));

  return (
    <DenEditorContext value={store}>
      <EditorPanels {...decisions} saving={props.saving} error={props.error} />
    </DenEditorContext>
  );
}

type EditorPanelsProps = Omit<DenEditorProps, 'data' | 'before' | 'onChange' | 'refused'>;

const EditorPanels = memo(function EditorPanels({ saving, error, onSave, onCancel }: EditorPanelsProps) {
  const isWide = useMediaQuery(WIDE);
  const isLocked = useDenEditor((state) => state.uploading) || saving;
  const isAsking = useDenEditor((state) => !!state.leaving || state.asksDeleteAll);
  const root = useRef<HTMLDivElement>(null);
  const side = useRef<HTMLDivElement>(null);
  useFollowSelection(root, side);
  useEditorFocus(root, isLocked);
  const hearKey = useEditorKeys(root, isLocked);
  return (
    // The room must not walk about on keys that move furniture, wherever in here the focus is.
    // biome-ignore lint/a11y/noStaticElementInteractions: hears the keys of the controls inside
    <div
      ref={root}
      className={cx(styles.editor, isAsking && styles.asking)}
      tabIndex={-1}
      data-keeps-keys
      data-keeps-controls
      onKeyDown={hearKey}
    >
      <PieceLight />
      {isWide && (
        <div className={styles.catalogue} inert={isLocked}>
          <Catalogue isWide />
        </div>
      )}
      <section className={styles.decorate} aria-label="Decorate your den">
        <div className={`panel ${styles.planPanel}`}>
          <EditorHeader saving={saving} />
          <PlanPanel isLocked={isLocked} />
          <EditorFooter saving={saving} error={error} onSave={onSave} onCancel={onCancel} />
        </div>
        <div className={`panel ${styles.side}`}>
          <ResizeNote />
          <div ref={side} className="scroll" inert={isLocked}>
            <SelectionPanel />
            <HelpGuide />
            {!isWide && <Catalogue isWide={false} />}
            <RoomOutline isOpen={isWide} />
          </div>
        </div>
      </section>
      <EditorAlerts onSave={onSave} onCancel={onCancel} />
    </div>
  );
});
