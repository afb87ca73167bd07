/*
 * Shows the status and the hint above two ways out: one button only calls onClose, the other
 * leaves voice too.
 */
import { Box, PhoneOff } from 'lucide-react';
import { IconButton } from '@/core/ui/IconButton';
import { useVoiceStore } from '@/voice/voiceStore';
import styles from './VisitToolbar.module.css';
import { useVisitStore } from './visitStore';

interface VisitToolbarProps {
  onClose: () => void;
  onRequestLeave?: () => void;
}

export function VisitToolbar({ onClose, onRequestLeave }: VisitToolbarProps) {
  const status = useVisitStore((state) => state.status);
  const hint = useVisitStore((state) => state.hint);

  function leaveVoice() {
    // The owner's handler takes over entirely: neither the store's leave nor onClose is called
    // here then.
    if (onRequestLeave) return onRequestLeave();
    // Not awaited, so the room closes without waiting for voice to end.
    void useVoiceStore.getState().leave();
    onClose();
  }
  return (
    <div className={styles.foot}>
      <p role="status">{status}</p>
      <p role="status">{hint}</p>
      <div className={styles.toolbar}>
        <IconButton icon={<Box />} label="Leave 3D room" pressed onClick={onClose} />
        <IconButton icon={<PhoneOff />} label="Disconnect from voice" danger onClick={leaveVoice} />
      </div>
    </div>
  );
}
