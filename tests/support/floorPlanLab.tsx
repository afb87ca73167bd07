/*
 * Mounts the den editor over a full den and hands each change back to it as its next data, while
 * saving and cancelling do nothing.
 */
import '@/core/ui/styles/index.css';
import { useState } from 'react';
import { createRoot } from 'react-dom/client';
import { DenEditor } from '@/den/editor/DenEditor';
import { fullDen } from './fullDen';

// The editor alone, without the 3D room beside it.

function Lab() {
  // The initialiser runs for the first render alone, so `before` stays the same object however
  // often `den` changes.
  const [opening] = useState(fullDen);
  const [den, setDen] = useState(opening);
  const nothing = { onSave: () => undefined, onCancel: () => undefined };
  return <DenEditor data={den} before={opening} onChange={setDen} {...nothing} saving={false} error="" />;
}

const root = document.body.appendChild(document.createElement('div'));
root.style.cssText = 'position: fixed; inset: 0; --live-width: 392px; --live-height: 226px; --live-top: 68px';
createRoot(root).render(<Lab />);
