import type { ComponentProps } from 'react';

/** A link that opens beside the program; the page behind it learns nothing of where it was opened. */
export function OutsideLink({ children, ...link }: ComponentProps<'a'>) {
  return (
    <a {...link} target="_blank" rel="noopener noreferrer">
      {children}
    </a>
  );
}
