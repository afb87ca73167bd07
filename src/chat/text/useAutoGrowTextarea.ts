import { type RefObject, useLayoutEffect } from 'react';

function fitToContent(input: HTMLTextAreaElement) {
  const { style } = input;
  // While the field is measured it is one line high, and a list above it would scroll for the moment.
  const frame = input.parentElement;
  if (frame) frame.style.minHeight = `${frame.offsetHeight}px`;
  style.overflowY = 'hidden';
  style.height = 'auto';
  const computed = getComputedStyle(input);
  const pixels = (first: string, second: string) =>
    (Number.parseFloat(first) || 0) + (Number.parseFloat(second) || 0);
  const extra =
    computed.boxSizing === 'border-box'
      ? pixels(computed.borderTopWidth, computed.borderBottomWidth)
      : -pixels(computed.paddingTop, computed.paddingBottom);
  style.height = `${Math.ceil(input.scrollHeight + extra)}px`;
  if (frame) frame.style.minHeight = '';
  // Only the caller's maximum height leaves something to scroll.
  if (input.scrollHeight > input.clientHeight) style.overflowY = 'auto';
}

/** Keeps a text field as high as its content, up to the maximum height of its style. */
export function useAutoGrowTextarea(ref: RefObject<HTMLTextAreaElement | null>, value: string): void {
  // The height follows the value, though the effect reads it from the field.
  useLayoutEffect(() => {
    if (ref.current) fitToContent(ref.current);
  }, [ref, value]);

  useLayoutEffect(() => {
    const input = ref.current;
    if (!input) return;
    // Whoever comes back to half a sentence goes on behind it.
    input.setSelectionRange(input.value.length, input.value.length);
    let width = input.offsetWidth;
    const observer = new ResizeObserver(() => {
      if (input.offsetWidth === width) return;
      width = input.offsetWidth;
      fitToContent(input);
    });
    observer.observe(input);
    return () => observer.disconnect();
  }, [ref]);
}
