/*
 * Shows the pins editor of a photo board in a narrow box, with two pins to begin with. Each change
 * goes into the state and comes back to the editor on a new item, while uploading does nothing.
 */
import '@/core/ui/styles/index.css';
import { useState } from 'react';
import { createRoot } from 'react-dom/client';
import { makeItem } from '@/core/den/presets';
import type { PhotoPin } from '@/core/wire/den';
import { PhotoBoardPinsEditor } from '@/den/boards/PhotoBoardPinsEditor';

// What the Den's editor shows of a photo board, without the room.

const PHOTOS: PhotoPin[] = [
  { imageUrl: '/icon-192.png', caption: 'Beach' },
  { imageUrl: '/icon-512.png', caption: 'Forest' },
];

function Lab() {
  const [pins, setPins] = useState(PHOTOS);
  const nothing = () => undefined;
  // Made anew on every render; only `pins` lasts from one to the next.
  const item = { ...makeItem('photoBoard', 0, 0), pins };
  return <PhotoBoardPinsEditor item={item} uploading={false} onUpload={nothing} onChange={setPins} />;
}

const root = document.body.appendChild(document.createElement('div'));
root.style.cssText = 'width: 340px; padding: 16px';
createRoot(root).render(<Lab />);
