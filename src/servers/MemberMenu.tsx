/*
 * The context menu for one person: profile, message, call, friendship, voice invitation, own
 * playback settings and, where handlers are given, roles and moderation. Entries that wait for
 * something are components of their own, each with its own useAction for the busy state. They keep
 * the menu open during the wait and close it themselves afterwards, but only if isOpen still says
 * so. Whether an entry appears at all is read live from the stores, so the menu can change while
 * it is open.
 */
import { Ban, MessageSquare, MicOff, Phone, Shield, User, UserX, VideoOff, Volume2 } from 'lucide-react';
import { useAuthStore } from '@/core/auth/authStore';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { useSocialStore } from '@/core/social/socialStore';
import { ContextMenu, MenuItem, MenuLabel, MenuRule } from '@/core/ui/ContextMenu';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useAction } from '@/core/ui/hooks/useAction';
import type { PersonSummary } from '@/core/wire/people';
import { useCallStore } from '@/voice/callStore';
import { useVoiceInviteStore } from '@/voice/voiceInviteStore';
import { useVoiceStore } from '@/voice/voiceStore';
import { FriendRequestItem } from './FriendRequestItem';

interface MemberMenuProps {
  person: PersonSummary;
  x: number;
  y: number;
  onClose: () => void;
  onProfile: () => void;
  /**
   * The result is awaited, so a handler that returns its promise keeps the menu open until the
   * conversation is there. isOpen lets it check whether the menu is still wanted.
   */
  onMessage: (userId: string, isOpen: () => boolean) => unknown;
  /** What the signed-in person may do about this member. */
  onManage?: { roles?: () => void; moderation?: () => void };
}

export function MemberMenu({ person, x, y, onClose, onProfile, onMessage, onManage }: MemberMenuProps) {
  // For oneself, everything social and the moderation entries drop out, while Profile stays and
  // Roles too if a handler is given.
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
          <MessageItem person={person} onMessage={onMessage} onClose={onClose} />
          <CallItem person={person} onClose={onClose} />
          <FriendRequestItem person={person} onClose={onClose} />
          <VoiceInviteItem person={person} onClose={onClose} />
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

interface TalkItemProps {
  person: PersonSummary;
  onClose: () => void;
}

/**
 * Leads to the conversation. The menu stays until that is there: on a slow line, the channel below would get the
 * keyboard again, and what is meant for one person would be posted to all.
 */
function MessageItem({ person, onMessage, onClose }: TalkItemProps & Pick<MemberMenuProps, 'onMessage'>) {
  const { busy, run } = useAction();
  const message = () =>
    run(async (isOpen) => {
      await onMessage(person.id, isOpen);
      // A menu closed during the wait must not call onClose again, since that could close
      // whichever menu is open by then.
      if (isOpen()) onClose();
    }, '');
  return (
    <MenuItem icon={<MessageSquare />} disabled={busy} keepOpen onSelect={() => void message()}>
      Message
    </MenuItem>
  );
}

/** Calls a friend. The menu stays to say why there is no call. */
function CallItem({ person, onClose }: TalkItemProps) {
  const friend = useSocialStore(({ friends }) => friends.find(({ id }) => id === person.id));
  // Any status other than idle blocks the entry, so a call that is still being set up counts as
  // well.
  const isInCall = useCallStore(({ status }) => status !== 'idle');
  const { busy, error, run } = useAction();
  // Returns only after all hooks have run, because their number must stay the same when the
  // friendship begins or ends with the menu open.
  if (!friend) return null;

  const call = () =>
    run(async (isOpen) => {
      const conversationId = await useSocialStore.getState().openDm(friend.id);
      // No conversation id counts as a failure, and throwing hands it to run, which has the
      // message for the note below.
      if (!conversationId) throw new Error('Could not open the conversation.');
      // Whoever closed the menu during the wait has changed their mind, so nobody is rung.
      if (!isOpen()) return;
      onClose();
      // Not awaited: the menu is already closed, so there is no place left here to show how the
      // call goes.
      void useCallStore.getState().startCall(conversationId, friend, false);
    }, 'Could not start the call.');

  return (
    <>
      <MenuItem icon={<Phone />} disabled={isInCall || busy} keepOpen onSelect={() => void call()}>
        Call
      </MenuItem>
      {error && <ErrorNote>{error}</ErrorNote>}
    </>
  );
}

/** Brings somebody into the voice channel that the person is in. */
function VoiceInviteItem({ person, onClose }: TalkItemProps) {
  const channelId = useVoiceStore((voice) => voice.channelId);
  // A channel without a presence list counts as empty, so the invitation is still offered.
  const isThere = useVoiceStore((voice) => !!channelId && !!voice.presence[channelId]?.includes(person.id));
  const { busy, error, run } = useAction();
  // Nothing to offer without a channel of one's own, or when the person is already in it.
  if (!channelId || isThere) return null;

  const invite = () =>
    run(
      async (isOpen) => {
        await useVoiceInviteStore.getState().invite(channelId, person.id);
        // By then, the menu may be that of somebody else.
        if (isOpen()) onClose();
      },
      'Could not send the invitation.',
      `${person.displayName} was not invited`,
    );

  return (
    <>
      <MenuItem icon={<Volume2 />} disabled={busy} keepOpen onSelect={() => void invite()}>
        Invite to voice
      </MenuItem>
      {error && <ErrorNote>{error}</ErrorNote>}
    </>
  );
}

/** What this device plays of a person; nobody else notices. */
function OwnDeviceItems({ userId }: { userId: string }) {
  const { mutedUsers, hiddenVideoUsers, toggleUserMute, toggleUserVideo } = useSettingsStore();
  function change(toggle: (userId: string) => void) {
    toggle(userId);
    // Runs after the toggle, as a refresh that reads the setting would otherwise still find the
    // old value. Both stores are told, because the person may be heard in a voice channel or in a
    // direct call.
    for (const talk of [useVoiceStore, useCallStore]) talk.getState().refreshUserAudio(userId);
  }
  return (
    <>
      <MenuItem
        icon={<MicOff />}
        checked={mutedUsers.includes(userId)}
        keepOpen
        onSelect={() => change(toggleUserMute)}
      >
        Mute
      </MenuItem>
      <MenuItem
        icon={<VideoOff />}
        checked={hiddenVideoUsers.includes(userId)}
        keepOpen
        onSelect={() => change(toggleUserVideo)}
      >
        Disable Video
      </MenuItem>
    </>
  );
}
