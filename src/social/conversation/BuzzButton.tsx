import { Zap } from 'lucide-react';
import { useChatStore } from '@/core/chat/chatStore';
import { uiSounds } from '@/core/sounds/uiSounds';
import { IconButton } from '@/core/ui/IconButton';
import { keepFocus } from '@/core/ui/keepFocus';
import { useBuzzStore } from '../buzzStore';

export function BuzzButton({ conversationId }: { conversationId: string }) {
  const isConnected = useChatStore((state) => state.connected);
  const cooling = useBuzzStore((state) => state.cooling.includes(conversationId));
  return (
    <IconButton
      label="Buzz — get their attention"
      icon={<Zap />}
      className={cooling ? 'cooling' : undefined}
      disabled={cooling || !isConnected}
      // After a tap the message field takes no focus by itself, and the next space typed would buzz again.
      onMouseDown={keepFocus}
      onClick={() => {
        useBuzzStore.getState().send(conversationId);
        uiSounds.buzz();
      }}
    />
  );
}
