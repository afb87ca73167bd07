/*
 * Runs real peer meshes for several people within one page and carries their signals by timer
 * instead of over a hub. People join first; after that a caller can wait for the links, rename
 * somebody, look for silent pairs, or time a newcomer against bare peer connections. The `people`
 * list ties it together: signals find their receiver in it, and its length tells how many links
 * each mesh must have.
 */
import { wait } from '@/core/state/wait';
import { createPeerMesh, type PeerMesh } from '@/voice/mesh/peerMesh';

/** Between two people over a server. */
const LATENCY_MS = 30;

interface Person {
  id: string;
  mesh: PeerMesh;
  offers: number;
  /** Kinds of the remote tracks, by whom they came from. */
  tracks: string[];
}

/** Lives in the page, where `lab` runs meshes and bare connections between people. */
class MeshLab {
  people: Person[] = [];
  private microphone: MediaStream | undefined;

  person(id: string): Person {
    const found = this.people.find((person) => person.id === id);
    if (!found) throw new Error(`${id} is not here`);
    return found;
  }

  async join(id: string): Promise<void> {
    this.microphone ??= await navigator.mediaDevices.getUserMedia({ audio: true });
    const [track = null] = this.microphone.getAudioTracks();
    const mesh = createPeerMesh({
      tag: id,
      // Read anew on each call, so a rename takes effect. `person` is assigned only after the mesh
      // is made, so this must not be called before then.
      myId: () => person.id,
      send(peerId, payload) {
        if ('description' in payload && payload.description.type === 'offer') person.offers++;
        // Turned into text at once, so that the receiver gets a copy as it was when sent, as over
        // a wire.
        const sent = JSON.stringify(payload);
        setTimeout(() => {
          // Looked up on delivery and not on sending: a signal to an id that has meanwhile left or
          // changed is dropped.
          const receiver = lab.people.find((other) => other.id === peerId);
          void receiver?.mesh.signal(person.id, JSON.parse(sent));
        }, LATENCY_MS);
      },
      onTrack: (peerId, { kind }) => person.tracks.push(`${kind} from ${peerId}`),
      onLink: () => {},
      onGiveUp: () => {},
    });
    const person: Person = { id, mesh, offers: 0, tracks: [] };
    mesh.open();
    mesh.setTrack('mic', track, this.microphone);
    // Both sides offer, so that every pair's offers cross.
    for (const other of this.people) {
      mesh.add(other.id);
      other.mesh.add(id);
    }
    // Added after the loop, so nobody is linked to themselves. Nothing is awaited since the mesh
    // was made, so the timers in `send` find the newcomer here already.
    this.people.push(person);
  }

  /** Under a new hub connection id, as after a reconnect. */
  rename(oldId: string, newId: string): void {
    const person = this.person(oldId);
    // Changed first, so that `myId` gives the new id by the time the roles are refreshed.
    person.id = newId;
    person.mesh.refreshRoles();
    for (const { mesh } of this.people) mesh.rename(oldId, newId);
  }

  isConnected(): boolean {
    // Among four people each mesh needs three connected links. One person alone counts as
    // connected.
    return this.people.every(({ mesh }) => {
      const connected = mesh.pcs().filter(([, pc]) => pc.connectionState === 'connected');
      return connected.length === this.people.length - 1;
    });
  }

  /** Pairs between which no audio arrives. */
  async deaf(): Promise<string[]> {
    const before = await this.packets();
    await wait(200);
    const after = await this.packets();
    // The counts only grow, so a pair that has not risen within the 200 ms is deaf. One that is
    // new in the second sample is compared with 0.
    return [...after].filter(([pair, count]) => count <= (before.get(pair) ?? 0)).map(([pair]) => pair);
  }

  private async packets(): Promise<Map<string, number>> {
    const counts = new Map<string, number>();
    for (const { id, mesh } of this.people) {
      for (const [peerId, pc] of mesh.pcs()) {
        let packets = 0;
        for (const entry of (await pc.getStats()).values()) {
          if (entry.type === 'inbound-rtp' && entry.kind === 'audio') packets += entry.packetsReceived;
        }
        counts.set(`${id} hears ${peerId}`, packets);
      }
    }
    return counts;
  }

  async gather(count: number): Promise<void> {
    for (let n = 0; n < count; n++) await this.join(`other ${n}`);
    while (!this.isConnected()) await wait(50);
  }

  /** Milliseconds until a newcomer is connected to all others, with nothing but the browser's own means. */
  async connectBare(others: number): Promise<number> {
    this.microphone ??= await navigator.mediaDevices.getUserMedia({ audio: true });
    const stream = this.microphone;
    // Taken after the microphone is open, so that the device does not count.
    const startedAt = performance.now();
    const all: RTCPeerConnection[] = [];
    const connectPair = async () => {
      const [a, b] = [new RTCPeerConnection(), new RTCPeerConnection()];
      all.push(a, b);
      // The handlers are in place before any description is set, so the change to connected cannot
      // be missed.
      const connected = [a, b].map(
        (pc) =>
          new Promise<void>((resolve) => {
            pc.onconnectionstatechange = () => pc.connectionState === 'connected' && resolve();
          }),
      );
      for (const [from, to] of [
        [a, b],
        [b, a],
      ] as const) {
        for (const track of stream.getTracks()) from.addTrack(track, stream);
        from.onicecandidate = ({ candidate }) => {
          if (candidate) setTimeout(() => void to.addIceCandidate(candidate), LATENCY_MS);
        };
      }
      await a.setLocalDescription();
      // Stands for the trip of the offer, as the later wait does for the answer: signalling costs
      // at least 60 ms per pair.
      await wait(LATENCY_MS);
      await b.setRemoteDescription(a.localDescription as RTCSessionDescription);
      await b.setLocalDescription();
      await wait(LATENCY_MS);
      await a.setRemoteDescription(b.localDescription as RTCSessionDescription);
      await Promise.all(connected);
    };
    // The pairs connect side by side, so the result is the time of the slowest and not a sum.
    await Promise.all(Array.from({ length: others }, connectPair));
    const took = performance.now() - startedAt;
    for (const pc of all) pc.close();
    return took;
  }

  /** The same with meshes; the newcomer leaves again. */
  async connectNewcomer(): Promise<number> {
    // Includes opening the microphone unless somebody has joined before.
    const startedAt = performance.now();
    await this.join('newcomer');
    while (!this.isConnected()) await wait(1);
    const took = performance.now() - startedAt;
    // `join` put the newcomer last, so `pop` takes the right one. The others then drop their ends,
    // which leaves the group as it was for another run.
    this.people.pop()?.mesh.close();
    for (const { mesh } of this.people) mesh.remove('newcomer');
    return took;
  }
}

const lab = new MeshLab();

export type { MeshLab };

Object.assign(window, { lab });
