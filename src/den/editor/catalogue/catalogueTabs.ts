/*
 * Defines the tabs of the catalogue and finds the kinds of items that belong to a group or match a
 * search. Both lookups filter the same list, so their results keep the order of DEN_ITEM_CATALOG.
 */
import { BrickWall, CookingPot, Frame, Lamp, Leaf, type LucideIcon, Palette, Sofa } from 'lucide-react';
import { DEN_ITEM_CATALOG, type DenItemGroup, type DenItemType } from '@/core/den/itemCatalog';
import type { CatalogueTab } from '../denEditorStore';

interface Tab {
  id: CatalogueTab;
  icon: LucideIcon;
  label: string;
  /** For screen readers; the label when left out. */
  name?: string;
  /**
   * Left out for the tabs that show controls of their own instead of cards.
   */
  groups?: readonly DenItemGroup[];
}

export const CATALOGUE_TABS: readonly Tab[] = [
  { id: 'furniture', icon: Sofa, label: 'Furniture', groups: ['Seating', 'Tables', 'Shelves', 'Living'] },
  { id: 'kitchen', icon: CookingPot, label: 'Kitchen & bath', groups: ['Kitchen', 'Bathroom'] },
  { id: 'plants', icon: Leaf, label: 'Plants', groups: ['Plants'] },
  { id: 'lighting', icon: Lamp, label: 'Lighting', groups: ['Lighting'] },
  {
    id: 'decor',
    icon: Frame,
    label: 'Decor',
    name: 'Walls & decor',
    groups: ['Rugs', 'Wall', 'Collectables'],
  },
  { id: 'walls', icon: BrickWall, label: 'Rooms', name: 'Build rooms' },
  { id: 'style', icon: Palette, label: 'Style', name: 'Room style' },
];

/**
 * Object.keys returns plain strings, hence the cast.
 */
const KINDS = Object.keys(DEN_ITEM_CATALOG) as DenItemType[];

export const kindsIn = (group: DenItemGroup): DenItemType[] =>
  KINDS.filter((type) => DEN_ITEM_CATALOG[type].group === group);

/** By label, group or the name in documents. */
export function searchKinds(text: string): DenItemType[] {
  // Blank text becomes an empty query, which every kind matches, so Catalogue searches only when
  // there is more than blanks.
  const query = text.trim().toLowerCase();
  // The parts are joined into one text, so a query may run from one into the next: 'plant plants'
  // finds Potted plant in the group Plants.
  return KINDS.filter((type) => {
    const { label, group } = DEN_ITEM_CATALOG[type];
    return `${label} ${group} ${type}`.toLowerCase().includes(query);
  });
}
