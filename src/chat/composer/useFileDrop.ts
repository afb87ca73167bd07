import { type DragEvent, useEffect, useRef, useState } from 'react';

/** A drag that leaves the window ends without a word. */
const FORGET_AFTER_MS = 700;

/** React also passes on drops in dialogs that the element renders elsewhere: there, nobody would see the files. */
const bringsFiles = ({ dataTransfer, currentTarget, target }: DragEvent) =>
  dataTransfer.types.includes('Files') && currentTarget.contains(target as Node);

/** Takes files that are dropped anywhere on the element that gets the handlers. */
export function useFileDrop(onFiles: (files: File[]) => void) {
  const [dragging, setDragging] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const end = () => {
    clearTimeout(timer.current);
    setDragging(false);
  };
  useEffect(() => () => clearTimeout(timer.current), []);

  return {
    dragging,
    dropHandlers: {
      onDragOver(event: DragEvent) {
        if (!bringsFiles(event)) return;
        event.preventDefault();
        setDragging(true);
        clearTimeout(timer.current);
        timer.current = setTimeout(end, FORGET_AFTER_MS);
      },
      onDragLeave(event: DragEvent) {
        if (event.target === event.currentTarget) end();
      },
      onDrop(event: DragEvent) {
        if (!bringsFiles(event)) return;
        event.preventDefault();
        end();
        onFiles([...event.dataTransfer.files]);
      },
    },
  };
}
