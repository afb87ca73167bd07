import { Ellipsis, MessageSquare, UserMinus } from 'lucide-react';
import { usePresence } from '@/core/presence/presenceStore';
import { Avatar } from '@/core/ui/Avatar';
import { MenuButton, MenuItem } from '@/core/ui/ContextMenu';
import { cx } from '@/core/ui/cx';
import { IconButton } from '@/core/ui/IconButton';
import { PRESENCE_NAMES } from '@/core/ui/presenceNames';
import type { PersonSummary } from '@/core/wire/people';
import { NameBadge } from '@/people/NameBadge';
import { nameplateBackground } from '@/people/nameplateBackground';
import { ProfileTrigger } from '@/people/ProfileTrigger';
import { PersonActivity } from './PersonActivity';

interface FriendRowProps {
  friend: PersonSummary;
  busy: boolean;
  onMessage: (userId: string) => void;
  onRemove: () => void;
}

export function FriendRow({ friend, busy, onMessage, onRemove }: FriendRowProps) {
  const status = usePresence(friend.id);
  return (
    <li
      className={cx('friend-row', status === 'offline' && 'off')}
      style={{ background: nameplateBackground(friend.nameplateUrl) }}
    >
      <ProfileTrigger person={friend} isSelf={false} onMessage={onMessage} className="friend-who">
        <Avatar
          name={friend.displayName}
          url={friend.avatarUrl}
          color={friend.accentColor}
          size={40}
          status={status}
        />
        <span className="two grow">
          <span className="row">
            <b className="cut">{friend.displayName}</b>
            <NameBadge text={friend.badgeText} icon={friend.badgeIcon} color={friend.badgeColor} />
          </span>
          <PersonActivity userId={friend.id} otherwise={friend.customStatus || PRESENCE_NAMES[status]} />
        </span>
      </ProfileTrigger>
      <IconButton
        label={`Message ${friend.displayName}`}
        icon={<MessageSquare />}
        onClick={() => onMessage(friend.id)}
      />
      <MenuButton trigger={<IconButton label={`More for ${friend.displayName}`} icon={<Ellipsis />} />}>
        <MenuItem icon={<UserMinus />} danger disabled={busy} onSelect={onRemove}>
          Remove friend
        </MenuItem>
      </MenuButton>
    </li>
  );
}
