/*
 * Clicks through the listeners that `secondPress` puts on the window, and checks which presses
 * still reach a handler. The `detail` of a click tells its place in a quick row: 1 starts one, 2
 * and 3 go on with it, and 0 comes from the keyboard. Slow second clicks have 1 again, and are
 * judged by the click before them instead. Without layout, as in jsdom, rectangles are all zero,
 * and clicks without coordinates share the place 0, 0. The module keeps its clicks from one test
 * to the next.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { type ReactNode, useState } from 'react';
import { afterEach, expect, it, vi } from 'vitest';
import { Button } from './Button';
import './secondKey';
import { dropSecondClick, isSecondClick } from './secondPress';

afterEach(cleanup);

it('knows the second of two quick clicks in one place, if the first went to another button there', () => {
  render(
    <>
      <button type="button">Disconnect</button>
      <button type="button">Send</button>
    </>,
  );
  // Asks right after the click, when the listener on the window has already noted it. With
  // infinity, it doesn't matter when something was opened.
  const click = (name: string, clientX: number, pointerType = 'touch', detail = 1) => {
    const press = { bubbles: true, detail, clientX, pointerType };
    fireEvent(screen.getByRole('button', { name }), new PointerEvent('click', press));
    return isSecondClick(Number.POSITIVE_INFINITY);
  };
  // A finger may be off by less than 24 px, a mouse by less than 8. So 300 to 302 counts, the same
  // button again doesn't, 302 to 400 is too far, and 400 to 420 counts. The mouse at 440 is 20 px
  // away, which is too far for it, but 442 is near enough.
  expect([
    click('Disconnect', 300),
    click('Send', 302),
    click('Send', 302),
    click('Disconnect', 400),
    click('Send', 420),
    // A mouse has moved on to the button beside.
    click('Disconnect', 440, 'mouse'),
    click('Send', 442, 'mouse'),
    // By keyboard.
    click('Disconnect', 0, '', 0),
    click('Send', 0, '', 0),
  ]).toEqual([false, true, false, false, true, false, true, false, false]);
});

it.each([
  ['Send', 'beside an open menu, which only closes it', <div className="menu-backdrop" data-testid="over" />],
  ['Attach files', 'beside an open drawer', <div data-under-drawer data-testid="over" />],
  [
    'Close',
    'on that of the window over it',
    <button type="button" aria-label="Close photo" data-testid="over" />,
  ],
])('gives "%s" its press after one %s', (name, _, over) => {
  const act = vi.fn();
  render(
    <>
      {over}
      <div onClickCapture={dropSecondClick}>
        <button type="button" aria-label={name} onClick={act} />
      </div>
    </>,
  );
  // Both clicks are at 0, 0, and the second is inside the element with `dropSecondClick`, the
  // first outside. That would drop it, but for two exceptions: the first was on a veil, or both
  // buttons close something.
  fireEvent.click(screen.getByTestId('over'), { detail: 1 });
  fireEvent.click(screen.getByLabelText(name), { detail: 1 });
  expect(act).toHaveBeenCalledOnce();
});

it.each([
  ['a menu', { 'data-layer': '' }],
  ['a door', { className: 'scrim' }],
  ['a knock', { 'data-knocks': '' }],
  ['a ring', { 'data-closable': '' }],
  ['a 3D room', { className: 'lounge-overlay' }],
])('gives the slow second tap on what has closed %s to nothing below, unlike a third one', (_, holder) => {
  const call = vi.fn();
  const friend = (
    <button type="button" onClick={call}>
      Call
    </button>
  );
  const { rerender } = render(
    <>
      {friend}
      <ul {...holder}>
        <li>
          <button type="button">Answer</button>
        </li>
      </ul>
    </>,
  );
  const tap = (name: string) => fireEvent.click(screen.getByRole('button', { name }), { detail: 1 });
  tap('Answer');
  rerender(friend);
  // The holder of "Answer" is gone, and another button is pressed in the same place within a
  // second, so the listener on the window stops it.
  tap('Call');
  expect(call).not.toHaveBeenCalled();
  // The dropped tap was noted all the same. It is now the click before, and lay in nothing that
  // closes, so this one passes.
  tap('Call');
  expect(call).toHaveBeenCalledOnce();
});

it.each([
  ['a drawer', (isOpen: boolean) => isOpen && <div data-under-drawer />],
  [
    'Home’s list',
    (isOpen: boolean) => (
      <div
        data-closable
        ref={(list) => void (list && Object.assign(list, { checkVisibility: () => isOpen }))}
      >
        <button type="button">Plans</button>
      </div>
    ),
  ],
])(
  'votes for nothing in a conversation by the slow second tap that led there from %s on a phone',
  (_, list) => {
    const vote = vi.fn();
    // The drawer leaves the page when it closes, but Home's list stays and only reports itself as
    // hidden. Its `ref` is a new function with each render, so React calls it again and
    // `checkVisibility` gives the current answer.
    const page = (isOpen: boolean) => (
      <>
        {list(isOpen)}
        <button type="button">Plans</button>
        <button type="button" onClick={vote}>
          Saturday
        </button>
      </>
    );
    const { rerender } = render(page(true));
    const tap = (name: string) =>
      fireEvent.click(screen.getAllByRole('button', { name })[0] as Element, { detail: 1 });
    // For the drawer, this button lies outside it, and the open drawer is noted as what the press
    // may close.
    tap('Plans');
    rerender(page(false));
    tap('Saturday');
    expect(vote).not.toHaveBeenCalled();
    tap('Saturday');
    expect(vote).toHaveBeenCalledOnce();
  },
);

it('leads on to Home’s list by “Back”, right where a phone’s drawer had “Friends”', () => {
  const goBack = vi.fn();
  const page = (isOpen: boolean) => (
    <>
      {isOpen && <div data-under-drawer />}
      <button type="button">Friends</button>
      <button type="button" aria-label="Back, 1 incoming friend request" onClick={goBack} />
    </>
  );
  const { rerender } = render(page(true));
  fireEvent.click(screen.getByRole('button', { name: 'Friends' }), { detail: 1 });
  rerender(page(false));
  // The drawer is gone and the place is the same, which would drop this tap if its label didn't
  // begin with "Back".
  fireEvent.click(screen.getByRole('button', { name: /^Back/ }), { detail: 1 });
  expect(goBack).toHaveBeenCalledOnce();
});

it('gives a choice its click in a menu that was opened anew in the same place', () => {
  const mute = vi.fn();
  const menu = (key: number) => (
    <div key={key} data-layer="">
      <button type="button" onClick={mute}>
        Mute server
      </button>
    </div>
  );
  const { rerender } = render(menu(1));
  const choose = () => fireEvent.click(screen.getByRole('button'), { detail: 1 });
  choose();
  rerender(menu(2));
  // Forgets the click before. Without this, the second choice would be dropped: its button is new,
  // in the same place, and the menu of the first one is gone.
  fireEvent.contextMenu(document.body);
  choose();
  expect(mute).toHaveBeenCalledTimes(2);
});

it('dismisses one notice after another in one place', () => {
  const dismissed: string[] = [];
  function Notices() {
    const [notices, setNotices] = useState(['Soup', 'Tea', 'Cake']);
    return notices.map((notice) => (
      <div key={notice} data-closable="">
        <button
          type="button"
          aria-label="Dismiss reminder"
          onClick={() => {
            dismissed.push(notice);
            setNotices(notices.filter((other) => other !== notice));
          }}
        />
      </div>
    ));
  }
  render(<Notices />);
  // Where no other test presses.
  const place = { detail: 1, clientX: 500 };
  // Every press removes the first notice, so the next one finds another button with its
  // predecessor's holder gone. They pass because both buttons are labelled "Dismiss". At 0, 0, the
  // first press could be taken for the second one after the test before.
  for (let press = 0; press < 3; press++)
    fireEvent.click(screen.getAllByLabelText('Dismiss reminder')[0] as Element, place);
  expect(dismissed).toEqual(['Soup', 'Tea', 'Cake']);
});

it('removes nobody by the slow second click on a button that only asks', () => {
  const remove = vi.fn();
  function Member() {
    const [asks, setAsks] = useState(false);
    if (!asks) return <Button onClick={() => setAsks(true)}>Remove Ben</Button>;
    return (
      <>
        <Button>Cancel</Button>
        <Button variant="danger" onClick={remove}>
          Remove
        </Button>
      </>
    );
  }
  render(<Member />);
  const click = (name: string) => fireEvent.click(screen.getByText(name), { detail: 1 });
  click('Remove Ben');
  // Another click with a `detail` of 1, so the rule for quick rows doesn't apply to it. What
  // counts is that it lands where "Remove Ben" was pressed.
  click('Remove');
  expect(remove).not.toHaveBeenCalled();
  click('Remove');
  expect(remove).toHaveBeenCalledOnce();
});

it('drops the second half of a double click where another button has come under the pointer', () => {
  const pressed: string[] = [];
  const people = ['June', 'Sam'];
  render(
    people.map((name) => (
      <button key={name} type="button" onClick={() => pressed.push(name)}>
        {name}
      </button>
    )),
  );
  const click = (name: string, clientX: number, detail: number) =>
    fireEvent.click(screen.getByRole('button', { name }), { detail, clientX });
  click('June', 0, 1);
  // The first click was at 0, 0, which lies within Sam's rectangle, so Sam has come to where June
  // was. The third click is still measured against that first one.
  click('Sam', 0, 2);
  click('Sam', 0, 3);
  expect(pressed).toEqual(['June']);
  click('Sam', 0, 1);
  // Same button, same meaning: the second half passes.
  click('Sam', 0, 2);
  // By keyboard.
  click('June', 0, 0);
  expect(pressed.splice(0)).toEqual(['June', 'Sam', 'Sam', 'June']);
  // By finger, on the one beside it.
  click('June', 16, 1);
  // The row began at 16, outside Sam's rectangle. That is within the 24 px of a finger, but both
  // buttons are in the page and in no layer, so they count as neighbours and the tap is meant.
  click('Sam', 0, 2);
  expect(pressed).toEqual(['June', 'Sam']);
});

it('gives the second of two taps in one place to no button near what the first one has opened or taken away', () => {
  const remove = vi.fn();
  const confirm = (
    <button type="button" onClick={remove}>
      Delete
    </button>
  );
  const tap = (name: string, clientY: number, detail: number) =>
    fireEvent.click(screen.getByRole('button', { name }), { detail, clientY });
  const { rerender } = render(<button type="button">Ask</button>);
  tap('Ask', 9, 1);
  rerender(
    <>
      <button type="button">Ask</button>
      <div data-layer="">{confirm}</div>
    </>,
  );
  // Six px from the first tap, and in a layer that "Ask" isn't in, so it can't pass as a
  // neighbour.
  tap('Delete', 3, 2);
  tap('Ask', 9, 1);
  rerender(confirm);
  tap('Delete', 3, 2);
  expect(remove).not.toHaveBeenCalled();
  // Starts a new row, so nothing before it is held against it.
  tap('Delete', 3, 1);
  expect(remove).toHaveBeenCalledOnce();
});

it('takes back nothing by the second half of a press on a button that means something else by then', () => {
  const pressed: string[] = [];
  // Goes through `turns` with each press that reaches it and notes what it said at that moment.
  // `once` and `opens` add the marks by which a button with the same words can still count as
  // turned.
  function Toggle({ turns, once, opens }: { turns: string[]; once?: true; opens?: true }) {
    const [count, setCount] = useState(0);
    const says = turns[count % turns.length] as string;
    const press = () => {
      pressed.push(says);
      setCount(count + 1);
    };
    return (
      <button type="button" data-once={once} aria-expanded={opens && count % 2 === 1} onClick={press}>
        {says}
      </button>
    );
  }
  const { rerender } = render(<Toggle key="mute" turns={['Mute', 'Unmute']} />);
  const button = () => screen.getByRole('button');
  const click = (detail: number) => fireEvent.click(button(), { detail });
  // Events made by hand don't turn a key into a click, so this adds the click, with a `detail` of
  // 0, unless the key was prevented.
  const hit = (key: string, repeat = false) =>
    fireEvent.keyDown(button(), { key, repeat }) && fireEvent.click(button(), { detail: 0 });
  const enter = (repeat: boolean) => hit('Enter', repeat);
  click(1);
  // The button says "Unmute" by now, not what it said at the first click, so this one is dropped.
  click(2);
  expect(pressed.splice(0)).toEqual(['Mute']);
  click(1);
  expect(pressed.splice(0)).toEqual(['Unmute']);
  enter(false);
  // Repeats of Enter on a button are dropped whatever it says.
  for (let press = 0; press < 3; press++) enter(true);
  expect(pressed.splice(0)).toEqual(['Mute']);

  hit(' ');
  // The meaning was noted as the key went down, before its click turned the button, so the second
  // press finds "Mute" where the first had "Unmute".
  hit(' ');
  expect(pressed.splice(0)).toEqual(['Unmute']);

  rerender(<Toggle key="skip" turns={['Skip']} once />);
  enter(false);
  // The words are the same, and `data-once` alone stops it.
  enter(false);
  expect(pressed.splice(0)).toEqual(['Skip']);

  // What is still loading would not open, and what is typed for it would go to the field behind.
  rerender(<Toggle key="picker" turns={['Add reaction']} opens />);
  click(1);
  // Here `aria-expanded` has gone from false to true, which is part of the meaning.
  click(2);
  expect(pressed.splice(0)).toEqual(['Add reaction']);

  rerender(<Toggle key="sound" turns={['Slow clap']} />);
  // The last key is an Enter on the "Skip" button, which is gone. Without this, the next Enter
  // would be taken for its second half and dropped.
  fireEvent.pointerDown(button());
  enter(false);
  for (let press = 0; press < 3; press++) enter(true);
  expect(pressed.splice(0)).toEqual(['Slow clap']);

  // Each of these presses is meant.
  rerender(<Toggle key="speed" turns={['1×', '1.5×', '2×']} />);
  click(1);
  // Digits and dots are left out of the meaning, so "1×" and "1.5×" are both "×" and the button
  // hasn't turned.
  click(2);
  expect(pressed).toEqual(['1×', '1.5×']);
});

it.each([
  ['button', <button type="button">Slow clap</button>],
  [
    'menuitem',
    <div role="menuitem" tabIndex={-1}>
      Pin message
    </div>,
  ],
])(
  'leaves the focus alone when a double click on a %s ends on what lay behind, or has come over it',
  (role, control) => {
    const { unmount } = render(control);
    fireEvent.click(screen.getByRole(role), { detail: 1 });
    expect(fireEvent.mouseDown(screen.getByRole(role), { detail: 2 })).toBe(true);
    // The press was prevented, which keeps a browser from moving the focus. It is dropped both
    // while the control is still there and after it has gone.
    expect(fireEvent.mouseDown(document.body, { detail: 2 })).toBe(false);
    unmount();
    expect(fireEvent.mouseDown(document.body, { detail: 2 })).toBe(false);
    expect(fireEvent.mouseDown(document.body, { detail: 1 })).toBe(true);
  },
);

it('gives the second half of a double click to nothing else either than what the first was meant for', () => {
  const act = vi.fn();
  function Page({ children }: { children?: ReactNode }) {
    return (
      <>
        {children}
        {/* biome-ignore lint/a11y: stands for a card, a game's board or a message. */}
        <p onClick={act} onDoubleClick={act}>
          Card
        </p>
        <label>
          Notify me
          <input type="checkbox" onChange={act} />
        </label>
      </>
    );
  }
  // Plays a press in the order of a browser: mouse down, click, then the double click after the
  // second. What the mouse going down has removed gets no click.
  const press = (text: string, detail: number) => {
    const element = screen.getByText(text);
    fireEvent.mouseDown(element, { detail });
    if (element.isConnected) fireEvent.click(element, { detail });
    if (detail === 2) fireEvent.doubleClick(element, { detail });
  };
  const { rerender } = render(<Page />);
  for (const below of ['Card', 'Notify me']) {
    rerender(
      <Page>
        <button type="button">Close</button>
      </Page>,
    );
    press('Close', 1);
    press(below, 2);
    // Chosen by the mouse going down, and gone before a click.
    rerender(
      <Page>
        <div role="option" aria-selected tabIndex={-1} onMouseDown={() => rerender(<Page />)}>
          Suggestion
        </div>
      </Page>,
    );
    press('Suggestion', 1);
    // Neither the suggestion nor the card is a button, so by that they look the same. That the
    // suggestion has left the page is what tells them apart.
    press(below, 2);
  }
  expect(act).not.toHaveBeenCalled();

  press('Notify me', 1);
  // A second click would take the tick away again, so a checkbox counts as turned even with the
  // same words.
  press('Notify me', 2);
  expect(act).toHaveBeenCalledOnce();
  press('Card', 1);
  press('Card', 2);
  // One from the checkbox, two from the clicks on the card and one from its double click: on the
  // same card, the second half is meant.
  expect(act).toHaveBeenCalledTimes(4);
});
