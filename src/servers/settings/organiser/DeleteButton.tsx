import { Trash2, X } from 'lucide-react';
import { Button } from '@/core/ui/Button';
import { IconButton } from '@/core/ui/IconButton';
import { useFocusBack } from '../useFocusBack';

interface DeleteButtonProps {
  label: string;
  asking: boolean;
  busy: boolean;
  onAsk: () => void;
  onCancel: () => void;
  onDelete: () => void;
}

/** Asks in its own place before anything is deleted. */
export function DeleteButton({ label, asking, busy, onAsk, onCancel, onDelete }: DeleteButtonProps) {
  const trigger = useFocusBack(asking);
  if (!asking)
    return (
      <IconButton ref={trigger} size="s" label={label} icon={<Trash2 className="s" />} onClick={onAsk} />
    );
  return (
    <>
      <Button size="s" variant="danger" disabled={busy} onClick={onDelete}>
        Delete
      </Button>
      {/* The harmless one of the two takes over the focus of the button that was pressed. */}
      <IconButton size="s" label="Cancel" icon={<X className="s" />} autoFocus onClick={onCancel} />
    </>
  );
}
