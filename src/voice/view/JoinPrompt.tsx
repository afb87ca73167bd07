import { UserPlus, Volume2 } from 'lucide-react';
import { Button } from '@/core/ui/Button';
import { cx } from '@/core/ui/cx';
import { IconButton } from '@/core/ui/IconButton';
import { CallToolbar, ToolGroup } from '../controls/CallToolbar';
import styles from './JoinPrompt.module.css';

/** Stands for a voice channel that the person has left, or could not enter. */
export function JoinPrompt({ name, topic }: { name: string; topic: string | null }) {
  return (
    <div className={styles.prompt}>
      <span className={styles.icon}>
        <Volume2 aria-hidden />
      </span>
      <h2>{name}</h2>
      <p>{topic || 'Voice channel'}</p>
    </div>
  );
}

interface JoinControlsProps {
  isConnecting: boolean;
  onJoin: () => void;
  onInvite: () => void;
}

export function JoinControls({ isConnecting, onJoin, onInvite }: JoinControlsProps) {
  return (
    <CallToolbar label="Voice controls">
      {/* It may have come by itself, under a finger that was on its way to "Mute". */}
      <Button variant="primary" className={cx('sudden', styles.join)} busy={isConnecting} onClick={onJoin}>
        {isConnecting ? 'Connecting…' : 'Join Voice'}
      </Button>
      <ToolGroup>
        <IconButton label="Invite friends to voice" icon={<UserPlus />} onClick={onInvite} />
      </ToolGroup>
    </CallToolbar>
  );
}
