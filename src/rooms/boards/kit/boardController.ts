import { Group, type Raycaster } from 'three';
import { isReducedMotion } from '@/core/presence/quietMotion';
import type { TableMoveRecord } from '@/core/wire/lounge';
import { type PickTag, pickTagUnder } from '@/rooms/three/pick';
import { type BoardKit, type BoardLook, createBoardKit } from './boardKit';
import { runFrames } from './motion';
import type { PieceSet } from './pieceSet';

/** The answer to a click: what is selected now, or the move that the player chose. */
export interface Click<Selection, Move> {
  sel?: Selection;
  move?: Move;
  /** Why the rules keep the player's piece where it is. */
  refusal?: string;
}

export interface BoardDefinition<View, Selection, Move> {
  /** Builds what never changes. */
  build: (kit: BoardKit, group: Group) => void;
  /** Prepares the pieces and marks of one board; the answer draws a position with them. */
  prepare: (
    kit: BoardKit,
    group: Group,
  ) => {
    pieces: PieceSet;
    draw: (view: View, player: number | null, sel: Selection | undefined, still: boolean) => void;
  };
  click: (
    view: View,
    player: number,
    sel: Selection | undefined,
    tag: PickTag,
  ) => Click<Selection, Move> | undefined;
}

/** A board of any game: views and moves are those of the game's rules. */
export interface BoardController {
  game: string;
  group: Group;
  /** Shows a position; the selection is dropped when it is another. */
  sync(view: unknown, player: number | null): void;
  /** Answers the move that the click completes, or why there can be none. */
  click(ray: Raycaster): Pick<Click<unknown, TableMoveRecord>, 'move' | 'refusal'>;
  /** Tells whether anything was selected. */
  clearSelection(): boolean;
  /** Whether a click there would select or move something. */
  hover(ray: Raycaster): boolean;
  dispose(): void;
}

/** One board on a table. It moves its own pieces: who uses it only hands over positions and clicks. */
export function createBoardController<View, Selection, Move extends TableMoveRecord>(
  game: string,
  definition: BoardDefinition<View, Selection, Move>,
  look?: BoardLook,
): BoardController {
  const kit = createBoardKit(look);
  const group = new Group();
  const [fixed, dynamic] = [new Group(), new Group()];
  group.add(fixed, dynamic);
  definition.build(kit, fixed);
  const { pieces, draw } = definition.prepare(kit, dynamic);
  let view: View | null = null;
  let player: number | null = null;
  let sel: Selection | undefined;
  let stop = () => {};

  const redraw = () => {
    stop();
    dynamic.visible = view !== null;
    if (view === null) return;
    // Then pieces stand at their new places at once, and the marks tell what happened.
    const still = isReducedMotion();
    draw(view, player, sel, still);
    if (!still) stop = runFrames(pieces.step);
  };
  const answer = (ray: Raycaster) => {
    if (view === null || player === null) return undefined;
    const tag = pickTagUnder(ray, group);
    return tag === undefined ? undefined : definition.click(view, player, sel, tag);
  };

  return {
    game,
    group,
    sync(nextView, nextPlayer) {
      if (nextView === view && nextPlayer === player) return;
      sel = undefined;
      view = nextView as View | null;
      player = nextPlayer;
      redraw();
    },
    click(ray) {
      if (view === null || player === null) return {};
      const { sel: next, move, refusal } = answer(ray) ?? {};
      sel = move === undefined ? next : undefined;
      redraw();
      return { move, refusal };
    },
    clearSelection() {
      if (sel === undefined) return false;
      sel = undefined;
      redraw();
      return true;
    },
    hover(ray) {
      const { sel: next, move } = answer(ray) ?? {};
      return next !== undefined || move !== undefined;
    },
    dispose() {
      stop();
      fixed.clear();
      dynamic.clear();
      kit.dispose();
    },
  };
}
