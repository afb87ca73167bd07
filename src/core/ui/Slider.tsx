import { type ComponentProps, type CSSProperties, useRef } from 'react';
import { cx } from './cx';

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
  const before = useRef(value);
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
      onPointerDown={() => {
        before.current = value;
      }}
      onPointerCancel={() => onChange(before.current)}
    />
  );
}
