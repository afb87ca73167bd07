/*
 * A small button with an icon whose accessible name is the sign, a space and the words. Props of
 * the caller are spread last and so override the size and that name.
 */
import type { LucideIcon } from 'lucide-react';
import type { ComponentProps } from 'react';
import { Button } from '@/core/ui/Button';

interface SignButtonProps extends ComponentProps<typeof Button> {
  icon: LucideIcon;
  /** Stands before the words where they are read out. */
  sign: string;
  /**
   * Plain text only, because it is also written into the accessible name.
   */
  children: string;
}

export const SignButton = ({ icon: Icon, sign, children, ...button }: SignButtonProps) => (
  <Button size="s" aria-label={`${sign} ${children}`} {...button}>
    <Icon className="s" aria-hidden />
    {children}
  </Button>
);
