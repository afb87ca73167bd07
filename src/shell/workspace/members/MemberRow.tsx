/*
 * Draws one line of the members list: avatar, name in the role's colour, badges and current
 * activity, with a profile on click and a menu on right click. The member's data comes as props,
 * while presence and activities are read from stores by that member's id. The person's own row
 * differs: it offers editing in place of messaging and has no member menu. `Doing` reads the
 * activities apart from the row, so a new game or track redraws only those small lines.
 */
import { Crown } from 'lucide-react';
import { type CSSProperties, memo } from 'react';
import { useAuthStore } from '@/core/auth/authStore';
import { usePresence, usePresenceStore } from '@/core/presence/presenceStore';
import { Avatar } from '@/core/ui/Avatar';
import { cx } from '@/core/ui/cx';
import type { ServerMember } from '@/core/wire/servers';
import { NameBadge } from '@/people/NameBadge';
import { nameplateBackground } from '@/people/nameplateBackground';
import { ProfileTrigger } from '@/people/ProfileTrigger';
import { useIsInMyRoom } from '@/people/useIsInMyRoom';
import { editProfile } from '../homeActions';
import { openDmWithUser } from '../navigation';
import { openOverlay } from '../overlaysStore';
import styles from './MemberRow.module.css';

interface MemberRowProps {
  member: ServerMember;
  isBot: boolean;
}

/**
 * One person or bot in the members panel. It follows that person alone, and is left as it is when the panel
 * draws itself anew for somebody else.
 */
export const MemberRow = memo(function MemberRow({ member, isBot }: MemberRowProps) {
  // Yields a boolean, so other changes to the account do not redraw the row.
  const isSelf = useAuthStore((state) => state.user?.id === member.id);
  const presence = usePresence(member.id);
  // A bot counts as online whatever its presence says, and so is never dimmed. The presence hook
  // above still runs for bots, as hooks may not be skipped.
  const status = isBot ? 'online' : presence;
  const online = status !== 'offline';
  // The first role that has a colour wins, in the order of the list. With roles of null, red and
  // blue the name turns red; with no coloured role it stays undefined.
  const roleColor = member.roles.find(({ color }) => color)?.color;
  // The role colour travels as the custom property `--role`, which React's style type does not
  // know, hence the cast. The BOT tag gives way when the member has badge text of its own.
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the profile that the row opens offers the same
    <div
      className={cx(styles.row, !online && 'away-row')}
      style={{ background: nameplateBackground(member.nameplateUrl) }}
      onContextMenu={(event) => {
        // Returns before `preventDefault`, so on the own row the browser's usual menu appears.
        if (isSelf) return;
        event.preventDefault();
        openOverlay('memberMenu', { x: event.clientX, y: event.clientY, person: member });
      }}
    >
      <ProfileTrigger
        person={member}
        isSelf={isSelf}
        onEdit={isSelf ? editProfile : undefined}
        onMessage={isSelf ? undefined : openDmWithUser}
        className={cx('person', !online && 'away-row')}
      >
        <Avatar name={member.displayName} url={member.avatarUrl} color={member.accentColor} status={status} />
        <span className="grow">
          <span className="row">
            <b
              className={cx('cut', roleColor && 'has-role')}
              style={{ '--role': roleColor ?? undefined } as CSSProperties}
            >
              {member.displayName}
            </b>
            {isBot && !member.badgeText && <span className="tag">BOT</span>}
            {member.isOwner && (
              <span className={styles.owner} role="img" title="Server owner" aria-label="Server owner">
                <Crown className="s" />
              </span>
            )}
            <NameBadge text={member.badgeText} icon={member.badgeIcon} color={member.badgeColor} />
          </span>
          <Doing member={member} />
        </span>
      </ProfileTrigger>
    </div>
  );
});

/** What the person is up to. */
function Doing({ member }: { member: ServerMember }) {
  // These three reads pick out this member's entries only, so what others play or hear does not
  // redraw the line.
  const inMyRoom = useIsInMyRoom(member.id);
  const game = usePresenceStore((state) => state.activities[member.id]);
  const track = usePresenceStore((state) => state.spotifyActivities[member.id]);
  // The lines do not exclude each other: room, game and track can all show at once. The tooltip of
  // the track skips a missing title or artist and its separator.
  return (
    <>
      {inMyRoom && <small className="cut">In My Room</small>}
      {game && (
        <small className="cut" title={`Playing ${game}`}>
          Playing {game}
        </small>
      )}
      {track && (
        <small
          className="cut"
          title={['Listening to Spotify', track.title, track.artist].filter(Boolean).join(' · ')}
        >
          Listening to Spotify
        </small>
      )}
    </>
  );
}
