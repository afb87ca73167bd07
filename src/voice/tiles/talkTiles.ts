import type { PersonSummary } from '@/core/wire/people';
import type { TalkState } from '../session/talkState';

export type TileFace = Pick<PersonSummary, 'displayName' | 'avatarUrl' | 'accentColor'>;

/** One picture on the stage. How loud or muted its person is changes often, and is read where it is shown. */
export interface TalkTile {
  id: string;
  /** The connection of a peer; null for the person's own tiles. */
  peerId: string | null;
  userId: string;
  face: TileFace;
  /** Missing, as is the stream, where only the person's face is shown. */
  kind?: 'camera' | 'screen';
  stream?: MediaStream;
  /** Somebody's screen that is not watched yet. */
  watchable: boolean;
  /** The person's own camera, while it faces them. */
  mirror: boolean;
  /** Lights up while the person speaks. A screen does so only for want of their camera. */
  showsSpeech: boolean;
}

/** Outlives a new connection and the change from face to camera, so that the element, and what it shows, stays. */
export const tileKey = ({ userId, kind }: TalkTile): string =>
  kind === 'screen' ? `${userId}-screen` : userId;

type Streams = Pick<
  TalkState,
  'selfVideo' | 'selfScreen' | 'cameraFacing' | 'peers' | 'videoStreams' | 'screenStreams'
>;

export interface TalkTilesOptions {
  me: TileFace & { id: string };
  faceOf(userId: string): TileFace;
  /** Whose pictures the person does not want to see. */
  hiddenUsers: readonly string[];
  isWatched(screenStreamId: string): boolean;
}

/** Everyone on the stage: the person first, then the others in the order of their coming. */
export function talkTiles(
  talk: Streams,
  { me, faceOf, hiddenUsers, isWatched }: TalkTilesOptions,
): TalkTile[] {
  const own = { peerId: null, userId: me.id, face: me, watchable: false, mirror: false, showsSpeech: true };
  const tiles: TalkTile[] = [];
  if (talk.selfVideo) {
    const mirror = talk.cameraFacing === 'user';
    tiles.push({ ...own, id: 'self-cam', kind: 'camera', stream: talk.selfVideo, mirror });
  }
  if (talk.selfScreen) {
    const showsSpeech = !talk.selfVideo;
    tiles.push({ ...own, id: 'self-screen', kind: 'screen', stream: talk.selfScreen, showsSpeech });
  }
  if (tiles.length === 0) tiles.push({ ...own, id: 'self' });

  for (const [peerId, { userId }] of Object.entries(talk.peers)) {
    const peer = { peerId, userId, face: faceOf(userId), watchable: false, mirror: false, showsSpeech: true };
    const isHidden = hiddenUsers.includes(userId);
    const camera = isHidden ? undefined : talk.videoStreams[peerId];
    const screen = isHidden ? undefined : talk.screenStreams[peerId];
    if (camera) tiles.push({ ...peer, id: `${peerId}-cam`, kind: 'camera', stream: camera });
    if (screen) {
      const watchable = !isWatched(screen.id);
      const showsSpeech = !camera;
      tiles.push({ ...peer, id: `${peerId}-screen`, kind: 'screen', stream: screen, watchable, showsSpeech });
    }
    if (!camera && !screen) tiles.push({ ...peer, id: peerId });
  }
  return tiles;
}
