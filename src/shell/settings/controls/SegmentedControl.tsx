import { Segmented } from '@/core/ui/Segmented';

interface SegmentedControlProps<Value extends string> {
  /** The element with this id and "-label" at its end names the control. */
  id: string;
  value: Value;
  options: readonly (readonly [value: Value, label: string])[];
  onChange: (value: Value) => void;
}

export function SegmentedControl<Value extends string>({
  id,
  options,
  ...rest
}: SegmentedControlProps<Value>) {
  return (
    <Segmented
      {...rest}
      labelledBy={`${id}-label`}
      options={options.map(([value, label]) => ({ value, label }))}
    />
  );
}
