import { createStore } from 'zustand/vanilla';
import { denHalfSize } from '@/core/den/denParts';
import type { DenItemType } from '@/core/den/itemCatalog';
import type { FloorPoint } from '@/core/rooms/seatLayout';
import { deviceValues } from '@/core/state/storedValues';
import type { DenItem, DenLayout, DenWall, WallSide } from '@/core/wire/den';
import type { Leave } from '../leaveRequest';
import { type DenHistory, EMPTY_HISTORY, keepStepOpen, recordEdit, redo, undo } from './denHistory';
import { moveLamp, moveTv } from './edits/fixtures';
import { addWall, gridPoint, replaceInnerWalls, type WallTool, wallEnd } from './edits/innerWalls';
import {
  changeItem,
  deleteItem,
  duplicateItem,
  moveItem,
  type NudgeAxis,
  nudgeItem,
  placeItem,
  rotateItem,
} from './edits/items';
import { type Edited, Refusal } from './edits/refusal';
import {
  addWindow,
  changeWindow,
  deleteWindow,
  type EditedWindows,
  type WindowChange,
} from './edits/windows';

export type CatalogueTab = 'furniture' | 'kitchen' | 'plants' | 'lighting' | 'decor' | 'walls' | 'style';

/** `index` counts in the Den's `items` or `walls`. */
export type Selection = { kind: 'item' | 'wall'; index: number } | { kind: 'tv' | 'lamp' };
/** What can be dragged. */
export type DragTarget = Exclude<Selection, { kind: 'wall' }> | { kind: 'item'; index: number };

/** A piece on the move, until it has settled where it was dropped. */
export interface Drag {
  target: DragTarget;
  /** The Den without the move. */
  before: DenLayout;
  motion: 'held' | 'dropped';
}

/** What the editor shows besides the Den itself. */
interface EditorView {
  /** False once the editor is gone, while uploads may still be on their way. */
  isOpen: boolean;
  tab: CatalogueTab;
  search: string;
  /** As the catalogue was last taken away, somebody was writing in its search field. */
  searchHadFocus: boolean;
  placing: DenItemType | null;
  selection: Selection | null;
  wallTool: WallTool | null;
  /** Where the next wall begins. */
  wallStart: FloorPoint | null;
  /** Index in `denWindows`. */
  selectedWindow: number | null;
  newWindowWall: WallSide;
  /** Where a mouse points while something is placed or drawn. */
  hover: FloorPoint | null;
  drag: Drag | null;
  uploading: boolean;
  /** Why a piece, a wall or a window could not go there. */
  status: string;
  uploadError: string;
  isHelpShown: boolean;
  /** The question before all pieces are deleted. */
  asksDeleteAll: boolean;
  /** The question before changes are lost. */
  leaving: Leave | null;
}

export interface DenEditorState extends EditorView {
  /** The working copy. Never changed in place: every edit makes a new document. */
  den: DenLayout;
  history: DenHistory;
  /** The room's side when the editor opened. */
  openingSize: number;

  /** Hands over a new document, as a step that can be undone. */
  edit(den: DenLayout): void;
  /** Takes over a document that came from outside. */
  receive(den: DenLayout): void;
  /** Whether anything differs from what the editor opened with, or is about to. */
  isDirty(): boolean;
  undo(): void;
  redo(): void;

  /** The same kind again ends placing. */
  togglePlacing(type: DenItemType): void;
  stopPlacing(): void;
  toggleWallTool(tool: WallTool): void;
  stopWallTool(): void;
  openTab(tab: CatalogueTab): void;
  select(selection: Selection | null): void;
  /** Drops whatever is selected or being placed; tells whether anything was. */
  deselect(): boolean;

  /** A press on the floor: places, draws or deselects. */
  pressFloor(point: FloorPoint): void;
  dragTo(target: DragTarget, point: FloorPoint): void;
  drop(): void;

  /** Changes fields of the selected item. */
  changeSelected(change: Partial<DenItem>): void;
  /**
   * For what arrives later, such as an upload: changes the item as it is by then. False when it or the editor is gone,
   * or `change` declines.
   */
  changeLatest(index: number, change: (item: DenItem) => DenItem | null): boolean;
  nudge(axis: NudgeAxis, direction: -1 | 1): void;
  rotate(): void;
  duplicate(): void;
  /** The selected wall or item. */
  deleteSelected(): void;
  deleteAll(): void;
  /** Also drops what hung on walls that are gone. */
  setWalls(walls: DenWall[]): void;

  /** On `newWindowWall`. */
  addWindow(width: number): void;
  changeWindow(index: number, change: WindowChange): void;
  deleteWindow(index: number): void;
  showHelp(isShown: boolean): void;
}

/**
 * The Den without the move that a drag is just making. What need not follow each step of a drag reads this: in a full
 * room, drawing it anew takes longer than a frame.
 */
export const denAtRest = ({ den, drag }: Pick<DenEditorState, 'den' | 'drag'>): DenLayout =>
  drag?.before ?? den;

export type DenEditorStore = ReturnType<typeof createDenEditorStore>;

const HELP_KEY = 'velmora.den.help';
const SETTLE_MS = 180;
const NOTHING_CHOSEN = { placing: null, selection: null, hover: null, drag: null } as const;
const NO_WALL_TOOL = { wallTool: null, wallStart: null } as const;

const openingView = (): EditorView => ({
  ...NOTHING_CHOSEN,
  ...NO_WALL_TOOL,
  isOpen: true,
  tab: 'furniture',
  search: '',
  searchHadFocus: false,
  selectedWindow: null,
  newWindowWall: 'S',
  uploading: false,
  status: '',
  uploadError: '',
  isHelpShown: deviceValues.read(HELP_KEY) !== 'hidden',
  asksDeleteAll: false,
  leaving: null,
});

/** The state of one open editor. `onChange` gets each new document. */
export function createDenEditorStore(opening: DenLayout, onChange: (den: DenLayout) => void) {
  const openingText = JSON.stringify(opening);

  return createStore<DenEditorState>()((set, get) => {
    const selectedItem = () => {
      const { selection } = get();
      return selection?.kind === 'item' ? selection.index : -1;
    };

    /** Tells whether the edit was possible. */
    function apply(edited: Edited): boolean {
      if (edited instanceof Refusal) {
        set({ status: edited.reason });
        return false;
      }
      if (get().status) set({ status: '' });
      get().edit(edited);
      return true;
    }

    const applyToSelected = (edit: (den: DenLayout, index: number) => Edited) =>
      selectedItem() >= 0 && apply(edit(get().den, selectedItem()));

    const selectNewest = () =>
      set(({ den }) => ({ selection: { kind: 'item', index: den.items.length - 1 }, drag: null }));

    function applyWindows(edited: EditedWindows | Refusal) {
      if (edited instanceof Refusal) apply(edited);
      else if (apply(edited.den)) set({ selectedWindow: edited.index });
    }

    function travel(step: ReturnType<typeof undo>) {
      if (!step) return;
      const [den, history] = step;
      set({ ...NOTHING_CHOSEN, den, history, status: '' });
      onChange(den);
    }

    function drawWall(tool: WallTool, point: FloorPoint) {
      const { den, wallStart } = get();
      const corner = gridPoint(den, point);
      if (!wallStart) return set({ wallStart: corner });
      const end = wallEnd(den, tool, wallStart, corner);
      const edited = addWall(den, tool, wallStart, end);
      if (edited !== den && apply(edited)) set({ wallStart: tool === 'wall' ? end : null });
    }

    return {
      ...openingView(),
      den: opening,
      history: EMPTY_HISTORY,
      openingSize: 2 * denHalfSize(opening),

      edit(den) {
        if (den === get().den) return;
        get().receive(den);
        onChange(den);
      },

      receive(den) {
        set((state) =>
          state.den === den ? state : { den, history: recordEdit(state.history, state.den, Date.now()) },
        );
      },

      isDirty: () => get().uploading || (get().den !== opening && JSON.stringify(get().den) !== openingText),
      undo: () => travel(undo(get().history, get().den)),
      redo: () => travel(redo(get().history, get().den)),

      togglePlacing: (type) =>
        set(({ placing }) => ({
          ...NOTHING_CHOSEN,
          ...NO_WALL_TOOL,
          placing: placing === type ? null : type,
        })),
      stopPlacing: () => set({ placing: null, hover: null }),
      toggleWallTool: (tool) =>
        set(({ wallTool }) => ({
          ...NOTHING_CHOSEN,
          wallTool: wallTool === tool ? null : tool,
          wallStart: null,
          status: '',
        })),
      stopWallTool: () => set({ ...NO_WALL_TOOL, hover: null }),
      openTab: (tab) =>
        set({ tab, search: '', ...(tab === 'walls' ? {} : { ...NO_WALL_TOOL, hover: null }) }),
      select: (selection) => set({ ...NOTHING_CHOSEN, ...NO_WALL_TOOL, selection }),

      deselect() {
        const { placing, selection, wallTool } = get();
        set({ ...NOTHING_CHOSEN, ...NO_WALL_TOOL });
        return !!(placing || selection || wallTool);
      },

      pressFloor(point) {
        const { den, placing, wallTool } = get();
        if (wallTool) drawWall(wallTool, point);
        else if (!placing) set(NOTHING_CHOSEN);
        else if (apply(placeItem(den, placing, point))) selectNewest();
      },

      dragTo(target, point) {
        const { den } = get();
        set(({ history, drag }) => ({
          history: keepStepOpen(history, Date.now()),
          drag: drag?.motion === 'held' ? drag : { target, before: den, motion: 'held' },
        }));
        if (target.kind === 'item') apply(moveItem(den, target.index, point));
        else apply(target.kind === 'tv' ? moveTv(den, point) : moveLamp(den, point));
      },

      drop() {
        const { drag } = get();
        if (!drag) return;
        const dropped: Drag = { ...drag, motion: 'dropped' };
        set({ drag: dropped });
        setTimeout(() => get().drag === dropped && set({ drag: null }), SETTLE_MS);
      },

      changeSelected: (change) => void applyToSelected((den, index) => changeItem(den, index, change)),

      changeLatest(index, change) {
        const { isOpen, den, edit } = get();
        const item = den.items[index];
        const changed = isOpen && item && change(item);
        if (!changed) return false;
        edit({ ...den, items: den.items.with(index, changed) });
        return true;
      },

      nudge: (axis, direction) =>
        void applyToSelected((den, index) => nudgeItem(den, index, axis, direction)),
      rotate: () => void applyToSelected(rotateItem),

      duplicate() {
        if (applyToSelected(duplicateItem)) selectNewest();
      },

      deleteSelected() {
        const { den, selection, edit, setWalls } = get();
        if (selection?.kind === 'wall') setWalls((den.walls ?? []).toSpliced(selection.index, 1));
        else if (selection?.kind === 'item') edit(deleteItem(den, selection.index));
        else return;
        set({ selection: null, drag: null });
      },

      deleteAll() {
        set({ ...NOTHING_CHOSEN, asksDeleteAll: false });
        get().edit({ ...get().den, items: [] });
      },

      setWalls(walls) {
        const { den, selection, edit } = get();
        const edited = replaceInnerWalls(den, walls);
        const selected = selection?.kind === 'item' && den.items[selection.index];
        if (selected && edited.items !== den.items) {
          const index = edited.items.indexOf(selected);
          set({ selection: index < 0 ? null : { kind: 'item', index } });
        }
        edit(edited);
      },

      addWindow: (width) => applyWindows(addWindow(get().den, get().newWindowWall, width)),
      changeWindow: (index, change) => applyWindows(changeWindow(get().den, index, change)),

      deleteWindow(index) {
        set({ selectedWindow: null });
        get().edit(deleteWindow(get().den, index));
      },

      showHelp(isHelpShown) {
        set({ isHelpShown });
        deviceValues.write(HELP_KEY, isHelpShown ? 'shown' : 'hidden');
      },
    };
  });
}
