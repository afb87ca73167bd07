import { type ComponentType, type ReactNode, useEffect, useLayoutEffect, useState } from 'react';
import { flushSync } from 'react-dom';
import { onPageEvent } from '@/core/pageEvents';
import { isTextField, writtenIn } from './keepFocus';
import { MissingPanelNote } from './MissingPanelNote';
import { PanelBoundary } from './PanelBoundary';

const RETRY_MS = 3000;

/**
 * A panel whose code is loaded when it is first shown, or before that by `preload`. It shows nothing until then,
 * or the placeholder. A failed load is tried again for as long as the panel is wanted, and a panel that can't be
 * drawn says so in its own place. One that can be closed need not be waited for: Escape or a ring calls it off.
 */
export function lazyPanel<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
  placeholder: ReactNode | ((props: Closable) => ReactNode) = null,
) {
  return lazyScreen(
    async () => {
      const Panel = await load();
      return (props: Props) => (
        <PanelBoundary onClose={(props as Closable).onClose}>
          <Panel {...props} />
        </PanelBoundary>
      );
    },
    (props) => (
      <>
        {typeof placeholder === 'function' ? placeholder(props as Closable) : placeholder}
        <CallOff {...(props as Closable)} />
      </>
    ),
  );
}

interface Closable {
  onClose?: () => void;
}

function CallOff({ onClose }: Closable) {
  useEffect(() => {
    if (!onClose) return;
    const hear = (event: KeyboardEvent) => {
      if (event.key !== 'Escape' || event.isComposing) return;
      event.preventDefault();
      event.stopPropagation();
      onClose();
    };
    // Ahead of what the panel will cover.
    window.addEventListener('keydown', hear, true);
    return () => window.removeEventListener('keydown', hear, true);
  }, [onClose]);
  // It would open over the answers. The same change of the page may draw both, and theirs is the later effect.
  useLayoutEffect(() => onClose && onPageEvent('velmora:call-rings', onClose), [onClose]);
  return null;
}

/**
 * The same for a window that people open to type in. They may begin before it is there, which must not end up in the
 * field that still has the keyboard, and be sent by Enter. Once they write elsewhere all the same, it does not open over
 * that, where it would get the rest of their words.
 */
export const lazyWindow = <Props extends object>(load: () => Promise<ComponentType<Props>>) =>
  lazyPanel(load, (props) => <FieldAtRest {...props} />);

function FieldAtRest({ onClose }: Closable) {
  useWritingElsewhere(onClose);
  useFieldAtRest();
  return null;
}

/**
 * The same for a menu or a list, which nobody types in: it gives way to whoever goes on elsewhere. The name of a new
 * friend and Enter would otherwise choose "Remove friend".
 */
export const lazyMenu = <Props extends object>(load: () => Promise<ComponentType<Props>>) =>
  lazyPanel(load, (props) => <GivesWay {...props} />);

function GivesWay({ onClose }: Closable) {
  useWritingElsewhere(onClose);
  // As once it is there. A second press of its button opens it anew.
  useEffect(() => {
    const hear = () => onClose?.();
    window.addEventListener('pointerdown', hear);
    return () => window.removeEventListener('pointerdown', hear);
  }, [onClose]);
  return null;
}

/**
 * The same for a window that people read. Whoever has gone on to write elsewhere by the time it comes would lose the rest
 * of their words to it. Other presses, such as to scroll, leave it wanted.
 */
export const lazyReading = <Props extends object>(load: () => Promise<ComponentType<Props>>) =>
  lazyPanel(load, (props) => <LeavesWriting {...props} />);

function LeavesWriting({ onClose }: Closable) {
  // Phones compose every word.
  useWritingElsewhere(onClose, true);
  return null;
}

function useWritingElsewhere(onWrite?: () => void, evenComposed = false): void {
  useEffect(() => {
    const hear = (event: Event) => {
      // What is being composed may still be meant for the window, and can't be held back. Sliders bring no `InputEvent`.
      if (event instanceof InputEvent && (evenComposed || !event.isComposing)) onWrite?.();
    };
    // After the field itself, which would be drawn anew without the letter.
    window.addEventListener('input', hear);
    return () => window.removeEventListener('input', hear);
  }, [onWrite, evenComposed]);
}

/**
 * Keeps what is typed for something that is still opening out of the field that has the keyboard until then. On a button
 * of a call, the first letter of a friend's name could start the camera.
 *
 * @param above matches what will lie over it, where people write on
 */
export function useFieldAtRest(above?: string): void {
  useEffect(() => {
    // Also behind the menu that it was chosen from, which is about to close.
    const field = writtenIn(document.body);
    if (!field || (above && field.closest(above))) return;
    const waiting = new AbortController();
    const { signal } = waiting;
    const drop = (event: Event) => {
      if (event.target !== field) return;
      if (event instanceof KeyboardEvent && event.key !== 'Enter') {
        const isTyped = event.key.length === 1 && !event.ctrlKey && !event.metaKey;
        if (isTextField(field) || !isTyped) return;
      }
      event.preventDefault();
      event.stopPropagation();
    };
    for (const type of ['beforeinput', 'keydown']) field.addEventListener(type, drop, { signal });
    // Whoever presses it means it again.
    for (const type of ['pointerdown', 'blur'])
      field.addEventListener(type, () => waiting.abort(), { signal });
    // The window may never come, and whoever presses "M" by then wants to be muted.
    if (!isTextField(field)) setTimeout(() => waiting.abort(), RETRY_MS);
    return () => waiting.abort();
  }, [above]);
}

/** The same for what fills the window or holds all the rest: when that fails, the program starts afresh. */
export function lazyScreen<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
  placeholder: ReactNode | ((props: Props) => ReactNode) = null,
) {
  let loaded: ComponentType<Props> | undefined;
  let loading: Promise<ComponentType<Props>> | undefined;

  function loadOnce() {
    loading ??= load().then(
      (panel) => {
        loaded = panel;
        return panel;
      },
      (error) => {
        loading = undefined;
        throw error;
      },
    );
    return loading;
  }

  function LazyPanel(props: Props) {
    const [Panel, setPanel] = useState(() => loaded);
    const [isMissing, setMissing] = useState(false);

    useEffect(() => {
      if (Panel) return;
      let retry: ReturnType<typeof setTimeout> | undefined;
      let wanted = true;
      function attempt() {
        loadOnce().then(
          // At once, effects included: a window that can be seen must hear the keys pressed for it.
          (panel) => wanted && flushSync(() => setPanel(() => panel)),
          (error) => {
            if (!wanted) return;
            // Without a connection, that is already said.
            setMissing(navigator.onLine);
            console.warn('[ui] A panel could not be loaded; trying again', error);
            retry = setTimeout(attempt, RETRY_MS);
          },
        );
      }
      attempt();
      return () => {
        wanted = false;
        clearTimeout(retry);
      };
    }, [Panel]);

    if (Panel) return <Panel {...props} />;
    return (
      <>
        {typeof placeholder === 'function' ? placeholder(props) : placeholder}
        {isMissing && <MissingPanelNote />}
      </>
    );
  }

  LazyPanel.preload = () => {
    loadOnce().catch(() => undefined);
  };
  return LazyPanel;
}
