import { showOnPage } from '@/core/notifications/pageNotices';

// Browsers cut what does not fit into a field without a word, and people would send half a text.
document.addEventListener('paste', ({ target, clipboardData, defaultPrevented }) => {
  const { value = '', maxLength = -1, readOnly, selectionStart, selectionEnd } = target as HTMLInputElement;
  if (maxLength < 0 || readOnly || defaultPrevented) return;
  const pasted = clipboardData?.getData('text/plain').replaceAll('\r\n', '\n').trimEnd() ?? '';
  const room = maxLength - value.length + Number(selectionEnd) - Number(selectionStart);
  if (pasted.length <= room) return;
  showOnPage({
    title: 'The end of what you pasted is missing',
    body: `This field takes up to ${maxLength.toLocaleString()} characters.`,
  });
});
