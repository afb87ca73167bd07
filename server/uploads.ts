/** Files that people upload: streamed to disk, and served so that none of them can run as a page. */
import { randomUUID } from 'node:crypto';
import { createWriteStream, mkdirSync, readdirSync, rmSync } from 'node:fs';
import { open, rename, rm } from 'node:fs/promises';
import { extname, join } from 'node:path';
import { pipeline } from 'node:stream/promises';
import multipart, { type MultipartFile } from '@fastify/multipart';
import fastifyStatic from '@fastify/static';
import type { FastifyInstance, FastifyRequest } from 'fastify';
import type { UploadedFile } from '@/core/wire/messages';
import { badRequest, notFound, Refusal } from './refusal';
import type { UploadRecord, World } from './state';
import type { UploadRoom } from './uploadRoom';

export const UPLOAD_PATH = '/api/uploads';
const MAX_BYTES = 1024 ** 3;
/** Marks files still on their way; a killed server leaves them behind. */
const DRAFT = '.part';

/** Shown in place; everything else is offered as a download. */
const SHOWN_IN_PLACE = /^(image\/(png|jpeg|gif|webp|avif|bmp|svg\+xml)|video\/[\w.+-]+|audio\/[\w.+-]+)$/;

interface UploadPlace {
  world: World;
  folder: string;
  room: UploadRoom;
  /** An upload of which nothing has come for this long is ended. */
  silenceMs: number;
}

export async function serveUploads(app: FastifyInstance, { world, folder }: UploadPlace): Promise<void> {
  mkdirSync(folder, { recursive: true });
  for (const name of readdirSync(folder)) if (name.endsWith(DRAFT)) rmSync(join(folder, name));
  await app.register(multipart, { limits: { fileSize: MAX_BYTES, files: 1, fields: 5 } });
  await app.register(fastifyStatic, { root: folder, serve: false });
  app.get(`${UPLOAD_PATH}/:id`, (request, reply) => {
    const record = world.uploads.get((request.params as { id: string }).id);
    if (!record) throw notFound('That file');
    const type = SHOWN_IN_PLACE.test(record.type) ? record.type : 'application/octet-stream';
    const how = type === record.type ? 'inline' : 'attachment';
    reply
      .headers({
        'X-Content-Type-Options': 'nosniff',
        'Content-Security-Policy': "default-src 'none'; style-src 'unsafe-inline'; img-src data:; sandbox",
        'Cross-Origin-Resource-Policy': 'cross-origin',
        'Content-Disposition': `${how}; filename*=UTF-8''${encodeFileName(record.name)}`,
      })
      .type(type);
    return reply.sendFile(record.id, folder, { maxAge: '365d', immutable: true, contentType: false });
  });
}

export interface UploadRule {
  maxBytes: number;
  /** Tells the type by the file's first bytes, or refuses it. */
  typeOf(start: Buffer): string;
  /** The file's name here, from 32 random hexadecimal digits. */
  nameOf?(random: string, type: string): string;
}

/** Takes the one file of a multipart request. A broken or oversized upload leaves nothing behind. */
export async function receiveUpload(
  place: UploadPlace,
  request: FastifyRequest,
  ownerId: string,
  rule?: UploadRule,
): Promise<UploadedFile> {
  if (!request.isMultipart()) throw badRequest('Send the file as form data.');
  const { raw } = request;
  const maxBytes = rule?.maxBytes ?? MAX_BYTES;
  const announcedBytes = Math.min(maxBytes, Number(request.headers['content-length'] ?? 0));
  // Nobody says goodbye when a line is lost. Without a listener, the time-out closes the connection.
  raw.setTimeout(place.silenceMs);
  try {
    return await place.room.receive(ownerId, announcedBytes, async (take) => {
      const part = await request.file({ limits: { fileSize: maxBytes } });
      if (part?.fieldname !== 'file') throw badRequest('The form has no file.');
      return keep(place, part, { ownerId, rule, maxBytes, take });
    });
  } catch (error) {
    // Nobody hears this any more, but it is no fault of the server either.
    throw raw.destroyed && !raw.complete ? badRequest('The upload has ended early.') : error;
  } finally {
    raw.setTimeout(0);
    // Of a refused upload, the rest is still on its way. Browsers read the answer only once all of it has been taken.
    raw.unpipe();
    raw.resume();
  }
}

interface Keeping {
  ownerId: string;
  rule?: UploadRule;
  maxBytes: number;
  take(bytes: number): Promise<void>;
}

async function keep(
  { world, folder }: UploadPlace,
  part: MultipartFile,
  { ownerId, rule, maxBytes, take }: Keeping,
): Promise<UploadedFile> {
  const random = randomUUID().replaceAll('-', '');
  let id = `${random}${safeExtension(part.filename)}`;
  const draft = join(folder, id + DRAFT);
  const target = createWriteStream(draft, { mode: 0o600 });
  let type = /^[\w.+-]+\/[\w.+-]+$/.test(part.mimetype) ? part.mimetype.toLowerCase() : '';
  async function* withRoom(pieces: AsyncIterable<Buffer>) {
    for await (const piece of pieces) {
      await take(piece.length);
      yield piece;
    }
  }
  try {
    await pipeline(part.file, withRoom, target);
    if (part.file.truncated)
      throw new Refusal(413, `Files may be at most ${rule ? `${maxBytes / 1024 ** 2} MB` : '1 GB'}.`);
    if (rule) type = rule.typeOf(await firstBytes(draft));
    id = rule?.nameOf?.(random, type) ?? id;
    await rename(draft, join(folder, id));
  } catch (error) {
    await rm(draft, { force: true });
    throw error;
  }
  const record: UploadRecord = {
    id,
    name: part.filename.slice(-255) || 'file',
    type,
    size: target.bytesWritten,
    ownerId,
  };
  world.uploads.set(id, record);
  return { url: `${UPLOAD_PATH}/${id}`, name: record.name, type, size: record.size };
}

async function firstBytes(path: string): Promise<Buffer> {
  const file = await open(path);
  try {
    const { buffer, bytesRead } = await file.read(Buffer.alloc(16), 0, 16, 0);
    return buffer.subarray(0, bytesRead);
  } finally {
    await file.close();
  }
}

const safeExtension = (name: string) =>
  extname(name)
    .toLowerCase()
    .match(/^\.[a-z0-9]{1,8}$/)?.[0] ?? '';

const encodeFileName = (name: string) =>
  encodeURIComponent(name.replace(/[\ud800-\udfff]/gu, '_')).replace(
    /['()*]/g,
    (c) => `%${c.charCodeAt(0).toString(16).toUpperCase()}`,
  );
