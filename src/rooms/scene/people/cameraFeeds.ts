/*
 * Keeps one sprite per user with a live video picture, matched to the latest map of streams. The
 * sprites are not placed here: whoever asks for one hangs it up, and closing a feed takes it down
 * again. The rounded-corner mask is shared between feeds, so it outlives each of them and goes
 * only with the whole set.
 */
import { CanvasTexture, Sprite, SpriteMaterial, type VideoTexture } from 'three';
import { block, canvasOf } from '@/core/three/paint';
import { playSilently, stopPicture, videoPicture } from '../television/tvPicture';

export const CAMERA_WIDTH = 1.1;

interface CameraFeed {
  stream: MediaStream;
  video: HTMLVideoElement;
  texture: VideoTexture;
  sprite: Sprite;
}

export type CameraFeeds = ReturnType<typeof createCameraFeeds>;

/** People's camera pictures, to hang over their heads. */
export function createCameraFeeds() {
  const corners = new CanvasTexture(
    canvasOf(128, 96, (context) => {
      context.fillStyle = '#000000';
      context.fillRect(0, 0, 128, 96);
      // An alpha map shows the picture where it is white and cuts it away where it is black.
      block(context, '#ffffff', 0, 0, 128, 96, 14);
    }),
  );
  const feeds = new Map<string, CameraFeed>();

  function open(stream: MediaStream): CameraFeed {
    const video = playSilently(stream);
    const texture = videoPicture(video);
    const sprite = new Sprite(
      new SpriteMaterial({
        map: texture,
        alphaMap: corners,
        depthTest: false,
        transparent: true,
        fog: false,
        toneMapped: false,
      }),
    );
    sprite.renderOrder = 2;
    sprite.scale.set(CAMERA_WIDTH, 0.83, 1);
    const fit = () => {
      // Works from the present width, since the avatars rescale the sprite. At 1.1 wide, a 640 by
      // 480 video becomes 0.825 high. Until the size is known videoWidth is 0, and the starting
      // shape stays.
      if (video.videoWidth) sprite.scale.y = (sprite.scale.x * video.videoHeight) / video.videoWidth;
    };
    // Turning a phone changes the picture's shape.
    video.addEventListener('resize', fit);
    video.addEventListener('loadedmetadata', fit);
    return { stream, video, texture, sprite };
  }

  function close(userId: string, { sprite, video, texture }: CameraFeed) {
    sprite.removeFromParent();
    sprite.material.dispose();
    stopPicture(video, texture);
    feeds.delete(userId);
  }

  return {
    of: (userId: string) => feeds.get(userId)?.sprite,
    all: () => [...feeds.values()].map(({ sprite }) => sprite),
    set(streams: ReadonlyMap<string, MediaStream>) {
      // Closing comes first: a replaced stream must leave the map, or the next loop would take its
      // user as served.
      for (const [userId, feed] of feeds) if (streams.get(userId) !== feed.stream) close(userId, feed);
      for (const [userId, stream] of streams)
        if (!feeds.has(userId) && stream.getVideoTracks().length) feeds.set(userId, open(stream));
    },
    dispose() {
      for (const [userId, feed] of feeds) close(userId, feed);
      corners.dispose();
    },
  };
}
