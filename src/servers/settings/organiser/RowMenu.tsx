import { Ellipsis } from 'lucide-react';
import type { ReactNode } from 'react';
import { MenuButton } from '@/core/ui/ContextMenu';
import { IconButton } from '@/core/ui/IconButton';
import { useFocusBack } from '../useFocusBack';

interface RowMenuProps {
  /** The channel or category it is for. */
  name: string;
  /** Whether something stands in the row's place that was opened from here. */
  isAway: boolean;
  children: ReactNode;
}

/** What can be done to a row, besides moving it. */
export function RowMenu({ name, isAway, children }: RowMenuProps) {
  const place = useFocusBack<HTMLSpanElement>(isAway);
  return (
    <span ref={place}>
      {!isAway && (
        <MenuButton
          trigger={<IconButton size="s" label={`More for ${name}`} icon={<Ellipsis className="s" />} />}
        >
          {children}
        </MenuButton>
      )}
    </span>
  );
}
