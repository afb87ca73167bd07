/*
 * Renders children under an optional heading, which is plain text or, when collapsible, a button
 * that asks the caller to show or hide them.
 */
import { ChevronDown } from 'lucide-react';
import type { ReactNode } from 'react';
import { cx } from '@/core/ui/cx';

interface ChannelGroupProps {
  label: string;
  /**
   * Zero is shown; undefined leaves the number out, as does the plain heading.
   */
  count?: number;
  showLabel: boolean;
  collapsible: boolean;
  /**
   * Removes the children even without a button to bring them back; the caller owns this state.
   */
  collapsed: boolean;
  onToggle: () => void;
  children: ReactNode;
}

export function ChannelGroup(props: ChannelGroupProps) {
  const { label, count, showLabel, collapsible, collapsed, onToggle, children } = props;
  return (
    <>
      {showLabel && !collapsible && <div className="group">{label}</div>}
      {showLabel && collapsible && (
        <button
          type="button"
          className={cx('group', collapsed && 'collapsed')}
          aria-expanded={!collapsed}
          title={`${collapsed ? 'Show' : 'Hide'} ${label}`}
          onClick={onToggle}
        >
          <ChevronDown aria-hidden />
          <span className="cut">{label}</span>
          {count !== undefined && <span className="num">{count}</span>}
        </button>
      )}
      {!collapsed && children}
    </>
  );
}
