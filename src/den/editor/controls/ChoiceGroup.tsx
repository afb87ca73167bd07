import type { CSSProperties, ReactNode } from 'react';
import { cx } from '@/core/ui/cx';
import { Group } from './Group';

export interface Choice<Value> {
  value: Value;
  label: ReactNode;
  /** For screen readers, where the label alone does not say enough. */
  name?: string;
  title?: string;
  isDisabled?: boolean;
  style?: CSSProperties;
}

interface ChoiceGroupProps<Value> {
  label: string;
  choices: readonly Choice<Value>[];
  value: Value;
  /** Called for every press, also on the present choice. */
  onChoose: (value: Value) => void;
  className?: string;
}

/** One button for each choice, with the present one marked. */
export function ChoiceGroup<Value extends string | number>(props: ChoiceGroupProps<Value>) {
  const { label, choices, value: chosen, onChoose, className } = props;
  return (
    <Group label={label} className={className}>
      {choices.map(({ value, label, name, title, isDisabled, style }) => (
        <button
          key={value}
          type="button"
          className={cx(value === chosen && 'on')}
          aria-pressed={value === chosen}
          aria-label={name}
          title={title}
          disabled={isDisabled}
          style={style}
          onClick={() => onChoose(value)}
        >
          {label}
        </button>
      ))}
    </Group>
  );
}
