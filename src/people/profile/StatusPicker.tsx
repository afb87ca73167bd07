/*
 * A menu button that shows the signed-in person's status and offers others to choose. The status
 * shown comes from the auth store, while a choice goes to setStatus of the chat store, so the
 * button changes only once the auth store's user does.
 */
import { ChevronDown } from 'lucide-react';
import { useEffect } from 'react';
import { useAuthStore } from '@/core/auth/authStore';
import { useChatStore } from '@/core/chat/chatStore';
import { Button } from '@/core/ui/Button';
import { MenuButton, MenuItem } from '@/core/ui/ContextMenu';
import { cx } from '@/core/ui/cx';
import { PRESENCE_NAMES } from '@/core/ui/presenceNames';
import type { UserStatus } from '@/core/wire/people';
import styles from './StatusPicker.module.css';

/**
 * Were the status one outside this list, the button would still show it, but no item would be
 * checked.
 */
const CHOICES: readonly UserStatus[] = ['online', 'idle', 'dnd'];

/** How the signed-in person wants to be seen. */
export function StatusPicker() {
  // Counts as online while there is no user.
  const status = useAuthStore(({ user }) => user?.status ?? 'online');
  // It may have been changed on another device.
  useEffect(() => void useAuthStore.getState().refreshUser(), []);
  return (
    <MenuButton
      align="start"
      trigger={
        <Button size="s" className={styles.button}>
          <i className={cx('dot', status, styles.dot)} />
          {PRESENCE_NAMES[status]}
          <ChevronDown className="s" aria-hidden />
        </Button>
      }
    >
      {CHOICES.map((value) => (
        <MenuItem
          key={value}
          icon={<i className={cx('dot', value, styles.dot)} />}
          checked={value === status}
          onSelect={() => void useChatStore.getState().setStatus(value)}
        >
          {PRESENCE_NAMES[value]}
        </MenuItem>
      ))}
    </MenuButton>
  );
}
