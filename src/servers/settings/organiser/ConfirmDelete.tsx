import { X } from 'lucide-react';
import { Button } from '@/core/ui/Button';
import { IconButton } from '@/core/ui/IconButton';
import { takeFocus } from '@/core/ui/keepFocus';

interface ConfirmDeleteProps {
  busy: boolean;
  onCancel: () => void;
  onDelete: () => void;
}

/** Asks in a row's own place before anything is deleted. */
export function ConfirmDelete({ busy, onCancel, onDelete }: ConfirmDeleteProps) {
  return (
    <>
      <Button size="s" variant="danger" disabled={busy} onClick={onDelete}>
        Delete
      </Button>
      {/* The harmless one of the two takes over the focus of the menu that asked, also once others move the row. */}
      <IconButton size="s" label="Cancel" icon={<X className="s" />} ref={takeFocus} onClick={onCancel} />
    </>
  );
}
