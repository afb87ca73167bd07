import { ArrowLeft, Menu } from 'lucide-react';
import type { ReactNode } from 'react';
import { useSocialStore } from '@/core/social/socialStore';
import { Badge } from '@/core/ui/Badge';
import { useMediaQuery } from '@/core/ui/hooks/useMediaQuery';
import { IconButton } from '@/core/ui/IconButton';
import { requestsText, useIncomingRequests } from '../incomingRequests';
import styles from './HomeBar.module.css';

interface HomeBarProps {
  title: string;
  /** Says in a few words what is here. */
  topic?: string;
  /** Leads back to the list on phones. */
  onBack: () => void;
  /** Stands in place of the visible title, which then is for screen readers only. */
  children?: ReactNode;
}

/** The head of Home's main column. */
export function HomeBar({ title, topic, onBack, children }: HomeBarProps) {
  const isPhone = useMediaQuery();
  return (
    <header className="bar">
      {isPhone && (
        <PhoneButton
          label="Back"
          icon={<ArrowLeft />}
          onClick={() => {
            onBack();
            void useSocialStore.getState().selectConvo(null);
          }}
        />
      )}
      <h1 className={children ? 'sr' : 'cut'}>{title}</h1>
      {topic && <span className="topic cut">{topic}</span>}
      {children}
    </header>
  );
}

/** Opens the drawer with the servers. */
export function NavButton({ onOpen }: { onOpen: () => void }) {
  return <PhoneButton label="Servers" icon={<Menu />} onClick={onOpen} />;
}

interface PhoneButtonProps {
  label: string;
  icon: ReactNode;
  onClick: () => void;
}

/** It also tells of friend requests, whose own place is out of view. */
function PhoneButton({ label, icon, onClick }: PhoneButtonProps) {
  const count = useIncomingRequests();
  return (
    <IconButton label={label + requestsText(count)} icon={icon} className={styles.button} onClick={onClick}>
      <Badge count={count} />
    </IconButton>
  );
}
