/*
 * Builds the web links to titles and lists, and the two lines of text that go with them when
 * shared.
 */
import { PUBLIC_WEB_URL } from '@/core/config';
import type { WatchKind } from '@/core/wire/watch';

export const WATCH_LINK_PREFIX = `${PUBLIC_WEB_URL}/?watch=`;

export const watchTitleLink = (kind: WatchKind, id: number): string =>
  `${WATCH_LINK_PREFIX}title/${kind}/${id}`;
export const watchListLink = (token: string): string => `${WATCH_LINK_PREFIX}list/${token}`;

/**
 * With the year '2024' the first line ends in ` (2024)`; an empty year adds nothing.
 */
export const titleShareText = (title: { kind: WatchKind; id: number; title: string; year: string }): string =>
  `${title.title}${title.year && ` (${title.year})`}\n${watchTitleLink(title.kind, title.id)}`;
export const listShareText = (name: string, token: string): string =>
  `${name} — a Watch collection\n${watchListLink(token)}`;
