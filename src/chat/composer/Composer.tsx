import { ChartNoAxesColumn, Paperclip, Reply, SendHorizontal, Smile, X } from 'lucide-react';
import {
  type KeyboardEvent,
  memo,
  type ReactNode,
  useEffect,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import { useStore } from 'zustand';
import { useArrivedWords } from '@/core/messages/arrivals';
import { cx } from '@/core/ui/cx';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useNarrowerThan } from '@/core/ui/hooks/useNarrowerThan';
import { IconButton } from '@/core/ui/IconButton';
import { isTextField, keepFocus } from '@/core/ui/keepFocus';
import { isSecondClick } from '@/core/ui/secondPress';
import type { ConversationPlace } from '../conversation/ConversationPlace';
import type { WritingTarget } from '../conversation/ConversationSource';
import { CreatePollDialog, MediaPicker } from '../lazyPieces';
import type { People } from '../messages/chatPerson';
import { isComposingText } from '../messages/isComposingText';
import { ScheduledMessagesBar } from '../scheduled/ScheduledMessagesBar';
import { SendLaterButton } from '../scheduled/SendLaterButton';
import { laterIn, useScheduledMessages } from '../scheduled/useScheduledMessages';
import { applyEmoticonsAtCaret } from '../text/emoticons';
import { replaceInField } from '../text/replaceInField';
import { useAutoGrowTextarea } from '../text/useAutoGrowTextarea';
import { useTextFormatting } from '../text/useTextFormatting';
import { AttachmentTray } from './AttachmentTray';
import styles from './Composer.module.css';
import type { Draft } from './draft';
import { HAS_KEYBOARD, isFocusTaken } from './enterConversation';
import { useCompletion } from './useCompletion';
import { VoiceRecorderButton } from './VoiceRecorderButton';

const NARROW_PX = 480;
/** The same beside an unsent recording, which leaves the field little room. */
const NARROW_BESIDE_VOICE_PX = 720;
const TYPING_SIGNAL_EVERY_MS = 2500;
const SENDING_SHOWN_AFTER_MS = 1000;
/** Where messages are changed, and options added to polls. */
const WRITES_ABOVE = 'textarea, [data-mid] .input input';

export interface ComposerHandle {
  /** With the caret at the end. */
  focus: () => void;
}

interface ComposerProps {
  ref?: React.Ref<ComposerHandle>;
  draft: Draft;
  target: WritingTarget;
  place: ConversationPlace;
  people: People;
  currentUserId: string;
  /** Something is about to be sent from here. */
  onSend: () => void;
  /** Why the server refused the last message. */
  notice?: string | null;
  /** Stands among the buttons beside the field. */
  tool?: ReactNode;
  /** Stands between the tray and the field. */
  children?: ReactNode;
}

/**
 * Where messages are written, with all that can go with them. It rests while others write. The picker and the
 * conversation's keys find the field by the name `composer`, and high contrast draws its edge.
 */
export const Composer = memo(function Composer(props: ComposerProps) {
  const { draft, people, notice, currentUserId, place } = props;
  const { deliver, scheduleTarget, notifyTyping, createPoll } = props.target;
  const { serverId, rights } = place;
  const { text, replyTo, files, unsentVoice, uploading, sendingVoice, sending, error, unsentMedia } =
    useStore(draft);
  const input = useRef<HTMLTextAreaElement>(null);
  const chooser = useRef<HTMLInputElement>(null);
  const pickerButton = useRef<HTMLButtonElement>(null);
  /** Gets the emoji, if the picker was opened in the middle of changing a message or adding an option to a poll. */
  const changed = useRef<HTMLTextAreaElement>(null);
  const lastSignal = useRef(Number.NEGATIVE_INFINITY);
  const [narrowRef, narrow] = useNarrowerThan(unsentVoice ? NARROW_BESIDE_VOICE_PX : NARROW_PX);
  const [pickerOpen, setPickerOpen] = useState(false);
  const [pollOpen, setPollOpen] = useState(false);
  const scheduled = useScheduledMessages(scheduleTarget);
  const content = text.trim();
  useArrivedWords(
    laterIn(scheduleTarget),
    scheduled.known,
    (one) => one.content === content,
    () => draft.takeOut(content),
  );
  /** Those on their way need nothing more. */
  const hasFiles = files.some(({ sending }) => !sending);
  const isBusy = uploading || sendingVoice !== null;

  const placeCaret = (at: number) =>
    requestAnimationFrame(() => {
      input.current?.focus();
      input.current?.setSelectionRange(at, at);
    });
  const focus = () => placeCaret(Number.MAX_SAFE_INTEGER);
  /** So that one can write on. */
  const takeFocus = () => {
    if (matchMedia(HAS_KEYBOARD).matches) input.current?.focus({ preventScroll: true });
  };
  useImperativeHandle(props.ref, () => ({ focus }));

  /** At the caret, which the field keeps while the focus is elsewhere. */
  const insert = (emoji: string) => {
    const { current: above } = changed;
    if (above?.isConnected) {
      replaceInField(above, above.selectionStart, above.selectionEnd, emoji);
      // It may cover that message, on phones all of it.
      setPickerOpen(false);
      return;
    }
    const { selectionStart: start = text.length, selectionEnd: end = start } = input.current ?? {};
    if (input.current && matchMedia(HAS_KEYBOARD).matches) {
      replaceInField(input.current, start, end, emoji);
      return;
    }
    draft.write(text.slice(0, start) + emoji + text.slice(end));
    const caret = start + emoji.length;
    requestAnimationFrame(() => input.current?.setSelectionRange(caret, caret));
  };

  const formatting = useTextFormatting(input);
  useAutoGrowTextarea(input, text);
  const isDirect = 'conversationId' in scheduleTarget;
  const completion = useCompletion({
    people: isDirect ? null : people,
    canMentionAll: rights.canMentionAll,
    hasCommands: rights.canUseCommands,
    onPick(typed, inserted) {
      if (!input.current) return;
      const caret = input.current.selectionStart;
      const start = caret - typed;
      // Words behind it stay, and so does the rest of a name that was only clicked into.
      const whole = [inserted, inserted.trimEnd()].find((word) => text.startsWith(word, start));
      replaceInField(input.current, start, Math.max(caret, start + (whole?.length ?? 0)), inserted);
    },
  });

  const write = (field: HTMLTextAreaElement, { inputType, isComposing }: InputEvent) => {
    const { value, selectionStart: caret } = field;
    draft.write(value);
    completion.look(value.slice(0, caret));
    // An input method loses its place when the text it works on is changed.
    if (inputType !== 'insertText' || isComposing) return signalTyping();
    // Only the word just typed: who has taken an emoji back wants none there.
    const word = /\S*$/.exec(value.slice(0, caret))?.[0] ?? '';
    const { value: emoji } = applyEmoticonsAtCaret(word, word.length);
    // Not before the field has what was typed.
    if (emoji !== word) queueMicrotask(() => replaceInField(field, caret - word.length, caret, emoji));
    signalTyping();
  };

  const signalTyping = () => {
    const now = performance.now();
    if (now - lastSignal.current <= TYPING_SIGNAL_EVERY_MS) return;
    lastSignal.current = now;
    void notifyTyping();
  };

  const send = () => {
    if (!text.trim() && !hasFiles) return;
    setPickerOpen(false);
    props.onSend();
    takeFocus();
    completion.close();
    void draft.send(deliver);
  };

  const sendAgain =
    unsentMedia.length > 0
      ? () => void Promise.all(unsentMedia.map((media) => draft.sendMedia(media, deliver)))
      : undefined;

  /** When the buttons beside the field last came up. */
  const buttonsShownAt = useRef(0);
  /** What was already here when the running recording began. */
  const beforeVoice = useRef<ReturnType<Draft['getState']>>(null);

  const onKeyDown = (event: KeyboardEvent) => {
    if (isComposingText(event) || formatting.onFormatKeyDown(event) || completion.onKeyDown(event)) return;
    if (event.key === 'Escape' && replyTo) {
      event.preventDefault();
      event.stopPropagation();
      draft.reply(null);
      return;
    }
    if (event.key !== 'Enter' || event.shiftKey) return;
    event.preventDefault();
    // The only "Send" on show is the recording's: whoever has just spoken does not mean what they left half written.
    if (beforeVoice.current?.text === text && beforeVoice.current.files === files) return;
    // A key still held down from elsewhere, as from saving an edit, must not send what is half written here.
    if (!event.repeat) send();
  };

  useEffect(() => {
    // Whoever was writing in a channel that is gone may still be typing.
    const isUnasked = input.current?.closest('[data-moved-on]');
    if (!isFocusTaken() && !isUnasked) takeFocus();
  }, []);

  const placeholder = hasFiles
    ? 'Add a comment (optional)'
    : ['Message', place.name].filter(Boolean).join(' ');
  return (
    <div className={styles.area}>
      {error && error !== notice && <ErrorNote onRetry={sendAgain}>{error}</ErrorNote>}
      {notice && <ErrorNote onRetry={error === notice ? sendAgain : undefined}>{notice}</ErrorNote>}
      {sending > 0 && <SendingNote />}
      {files.length > 0 && (
        <AttachmentTray
          draft={draft}
          files={files}
          // Whoever is changing a message by then would send the rest of it as the next one.
          onLastRemoved={() => isTextField(document.activeElement) || takeFocus()}
        />
      )}
      {props.children}
      <ScheduledMessagesBar
        key={scheduled.turn}
        target={scheduleTarget}
        items={scheduled.items}
        onChanged={scheduled.refresh}
        onTakeBack={(content) => {
          draft.write([content, draft.getState().text].filter(Boolean).join('\n'));
          // On a slow line it comes back late, and would get the rest of what is being written elsewhere.
          if (!isTextField(document.activeElement)) focus();
        }}
        onEdited={() => isFocusTaken() || takeFocus()}
      />
      {/* biome-ignore lint/a11y/noStaticElementInteractions: its buttons have their own keys. */}
      <div
        className={cx('composer', styles.composer)}
        data-narrow={narrow || undefined}
        ref={narrowRef}
        // Its buttons belong to what is written. What they open is drawn elsewhere, yet its presses come by here.
        onMouseDown={({ target, currentTarget, defaultPrevented: keepsFocus }) => {
          const button = (target as Element).closest('button');
          // Whoever buzzes, speaks or looks for an emoji while changing a message goes on with that, and must not send
          // what is half written here.
          const isWritingAbove =
            keepsFocus && (pickerOpen ? changed.current : document.activeElement?.matches(WRITES_ABOVE));
          if (button && currentTarget.contains(button) && !isWritingAbove) takeFocus();
        }}
        // The second tap of two that hung up on a phone, chose from a menu that lay here, or ended a recording: another
        // button has come up under the finger.
        onClickCapture={(event) =>
          isSecondClick(buttonsShownAt.current, event.currentTarget) && event.stopPropagation()
        }
      >
        {replyTo && (
          <div className={styles.replying}>
            <Reply className="s" aria-hidden />
            <span className="grow cut">
              Replying to{' '}
              <b>
                {isDirect && replyTo.authorId === currentUserId
                  ? 'yourself'
                  : (people.get(replyTo.authorId)?.displayName ?? replyTo.authorDisplayName)}
              </b>
            </span>
            <IconButton size="s" label="Cancel reply" icon={<X />} onClick={() => draft.reply(null)} />
          </div>
        )}
        <div className={styles.line}>
          {formatting.toolbar}
          <IconButton
            label={isDirect ? 'Attach files' : 'Attach files (up to 1 GB)'}
            icon={<Paperclip />}
            onClick={() => chooser.current?.click()}
          />
          <IconButton
            label="Create a poll"
            icon={<ChartNoAxesColumn />}
            disabled={isBusy}
            onClick={() => setPollOpen(true)}
          />
          <input
            ref={chooser}
            type="file"
            multiple
            hidden
            aria-label="Files to attach"
            onChange={({ currentTarget }) => {
              draft.addFiles([...(currentTarget.files ?? [])]);
              // Else choosing the same file again would not count as a change.
              currentTarget.value = '';
              input.current?.focus();
            }}
          />
          {completion.list}
          <textarea
            ref={input}
            rows={1}
            dir="auto"
            value={text}
            placeholder={placeholder}
            aria-label={placeholder}
            {...completion.fieldProps}
            onChange={({ target: field, nativeEvent }) => write(field, nativeEvent as InputEvent)}
            onKeyDown={onKeyDown}
            onClick={({ currentTarget }) => completion.look(text.slice(0, currentTarget.selectionStart))}
            onSelect={(event) => {
              formatting.onSelect(event);
              // Keys move the caret as well, and what is picked replaces the text in front of it.
              if (completion.list) completion.look(text.slice(0, event.currentTarget.selectionStart));
            }}
            onBlur={formatting.onBlur}
            onPaste={(event) => {
              const pasted = [...event.clipboardData.files];
              if (pasted.length === 0) return;
              event.preventDefault();
              draft.addFiles(pasted);
            }}
          />
          <IconButton
            ref={pickerButton}
            label={serverId ? 'Emoji, GIFs & stickers' : 'Emoji & GIFs'}
            icon={<Smile />}
            pressed={pickerOpen}
            onMouseDown={keepFocus}
            onClick={() => {
              changed.current = document.querySelector(`:is(${WRITES_ABOVE}):focus:not(.composer *)`);
              setPickerOpen(!pickerOpen);
            }}
          />
          <VoiceRecorderButton
            isOffered={rights.canSendVoiceMessages}
            disabled={isBusy}
            unsent={unsentVoice}
            onKeep={draft.keepVoice}
            onTurn={(isRecording) => {
              buttonsShownAt.current = performance.now();
              beforeVoice.current = isRecording ? draft.getState() : null;
            }}
            onSend={(recording) => {
              props.onSend();
              // A long one goes out by itself, while the person may be doing something else.
              if (!isFocusTaken()) takeFocus();
              void draft.sendVoice(recording, deliver);
            }}
          />
          {props.tool}
          <SendLaterButton
            target={scheduleTarget}
            scheduled={scheduled.known}
            text={text}
            disabled={hasFiles}
            className="ib"
            onScheduled={(content) => {
              draft.takeOut(content);
              scheduled.refresh();
              // Once the window has given the focus back to the button that opened it.
              setTimeout(() => isFocusTaken() || takeFocus());
            }}
          />
          {hasFiles ? (
            <button type="button" className="btn primary" onClick={send}>
              Send
            </button>
          ) : (
            <IconButton
              className={styles.send}
              label="Send"
              icon={<SendHorizontal />}
              disabled={!text.trim()}
              onClick={send}
            />
          )}
        </div>
      </div>
      {pickerOpen && (
        <MediaPicker
          serverId={serverId}
          hideStickers={!serverId}
          currentUserId={currentUserId}
          anchorRef={pickerButton}
          onEmoji={insert}
          onSendMedia={(url, type, name) => {
            setPickerOpen(false);
            props.onSend();
            if (!changed.current?.isConnected) takeFocus();
            void draft.sendMedia({ url, type, name }, deliver);
          }}
          onClose={() => setPickerOpen(false)}
        />
      )}
      {pollOpen && (
        <CreatePollDialog
          channelName={place.pollName}
          written={draft.poll}
          onCreate={createPoll}
          onClose={() => setPollOpen(false)}
        />
      )}
    </div>
  );
});

/** Most messages are there before anyone could wonder. */
function SendingNote() {
  const [late, setLate] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setLate(true), SENDING_SHOWN_AFTER_MS);
    return () => clearTimeout(timer);
  }, []);
  return late && <p className={styles.sending}>Sending…</p>;
}
