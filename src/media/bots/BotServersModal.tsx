/*
 * Lets a person add one bot to their servers or take it out, with one row for each server. A press
 * goes through change to the bots store, which sends it and reloads the overview; the panel then
 * passes down a bot with other server ids, and the rows follow that rather than a guess made here.
 * The only local state is which servers are being waited for. A failure shows below the list, from
 * the store's error, or as a page notice when the page has gone.
 */
import { Check, Minus, Plus } from 'lucide-react';
import { useState } from 'react';
import { showOnPage } from '@/core/notifications/pageNotices';
import { PlaceIcon } from '@/core/ui/Avatar';
import { Button } from '@/core/ui/Button';
import { Dialog } from '@/core/ui/Dialog';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { isOwnDoing, REACTION_MS, SETTLE_MS } from '@/core/ui/settleMoved';
import type { Bot, BotServerOption } from '@/core/wire/media';
import { NameBadge } from '@/people/NameBadge';
import { useBotsStore } from '../botsStore';
import { BotAvatar } from './BotAvatar';
import styles from './BotServersModal.module.css';
import { hasAlerts } from './hasAlerts';
import { StoreAlerts } from './StoreAlerts';

interface BotServersModalProps {
  bot: Bot;
  servers: readonly BotServerOption[];
  /** Whether the page below is still there, which says what went wrong as well. */
  isPageOpen: () => boolean;
  onClose: () => void;
}

/**
 * On a slow line, the alerts of a server come and go late, and all rows move: a tap would take the bot into another
 * server than the one it was meant for, or out of it. Those who have just pressed something, such as the next server, need
 * less time: they look there, and soon press again.
 */
function settleRows(list: Element | null) {
  // A ref may be handed null, and the observer needs a real element.
  if (!list) return;
  // The animation holds pointer-events at none from its first frame to its last, so the rows take
  // no taps for that long and recover by themselves when it ends, without a timer to clear. The
  // optional call passes over places that have no animate.
  const watcher = new ResizeObserver(() =>
    list.animate?.({ pointerEvents: ['none', 'none'] }, isOwnDoing() ? REACTION_MS : SETTLE_MS),
  );
  // An observer also reports once when it starts, so the rows are held for a moment as the dialog
  // opens, too. Keep settleRows outside the component: a new function on each render would make
  // React attach it again and start another hold.
  watcher.observe(list);
  return () => watcher.disconnect();
}

/** Takes a bot into servers and out of them again. */
export function BotServersModal({ bot, servers, isPageOpen, onClose }: BotServersModalProps) {
  const error = useBotsStore((state) => state.error);
  // A list, since several servers can be changed at the same time and each row shows its own wait.
  const [busyIds, setBusyIds] = useState<readonly string[]>([]);

  async function change(serverId: string, isAdded: boolean) {
    const { add, remove } = useBotsStore.getState();
    setBusyIds((ids) => [...ids, serverId]);
    // isAdded is how things stood before the press, so true means remove. The store answers false
    // for a refused request instead of throwing, so the row is always freed below. On success it
    // answers after the reload, which keeps the row busy until then.
    const isDone = await (isAdded ? remove : add)(bot.id, serverId);
    // The store sets its error before it answers false, so the text is there to be read.
    if (!isDone && !isPageOpen())
      showOnPage({ title: bot.displayName, body: useBotsStore.getState().error ?? '' });
    // Works on the newest list, as other presses may have changed it during the wait.
    setBusyIds((ids) => ids.filter((id) => id !== serverId));
  }

  return (
    <Dialog
      title={
        <span className={styles.title}>
          <BotAvatar bot={bot} sizePx={40} />
          {bot.displayName}
          <NameBadge text={bot.badgeText} icon={null} color={bot.badgeColor} />
        </span>
      }
      label={`Servers of ${bot.displayName}`}
      note={
        hasAlerts(bot)
          ? 'Manage servers and choose which store alerts you receive.'
          : 'Choose which servers use this bot.'
      }
      mark="bsm-overlay"
      closeLabel="Close"
      className={styles.window}
      onClose={onClose}
    >
      {servers.length === 0 && <p className={styles.empty}>You haven't joined any servers yet.</p>}
      <ul ref={settleRows} className={styles.servers}>
        {servers.map((server) => {
          const isAdded = bot.inServerIds.includes(server.id);
          const isBusy = busyIds.includes(server.id);
          const Glyph = isAdded ? Minus : Plus;
          return (
            <li key={server.id}>
              <div className={styles.server}>
                <PlaceIcon name={server.name} url={server.iconUrl} color={server.iconColor} size={36} />
                <span className="grow two">
                  <b className="cut">{server.name}</b>
                  {isAdded && (
                    <small className={styles.added}>
                      <Check aria-hidden /> Added
                    </small>
                  )}
                </span>
                {server.canManage && (
                  <Button
                    size="s"
                    variant={isAdded ? 'quiet' : 'plain'}
                    busy={isBusy}
                    aria-label={`${isAdded ? 'Remove from' : 'Add to'} ${server.name}`}
                    onClick={() => change(server.id, isAdded)}
                  >
                    {isBusy ? (
                      '…'
                    ) : (
                      <>
                        <Glyph className="s" aria-hidden />
                        {isAdded ? 'Remove' : 'Add'}
                      </>
                    )}
                  </Button>
                )}
              </div>
              {isAdded && hasAlerts(bot) && <StoreAlerts server={server} />}
            </li>
          );
        })}
      </ul>
      {error && <ErrorNote>{error}</ErrorNote>}
    </Dialog>
  );
}
