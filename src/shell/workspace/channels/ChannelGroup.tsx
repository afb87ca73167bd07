/*
 * Draws a labelled group whose children are not rendered while it is collapsed. It holds no state
 * of its own: the caller passes collapsed and changes it in onToggle. The label is a plain line,
 * or a button if the group is collapsible, and the person's setting can hide it while the group is
 * open.
 */
import { ChevronDown } from 'lucide-react';
import type { ReactNode } from 'react';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { cx } from '@/core/ui/cx';
import styles from './ChannelGroup.module.css';

interface ChannelGroupProps {
  label: string;
  /**
   * Shown only in the button of a collapsible group, where 0 is shown too and undefined is not.
   */
  count?: number;
  /**
   * False wins over the setting and over collapsed: no label is drawn then.
   */
  showLabel: boolean;
  collapsible: boolean;
  collapsed: boolean;
  onToggle: () => void;
  children: ReactNode;
}

export function ChannelGroup(props: ChannelGroupProps) {
  const { label, count, collapsible, collapsed, onToggle, children } = props;
  const wantsLabels = useSettingsStore((state) => state.showSectionLabels);
  // A folded group keeps its label, which is the way back to its channels.
  const showLabel = props.showLabel && (wantsLabels || collapsed);
  return (
    <>
      {showLabel && !collapsible && <div className="group">{label}</div>}
      {showLabel && collapsible && (
        <button
          type="button"
          className={cx('group', styles.toggle, collapsed && styles.collapsed)}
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
