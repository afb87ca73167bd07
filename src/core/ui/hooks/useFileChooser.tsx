import { useRef } from 'react';

/** The browser's file chooser: place `input` on the page and call `open` from a button. */
export function useFileChooser(accept: string, onChoose: (file: File) => void) {
  const element = useRef<HTMLInputElement>(null);
  const input = (
    <input
      ref={element}
      type="file"
      accept={accept}
      hidden
      onChange={(event) => {
        const file = event.target.files?.[0];
        // Emptied, so that the same file can be chosen again.
        event.target.value = '';
        if (file) onChoose(file);
      }}
    />
  );
  return { input, open: () => element.current?.click() };
}
