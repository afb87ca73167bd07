import { useEffect, useState } from 'react';
import { openSteamStore, PING_SHOWN_MS, useGamePingStore } from '@/core/activity/gamePings';
import { api } from '@/core/api/api';
import { useSettingsStore } from '@/core/settings/settingsStore';
import { useSocialStore } from '@/core/social/socialStore';
import { Button } from '@/core/ui/Button';
import { requestOpenTarget } from '@/core/ui/openTarget';
import type { PersonSummary } from '@/core/wire/people';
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
  const storeId = useStoreId(game);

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
      <Button size="s" onClick={message}>
        Message
      </Button>
      {storeId && (
        <Button size="s" variant="quiet" onClick={() => openSteamStore(storeId)}>
          Steam page
        </Button>
      )}
    </ActivityToast>
  );
}

/** The game's number in the store, once it is known to have one. */
function useStoreId(game: string): string | null {
  const [id, setId] = useState<string | null>(null);
  useEffect(() => {
    let wanted = true;
    api.gameArt(game).then(
      ({ appId }) => wanted && setId(appId),
      () => {},
    );
    return () => {
      wanted = false;
    };
  }, [game]);
  return id;
}
