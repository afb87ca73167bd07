/*
 * Asks for the name and type of a new channel. PromptDialog takes the name, the chips set the
 * type, and the two are joined when the name is submitted.
 */
import { useState } from 'react';
import { Chip } from '@/core/ui/Chip';
import { PromptDialog } from '@/core/ui/PromptDialog';
import type { ChannelType } from '@/core/wire/servers';

/**
 * The chips appear in this order; the label is only for display, and the type is what onSubmit
 * receives.
 */
const TYPES: { type: ChannelType; label: string }[] = [
  { type: 'Text', label: '# Text' },
  { type: 'Voice', label: '🔊 Voice' },
];

interface CreateChannelDialogProps {
  /** A returned promise keeps the dialog open until it is settled, and after a refusal. */
  onSubmit: (name: string, type: ChannelType) => unknown;
  onClose: () => void;
}

export function CreateChannelDialog({ onSubmit, onClose }: CreateChannelDialogProps) {
  // Starts as Text, so a name submitted without touching the chips asks for a text channel.
  const [chosen, setChosen] = useState<ChannelType>('Text');
  return (
    <PromptDialog
      title="Create a channel"
      placeholder="Channel name"
      submitLabel="Create"
      maxLength={null}
      onSubmit={(name) => onSubmit(name, chosen)}
      onClose={onClose}
    >
      <div className="row">
        {TYPES.map(({ type, label }) => (
          <Chip key={type} on={type === chosen} onClick={() => setChosen(type)}>
            {label}
          </Chip>
        ))}
      </div>
    </PromptDialog>
  );
}
