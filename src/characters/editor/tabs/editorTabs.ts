/*
 * Lists the tabs of the editor for a figure family, each with the component that fills it. The
 * family decides two things: what the look tab is called, and whether there is a tab for the body
 * shape. Panels take no props, so they fetch the look and the editor's state themselves.
 */
import {
  Archive,
  Crown,
  Footprints,
  Hand,
  type LucideIcon,
  Palette,
  PawPrint,
  Ruler,
  Shapes,
  Shirt,
  Sparkles,
  Tag,
} from 'lucide-react';
import type { ComponentType } from 'react';
import type { FigureFamily } from '@/core/wire/characters';
import { ColoursTab } from './ColoursTab';
import { EffectsTab } from './EffectsTab';
import { HoldTab } from './HoldTab';
import { LookTab } from './LookTab';
import { MotionTab } from './MotionTab';
import { NameTagTab } from './NameTagTab';
import { PetTab } from './PetTab';
import { ShapeTab } from './ShapeTab';
import { StyleTab } from './StyleTab';
import { WardrobeTab } from './WardrobeTab';
import { WearTab } from './WearTab';

/**
 * The tab state remembers one of these ids, so a new tab needs its id here as well as an entry in
 * the list.
 */
export type EditorTabId =
  | 'style'
  | 'look'
  | 'shape'
  | 'colours'
  | 'wear'
  | 'hold'
  | 'motion'
  | 'effects'
  | 'tag'
  | 'pet'
  | 'wardrobe';

export interface EditorTab {
  id: EditorTabId;
  label: string;
  Icon: LucideIcon;
  /**
   * Kept as a component, not as an element, so listing the tabs renders none of them.
   */
  Panel: ComponentType;
}

/** In the order of the rail. */
export function editorTabs(family: FigureFamily): EditorTab[] {
  // These families come as finished looks, so there is no body or outfit to put together.
  const isReadyMade = family === 'cute' || family === 'anime';
  // Only studio figures get this tab. Somebody looking up a remembered id must therefore expect
  // `shape` to be absent after a change of family.
  const shape: EditorTab = { id: 'shape', label: 'Body shape', Icon: Ruler, Panel: ShapeTab };
  return [
    { id: 'style', label: 'Style', Icon: Shapes, Panel: StyleTab },
    { id: 'look', label: isReadyMade ? 'Look' : 'Body & outfit', Icon: Shirt, Panel: LookTab },
    ...(family === 'studio' ? [shape] : []),
    { id: 'colours', label: 'Colours', Icon: Palette, Panel: ColoursTab },
    { id: 'wear', label: 'Wear', Icon: Crown, Panel: WearTab },
    { id: 'hold', label: 'Hold', Icon: Hand, Panel: HoldTab },
    { id: 'motion', label: 'Motion', Icon: Footprints, Panel: MotionTab },
    { id: 'effects', label: 'Effects', Icon: Sparkles, Panel: EffectsTab },
    { id: 'tag', label: 'Name tag', Icon: Tag, Panel: NameTagTab },
    { id: 'pet', label: 'Pet', Icon: PawPrint, Panel: PetTab },
    { id: 'wardrobe', label: 'Wardrobe', Icon: Archive, Panel: WardrobeTab },
  ];
}
