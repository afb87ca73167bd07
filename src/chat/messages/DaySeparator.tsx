import { useToday } from '@/core/ui/hooks/useToday';
import { daySeparatorLabel } from './grouping';

export function DaySeparator({ time }: { time: string }) {
  useToday();
  return <div className="day">{daySeparatorLabel(time)}</div>;
}
