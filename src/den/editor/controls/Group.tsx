import type { ReactNode } from 'react';

interface GroupProps {
  label: string;
  className?: string;
  children: ReactNode;
}

/** Controls that belong together, under one name. */
export const Group = ({ label, className, children }: GroupProps) => (
  // biome-ignore lint/a11y/useSemanticElements: a fieldset is for forms
  <div role="group" aria-label={label} className={className}>
    {children}
  </div>
);
