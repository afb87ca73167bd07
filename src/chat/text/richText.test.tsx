/*
 * These tests fix which markup renderRichText gives for a text and how SpoilerText behaves once it
 * is drawn. The table of cases goes through the html helper, which renders to a string and
 * shortens it, so a case compares plain strings and needs no page. The tests for keys and spoilers
 * render into a document instead, since React's warnings and clicks show only there. One more case
 * limits the processor time that long runs of delimiters may take.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { renderToStaticMarkup } from 'react-dom/server';
import { afterEach, describe, expect, it, vi } from 'vitest';
import { replaceEmoticons } from './emoticons';
import { type LeafRenderer, renderRichText } from './richText';
import { SpoilerText } from './SpoilerText';

// Without this the trees of earlier tests would stay in the document, and the queries on screen
// could find their elements too.
afterEach(cleanup);

/**
 * Plain strings need no key in React, so the second argument of a leaf is left out here.
 */
const leaf: LeafRenderer = (text) => [replaceEmoticons(text)];

/** Shortens the markup to what a case is about. */
function html(text: string): string {
  // The cover of a spoiler is cut down to brackets first, because that pattern looks for the class
  // attributes that the second replacement takes away.
  return renderToStaticMarkup(renderRichText(text, leaf))
    .replace(
      /<span class="[^"]*" role="button"[^>]*><span class="[^"]*" inert="">(.*?)<\/span><\/span>/gs,
      '[$1]',
    )
    .replace(/ class="\w+"/g, '');
}

describe('renderRichText', () => {
  // Quotes are split off before marks are looked for: "> **a\nb**" becomes a quote with "**a" and
  // a plain block with "b**", so neither half finds its partner. A tab after ">" makes a quote
  // only when some line begins with "> ", since a text without one skips the splitting altogether.
  it.each([
    ['plain', 'hello', 'hello'],
    ['bold', 'a **b** c', 'a <strong>b</strong> c'],
    ['every mark', '*i* _i_ __u__ ~~s~~', '<em>i</em> <em>i</em> <u>u</u> <s>s</s>'],
    ['marks inside marks', '**a *b ~~c~~* d**', '<strong>a <em>b <s>c</s></em> d</strong>'],
    ['marks over lines', '**a\nb**', '<strong>a\nb</strong>'],
    ['code is literal', '`**a** :) ||b||`', '<code>**a** :) ||b||</code>'],
    ['code stays on one line', '`a\nb`', '`a\nb`'],
    ['three backticks', '```a```', '``<code>a</code>``'],
    ['emoticons inside marks', '**hi :)** ~~:D~~', '<strong>hi 🙂</strong> <s>😃</s>'],
    ['spoiler', 'it was ||the **cat**||', 'it was [the <strong>cat</strong>]'],
    ['a product', '2*3*4', '2<em>3</em>4'],
    ['spaces after the asterisk', '2 * 3 * 4', '2 * 3 * 4'],
    ['snake case', 'my_long_name and _this_', 'my_long_name and <em>this</em>'],
    ['snake case with a mark before it', '**a**_b_c', '<strong>a</strong>_b_c'],
    ['underscore pair around snake case', '_a_b_', '<em>a_b</em>'],
    ['no escape character', '\\*a\\*', '\\<em>a\\</em>'],
    ['unclosed', '**a ~~b `c ||d', '**a ~~b `c ||d'],
    ['empty marks', '**** |||| ~~~~ ``', '**** |||| ~~~~ ``'],
    ['quote, then text', '> a **b**\n> c\nd', '<blockquote>a <strong>b</strong>\nc</blockquote>d'],
    ['text, then quote', 'a\n> b', 'a<blockquote>b</blockquote>'],
    ['a mark does not leave its quote', '> **a\nb**', '<blockquote>**a</blockquote>b**'],
    ['bare >', '>\n>a\n> b', '>\n>a'.replaceAll('>', '&gt;').concat('<blockquote>b</blockquote>')],
    ['a tab counts among other quotes', '>\ta\n> b', '<blockquote>a\nb</blockquote>'],
    ['a tab alone does not', '>\ta', '&gt;\ta'],
    ['markup', '<img src=x onerror=alert(1)>', '&lt;img src=x onerror=alert(1)&gt;'],
    [
      'markup in a mark',
      '**<b>x</b>** `<i>`',
      '<strong>&lt;b&gt;x&lt;/b&gt;</strong> <code>&lt;i&gt;</code>',
    ],
    ['other markup stays', '# a [b](javascript:c)', '# a [b](javascript:c)'],
  ])('%s', (_name, text, expected) => {
    // The markup cases rely on React escaping text nodes: a typed "<" comes out as "&lt;" and
    // never as an element.
    expect(html(text)).toBe(expected);
  });

  it('draws long texts of nothing but delimiters without delay', () => {
    // Its own work alone counts: other tests run at the same time.
    const started = process.cpuUsage();
    // The units have one to four characters, so the texts run from 8000 to 32000 characters before
    // the tail is added.
    for (const text of ['*a*', '||', ' _a', '`', '*_a*', '> ', '**a', '~~*_'].map((unit) =>
      unit.repeat(8000),
    )) {
      // The nodes are built but not rendered, so the time is that of finding marks and creating
      // elements.
      renderRichText(`${text} _a _a`, leaf);
    }
    // cpuUsage counts microseconds, and given an earlier reading it returns the difference.
    // Divided by 1000 that is milliseconds, so the limit is two seconds.
    expect(process.cpuUsage(started).user / 1000).toBeLessThan(2000);
  });

  it('gives siblings keys of their own', () => {
    // React reports missing or repeated keys through console.error, which is why silence there is
    // the proof. The text makes four blocks, and the nodes of plain blocks lie flat beside the
    // quotes, so the block's index has to keep their keys apart.
    const warn = vi.spyOn(console, 'error').mockImplementation(() => {});
    render(<div>{renderRichText('*a* **b** *c*\n> *d* e *f*\n*g*\n> h', leaf)}</div>);
    expect(warn).not.toHaveBeenCalled();
    warn.mockRestore();
  });
});

describe('SpoilerText', () => {
  it('lets the first click only reveal', () => {
    const onInner = vi.fn();
    const onOuter = vi.fn();
    render(
      // biome-ignore lint/a11y: stands for the message row around the text.
      <div onClick={onOuter}>
        <SpoilerText text="Ada">
          <button type="button" onClick={onInner}>
            Ada
          </button>
        </SpoilerText>
      </div>,
    );
    // fireEvent sends the click straight to the button, although it lies under the cover. That
    // even the inner handler stays at 0 shows the click is stopped before it gets there, not on
    // its way up.
    fireEvent.click(screen.getByText('Ada'));
    expect([onInner, onOuter].map((fn) => fn.mock.calls.length)).toEqual([0, 0]);
    expect(screen.queryByTitle('Spoiler — click to reveal')).toBeNull();
    fireEvent.click(screen.getByText('Ada'));
    // Once revealed, the content behaves as if there were no spoiler: the same click reaches the
    // button and then the row around it.
    expect([onInner, onOuter].map((fn) => fn.mock.calls.length)).toEqual([1, 1]);
  });

  it('opens with the keyboard', () => {
    render(<SpoilerText text="secret">secret</SpoilerText>);
    // After Enter the cover must give up its button role too, as nothing is left to press.
    fireEvent.keyDown(screen.getByTitle('Spoiler — click to reveal'), { key: 'Enter' });
    expect(screen.queryByRole('button')).toBeNull();
  });
});
