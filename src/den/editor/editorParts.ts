import { absent } from '@/core/ui/absent';

// What the editor places beside the plan. Each part takes its place here, and reads its state by `useDenEditor`.

/** Search, tabs and cards: a panel of its own on wide screens, else below the properties. */
export const Catalogue = absent<{ isWide: boolean }>();

/** The properties of whatever is selected. */
export const SelectionPanel = absent();
