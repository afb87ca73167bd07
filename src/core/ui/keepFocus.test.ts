/*
 * Plays presses against the listeners that importing the module puts on the document. `fireEvent`
 * moves no focus by itself, so the tests move it as a browser would, then check who has the
 * keyboard.
 */
import { fireEvent } from '@testing-library/react';
import { expect, it } from 'vitest';
import './keepFocus';

it('leaves the keyboard to who writes, also when what they drag is taken out of the page', () => {
  document.body.innerHTML =
    '<textarea></textarea><input><button draggable="true"></button><button draggable="true"></button>';
  const [message, search, ...tiles] = document.body.children as unknown as HTMLElement[];
  const hold = (tile?: HTMLElement) => {
    fireEvent.mouseDown(tile as HTMLElement);
    tile?.focus();
  };
  message?.focus();
  hold(tiles[0]);
  fireEvent.drop(document.body);
  tiles[0]?.remove();
  expect(document.activeElement).toBe(message);

  hold(tiles[1]);
  tiles[1]?.remove();
  // The tile taken away in mid-air sent no end of its drag. This press ends the wait and focuses
  // the message before the search takes over, so the `mouseup` below pulls nothing back.
  fireEvent.mouseDown(search as HTMLElement);
  search?.focus();
  fireEvent.mouseUp(search as HTMLElement);
  expect(document.activeElement).toBe(search);
});

it('leaves the keyboard to who writes and makes a list wider', () => {
  document.body.innerHTML = '<textarea></textarea><div role="separator" tabindex="0"></div>';
  const [message, edge] = document.body.children as unknown as [HTMLElement, HTMLElement];
  message.focus();
  fireEvent.mouseDown(edge);
  edge.focus();
  fireEvent.mouseUp(edge);
  expect(document.activeElement).toBe(message);
});

it('leaves the keyboard to who writes and scrolls by the bar, but not to who presses beside the words', () => {
  document.body.innerHTML = '<div><textarea></textarea></div>';
  const list = document.body.firstElementChild as HTMLElement;
  // jsdom lays nothing out. With these sizes the list can scroll, and its bar begins at x = 90.
  for (const [name, value] of Object.entries({ clientWidth: 90, clientHeight: 50, scrollHeight: 400 }))
    Object.defineProperty(list, name, { value });
  list.querySelector('textarea')?.focus();
  // False means that the default was prevented: 95 lies on the bar, 50 beside the words.
  const takesFocus = (clientX: number) => fireEvent.mouseDown(list, { clientX });
  expect([takesFocus(95), takesFocus(50)]).toEqual([false, true]);
});

it.each([
  ['<input>', 'page'],
  ['<section tabindex="-1"></section>', 'page'],
  ['<input>', 'window'],
])('a button that is switched off takes no focus from %s, which would go to the %s', (place, taker) => {
  document.body.innerHTML = `<div tabindex="-1">${place}<button disabled></button></div>`;
  const around = document.body.firstElementChild as HTMLElement;
  const [focused, button] = around.children as unknown as [HTMLElement, HTMLElement];
  focused.focus();
  fireEvent.pointerDown(button, { pointerType: 'mouse' });
  // Plays the loss of focus, to the wrapper or to the body. Both contain the element that had it,
  // without which `pointerup` would not give it back.
  if (taker === 'window') around.focus();
  else focused.blur();
  fireEvent.pointerUp(button);
  expect(document.activeElement).toBe(focused);
});
