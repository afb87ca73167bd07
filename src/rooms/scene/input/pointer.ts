import { type Intersection, type Mesh, type Object3D, Raycaster, Vector2 } from 'three';
import { isTextField, returnPaths } from '@/core/ui/keepFocus';
import type { Den } from '../den/den';
import { type SceneState, seatOf } from '../sceneState';
import type { SeatDots } from '../seats/seatDots';
import type { Seats } from '../seats/seats';
import type { TablePointer } from '../visitScene';
import { hasFinePointer, type MouseLook } from './mouseLook';

const DRAG_PIXELS = 5;

interface Targets {
  look: MouseLook;
  seats: Seats;
  dots: SeatDots;
  den: Den;
  television: Object3D;
  isTelevision(object: Object3D): boolean;
  watchTelevision(): void;
  /** People and what belongs to them; clicks go through. */
  isPerson(object: Object3D): boolean;
  wake(): void;
}

function isShown(object: Object3D): boolean {
  for (let at: Object3D | null = object; at; at = at.parent) if (!at.visible) return false;
  return true;
}

/** Clicks and hovering over the picture. */
export function listenToPointer(state: SceneState, targets: Targets) {
  const { look, seats, dots, den } = targets;
  const { canvas, container, scene, camera, options } = state;
  const listening = new AbortController();
  const { signal } = listening;
  const caster = new Raycaster();
  const point = new Vector2();
  const pressed = new Vector2();
  const tip = document.createElement('div');
  tip.className = 'den-hover-tip';
  tip.hidden = true;
  container.append(tip);
  let table: TablePointer | null = null;
  let hovering: PointerEvent | null = null;

  function aim(x: number, y: number) {
    const { clientWidth, clientHeight } = canvas;
    point.set((x / clientWidth) * 2 - 1, 1 - (y / clientHeight) * 2);
    caster.setFromCamera(point, camera);
    // What is nearer isn't drawn, such as the lamp in which the camera stands.
    caster.near = camera.near;
  }

  function pick(): Intersection | undefined {
    // A Den says what can be met; a ray through all of its furniture would take as long as drawing it.
    const things =
      state.theme === 'Den'
        ? [...den.targets, targets.television]
        : scene.children.filter((child) => child.visible && !targets.isPerson(child));
    return caster
      .intersectObjects(things, true)
      .find(({ object }) => ((object as Mesh).isMesh || den.targets.includes(object)) && isShown(object));
  }

  function clickSeat(seat: number) {
    const { self } = state;
    if (!self) return;
    if (seatOf(state, self) !== null) options.onHint?.('Press E to stand before choosing another seat.');
    else if (seats.nearest(seat) === null)
      options.onHint?.('Move closer to this seat, then click its dot or press E.');
    else seats.sitOrStand(seat);
  }

  function click(event: MouseEvent) {
    // While the canvas holds the mouse, browsers call it a click whichever button was pressed.
    if (event.button !== 0) return;
    // Many people click everything twice: the second click would take up the checker that the first has moved.
    if (event.detail === 2 && state.tableFocus) return;
    const dragged = Math.hypot(event.clientX - pressed.x, event.clientY - pressed.y) > DRAG_PIXELS;
    if (state.screenFocus || !state.inputEnabled || (dragged && !look.captured)) return;
    const [x, y] = look.captured
      ? [canvas.clientWidth / 2, canvas.clientHeight / 2]
      : [event.offsetX, event.offsetY];
    aim(x, y);
    const hit = pick();
    if (hit && den.click(hit.object)) return;
    if (table?.(caster, 'click')) return;
    const isTelevision = hit && targets.isTelevision(hit.object);
    if (isTelevision && state.seated) return targets.watchTelevision();
    const seat = dots.under(x, y, hit?.distance ?? Number.POSITIVE_INFINITY);
    if (seat !== null) return clickSeat(seat);
    if (isTelevision) return targets.watchTelevision();
    // Whoever furnishes needs the mouse for the plan.
    if (!den.isDraft && !event.altKey && !state.cursorFreed && hasFinePointer()) void look.capture();
  }

  function hide() {
    hovering = null;
    tip.hidden = true;
    canvas.style.cursor = '';
  }

  container.addEventListener(
    'pointerdown',
    ({ clientX, clientY }) => {
      targets.wake();
      pressed.set(clientX, clientY);
    },
    { signal, capture: true },
  );
  canvas.addEventListener(
    'pointerdown',
    (event) => {
      // The mouse turns the view already; dragging would turn it a second time.
      if (look.captured && event.button !== 1) return event.stopImmediatePropagation();
      if (event.button !== 1 || state.view !== 'follow' || state.screenFocus || state.seated) return;
      event.preventDefault();
      event.stopImmediatePropagation();
      look.toggle();
    },
    { signal, capture: true },
  );
  canvas.addEventListener(
    'mousedown',
    (event) => {
      const { activeElement } = document;
      // A menu closes with this press, and gives the keyboard back.
      const menu = activeElement?.closest('[data-layer]');
      const fields = [activeElement, menu && returnPaths.get(menu)?.[0]];
      const isWriting = fields.some((field) => isTextField(field) && (field as HTMLInputElement).value);
      // Whoever makes a move in mid-sentence writes on: in the room, the next letters would get them up from the game.
      if (state.tableFocus && isWriting) event.preventDefault();
    },
    { signal },
  );
  canvas.addEventListener('click', click, { signal });
  canvas.addEventListener(
    'pointermove',
    (event) => {
      hovering = event;
    },
    { signal },
  );
  canvas.addEventListener('pointerleave', hide, { signal });

  return {
    setTable(next: TablePointer | null) {
      table = next;
      if (!next) canvas.style.cursor = '';
    },

    /** Once for each drawn frame, however often the mouse moved: looking up what lies under it takes a while. */
    update() {
      if (!hovering) return;
      const { offsetX, offsetY, buttons } = hovering;
      if (buttons || state.screenFocus || look.captured) return hide();
      hovering = null;
      const hasThings = state.theme === 'Den';
      if (!table && !hasThings) return;
      aim(offsetX, offsetY);
      const hit = hasThings ? pick() : undefined;
      const text = hit ? den.tip(hit.object) : '';
      tip.hidden = !text;
      tip.textContent = text;
      // At the right and lower edge it stands before the pointer, or it would be cut off.
      const fitsRight = offsetX + 14 + tip.offsetWidth <= canvas.clientWidth;
      const fitsBelow = offsetY + 16 + tip.offsetHeight <= canvas.clientHeight;
      const x = fitsRight ? offsetX + 14 : Math.max(0, offsetX - 6 - tip.offsetWidth);
      const y = fitsBelow ? offsetY + 16 : offsetY - 6 - tip.offsetHeight;
      tip.style.transform = `translate(${x}px, ${y}px)`;
      canvas.style.cursor = text || table?.(caster, 'hover') ? 'pointer' : '';
    },

    dispose() {
      listening.abort();
      tip.remove();
    },
  };
}
