/** Forward error correction hides lost packets; speech gains nothing from stereo or more than 48 kbit/s. */
const WANTED = [
  ['useinbandfec', 1],
  ['maxaveragebitrate', 48_000],
  ['stereo', 0],
] as const;

/** Asks for speech settings in the first audio section only: screen sound, in a later one, keeps its quality. */
export function tuneOpusSdp(sdp: string): string {
  const rtpmap = /^a=rtpmap:(\d+) opus\/48000.*$/im.exec(sdp);
  if (!rtpmap) return sdp;
  const [line, payloadType] = rtpmap;
  const fmtp = new RegExp(`^a=fmtp:${payloadType} (.*)$`, 'm').exec(sdp);
  const given = fmtp?.[1] ?? '';
  const missing = WANTED.filter(([name]) => !given.includes(`${name}=`)).map(
    ([name, value]) => `${name}=${value}`,
  );
  return fmtp
    ? insertAt(sdp, fmtp.index + fmtp[0].length, missing.map((parameter) => `;${parameter}`).join(''))
    : insertAt(sdp, rtpmap.index + line.length, `\r\na=fmtp:${payloadType} ${missing.join(';')}`);
}

const insertAt = (text: string, index: number, part: string) =>
  text.slice(0, index) + part + text.slice(index);
