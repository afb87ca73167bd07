/*
 * Opens a menu at the pointer to copy, save or open an image. The hook keeps the position and
 * address of the image last clicked in one state, so a single menu serves many images and a new
 * click replaces the old one. The caller attaches the handler to each image and renders `menu`
 * once. Setting the state to null closes it.
 */
import { Copy, Download, ExternalLink } from 'lucide-react';
import { type MouseEvent, type ReactNode, useEffect, useRef, useState } from 'react';
import { ContextMenu, MenuItem } from '@/core/ui/ContextMenu';
import { openExternal } from '@/core/ui/openExternal';
import { copyImageToClipboard } from './copyImageToClipboard';
import { downloadImage } from './downloadImage';

/**
 * Space kept for the menu to the right of and below its corner. In a window 1000 pixels wide, a
 * click at 950 opens it at 800.
 */
const ROOM_PX = { width: 200, height: 140 };

interface OpenMenu {
  x: number;
  y: number;
  url: string;
  fileName?: string;
}

interface ImageContextMenu {
  /** Makes the context-menu handler of one image. */
  onContextMenu: (url: string, fileName?: string) => (event: MouseEvent) => void;
  /** To be rendered anywhere; nothing while the menu is closed. */
  menu: ReactNode;
}

/** The right-click menu of images. One instance serves any number of them. */
export function useImageContextMenu(): ImageContextMenu {
  const [open, setOpen] = useState<OpenMenu | null>(null);
  return {
    onContextMenu: (url, fileName) => (event) => {
      event.preventDefault();
      // Keeps the handlers of elements around the image from opening a menu of their own.
      event.stopPropagation();
      setOpen({
        x: Math.min(event.clientX, window.innerWidth - ROOM_PX.width),
        y: Math.min(event.clientY, window.innerHeight - ROOM_PX.height),
        url,
        fileName,
      });
    },
    menu: open && <ImageMenu {...open} onClose={() => setOpen(null)} />,
  };
}

function ImageMenu({ x, y, url, fileName, onClose }: OpenMenu & { onClose: () => void }) {
  const [copying, setCopying] = useState(false);
  /** Choosing an item closes a menu, but copying shows its progress here first. */
  const staysOpen = useRef(false);
  // The hook passes a new function on each render. The listeners below are added once and reach
  // the latest one through this ref.
  const close = useRef(onClose);
  close.current = onClose;

  useEffect(() => {
    const closeNow = () => close.current();
    // Scroll events of inner elements do not bubble, so only the capture phase brings them to the
    // window.
    window.addEventListener('scroll', closeNow, true);
    window.addEventListener('resize', closeNow);
    return () => {
      window.removeEventListener('scroll', closeNow, true);
      window.removeEventListener('resize', closeNow);
    };
  }, []);

  const copy = async () => {
    // Must be set before the menu reacts to the choice by asking to close.
    staysOpen.current = true;
    setCopying(true);
    // Gives false instead of rejecting, so the menu closes after a failure too, and the image
    // opens in a tab instead.
    const copied = await copyImageToClipboard(url);
    onClose();
    if (!copied) openExternal(url);
  };

  return (
    <ContextMenu
      x={x}
      y={y}
      mark="img-ctx"
      label="Image"
      onClose={() => {
        // Ignores one request only. A second one while copying, such as by Escape, closes the
        // menu.
        if (staysOpen.current) staysOpen.current = false;
        else onClose();
      }}
    >
      <MenuItem icon={<Copy />} disabled={copying} onSelect={copy}>
        {copying ? 'Copying…' : 'Copy image'}
      </MenuItem>
      <MenuItem icon={<Download />} onSelect={() => downloadImage(url, fileName)}>
        Download image
      </MenuItem>
      <MenuItem icon={<ExternalLink />} onSelect={() => openExternal(url)}>
        Open in new tab
      </MenuItem>
    </ContextMenu>
  );
}
