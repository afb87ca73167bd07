const HEADER_BYTES = 44;
const BYTES_PER_SAMPLE = 2;

/** One channel of samples as a 16-bit PCM file, in a URL that an audio player takes. */
export function wavDataUrl(samples: Float32Array, sampleRate: number): string {
  const dataBytes = samples.length * BYTES_PER_SAMPLE;
  const file = new DataView(new ArrayBuffer(HEADER_BYTES + dataBytes));
  const text = (offset: number, value: string) => {
    for (let i = 0; i < value.length; i++) file.setUint8(offset + i, value.charCodeAt(i));
  };

  text(0, 'RIFF');
  file.setUint32(4, HEADER_BYTES - 8 + dataBytes, true);
  text(8, 'WAVE');
  text(12, 'fmt ');
  file.setUint32(16, 16, true); // length of the format block
  file.setUint16(20, 1, true); // PCM
  file.setUint16(22, 1, true); // channels
  file.setUint32(24, sampleRate, true);
  file.setUint32(28, sampleRate * BYTES_PER_SAMPLE, true);
  file.setUint16(32, BYTES_PER_SAMPLE, true);
  file.setUint16(34, BYTES_PER_SAMPLE * 8, true);
  text(36, 'data');
  file.setUint32(40, dataBytes, true);

  samples.forEach((sample, i) => {
    const value = Math.max(-1, Math.min(1, sample));
    // The negative half of 16 bits reaches one step further than the positive half.
    file.setInt16(HEADER_BYTES + i * BYTES_PER_SAMPLE, value * (value < 0 ? 32768 : 32767), true);
  });

  return `data:audio/wav;base64,${base64(new Uint8Array(file.buffer))}`;
}

/** More arguments than this in one call overflow the stack of some browsers. */
const CHUNK_BYTES = 0x8000;

function base64(bytes: Uint8Array): string {
  let binary = '';
  for (let i = 0; i < bytes.length; i += CHUNK_BYTES) {
    binary += String.fromCharCode(...bytes.subarray(i, i + CHUNK_BYTES));
  }
  return btoa(binary);
}
