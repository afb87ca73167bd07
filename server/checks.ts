/** Turns unchecked input into values the rest of the server can trust, or refuses it by name. */
import { type Attachment, BUZZ_TYPE, DEN_INVITE_MIME, VOICE_INVITE_MIME } from '@/core/wire/messages';
import { badRequest } from './refusal';

const UPLOADED = /^\/api\/uploads\/[\w-]+(\.\w+)?$/;

interface TextRule {
  min?: number;
  max: number;
  /** Passwords are taken exactly as typed. */
  trim?: boolean;
}

export function text(value: unknown, label: string, { min = 0, max, trim = true }: TextRule): string {
  if (typeof value !== 'string') throw badRequest(`${label} must be text.`);
  const result = trim ? value.trim() : value;
  if (result.length < min) {
    throw badRequest(min === 1 ? `${label} is missing.` : `${label} needs at least ${min} characters.`);
  }
  if (result.length > max) throw badRequest(`${label} may have at most ${max} characters.`);
  return result;
}

/** Text, or null when the field is null, missing or blank. */
export function optionalText(value: unknown, label: string, max: number): string | null {
  return value == null ? null : text(value, label, { max }) || null;
}

export function whole(value: unknown, label: string, min = 0, max = Number.MAX_SAFE_INTEGER): number {
  if (!Number.isSafeInteger(value) || (value as number) < min || (value as number) > max) {
    throw badRequest(`${label} must be a whole number from ${min} to ${max}.`);
  }
  return value as number;
}

/** A number that travelled as query text. */
export function queryNumber(value: unknown, label: string): number | undefined {
  if (value === undefined || value === '') return undefined;
  if (typeof value !== 'string' || !/^\d{1,15}$/.test(value)) throw badRequest(`${label} must be a number.`);
  return Number(value);
}

export function flag(value: unknown, label: string): boolean {
  if (typeof value !== 'boolean') throw badRequest(`${label} must be true or false.`);
  return value;
}

export function oneOf<const T extends string>(value: unknown, label: string, choices: readonly T[]): T {
  if (!choices.includes(value as T)) throw badRequest(`${label} must be one of: ${choices.join(', ')}.`);
  return value as T;
}

export function list<T>(value: unknown, label: string, max: number, item: (value: unknown) => T): T[] {
  if (!Array.isArray(value)) throw badRequest(`${label} must be a list.`);
  if (value.length > max) throw badRequest(`${label} may have at most ${max} entries.`);
  return value.map(item);
}

/** One check for each field that a request may change. */
export type FieldChecks<T> = { readonly [K in keyof T]?: (value: unknown) => T[K] };

/** The fields that a request names, checked. A single bad one refuses the whole change. */
export function changesIn<T>(body: object, checks: FieldChecks<T>): Partial<T> {
  const given = body as Record<string, unknown>;
  const changes: Record<string, unknown> = {};
  for (const [field, check] of Object.entries<((value: unknown) => unknown) | undefined>(checks)) {
    if (check && given[field] !== undefined) changes[field] = check(given[field]);
  }
  return changes as Partial<T>;
}

export const idList = (value: unknown, label: string, max = 1000): string[] => [
  ...new Set(list(value, label, max, (id) => text(id, label, { min: 1, max: 100 }))),
];

export const messageIdList = (value: unknown): number[] =>
  list(value, 'Message ids', 100, (id) => whole(id, 'Message id'));

export function colour(value: unknown, label: string): string | null {
  const given = optionalText(value, label, 9);
  if (given && !/^#[0-9a-f]{3,8}$/i.test(given)) throw badRequest(`${label} must look like #ff8855.`);
  return given;
}

export function email(value: unknown): string {
  const given = text(value, 'E-mail', { min: 1, max: 254 });
  if (!/^[^\s@<>"]+@[^\s@<>"]+\.[^\s@<>"]+$/.test(given)) throw badRequest('Enter a valid e-mail address.');
  return given;
}

/** An attachment's address: a path on this server, or a secure one elsewhere, which clients load only when asked. */
function mediaUrl(value: unknown, label: string): string {
  const given = text(value, label, { min: 1, max: 2000 });
  if (!/^(\/(?![/\\])|https:\/\/)[^\s"'<>\\]+$/i.test(given))
    throw badRequest(`${label} is not a usable address.`);
  return given;
}

/**
 * A picture that every client shows unasked. It must have been uploaded here: an address elsewhere would tell
 * its owner who looks, and when.
 */
export function uploadUrl(value: unknown, label: string): string {
  const given = text(value, label, { min: 1, max: 200 });
  if (!UPLOADED.test(given)) throw badRequest(`${label} must be a file that was uploaded here.`);
  return given;
}

export const optionalUploadUrl = (value: unknown, label: string): string | null =>
  value == null || value === '' ? null : uploadUrl(value, label);

function denAddress(value: unknown): string {
  const given = text(value, 'Den', { min: 1, max: 100 });
  if (!/^den:[\w-]+$/.test(given)) throw badRequest('That is no Den.');
  return given;
}

export function attachment(value: unknown): Attachment | null {
  if (value == null) return null;
  if (typeof value !== 'object') throw badRequest('The attachment is not usable.');
  const given = value as Partial<Record<keyof Attachment, unknown>>;
  const type = text(given.type ?? '', 'Attachment type', { max: 127 });
  if (type === VOICE_INVITE_MIME) throw badRequest('Invitations to voice can’t be attached.');
  if (type === BUZZ_TYPE) throw badRequest('A buzz can’t be attached.');
  const alt = optionalText(given.alt, 'Description', 1000);
  return {
    url: type === DEN_INVITE_MIME ? denAddress(given.url) : mediaUrl(given.url, 'Attachment address'),
    name: text(given.name, 'Attachment name', { max: 255 }),
    type,
    size: whole(given.size ?? 0, 'Attachment size'),
    ...(alt ? { alt } : {}),
    ...(given.spoiler === true ? { spoiler: true } : {}),
  };
}
