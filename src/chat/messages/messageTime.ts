import { localFormat } from '@/core/ui/localFormat';

type Time = Date | string | number;

const shortFormat = localFormat({
  month: 'short',
  day: 'numeric',
  hour: 'numeric',
  minute: '2-digit',
});
const hourFormat = localFormat({ hour: 'numeric', minute: '2-digit' });
const fullFormat = localFormat({ dateStyle: 'full', timeStyle: 'short' });

/** A time that cannot be read is shown as nothing: one odd record must not take the whole list down. */
const written = (format: ReturnType<typeof localFormat>) => (time: Time) => {
  const date = new Date(time);
  return Number.isNaN(date.getTime()) ? '' : format.format(date);
};

export const formatShortDateTime = written(shortFormat);
export const formatHour = written(hourFormat);
export const formatFullTime = written(fullFormat);
