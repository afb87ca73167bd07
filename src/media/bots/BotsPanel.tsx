import { useEffect, useState } from 'react';
import { Bones } from '@/core/ui/Bones';
import { ErrorNote } from '@/core/ui/ErrorNote';
import { useIsOpen } from '@/core/ui/hooks/useIsOpen';
import { useBotsStore } from '../botsStore';
import { BotCard } from './BotCard';
import { BotServersModal } from './BotServersModal';
import styles from './BotsPanel.module.css';

/** The bots of this platform, for the servers that the person looks after. */
export function BotsPanel() {
  const { overview, loading, error, load } = useBotsStore();
  const isOpen = useIsOpen();
  const [chosenId, setChosenId] = useState<string>();
  useEffect(() => void load(), [load]);

  const { bots = [], servers = [] } = overview ?? {};
  // Taken from the newest overview, so that it follows every change, and closes when the bot is gone.
  const chosen = bots.find(({ id }) => id === chosenId);
  return (
    <div className={`scroll ${styles.panel}`}>
      {loading ? (
        <div className={styles.loading}>
          <p role="status">Loading bots…</p>
          <Bones rows={3} />
        </div>
      ) : (
        <>
          {error && (
            <ErrorNote className={styles.error} onRetry={load}>
              {error}
            </ErrorNote>
          )}
          {bots.map((bot) => (
            <BotCard key={bot.id} bot={bot} servers={servers} onManage={() => setChosenId(bot.id)} />
          ))}
        </>
      )}
      {chosen && (
        <BotServersModal
          bot={chosen}
          servers={servers}
          isPageOpen={isOpen}
          onClose={() => setChosenId(undefined)}
        />
      )}
    </div>
  );
}
