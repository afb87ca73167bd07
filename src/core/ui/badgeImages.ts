/**
 * Paints 32-pixel PNG images on a throwaway canvas and returns them as data URLs. Both exported
 * functions hand draw() a callback that paints, and return null where there is no 2D context. A
 * loaded logo is kept for later tray icons.
 */
const SIZE_PX = 32;
const BADGE_COLOR = '#ed4245';
const OUTLINE_COLOR = '#1a1b1e';

let logo: HTMLImageElement | undefined;

/** The taskbar badge with a count, as a data URL; nothing for no count. */
export function drawCountBadge(count: number): string | null {
  if (count <= 0) return null;
  return draw((context) => {
    fillCircle(context, 16, 16, 16);
    // Set after fillCircle(), which leaves the badge's own colour as the fill and would hide the
    // number.
    context.fillStyle = '#fff';
    context.font = 'bold 20px sans-serif';
    context.textAlign = 'center';
    context.textBaseline = 'middle';
    // 9 is still written out, 10 becomes "9+".
    context.fillText(count > 9 ? '9+' : String(count), 16, 17);
  });
}

/** The tray icon, with a dot while something is unread; nothing when the logo cannot be had. */
export async function drawTrayIcon(count: number): Promise<string | null> {
  try {
    // Assigned only after a successful load, so a failed one is tried again at the next call.
    logo ??= await loadLogo();
    const image = logo;
    return draw((context) => {
      context.drawImage(image, 0, 0, SIZE_PX, SIZE_PX);
      if (count <= 0) return;
      fillCircle(context, 25, 25, 7);
      context.lineWidth = 2;
      context.strokeStyle = OUTLINE_COLOR;
      // Strokes the circle that fillCircle() has left as the current path.
      context.stroke();
    });
  } catch {
    return null;
  }
}

function loadLogo(): Promise<HTMLImageElement> {
  return new Promise((resolve, reject) => {
    const image = new Image();
    image.onload = () => resolve(image);
    image.onerror = () => reject(new Error('The logo could not be loaded.'));
    image.src = './logo.png';
  });
}

function draw(paint: (context: CanvasRenderingContext2D) => void): string | null {
  const canvas = document.createElement('canvas');
  canvas.width = SIZE_PX;
  canvas.height = SIZE_PX;
  const context = canvas.getContext('2d');
  if (!context) return null;
  paint(context);
  return canvas.toDataURL('image/png');
}

function fillCircle(context: CanvasRenderingContext2D, x: number, y: number, radius: number) {
  context.beginPath();
  context.arc(x, y, radius, 0, Math.PI * 2);
  context.fillStyle = BADGE_COLOR;
  context.fill();
}
