import { useId } from 'react';
import { cx } from '@/core/ui/cx';
import { SelectBox } from '@/core/ui/SelectBox';

interface SelectFieldProps {
  label: string;
  /** Keeps the label for screen readers only. */
  hideLabel?: boolean;
  options: readonly (readonly [value: string, text: string])[];
  value: string;
  onChange: (value: string) => void;
  className?: string;
}

/** A choice from a list, with its label above. */
export function SelectField({ label, hideLabel, options, value, onChange, className }: SelectFieldProps) {
  const id = useId();
  return (
    <div className={cx('field', className)}>
      <label htmlFor={id} className={hideLabel ? 'sr' : undefined}>
        {label}
      </label>
      <SelectBox id={id} options={options} value={value} onChange={onChange} />
    </div>
  );
}
