import { useState } from 'react';
import { PING_SHOWN_MS, useGamePingStore } from '@/core/activity/gamePings';
import { findServerOf } from '@/core/servers/serverLists';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { useSocialStore } from '@/core/social/socialStore';
import { Button } from '@/core/ui/Button';
import { requestOpenTarget } from '@/core/ui/openTarget';
import type { PersonSummary } from '@/core/wire/people';
import { SteamStoreButton } from '@/people/SteamStoreButton';
import { useVoiceInviteStore } from '@/voice/voiceInviteStore';
import { useVoiceStore } from '@/voice/voiceStore';
import { ActivityToast } from './toasts/ActivityToast';

/** Tells that a friend has started a game which this person plays too. */
export function GamePingToast() {
  const ping = useGamePingStore((state) => state.ping);
  const wanted = useSettingsStore((state) => state.gameActivityNotifications);
  return ping && wanted && <Invitation key={`${ping.friend.id} ${ping.game}`} {...ping} />;
}

function Invitation({ friend, game }: { friend: PersonSummary; game: string }) {
  const { dismiss } = useGamePingStore.getState();
  const [error, setError] = useState<string>();
  /** Where the friend talks, unless the person is there already. */
  const voiceChannelId = useVoiceStore(({ presence, channelId }) =>
    Object.keys(presence).find((id) => id !== channelId && presence[id]?.includes(friend.id)),
  );

  async function joinVoice(channelId: string) {
    const serverId = await findServerOf(channelId).catch(() => undefined);
    if (!serverId) {
      setError('Could not join voice.');
      return;
    }
    dismiss();
    useVoiceInviteStore.setState({ invitedTo: channelId });
    useVoiceInviteStore.getState().go(serverId, channelId);
  }

  async function message() {
    const conversationId = await useSocialStore.getState().openDm(friend.id);
    if (!conversationId) {
      setError('Could not open the conversation.');
      return;
    }
    dismiss();
    requestOpenTarget({ type: 'dm', conversationId });
  }

  return (
    <ActivityToast
      person={friend}
      kind="game"
      title={
        <>
          <b>{friend.displayName}</b> started {game}
        </>
      }
      subtitle={error ?? 'You play it too. Make it a game night.'}
      durationMs={PING_SHOWN_MS}
      onDismiss={dismiss}
    >
      {voiceChannelId && (
        <Button size="s" onClick={() => joinVoice(voiceChannelId)}>
          Join voice
        </Button>
      )}
      <Button size="s" onClick={message}>
        Message
      </Button>
      <SteamStoreButton game={game} compact />
    </ActivityToast>
  );
}
