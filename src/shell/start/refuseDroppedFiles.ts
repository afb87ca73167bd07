import { isTypingTarget } from '@/core/ui/window/isTypingTarget';

/**
 * A file or a link that is dropped beside what takes it would open in the page's place, and a running call would end with
 * it.
 */
export function refuseDroppedFiles(): void {
  for (const type of ['dragover', 'drop'] as const) {
    document.addEventListener(type, (event) => {
      const { defaultPrevented, dataTransfer, target } = event;
      if (defaultPrevented || !dataTransfer) return;
      // Text fields take everything else.
      if (isTypingTarget(target) && !dataTransfer.types.includes('Files')) return;
      event.preventDefault();
      dataTransfer.dropEffect = 'none';
    });
  }
}
