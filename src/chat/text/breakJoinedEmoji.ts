/** No emoji joins more pictures than this. */
const JOINED = /(?:\p{Extended_Pictographic}\uFE0F?\p{Emoji_Modifier}?\u200D){5}/gu;

/** Pictures that somebody joined without end count as one letter, which no line can break: this lets them wrap. */
export const breakJoinedEmoji = (text: string): string => text.replace(JOINED, '$&\u200B');
