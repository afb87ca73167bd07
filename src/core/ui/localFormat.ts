/**
 * Writes times by the clocks of where the device is. It may travel while the page is open, and a format of the browser's
 * keeps to the time zone in which it was made.
 */
export function localFormat(options: Intl.DateTimeFormatOptions) {
  let format: Intl.DateTimeFormat | undefined;
  let zone: number | undefined;
  return {
    format(when: Date | number): string {
      const zoneNow = new Date().getTimezoneOffset();
      if (!format || zoneNow !== zone) format = new Intl.DateTimeFormat(undefined, options);
      zone = zoneNow;
      return format.format(when);
    },
  };
}
