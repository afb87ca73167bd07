/** Colours to begin with, for each kind of thing; all in lower case. */

/** Worn and held things. */
export const ITEM_COLOR_SWATCHES = [
  '#f2a7c3',
  '#ffd36b',
  '#8fd0ff',
  '#b8f28f',
  '#c39bff',
  '#ffffff',
  '#3d3346',
  '#e8604c',
];

export const RIM_COLOR_SWATCHES = ['#ff88cc', '#7fd6ff', '#ffd27a', '#a6ff9e', '#c78cff'];

export const AURA_COLOR_SWATCHES = ['#ffe08a', '#ff8fb8', '#9fd8ff', '#b8f28f', '#c9a6ff', '#ffffff'];

export const TAG_COLOR_SWATCHES = ['#7c6cff', '#ff6fa8', '#3fc6b5', '#ffb347', '#5aa9ff', '#e8604c'];

export const EYE_COLOR_SWATCHES = ['#568ab8', '#4b9b80', '#9561c8', '#b95e7d', '#a97d42', '#554039'];

/** For pets that also have a natural coat. */
export const COAT_COLOR_SWATCHES = [
  '#c57e45',
  '#88573d',
  '#ffffff',
  '#3d3346',
  '#a8a8b8',
  '#ff9fbf',
  '#9fe0a0',
];

export const PET_COLOR_SWATCHES = ['#f3c08a', '#ffffff', '#3d3346', '#a8a8b8', '#ff9fbf', '#9fe0a0'];

/** The parts whose colours are free, in the order of the Colours tab. */
export const PART_COLOR_ROWS = [
  { field: 'skinColor', label: 'Skin' },
  { field: 'hairColor', label: 'Hair' },
  { field: 'topColor', label: 'Top' },
  { field: 'bottomColor', label: 'Bottoms' },
  { field: 'shoeColor', label: 'Shoes' },
] as const;

export const PART_COLOR_SWATCHES = {
  skinColor: ['#f6d7c3', '#e9b896', '#d6a17e', '#b97c58', '#8d5a3d', '#5e3b29'],
  hairColor: ['#1f1a1e', '#392b25', '#7a4b2e', '#c99a62', '#e8d3a8', '#b5536a'],
  topColor: ['#527aab', '#e8b4b8', '#8b9a7a', '#c9b8e0', '#f2e3b3', '#3e4554'],
  bottomColor: ['#263746', '#3e5370', '#6b6058', '#2f3542', '#a5a0a8', '#e8e2d8'],
  shoeColor: ['#edf0f5', '#2f3542', '#7a5c4f', '#c7b8a3', '#e86f6f', '#6fa3e8'],
};

/** Hair that only studio figures grow. */
export const FANTASY_HAIR_SWATCHES = ['#d3c4ff', '#81c9e8', '#ed95bc', '#f3f0e9'];
