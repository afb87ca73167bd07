/*
 * Plays chess between two browser pages and a tile game on a page that holds the table alone. The
 * chess board is drawn in a canvas and has no elements to click, so the helpers here seat people
 * at the table and work out where on the screen a square lies. For that they use the same layout
 * and window size as the pages.
 */
import type { Page } from '@playwright/test';
import { PerspectiveCamera, Vector3 } from 'three';
import { ROOM_LAYOUTS } from '@/core/rooms/roomLayouts';
import type { RoomTableLayout } from '@/core/rooms/seatLayout';
import { tableLayoutsForTheme } from '@/core/rooms/tableLayouts';
import { tableFocus } from '@/visit/tableGames/tableFocus';
import { pressChannel } from './support/channels';
import { watchHubLine } from './support/hubLine';
import { openLab } from './support/openLab';
import { openRoomPage } from './support/openRoomPage';
import { expect, test } from './support/test';

/**
 * Serves both as the viewport of the chess pages and for the projection in `clickSquares`. The two
 * must agree, or clicks land beside their squares.
 */
const WINDOW = { width: 900, height: 560 };
const TABLE = tableLayoutsForTheme('GameRoom')[0] as RoomTableLayout;
const [FIRST_CHAIR, OPPOSITE] = TABLE.armchairs as [number, number];

/** Arrives beside a chair, and sits down on it. */
async function sitDown(page: Page, chair: number): Promise<void> {
  const [x, z] = TABLE.roomSeats[chair] as readonly [number, number];
  const { centre } = TABLE;
  const away = 0.7;
  // Changes the layout in the test's own process, where the server runs too, so it has to happen
  // before the page enters the room. Rounding drops an offset below half a unit: a chair at 0.1
  // and -1.2 from the centre gives a start 0.7 further out along z and none along x.
  Object.assign(ROOM_LAYOUTS.GameRoom.start, {
    x: x + away * Math.sign(Math.round(x - centre.x)),
    z: z + away * Math.sign(Math.round(z - centre.z)),
  });
  await pressChannel(page, 'Table one');
  await page.getByRole('button', { name: 'Enter GameRoom room' }).first().click();
  await page.locator('canvas[data-environment="ready"]').waitFor({ timeout: 60_000 });
  // Keys go to what has the focus, and the canvas has to have it for this one.
  await page.locator('canvas[data-environment]').focus();
  await page.keyboard.press('e');
  await expect(page.getByTestId('table-panel')).toBeVisible();
  await isAtBoard(page);
}

/** The picture follows a moment after the panels. */
const isAtBoard = (page: Page) => expect(page.locator('canvas[data-seated="true"]')).toBeVisible();

/** Clicks squares of the board, as white or black sees them. */
async function clickSquares(page: Page, side: 'white' | 'black', ...squares: string[]): Promise<void> {
  const { centre, feltY, roomSeats } = TABLE;
  // Both look alike at the board, each from their own side.
  const seat = FIRST_CHAIR;
  // Rebuilds the view of a seated player, with 320 pixels of the window covered.
  const { target, position } = tableFocus(TABLE, seat, { ...WINDOW, covered: 320 });
  const camera = new PerspectiveCamera(43, WINDOW.width / WINDOW.height);
  camera.position.set(...position);
  camera.lookAt(...target);
  // `lookAt` only turns the camera; `project` below needs the matrices that this brings up to
  // date.
  camera.updateMatrixWorld();
  const [sx, sz] = roomSeats[seat] as readonly [number, number];
  // The angle that turns the board's own z axis towards the chair.
  const turn = Math.atan2(sx - centre.x, sz - centre.z);
  for (const square of squares) {
    const own = side === 'white' ? 1 : -1;
    // Distances from the middle of the board, in squares of 0.17. For white, e2 lies 0.085 to the
    // right and 0.425 towards the player; for black both signs flip, so e7 lands 0.425 towards the
    // player as well.
    const across = own * ('abcdefgh'.indexOf(square.charAt(0)) - 3.5) * 0.17;
    const towards = own * (4.5 - Number(square.charAt(1))) * 0.17;
    const at = new Vector3(across, feltY + 0.045, towards).applyAxisAngle(new Vector3(0, 1, 0), turn);
    at.x += centre.x;
    at.z += centre.z;
    at.project(camera);
    // Projected coordinates run from -1 to 1 with y upwards, while the page counts y downwards: 0,
    // 0 becomes the point 450, 280.
    await page.mouse.click(((at.x + 1) / 2) * WINDOW.width, ((1 - at.y) / 2) * WINDOW.height);
  }
}

test('two people play chess to mate, again with the sides changed, and through a lost connection', async ({
  browser,
  signIn,
}) => {
  test.setTimeout(180_000);
  const [ada, ben] = [await openRoomPage(browser, WINDOW), await openRoomPage(browser, WINDOW)];
  const line = await watchHubLine(ben, 'lounge');
  await signIn(ada, 'ada', { roomQuality: 'low' });
  await signIn(ben, 'ben', { roomQuality: 'low' });
  await sitDown(ada, FIRST_CHAIR);
  await ada.getByRole('radio', { name: 'Slow' }).click();
  await ada.getByTestId('setup-table').click();
  await expect(ada.getByText('Open seat')).toBeVisible();
  await sitDown(ben, OPPOSITE);
  // His queen stands where the buttons of her screen would be.
  await ada.getByRole('button', { name: 'Share your screen' }).click();
  await ben.getByRole('region', { name: 'Room screen controls' }).waitFor();

  const moves = (page: Page) => page.getByRole('list', { name: 'Moves' });
  // Waits for the clock in the player's own row and for the picture at the board, since a click
  // before that would miss. The move must then be the last one written on each page in `seenBy`,
  // so a page that is cut off has to be left out.
  async function play(
    page: Page,
    side: 'white' | 'black',
    from: string,
    to: string,
    written: string,
    seenBy = [ada, ben],
  ) {
    await expect(page.getByRole('listitem').filter({ hasText: '(you)' }).getByRole('timer')).toBeVisible();
    await isAtBoard(page);
    await clickSquares(page, side, from, to);
    for (const one of seenBy) await expect(moves(one).locator('b').last()).toHaveText(written);
  }
  // The quickest mate there is: after f3, e5 and g4 the black queen goes from d8 to h4.
  await play(ada, 'white', 'f2', 'f3', 'f3');
  await play(ben, 'black', 'e7', 'e5', 'e5');
  await play(ada, 'white', 'g2', 'g4', 'g4');
  const goesOn = ben.getByText('Your game goes on.');
  await clickSquares(ben, 'black', 'd8');
  await ben.keyboard.press('Escape');
  // The queen is let go of: the next square alone is no move, and the next Escape is for the room.
  await clickSquares(ben, 'black', 'h4');
  await expect(goesOn).toBeHidden();
  await ben.keyboard.press('Escape');
  await expect(goesOn).toBeVisible();
  // The notice does not keep him from playing: these two clicks end the game.
  await clickSquares(ben, 'black', 'd8', 'h4');
  for (const page of [ada, ben]) {
    await expect(page.getByTestId('table-status')).toContainText('Ben won by checkmate');
  }

  // The chairs stay as they are, but now Ben has white, so his squares are counted from the other
  // side.
  await ben.getByTestId('setup-table').click();
  await play(ben, 'white', 'e2', 'e4', 'e4');
  // Ben is offline while Ada answers, so only her list is checked. After `mend` his own list has
  // to catch up before he moves on.
  line.cut();
  await play(ada, 'black', 'e7', 'e5', 'e5', [ada]);
  await line.mend();
  await expect(moves(ben).locator('b').last()).toHaveText('e5');
  await play(ben, 'white', 'd2', 'd4', 'd4');

  const turn = ada.getByRole('region', { name: 'Your game' });
  await expect(turn).toBeHidden();
  // The region stays hidden while the panel is open. With the panel put away it has to say whose
  // turn it is, and after d4 that is Ada's.
  await ada.getByTestId('table-panel-toggle').click();
  await expect(turn).toContainText('Your turn');
  // The toggle took the focus with the click, so the canvas needs it back before the key.
  await ada.locator('canvas[data-environment]').focus();
  await ada.keyboard.press('e');
  await expect(ada.getByText('Your game goes on.')).toBeVisible();
  // Who walks about has the mouse for looking round.
  await ada.keyboard.press('Escape');
  await turn.getByRole('button', { name: 'Back to table' }).click();
  await expect(turn).toBeHidden();

  await ada.getByTestId('resign').click();
  await ada.getByRole('button', { name: 'Confirm resign' }).click();
  // Checked on Ben's page, which shows that the resignation has travelled through the server.
  await expect(ben.getByTestId('table-status')).toContainText('Ada left the game');
});

test('a game waits for who reloads the page or loses the server, and shows the way back', async ({
  browser,
  server,
  signIn,
}) => {
  test.setTimeout(180_000);
  const [ada, ben] = [await openRoomPage(browser, WINDOW), await openRoomPage(browser, WINDOW)];
  await signIn(ada, 'ada', { roomQuality: 'low' });
  await signIn(ben, 'ben', { roomQuality: 'low' });
  await sitDown(ada, FIRST_CHAIR);
  await ada.getByRole('radio', { name: 'Slow' }).click();
  await ada.getByTestId('setup-table').click();
  await sitDown(ben, OPPOSITE);
  const ownClock = (page: Page) => page.getByRole('listitem').filter({ hasText: '(you)' }).getByRole('timer');
  await expect(ownClock(ada)).toBeVisible();

  // Loses everything the page held in memory. This time the way back is the banner, not the chair.
  await ada.reload();
  const banner = ada.getByRole('region', { name: 'Active game in Table one' });
  await expect(banner).toContainText('Game still going');
  await banner.getByRole('button', { name: 'Rejoin' }).click();
  await ada.locator('canvas[data-environment="ready"]').waitFor({ timeout: 60_000 });
  await expect(ownClock(ada)).toBeVisible();
  await expect(banner).toHaveCount(0);

  await server.restart();
  // The clock has to vanish first, or the next check could pass on what was still shown from
  // before the restart.
  await expect(ownClock(ada)).toBeHidden();
  // Both find themselves at the table again, without doing anything.
  await expect(ownClock(ada)).toBeVisible({ timeout: 60_000 });
  await isAtBoard(ada);
  await clickSquares(ada, 'white', 'e2', 'e4');
  // Ben's clock shows once it is his turn, so this proves that the move reached him through the
  // restarted server.
  await expect(ownClock(ben)).toBeVisible({ timeout: 60_000 });
});

// A Playwright click waits until its target is in view and not covered by something else, so each
// press here also tests the layout at that size.
test('101 Okey can be played on a phone, whichever way it is held, and in a low window', async ({ page }) => {
  await openLab(page, 'tileTableLab.tsx');
  // Without `exact` a name would also match as part of a longer one, as "Open" in any button that
  // contains the word.
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  // In the lower row, in a low window on a laptop, while somebody shares their screen.
  await page.setViewportSize({ width: 1024, height: 430 });
  // Pressed twice, to pick the tile and let go of it again: the last meld below needs it.
  await press('black 12');
  await press('black 12');
  await press('Hide table panel');
  // One meld is staged at each size, two of them on a phone held sideways. The joker stands as the
  // fourth tile of the blue run.
  for (const [width, height, ...meld] of [
    [375, 553, 'red 4', 'red 5', 'red 6'],
    [740, 360, 'blue 9', 'blue 10', 'blue 11', 'fake joker'],
    [844, 390, 'black 10', 'black 11', 'black 12', 'black 13'],
  ] as const) {
    await page.setViewportSize({ width, height });
    for (const tile of meld) await press(tile);
    await press('Stage selected');
    // The last on the rack.
    await press('yellow 9');
    await press('yellow 9');
  }
  await press('Open');
  // The 13 comes from the last meld staged, so that one is on the table too.
  await expect(page.getByRole('region', { name: 'table melds' })).toContainText('13');
  // What made way for the tiles is there again, during a film as well.
  await page.evaluate('watchFilm(true)');
  await press('Close lounge');
  await page.evaluate('watchFilm(false)');
  await press('Back to room');
  await press('Stop watching');
  await press('Keyboard guide');
});
