import { Ban, MessageSquare, MicOff, Shield, User, UserX, VideoOff } from 'lucide-react';
import { useAuthStore } from '@/core/auth/authStore';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { ContextMenu, MenuItem, MenuLabel, MenuRule } from '@/core/ui/ContextMenu';
import type { PersonSummary } from '@/core/wire/people';
import { useVoiceStore } from '@/voice/voiceStore';
import { FriendRequestItem } from './FriendRequestItem';

interface MemberMenuProps {
  person: PersonSummary;
  x: number;
  y: number;
  onClose: () => void;
  onProfile: () => void;
  onMessage: (userId: string) => void;
  /** What the signed-in person may do about this member. */
  onManage?: { roles?: () => void; moderation?: () => void };
}

export function MemberMenu({ person, x, y, onClose, onProfile, onMessage, onManage }: MemberMenuProps) {
  const isSelf = useAuthStore((state) => state.user?.id === person.id);
  const { roles, moderation } = onManage ?? {};
  return (
    <ContextMenu x={x} y={y} mark="user-menu" label={`${person.displayName} actions`} onClose={onClose}>
      <MenuLabel>{person.displayName}</MenuLabel>
      <MenuItem icon={<User />} onSelect={onProfile}>
        Profile
      </MenuItem>
      {!isSelf && (
        <>
          <MenuItem icon={<MessageSquare />} onSelect={() => onMessage(person.id)}>
            Message
          </MenuItem>
          <FriendRequestItem person={person} />
          <MenuRule />
          <OwnDeviceItems userId={person.id} />
        </>
      )}
      {roles && (
        <MenuItem icon={<Shield />} onSelect={roles}>
          Roles
        </MenuItem>
      )}
      {!isSelf && moderation && (
        <>
          <MenuRule />
          <MenuItem icon={<UserX />} danger onSelect={moderation}>
            Kick
          </MenuItem>
          <MenuItem icon={<Ban />} danger onSelect={moderation}>
            Ban
          </MenuItem>
        </>
      )}
    </ContextMenu>
  );
}

/** What this device plays of a person; nobody else notices. */
function OwnDeviceItems({ userId }: { userId: string }) {
  const { mutedUsers, hiddenVideoUsers, toggleUserMute, toggleUserVideo } = useSettingsStore();
  return (
    <>
      <MenuItem
        icon={<MicOff />}
        checked={mutedUsers.includes(userId)}
        keepOpen
        onSelect={() => {
          toggleUserMute(userId);
          useVoiceStore.getState().refreshUserAudio(userId);
        }}
      >
        Mute
      </MenuItem>
      <MenuItem
        icon={<VideoOff />}
        checked={hiddenVideoUsers.includes(userId)}
        keepOpen
        onSelect={() => toggleUserVideo(userId)}
      >
        Disable Video
      </MenuItem>
    </>
  );
}
