/*
 * Shows the person's status on a small button and opens a menu to choose another. The status is
 * read from the auth store, but a choice goes to the chat store, so the button and the tick change
 * when the user record does and not on the click itself.
 */
import { ChevronDown } from 'lucide-react';
import { useAuthStore } from '@/core/auth/authStore';
import { useChatStore } from '@/core/chat/chatStore';
import { Button } from '@/core/ui/Button';
import { MenuButton, MenuItem } from '@/core/ui/ContextMenu';
import type { UserStatus } from '@/core/wire/records';

const STATUS_OPTIONS: readonly { value: UserStatus; label: string }[] = [
  { value: 'online', label: 'Online' },
  { value: 'idle', label: 'Idle' },
  { value: 'dnd', label: 'Busy' },
];

/** How the signed-in person wants to be seen. */
export function StatusPicker() {
  const status = useAuthStore(({ user }) => user?.status ?? 'online');
  // Finds nothing for a status outside the three options; the button then reads "Online".
  const current = STATUS_OPTIONS.find(({ value }) => value === status);
  return (
    <MenuButton
      align="start"
      trigger={
        <Button size="s" className="status-picker">
          <i className={`dot ${status}`} />
          {current?.label ?? 'Online'}
          <ChevronDown className="s" aria-hidden />
        </Button>
      }
    >
      {STATUS_OPTIONS.map(({ value, label }) => (
        <MenuItem
          key={value}
          icon={<i className={`dot status-picker-dot ${value}`} />}
          checked={value === status}
          onSelect={() => void useChatStore.getState().setStatus(value)}
        >
          {label}
        </MenuItem>
      ))}
    </MenuButton>
  );
}
