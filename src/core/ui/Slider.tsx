import { type ComponentProps, type CSSProperties, useRef } from 'react';
import { cx } from './cx';

/** A finger that goes this far up or down, and hardly sideways, means to scroll. */
const SCROLL_PX = 40;

interface SliderProps extends Omit<ComponentProps<'input'>, 'onChange' | 'value' | 'min' | 'max'> {
  label: string;
  value: number;
  min?: number;
  max?: number;
  onChange: (value: number) => void;
}

export function Slider({
  label,
  value,
  min = 0,
  max = 100,
  onChange,
  className,
  style,
  ...input
}: SliderProps) {
  const press = useRef({ value, x: 0, y: 0 });
  const position = max > min ? Math.min(Math.max((value - min) / (max - min), 0), 1) : 0;
  return (
    <input
      {...input}
      type="range"
      className={cx('slider', className)}
      style={{ ...style, '--fill': `${position * 100}%` } as CSSProperties}
      aria-label={label}
      min={min}
      max={max}
      value={value}
      onChange={(event) => onChange(event.target.valueAsNumber)}
      // Browsers turn it as soon as a finger touches it, also when the finger then scrolls the page.
      onPointerDown={({ clientX: x, clientY: y }) => {
        press.current = { value, x, y };
      }}
      onPointerCancel={() => onChange(press.current.value)}
      onPointerUp={(event) => {
        const dx = Math.abs(event.clientX - press.current.x);
        const dy = Math.abs(event.clientY - press.current.y);
        // At the page's end nothing scrolls, and so nothing is called off.
        if (event.pointerType === 'touch' && dy > SCROLL_PX && dy > 2 * dx) onChange(press.current.value);
        else input.onPointerUp?.(event);
      }}
    />
  );
}
