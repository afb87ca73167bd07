import type { UserSettings } from '@/core/settings/userSettings';
import './LayoutPreview.css';

type LayoutPreviewProps = Pick<UserSettings, 'channelsSide' | 'membersSide' | 'showMembers'>;

/** The workspace in small: the rail comes first, and the members stand beside the conversation. */
export function LayoutPreview({ channelsSide, membersSide, showMembers }: LayoutPreviewProps) {
  const channels = (
    <i className="lp-channels">
      <b />
      <b />
      <b />
    </i>
  );
  const members = showMembers && (
    <i className="lp-members">
      <b />
      <b />
      <b />
    </i>
  );
  return (
    <span className="layout-preview" aria-hidden>
      <i className="lp-top" />
      <span>
        <i className="lp-rail">
          <b />
          <b />
        </i>
        {channelsSide === 'left' && channels}
        {membersSide === 'left' && members}
        <i className="lp-main">
          <b />
          <b />
          <b />
        </i>
        {membersSide === 'right' && members}
        {channelsSide === 'right' && channels}
      </span>
    </span>
  );
}
