import { type KeyboardEvent, type ReactNode, useRef } from 'react';
import { cx } from '@/core/ui/cx';

const STEPS: Record<string, number> = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 };

interface PickGroupProps<Value extends string | null> {
  label: string;
  options: readonly { value: Value; name?: string; content: ReactNode; className?: string }[];
  value: string | null;
  /** Also called for the option that is chosen already. */
  onPick: (value: Value) => void;
  className?: string;
}

/**
 * Richly drawn options of which one may be chosen, or none. The arrow keys only move the focus: choosing on the way
 * would take the current option off.
 */
export function PickGroup<Value extends string | null>(props: PickGroupProps<Value>) {
  const { label, options, value, onPick, className } = props;
  const group = useRef<HTMLDivElement>(null);
  const chosen = options.findIndex((option) => option.value === value);

  function onKeyDown(event: KeyboardEvent) {
    const step = STEPS[event.key];
    const buttons = [...(group.current?.querySelectorAll<HTMLElement>('[role="radio"]') ?? [])];
    if (!step || !buttons.length) return;
    event.preventDefault();
    const at = buttons.indexOf(document.activeElement as HTMLElement);
    buttons[(at + step + buttons.length) % buttons.length]?.focus();
  }

  return (
    <div ref={group} className={className} role="radiogroup" aria-label={label} onKeyDown={onKeyDown}>
      {options.map((option, index) => (
        // biome-ignore lint/a11y/useSemanticElements: a native radio can neither be taken off nor hold a drawing.
        <button
          key={option.value}
          type="button"
          role="radio"
          aria-checked={index === chosen}
          aria-label={option.name}
          tabIndex={index === Math.max(chosen, 0) ? 0 : -1}
          className={cx(option.className, index === chosen && 'on')}
          onClick={() => onPick(option.value)}
        >
          {option.content}
        </button>
      ))}
    </div>
  );
}
