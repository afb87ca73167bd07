import { Button } from '@/core/ui/Button';

/** Leads from a message's card to the message in its channel. */
export const JumpButton = ({ onClick }: { onClick: () => void }) => (
  <Button size="s" onClick={onClick}>
    Jump
  </Button>
);
