import { type KeyboardEvent, type ReactNode, useRef } from 'react';
import { cx } from './cx';

const STEPS: Record<string, number> = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 };

interface SegmentedProps<Value extends string | number> {
  /** The accessible name, unless the element with the id `labelledBy` gives it. */
  label?: string;
  labelledBy?: string;
  options: readonly { value: Value; label: ReactNode; count?: number }[];
  value: Value;
  /** Called for every press, also on the chosen option. */
  onChange: (value: Value) => void;
  /** Called with the option that the pointer comes to, and with null when it leaves. */
  onPoint?: (value: Value | null) => void;
  /** Spreads the options over the full width. */
  fill?: boolean;
  className?: string;
}

/** A choice between a few options, all in view. */
export function Segmented<Value extends string | number>(props: SegmentedProps<Value>) {
  const { label, labelledBy, options, value, onChange, onPoint, fill, className } = props;
  const group = useRef<HTMLDivElement>(null);
  const chosen = options.findIndex((option) => option.value === value);

  function onKeyDown(event: KeyboardEvent) {
    const step = STEPS[event.key];
    if (!step) return;
    event.preventDefault();
    const next = (Math.max(chosen, 0) + step + options.length) % options.length;
    group.current?.querySelectorAll<HTMLElement>('[role="radio"]')[next]?.focus();
    const option = options[next];
    if (option) onChange(option.value);
  }

  return (
    <div
      ref={group}
      className={cx('seg', fill && 'fill', className)}
      role="radiogroup"
      aria-label={label}
      aria-labelledby={labelledBy}
      onKeyDown={onKeyDown}
    >
      {options.map((option, index) => (
        // biome-ignore lint/a11y/useSemanticElements: a native radio cannot hold the styled content
        <button
          key={option.value}
          type="button"
          role="radio"
          aria-checked={index === chosen}
          tabIndex={index === Math.max(chosen, 0) ? 0 : -1}
          className={cx(index === chosen && 'on')}
          onClick={() => onChange(option.value)}
          onPointerEnter={({ pointerType }) => pointerType !== 'touch' && onPoint?.(option.value)}
          onPointerLeave={() => onPoint?.(null)}
        >
          {option.label}
          {option.count !== undefined && <span className="num">{option.count}</span>}
        </button>
      ))}
    </div>
  );
}
