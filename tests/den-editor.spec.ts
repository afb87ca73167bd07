/*
 * Furnishes a den through the page and then checks the outcome on the server or on screen. In the
 * first test an owner works on the floor plan with mouse and keyboard, saves, and the stored
 * layout is read back. In the second the guest has no page at all and acts through hub connections
 * while the owner decorates. The last one opens a lab page for the photo list, without signing in.
 * Steps within a test build on each other: a press added or moved changes what has the focus for
 * the next key.
 */
import type { Locator } from '@playwright/test';
import type { DenLayout } from '@/core/wire/den';
import { LOUNGE_HUB_PATH, type RoomAvatar } from '@/core/wire/lounge';
import { openLab } from './support/openLab';
import { openRoomPage } from './support/openRoomPage';
import { expect as expectSoon, test } from './support/test';

// A busy machine takes its time to draw a room without graphics hardware.
const expect = expectSoon.configure({ timeout: 60_000 });

test.use({ viewport: { width: 1100, height: 600 } });

/**
 * Falls back to an empty box when the element isn't rendered, so callers can calculate without
 * null checks. A drag from such a box starts near the page's corner and shows up as a failed
 * expectation later on.
 */
const boxOf = async (what: Locator) => (await what.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };

test('an owner moves a sofa, adds a plant, and finds both there after saving', async ({
  page,
  server,
  signIn,
}) => {
  // The limit for the whole test has to outlast several waits of up to 60 seconds each.
  test.setTimeout(180_000);
  await signIn(page, 'ada', { roomQuality: 'low' });
  await page.getByRole('button', { name: 'My Room' }).first().click();
  const room = page.getByRole('dialog', { name: '3D Lounge in My Room' });
  await room.getByRole('button', { name: 'Decorate' }).click({ timeout: 60_000 });

  const plan = page.getByRole('application', { name: 'Den floor plan' });
  await expect(plan).toBeVisible();
  const sofa = plan.locator('[data-piece="item"]', { has: page.locator('title', { hasText: /^Sofa$/ }) });
  const { x, y, width, height } = await boxOf(sofa.locator('> rect'));
  // The sofa is gripped a quarter of the way in, not at its centre.
  await page.mouse.move(x + width / 4, y + height / 2);
  await page.mouse.down();
  const side = (await plan.boundingBox())?.width ?? 0;
  // The pointer ends a quarter of the plan's width to the left of where the sofa's centre was.
  // With a sofa 80 wide and a plan 400 wide it goes from x + 20 to x - 60. The height stays the
  // same, so this drag changes only the sofa's x.
  await page.mouse.move(x + width / 2 - side / 4, y + height / 2, { steps: 5 });
  await page.mouse.up();

  await page.getByRole('tab', { name: 'Plants' }).click();
  await page.getByRole('button', { name: 'Tall plant' }).first().click();
  await plan.press('Enter');
  await plan.press('Escape');
  // With nothing left to let go of, it leads out of the room, unless it was pressed twice in one moment.
  const question = page.getByRole('alertdialog', { name: 'Unsaved changes' });
  // Keeps this Escape apart from the one before. Without the pause both could count as one double
  // press, and the question would not come up.
  await page.waitForTimeout(500);
  await plan.press('Escape');
  await question.getByRole('button', { name: 'Keep editing' }).click();

  const ada = [...server.world.users.values()].find(({ userName }) => userName === 'ada');
  const imageUrl = `/api/uploads/${'a'.repeat(32)}.jpg`;
  // The photo reaches the server behind the editor's back, while its changes are still unsaved.
  // The last expectation shows that saving the room doesn't wipe it out.
  await server.call('ada', 'POST', `/api/dens/${ada?.id}/photos`, { imageUrl, caption: 'Meanwhile' });

  // The call's toolbar, from which one leaves as well, doesn't take the press that is meant for an answer.
  await page.setViewportSize({ width: 900, height: 600 });
  await room.getByLabel('3D server lounge').hover();
  await room.getByRole('button', { name: 'Leave 3D room' }).click();
  // A trial click checks that the button could be pressed, without pressing it. It fails if the
  // toolbar lies on top.
  await question.getByRole('button', { name: 'Save room' }).click({ trial: true });
  await question.getByRole('button', { name: 'Keep editing' }).click();

  await room.getByRole('button', { name: 'Close lounge' }).click();
  await question.getByRole('button', { name: 'Save room' }).click();
  await expect(plan).toBeHidden();
  await expect(room).toBeVisible();

  const den = (await server.call('ada', 'GET', `/api/dens/${ada?.id}`)) as DenLayout;
  expect(den.items.find(({ type }) => type === 'sofa')).toMatchObject({ x: -3, z: 1 });
  // The new piece is last in the list, and it lies at 0, 0 because Enter was pressed without
  // moving it first.
  expect(den.items.at(-1)).toMatchObject({ type: 'tallPlant', x: 0, z: 0 });
  // Matching against an array also compares lengths, so the whole den must hold exactly this one
  // photo.
  expect(den.items.flatMap(({ pins }) => pins ?? [])).toMatchObject([{ imageUrl }]);
});

test('an owner who furnishes reads what a guest out of sight says', async ({ browser, server, signIn }) => {
  test.setTimeout(180_000);
  const page = await openRoomPage(browser, { width: 1100, height: 600 });
  await signIn(page, 'ada', { roomQuality: 'low' });
  await page.getByRole('button', { name: 'My Room' }).first().click();
  const room = page.getByRole('dialog', { name: '3D Lounge in My Room' });
  await room.getByRole('button', { name: 'Decorate' }).click({ timeout: 60_000 });

  const ada = [...server.world.users.values()].find(({ userName }) => userName === 'ada');
  const ben = await server.openHub('ben');
  // Ben uses two connections: this one to knock and to join the voice call, and a second on the
  // lounge's own path to walk and chat.
  await ben.invoke('RequestDenEntry', ada?.id);
  const knocks = page.getByRole('region', { name: 'Room entry requests' });
  await knocks.getByRole('button', { name: 'Approve visit' }).click();
  await expect(knocks).toBeHidden();
  await ben.invoke('JoinVoice', ada?.id);
  const guest = await server.openHub('ben', LOUNGE_HUB_PATH);
  // Joining returns the avatars in the den. Ada's place is taken from there, so that Ben can be
  // put on the very same spot.
  const people: RoomAvatar[] = await guest.invoke('JoinDen', ada?.id);
  const owner = people.find(({ userId }) => userId === ada?.id);
  // She doesn't see who stands where she does.
  await guest.invoke('MoveAt', owner?.x, owner?.z, 0, null, 1);
  // Each attempt says the line anew and gives it two seconds to appear, so one that goes unseen at
  // first doesn't decide the test.
  await expect(async () => {
    await guest.invoke('SendChat', 'A bit to the left!');
    await expect(room.getByText('A bit to the left!')).toBeVisible({ timeout: 2000 });
  }).toPass({ timeout: 30_000 });
  await Promise.all([guest.stop(), ben.stop()]);
});

test('the photos of a board change places by their pictures, and nothing else in a row is dragged', async ({
  page,
}) => {
  await openLab(page, 'photoPinsLab.tsx');
  const captions = page.getByRole('textbox');
  const caption = captions.first();
  const { x, y, width, height } = await boxOf(caption);
  // Dragging from near the right edge to the left one must select the caption's text, which typing
  // then replaces. If the row moved instead, the value would not be exactly "Sea".
  await page.mouse.move(x + width - 20, y + height / 2);
  await page.mouse.down();
  await page.mouse.move(x + 2, y + height / 2, { steps: 5 });
  await page.mouse.up();
  await page.keyboard.type('Sea');
  await expect(caption).toHaveValue('Sea');

  await page.getByRole('button', { name: 'Crop' }).first().click();
  const zoom = page.getByRole('slider', { name: 'Image zoom' });
  // The mouse works in window coordinates and doesn't scroll by itself, so the slider must be in
  // view before its box is measured.
  await zoom.scrollIntoViewIfNeeded();
  const track = await boxOf(zoom);
  await page.mouse.move(track.x + 8, track.y + track.height / 2);
  await page.mouse.down();
  await page.mouse.move(track.x + track.width - 2, track.y + track.height / 2, { steps: 8 });
  await page.mouse.up();
  await expect(zoom).toHaveValue('4');
  await page.getByRole('button', { name: 'Crop' }).first().click();

  await page.getByRole('img', { name: 'Forest' }).dragTo(page.getByRole('img', { name: 'Sea', exact: true }));
  await expect(captions.first()).toHaveValue('Forest');

  // The keyboard goes with the photo.
  await page.getByRole('button', { name: 'Move photo 1 later' }).press('Enter');
  await expect(captions.first()).toHaveValue('Sea');
  // Forest went from first place to second, so the focused button is now named after photo 2.
  await expect(page.getByRole('button', { name: 'Move photo 2 later' })).toBeFocused();
});
