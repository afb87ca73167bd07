/**
 * The music bot's connection to one listener. It only answers: whoever wants to hear the bot dials it, as they
 * dial everyone else.
 */
import type { RTCPeerConnection } from 'werift';
import type { IceServer, SignalPayload } from '@/core/wire/voice';

interface Options {
  iceServers: IceServer[];
  send(payload: SignalPayload): void;
}

/** One piece of sound on its way: where it belongs in the stream, and its bytes. */
export interface SoundPacket {
  sequenceNumber: number;
  timestamp: number;
  /** The first after a silence. */
  marker: boolean;
  payload: Buffer;
}

export class MusicPeer {
  private connection: RTCPeerConnection | null = null;
  private write: ((packet: SoundPacket) => void) | null = null;
  /** Signals are taken in one after the other, also while an answer is being written. */
  private last: Promise<void> = Promise.resolve();
  private closed = false;

  constructor(private readonly options: Options) {}

  receive(payload: SignalPayload): void {
    this.last = this.last
      .then(() => this.take(payload))
      .catch((error) => {
        console.warn('The music bot could not answer a listener; asking them to dial again.', error);
        this.redial();
      });
  }

  play(packet: SoundPacket): void {
    this.write?.(packet);
  }

  close(): void {
    this.closed = true;
    this.hangUp();
  }

  /** Has the listener build a new connection. */
  redial(): void {
    this.hangUp();
    if (!this.closed) this.options.send({ reset: true });
  }

  private hangUp(): void {
    const { connection } = this;
    this.connection = null;
    this.write = null;
    connection?.close().catch(() => undefined);
  }

  private async take(payload: SignalPayload): Promise<void> {
    if (this.closed) return;
    if ('reset' in payload) return this.hangUp();
    if ('candidate' in payload) {
      await this.connection?.addIceCandidate(payload.candidate);
      return;
    }
    const { type, sdp = '' } = payload.description;
    if (type !== 'offer') return;
    const connection = this.connection ?? (await this.open());
    await connection.setRemoteDescription({ type, sdp });
    await this.sendOnlyMusic(connection);
    const answer = await connection.createAnswer();
    if (connection !== this.connection) return;
    // Setting it waits for all candidates, which can take seconds; they follow one by one instead.
    this.options.send({ description: { type: 'answer', sdp: answer.sdp } });
    await connection.setLocalDescription(answer);
  }

  private async open(): Promise<RTCPeerConnection> {
    // Loaded with the first song, so that servers without music start as quickly as before.
    const { RTCPeerConnection } = await import('werift');
    const iceServers = this.options.iceServers.flatMap(({ urls, ...access }) =>
      [urls].flat().map((url) => ({ urls: url, ...access })),
    );
    const connection = new RTCPeerConnection({ iceServers });
    this.connection = connection;
    connection.onIceCandidate.subscribe((candidate) => {
      if (candidate?.candidate && connection === this.connection)
        this.options.send({ candidate: candidate.toJSON() });
    });
    connection.connectionStateChange.subscribe((state) => {
      if (state === 'failed' && connection === this.connection) this.redial();
    });
    return connection;
  }

  /** The bot sends one voice; it neither listens nor watches. */
  private async sendOnlyMusic(connection: RTCPeerConnection): Promise<void> {
    const { MediaStreamTrack, RtpHeader, RtpPacket } = await import('werift');
    const [voice, ...others] = connection
      .getTransceivers()
      .sort((one, other) => Number(other.kind === 'audio') - Number(one.kind === 'audio'));
    for (const transceiver of others) transceiver.setDirection('inactive');
    if (voice?.kind !== 'audio' || voice.sender.track) return;
    const track = new MediaStreamTrack({ kind: 'audio' });
    await voice.sender.replaceTrack(track);
    voice.setDirection('sendonly');
    this.write = ({ payload, ...header }) => track.writeRtp(new RtpPacket(new RtpHeader(header), payload));
  }
}
