/*
 * Renders the composer together with other fields and checks where the focus, a picked emoji or a
 * returned text ends up. The rule behind most tests is that whoever writes elsewhere, as in a
 * message being changed, is not pulled into the composer, while its own buttons otherwise lead
 * back to its field. The last two tests cover stray second taps and two composers open on one
 * conversation.
 */
import { cleanup, fireEvent, render, screen, within } from '@testing-library/react';
import type { ReactNode } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { keepFocus } from '@/core/ui/keepFocus';
import type { ScheduledMessage } from '@/core/wire/messages';
import { PollBlock } from '../polls/PollBlock';
import { Composer } from './Composer';
import { draftFor } from './draft';

afterEach(cleanup);

/**
 * `above` is whatever lies over the composer in the conversation. The draft is found by its name,
 * so a file added to `draftFor('kitchen')` beforehand is in the tray at once.
 */
function show(above: ReactNode, buzz?: () => void) {
  // Every query matches, so the composer believes there is a keyboard. Without that it would not
  // take the focus by itself, and tests that expect focus in its field would fail.
  vi.stubGlobal('matchMedia', () => ({ matches: true, addEventListener() {}, removeEventListener() {} }));
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
  vi.stubGlobal('MediaRecorder', { isTypeSupported: () => true });
  vi.stubGlobal('navigator', { mediaDevices: { getUserMedia: vi.fn() } });
  return render(
    <>
      {above}
      <Composer
        draft={draftFor('kitchen')}
        target={{ scheduleTarget: { conversationId: 'ben' } } as never}
        place={{ rights: { canSendVoiceMessages: true } } as never}
        people={new Map()}
        currentUserId="ada"
        onSend={vi.fn()}
        tool={
          <button type="button" onMouseDown={keepFocus} onClick={buzz}>
            Buzz
          </button>
        }
      />
    </>,
  );
}

test.each(['Buzz', 'Record a voice message'])('%s leaves the keyboard in a message being changed', (name) => {
  vi.spyOn(api, 'scheduled').mockResolvedValue([]);
  show(<textarea aria-label="Edit message" />);
  const edit = screen.getByLabelText('Edit message');
  edit.focus();
  // These two buttons prevent the default of the press. The composer reads that, together with a
  // focused field that matches `WRITES_ABOVE`, as a sign to leave the focus alone. "Attach files"
  // does not prevent it, so the same press there moves the focus.
  fireEvent.mouseDown(screen.getByRole('button', { name }));
  expect(document.activeElement).toBe(edit);
  // The others belong to what is written below.
  fireEvent.mouseDown(screen.getByLabelText('Attach files'));
  expect(document.activeElement).toBe(screen.getByLabelText('Message'));
});

/**
 * Not closed and open to additions, so that the poll offers "Add option".
 */
const poll = {
  id: 'p',
  question: 'Supper?',
  allowAdd: true,
  closed: false,
  closesAt: null,
  creatorId: 'ben',
  options: [],
  totalVotes: 0,
};

// The poll needs the element with `data-mid` around it, since the composer recognises a poll's
// input only inside one. A textarea is recognised anywhere outside the composer.
test.each([
  ['a message is being changed', 'Edit message', <textarea key="edit" aria-label="Edit message" />],
  [
    'an option for a poll is begun',
    'New option',
    <article key="poll" data-mid="1">
      <PollBlock poll={poll} currentUserId="ada" usersById={new Map()} actions={{} as never} />
    </article>,
  ],
])('an emoji looked for while %s goes into that', async (_, name, above) => {
  vi.spyOn(api, 'scheduled').mockResolvedValue([]);
  show(above);
  if (name === 'New option') fireEvent.click(screen.getByText('Add option'));
  const field = screen.getByLabelText(name);
  field.focus();
  const opener = screen.getByRole('button', { name: 'Emoji & GIFs' });
  // `fireEvent` sends only the event it is given, and both matter: the press must leave the focus
  // where it is, because the click then looks for the focused field and remembers it as the place
  // for the emoji.
  fireEvent.mouseDown(opener);
  fireEvent.click(opener);
  fireEvent.click(await screen.findByText('😂'));
  expect(field).toHaveProperty('value', '😂');
  expect(document.activeElement).toBe(field);
  // The picker closes after writing into a field above, whereas it stays open for emoji that go
  // into the composer's own field.
  expect(screen.queryByText('😂', { selector: 'button' })).toBeNull();
});

test.each([
  ['while a message is being changed', 'Edit message'],
  ['by keyboard', 'Message'],
])('the last waiting file, taken out %s, leaves the keyboard in: %s', (_how, written) => {
  vi.stubGlobal('URL', { createObjectURL: () => '', revokeObjectURL() {} });
  vi.spyOn(api, 'scheduled').mockResolvedValue([]);
  draftFor('kitchen').addFiles([new File(['Leek'], 'soup.txt')]);
  show(<textarea aria-label="Edit message" />);
  const remove = screen.getByRole('button', { name: 'Remove' });
  // By keyboard the focus is on the remove button, which vanishes with the last file, so the
  // composer's field takes over. A text field that has the focus keeps it.
  (written === 'Message' ? remove : screen.getByLabelText(written)).focus();
  fireEvent.click(remove);
  expect(document.activeElement).toBe(screen.getByLabelText(written));
});

test('a scheduled text that was posted before its change was saved leaves the keyboard there, too', async () => {
  const item = { id: 'dinner', content: 'Dinner at eight', sendAt: '2026-12-31T20:00:00Z' };
  // The text is listed once and never again, as if it had been posted while someone was still
  // changing it.
  vi.spyOn(api, 'scheduled').mockResolvedValueOnce([item]).mockResolvedValue([]);
  show(<textarea aria-label="Edit message" />);
  const edit = screen.getByLabelText('Edit message');
  fireEvent.click(await screen.findByLabelText('Edit scheduled message: Dinner at eight'));
  fireEvent.change(screen.getByDisplayValue('Dinner at eight'), { target: { value: 'Dinner at nine' } });
  fireEvent.click(screen.getByText('Save'));
  // The focus moves on before the save has come to its end, so the rejected change returns to the
  // draft while another field is in use.
  edit.focus();
  await vi.waitFor(() => expect(screen.getByLabelText('Message')).toHaveProperty('value', 'Dinner at nine'));
  // The composer places its caret in an animation frame. Checked any sooner, a focus about to be
  // taken away would still look right.
  await new Promise(requestAnimationFrame);
  expect(document.activeElement).toBe(edit);
});

test('the slow second of two taps on what lay over the buttons beside the field buzzes nobody', () => {
  vi.spyOn(api, 'scheduled').mockResolvedValue([]);
  const buzz = vi.fn();
  show(<button type="button">Open chat with Ben</button>, buzz);
  // A `detail` of 1 is a click the browser counts as a first one, as with a second tap that comes
  // too late to make a double click.
  const tap = (name: string) => fireEvent.click(screen.getByRole('button', { name }), { detail: 1 });
  tap('Open chat with Ben');
  // This click is stopped on its way down, in the composer's `onClickCapture`, and never reaches
  // the button. The next one on the same button gets through.
  tap('Buzz');
  expect(buzz).not.toHaveBeenCalled();
  tap('Buzz');
  expect(buzz).toHaveBeenCalledOnce();
});

test('what is scheduled and half changed in a call’s chat is so in the conversation behind it', async () => {
  const [soup, tea] = ['Soup', 'Tea'].map((content) => ({ id: content, content, sendAt: '2030-01-01' })) as [
    ScheduledMessage,
    ScheduledMessage,
  ];
  const list = vi.spyOn(api, 'scheduled').mockResolvedValue([soup]);
  // Stays mounted throughout as the conversation behind the call; the composer rendered next is
  // the call's chat, with the same target and draft.
  show(<button type="button">Start voice call</button>);
  const chat = show(null);
  fireEvent.click(await within(chat.container).findByLabelText('Edit scheduled message: Soup'));
  fireEvent.change(within(chat.container).getByDisplayValue('Soup'), { target: { value: 'Soup and bread' } });
  // Tea is listed only from here on, so the conversation behind can show it only if it asks again
  // once the chat has gone.
  list.mockResolvedValue([soup, tea]);
  chat.unmount();
  expect(await screen.findByLabelText('Edit scheduled message: Tea')).toBeTruthy();
  // The change was typed in the other composer, so the half-finished edit has to outlive the one
  // it was begun in.
  expect(screen.getByDisplayValue('Soup and bread')).toBeTruthy();
  // Whoever leaves the next call by its keys goes on where they were.
  const next = show(null);
  const call = screen.getByText('Start voice call');
  call.focus();
  // The composer behind takes over the list again here, but must not take the focus from the
  // button along with it.
  next.unmount();
  expect(document.activeElement).toBe(call);
});
