/** The first clips of the soundboard, played by the instruments of the house. */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { SAMPLE_RATE, synthesise } from '../music/synthesise';
import type { Part, Tune } from '../music/tunes';
import { newId, type World } from '../state';
import { UPLOAD_PATH } from '../uploads';

/**
 * Renders short tunes to WAV files and enters each one in the world twice: as an upload, which
 * describes the file on disk, and as a sound, which points to that file by URL. The upload folder
 * has to exist before addSounds runs, because writeFileSync creates the file but not its folder.
 */
const CLIP_SECONDS = 1.8;
/**
 * The RIFF, format and data headers take 12 + 24 + 8 bytes, so the first sample starts at byte 44.
 */
const HEADER_BYTES = 44;

const SOUNDS: { name: string; emoji: string; parts: Part[] }[] = [
  {
    name: 'Ta-da',
    emoji: '🎉',
    parts: [
      { instrument: 'keys', octave: 4, volume: 0.6, bars: ['* . * - - - - -'] },
      { instrument: 'bell', volume: 0.4, bars: ['G5 . C6 - - - - -'] },
    ],
  },
  {
    name: 'Rimshot',
    emoji: '🥁',
    parts: [
      { instrument: 'kick', volume: 1, bars: ['0 . 0 . . . . .'] },
      { instrument: 'brush', volume: 0.7, bars: ['. 0 . . 0 . . .'] },
    ],
  },
  {
    name: 'Oh no',
    emoji: '📉',
    parts: [{ instrument: 'pluck', volume: 0.7, bars: ['G4 F#4 F4 E4 - - - -'] }],
  },
  { name: 'Ding', emoji: '🔔', parts: [{ instrument: 'bell', volume: 0.8, bars: ['E6 C6 - - - - - -'] }] },
];

export function addSounds(
  world: World,
  uploadFolder: string,
  { serverId, createdById }: { serverId: string; createdById: string },
): void {
  for (const [index, { name, emoji, parts }] of SOUNDS.entries()) {
    // Named by position, so another run with the same folder overwrites these files.
    const file = `sound-${index}.wav`;
    const clip = record({ parts, chords: ['C'], length: 1, beatsPerBar: 4, beatsPerMinute: 140 });
    writeFileSync(join(uploadFolder, file), clip);
    world.uploads.set(file, { id: file, name: file, type: 'audio/wav', size: clip.length, ownerId: null });
    const id = newId();
    world.sounds.set(id, { id, serverId, name, emoji, url: `${UPLOAD_PATH}/${file}`, createdById });
  }
}

/** A short piece of music as an uncompressed sound file. */
function record(tune: Omit<Tune, 'title' | 'moods'>): Buffer {
  const total = Math.round(CLIP_SECONDS * SAMPLE_RATE);
  // Filled with zeros, so a tune that ends early leaves silence behind it.
  const clip = Buffer.alloc(HEADER_BYTES + total * 2);
  clip.write('RIFF', 0);
  // The RIFF size leaves out the tag and this field, eight bytes together.
  clip.writeUInt32LE(clip.length - 8, 4);
  clip.write('WAVEfmt ', 8);
  clip.writeUInt32LE(16, 16);
  // Plain samples in one channel, two bytes each.
  clip.writeUInt16LE(1, 20);
  clip.writeUInt16LE(1, 22);
  clip.writeUInt32LE(SAMPLE_RATE, 24);
  clip.writeUInt32LE(SAMPLE_RATE * 2, 28);
  clip.writeUInt16LE(2, 32);
  clip.writeUInt16LE(16, 34);
  clip.write('data', 36);
  clip.writeUInt32LE(total * 2, 40);
  let at = 0;
  for (const frame of synthesise(tune)) {
    for (const value of frame) {
      // Cuts a longer tune at the clip's end; a write beyond the buffer would throw.
      if (at === total) return clip;
      // Stays at 1 until the last 0.3 seconds, then falls in a straight line: 0.15 seconds before
      // the end it is 0.5.
      const fadeOut = Math.min(1, (total - at) / (SAMPLE_RATE * 0.3));
      // Scales 1 to the largest 16-bit sample. Values have to stay within -1 and 1, since
      // writeInt16LE throws on a number out of range.
      clip.writeInt16LE(Math.round(value * fadeOut * 32_767), HEADER_BYTES + at * 2);
      at += 1;
    }
  }
  return clip;
}
