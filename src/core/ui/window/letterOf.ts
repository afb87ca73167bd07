/** Layouts of other scripts write no Latin letters. Browsers then go by the place of the key, and so does this. */
export const letterOf = ({ key, code }: Pick<KeyboardEvent, 'key' | 'code'>): string =>
  (/^[\u0370-\uffff]$/.test(key) ? code.replace('Key', '') : key).toLowerCase();
