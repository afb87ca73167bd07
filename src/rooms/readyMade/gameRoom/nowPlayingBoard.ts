import type { GameArt } from '@/core/activity/gameArt';
import { block, disc, fitText, linearFade } from '@/core/three/paint';
import type { GameActivityGroup } from '@/rooms/scene/visitScene';
import { boardFont, type Cell, cardGridLayout, gameGenre, gameInitials, nameHue } from './boardTools';

export const NOW_PLAYING_BOARD_SIZE = { width: 1024, height: 598 };
const CAPTION_PIXELS = 100;

/** Draws who plays what. `pictureOf` gives a game's artwork once it has loaded. */
export function paintNowPlayingBoard(
  c: CanvasRenderingContext2D,
  groups: GameActivityGroup[],
  pictureOf: (game: string) => { art: GameArt; picture: HTMLImageElement } | undefined,
): void {
  const { width, height } = NOW_PLAYING_BOARD_SIZE;
  const write = (
    text: string,
    x: number,
    y: number,
    font: string,
    colour: string,
    align: CanvasTextAlign = 'left',
  ) => {
    c.font = font;
    c.fillStyle = colour;
    c.textAlign = align;
    c.fillText(text, x, y);
  };
  c.fillStyle = linearFade(
    c,
    [0, 0, width, height],
    [
      [0, '#1d1530'],
      [1, '#2b1a2a'],
    ],
  );
  c.fillRect(0, 0, width, height);
  c.textBaseline = 'middle';
  write('NOW PLAYING', 78, 52, boardFont(46, 900), '#ffe6f7');
  const total = groups.reduce((sum, group) => sum + group.players.length, 0);
  write(
    total ? `${total} in this room gaming` : 'in this room',
    990,
    54,
    boardFont(26, 700),
    '#ffcf9a',
    'right',
  );
  c.fillStyle = '#ff4fa8';
  c.fillRect(34, 92, 956, 3);
  if (!groups.length) {
    write('Nobody is gaming right now', 512, 300, boardFont(44, 900), '#ffffff', 'center');
    write('Launch a game and it shows up here', 512, 360, boardFont(28, 600), '#ffcf9a', 'center');
    return;
  }
  for (const [i, cell] of cardGridLayout(groups.length, 956, 468, 18).entries())
    tile(groups[i] as GameActivityGroup, { ...cell, x: cell.x + 34, y: cell.y + 112 });

  function tile({ game, players }: GameActivityGroup, { x, y, w, h }: Cell) {
    const strip = h - CAPTION_PIXELS;
    c.save();
    c.beginPath();
    c.roundRect(x, y, w, h, 18);
    c.clip();
    c.fillStyle = '#120d1d';
    c.fillRect(x, y, w, h);
    const found = pictureOf(game);
    if (found) {
      const { art, picture } = found;
      c.fillStyle = `color-mix(in srgb, ${art.color} 40%, black)`;
      c.fillRect(x, y, w, strip);
      const scale =
        art.fit === 'cover'
          ? Math.max(w / picture.width, strip / picture.height)
          : Math.min((0.7 * w) / picture.width, (0.7 * strip) / picture.height);
      const [pw, ph] = [picture.width * scale, picture.height * scale];
      c.drawImage(picture, x + (w - pw) / 2, y + (strip - ph) / 2, pw, ph);
    } else {
      const hue = nameHue(game);
      c.fillStyle = linearFade(
        c,
        [x, y, x + w, y + strip],
        [
          [0, `hsl(${hue} 70% 55%)`],
          [1, `hsl(${(hue + 60) % 360} 65% 32%)`],
        ],
      );
      c.fillRect(x, y, w, strip);
      write(
        gameInitials(game),
        x + w / 2,
        y + 0.46 * strip,
        boardFont(Math.min(0.55 * strip, 110), 900),
        'rgba(255,255,255,.92)',
        'center',
      );
      write(gameGenre(game), x + w / 2, y + strip - 20, boardFont(18), 'rgba(255,255,255,.75)', 'center');
    }
    c.restore();
    c.strokeStyle = 'rgba(255,207,154,.5)';
    c.lineWidth = 3;
    c.beginPath();
    c.roundRect(x, y, w, h, 18);
    c.stroke();
    c.font = boardFont(30);
    write(fitText(c, game, w - 28), x + 14, y + strip + 30, boardFont(30), '#ffffff');

    const wide = w > 400;
    let at = x + 14;
    let shown = 0;
    for (const { name, color } of players.slice(0, wide ? 3 : 2)) {
      c.font = boardFont(22, 700);
      const label = fitText(c, name, wide ? 110 : 80);
      const chip = 40 + c.measureText(label).width;
      if (at + chip > x + w - 50) break;
      block(c, 'rgba(255,255,255,.12)', at, y + strip + 52, chip, 36, 18);
      disc(c, color ?? `hsl(${nameHue(name)} 65% 55%)`, at + 18, y + strip + 70, 13);
      write(
        ([...name][0] ?? '?').toUpperCase(),
        at + 18,
        y + strip + 71,
        boardFont(15, 900),
        '#ffffff',
        'center',
      );
      write(label, at + 36, y + strip + 71, boardFont(22, 700), '#ffe6f7');
      at += chip + 8;
      shown++;
    }
    if (players.length > shown)
      write(`+${players.length - shown}`, at + 2, y + strip + 71, boardFont(22), '#ffcf9a');
  }
}
