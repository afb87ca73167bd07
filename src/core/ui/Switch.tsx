/*
 * Draws a button with the switch role that hands its caller the opposite of `on`, and keeps its
 * focus when it is disabled.
 */
import { useKeptFocus } from './focusReturn';

interface SwitchProps {
  on: boolean;
  onChange: (on: boolean) => void;
  /** The accessible name. */
  label: string;
  disabled?: boolean;
}

export function Switch({ on, onChange, label, disabled }: SwitchProps) {
  const button = useKeptFocus({ disabled, onClick: () => onChange(!on) });
  return (
    <button type="button" className="switch" role="switch" aria-checked={on} aria-label={label} {...button} />
  );
}
