/*
 * Offers the buttons for a conversation's pinned messages and its background. Both parts behind
 * them are loaded as separate code. The pins panel hangs on its button through a ref and hands a
 * chosen message's id straight on to onJump.
 */
import { Image, Pin } from 'lucide-react';
import { useRef, useState } from 'react';
import { IconButton } from '@/core/ui/IconButton';
import { lazyMenu, lazyPanel } from '@/core/ui/lazyPanel';
import type { PersonSummary } from '@/core/wire/people';

const DmPinsPanel = lazyMenu(() => import('./DmPinsPanel').then((module) => module.DmPinsPanel));
const DmBackgroundControl = lazyPanel(
  () => import('./DmBackgroundControl').then((module) => module.DmBackgroundControl),
  <IconButton label="Chat background" icon={<Image />} disabled />,
);

interface DmToolsProps {
  conversationId: string;
  other: PersonSummary;
  onJump: (messageId: number) => void;
}

/** What two people keep in their conversation. */
export function DmTools({ conversationId, other, onJump }: DmToolsProps) {
  // The button toggles this and the panel's onClose clears it. The panel is mounted only while it
  // is true, so each opening mounts it anew and its load starts over.
  const [pinsOpen, setPinsOpen] = useState(false);
  const pinsButton = useRef<HTMLButtonElement>(null);
  return (
    <>
      <IconButton
        ref={pinsButton}
        label="Pinned messages"
        icon={<Pin />}
        pressed={pinsOpen}
        onClick={() => setPinsOpen(!pinsOpen)}
      />
      {pinsOpen && (
        <DmPinsPanel
          anchor={pinsButton}
          conversationId={conversationId}
          other={other}
          onClose={() => setPinsOpen(false)}
          onJump={onJump}
        />
      )}
      <DmBackgroundControl conversationId={conversationId} />
    </>
  );
}
