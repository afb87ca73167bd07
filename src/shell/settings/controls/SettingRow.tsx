import type { ReactNode } from 'react';

interface SettingRowProps {
  title: ReactNode;
  /** On the heading, for a control that is named by it. */
  titleId?: string;
  hint?: ReactNode;
  /** The control, at the row's end. */
  children: ReactNode;
}

/** What a setting is, with its control beside it. */
export function SettingRow({ title, titleId, hint, children }: SettingRowProps) {
  return (
    <div className="sx-row">
      <div>
        <h2 id={titleId}>{title}</h2>
        {hint && <span className="sx-hint">{hint}</span>}
      </div>
      {children}
    </div>
  );
}
