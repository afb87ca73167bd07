/** Small flat pictures in the product's dusk colours: avatars, icons, banners and "photos". */
export const svg = (width: number, height: number, ...shapes: string[]) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width * 4}" height="${height * 4}">${shapes.join('')}</svg>`;

/**
 * The rectangle starts at the origin and has no offset, so it covers the whole picture when it
 * gets the picture's own width and height. SVG paints in document order, so a box belongs before
 * the other shapes or it hides them.
 */
const box = (width: number, height: number, fill: string) =>
  `<path fill="${fill}" d="M0 0h${width}v${height}H0z"/>`;
/**
 * Coordinates are viewBox units, and svg gives the picture four pixels per unit: a radius of 14 is
 * a ball 28 units wide, or 112 pixels at the natural size.
 */
export const dot = (x: number, y: number, r: number, fill: string) =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}"/>`;
/**
 * The path data goes in as written. One d may hold several closed outlines, which is how two
 * windows or two bars can share one call.
 */
export const shape = (fill: string, d: string) => `<path fill="${fill}" d="${d}"/>`;
/**
 * The fill has to be "none", because SVG fills paths black by default and a curved stroke would
 * become a black blob. Round caps reach half the stroke width past both ends.
 */
export const line = (stroke: string, width: number, d: string) =>
  `<path fill="none" stroke="${stroke}" stroke-width="${width}" stroke-linecap="round" d="${d}"/>`;

/** A sky that fades downwards. */
const sky = (width: number, height: number, ...colours: string[]) =>
  `<linearGradient id="sky" x2="0" y2="1">${colours
    .map((colour, index) => `<stop offset="${index / (colours.length - 1)}" stop-color="${colour}"/>`)
    .join('')}</linearGradient>${box(width, height, 'url(#sky)')}`;

/**
 * Starts at the tip and goes down to the right foot, then back along the base. With x 12, foot 60
 * and size 30 the tip is at (12, 30) and the base runs from x 21 back to x 3, so a tree is 0.6
 * times as wide as it is high.
 */
const tree = (x: number, foot: number, size: number, fill: string) =>
  shape(fill, `M${x} ${foot - size}l${size * 0.3} ${size}h${-size * 0.6}z`);

/**
 * Every row starts at its left end and runs to the right by its length, so x is not the middle of
 * the glint.
 */
const glints = (colour: string, rows: [x: number, y: number, length: number][]) =>
  rows.map(([x, y, length]) => line(colour, 0.8, `M${x} ${y}h${length}`)).join('');

/**
 * Paints from far to near: sky, sun, mountains, hills, water, glints and then the caller's
 * foreground, which may therefore cover anything. Sizes are fractions of width and height, so the
 * same scene fits 160 by 60 and 160 by 100. The mountain steps are relative, and their widths 0.2,
 * 0.2, 0.25 and 0.35 add up to 1; if one changes, another must make up for it or the range misses
 * the right edge.
 */
const lakeside = (width: number, height: number, ...foreground: string[]) => {
  // The waterline, on which the mountains, hills and sun height depend: 37.2 in a picture 60 high,
  // 62 in one 100 high.
  const shore = height * 0.62;
  // The four sky colours land at offsets 0, 1/3, 2/3 and 1. The water is drawn a full height
  // downwards from the shore, so it runs past the bottom edge, where the viewBox cuts it off.
  return svg(
    width,
    height,
    sky(width, height, '#3b2a6b', '#a3487a', '#ff9d68', '#ffc98a'),
    dot(width * 0.42, shore * 0.52, height * 0.11, '#ffe3b0'),
    shape(
      '#6a3b78',
      `M0 ${shore}V${shore * 0.6}l${width * 0.2} ${-shore * 0.25} ${width * 0.2} ${shore * 0.3} ${width * 0.25} ${-shore * 0.35} ${width * 0.35} ${shore * 0.4}V${shore}z`,
    ),
    shape(
      '#43265f',
      `M0 ${shore}V${shore * 0.85}q${width * 0.25} ${-shore * 0.2} ${width * 0.5} 0t${width * 0.5} ${-shore * 0.04}V${shore}z`,
    ),
    shape('#e07a5f', `M0 ${shore}h${width}v${height}H0z`),
    glints('#ffd9a0', [
      [width * 0.6, shore + height * 0.08, width * 0.2],
      [width * 0.5, shore + height * 0.16, width * 0.24],
      [width * 0.64, shore + height * 0.24, width * 0.14],
    ]),
    ...foreground,
  );
};

/**
 * Each entry is a function, so nothing is drawn until it is called. The key matters beyond this
 * object: buildWorld uses it as the file name, and the written talk names pictures by it, so a
 * renamed key has to be renamed there too.
 */
export const pictures = {
  // The ring is two half ellipses. The upper one comes before the ball and is partly hidden by it,
  // the lower one comes after and crosses in front; swapping them breaks the illusion. The group
  // tilts ring and ball by 18 degrees but leaves the stars alone, and its opening and closing tags
  // are separate strings that must stay a pair.
  planet: () =>
    svg(
      64,
      64,
      box(64, 64, '#2d2563'),
      [
        dot(12, 14, 1, '#fff'),
        dot(50, 12, 1.2, '#ffe3b0'),
        dot(54, 48, 1, '#fff'),
        dot(14, 50, 1.2, '#fff'),
      ].join(''),
      '<g transform="rotate(-18 32 32)">',
      line('#c9a9a0', 2.5, 'M8 32a24 6 0 0 1 48 0'),
      dot(32, 32, 14, '#ff9d68'),
      shape('#e0745a', 'M19 37a14 14 0 0 0 26 0q-12 5-26 0'),
      line('#ffe3b0', 2.5, 'M8 32a24 6 0 0 0 48 0'),
      '</g>',
    ),
  // The dune curves use relative steps that must end on the right edge: 34 + 30 and 36 + 28 both
  // make 64. The vertical steps then reach the bottom, for the first dune 44 - 4 - 8 + 32 = 64.
  dunes: () =>
    svg(
      64,
      64,
      sky(64, 64, '#27566b', '#f2b680'),
      dot(44, 22, 8, '#fff1cf'),
      shape('#d98a56', 'M0 44q18-18 34-4t30-8v32H0z'),
      shape('#a85a44', 'M0 54q20-12 36-2t28-4v16H0z'),
    ),
  // The pupils share their centres with the eyes and come later with a smaller radius, which
  // leaves a yellow ring of 2 units. The nose has the background's colour, so the two change
  // together.
  cat: () =>
    svg(
      64,
      64,
      box(64, 64, '#f2a08c'),
      shape('#2e2440', 'M16 64V22l9 7h14l9-7v42z'),
      dot(26, 38, 3.4, '#ffd66b'),
      dot(38, 38, 3.4, '#ffd66b'),
      dot(26, 38, 1.4, '#2e2440'),
      dot(38, 38, 1.4, '#2e2440'),
      shape('#f2a08c', 'M30 44h4l-2 2.5z'),
    ),
  // In each wave the t commands mirror the previous control point, so crest, trough and crest
  // follow from one q. The widths 21, 22 and 21 add up to 64.
  waves: () =>
    svg(
      64,
      64,
      box(64, 64, '#bfe6dd'),
      dot(20, 20, 7, '#fff3d0'),
      shape('#4fa3a5', 'M0 38q10-10 21 0t22 0 21 0v26H0z'),
      shape('#2c6f86', 'M0 50q10-8 21 0t22 0 21 0v14H0z'),
    ),
  // The sun sits above the dip between the peaks at (18, 28) and (46, 26). The front hill rises
  // only to y 47, because a quadratic curve climbs half as far as its control point, here 7 of 14
  // units.
  hills: () =>
    svg(
      64,
      64,
      sky(64, 64, '#ffb56b', '#ffe0a8'),
      dot(32, 26, 9, '#fff6dc'),
      shape('#d9645c', 'M0 46l18-18 14 14 14-16 18 20v18H0z'),
      shape('#7c3552', 'M0 54q32-14 64 0v10H0z'),
    ),
  // The veins have the background's colour and so look cut out of the leaf. A new background needs
  // the same colour in the line call.
  leaf: () =>
    svg(
      64,
      64,
      box(64, 64, '#e9efc8'),
      shape('#4d7f43', 'M14 50Q10 18 50 14 52 52 14 50'),
      line('#e9efc8', 2, 'M12 54L40 24M24 41V28M24 41h13'),
    ),
  // The stem begins at y 34 and the cap ends at 36, so the cap, painted second, hides the stem's
  // top and leaves no gap. The spots must follow the cap.
  mushroom: () =>
    svg(
      64,
      64,
      box(64, 64, '#44708f'),
      shape('#fff0d8', 'M25 34h14l3 20H22z'),
      shape('#d84f45', 'M10 36a22 20 0 0 1 44 0z'),
      dot(24, 28, 3.5, '#fff0d8'),
      dot(38, 25, 4, '#fff0d8'),
      dot(46, 32, 2.2, '#fff0d8'),
    ),
  // The handle is a raw circle because dot can only fill, not stroke. Its centre lies on the mug's
  // right edge at x 44, so the body painted afterwards covers the left half and leaves a handle.
  mug: () =>
    svg(
      64,
      64,
      box(64, 64, '#c98ba0'),
      '<circle cx="44" cy="40" r="7" fill="none" stroke="#fff0e0" stroke-width="4"/>',
      shape('#fff0e0', 'M18 28h26v18a8 8 0 0 1-8 8H26a8 8 0 0 1-8-8z'),
      line('#fff0e0', 2.5, 'M26 22q-3-4 0-8M35 22q-3-4 0-8'),
    ),
  // The glow goes first, to stay behind everything else. The two bars come last in one path; the
  // upper one ends at y 25 and overlaps the glass, which starts at 24, so no seam shows.
  lantern: () =>
    svg(
      64,
      64,
      box(64, 64, '#5b2f6b'),
      dot(32, 36, 20, '#7d4480'),
      line('#ffcf8a', 3, 'M24 20a8 8 0 0 1 16 0'),
      shape('#ffb45e', 'M22 24h20l4 22H18z'),
      shape('#ffe9b8', 'M32 28q7 9 0 15-7-6 0-15'),
      shape('#ffcf8a', 'M20 20h24v5H20zM16 46h32v5H16z'),
    ),
  // Two of the trees have their feet at 62 in a picture 60 high, so their bases lie just outside
  // and the trunks run off the bottom edge.
  lake: () =>
    lakeside(160, 60, tree(12, 60, 30, '#24163f'), tree(24, 62, 22, '#24163f'), tree(150, 62, 26, '#24163f')),
  // The foreground is layered too: ground, wall, roof, windows, trees. The roof runs from x 29 to
  // 63 over a wall from 34 to 58, which gives an overhang of 5 units on both sides.
  cabin: () =>
    lakeside(
      160,
      60,
      shape('#24163f', 'M0 60V42q40-8 74 6l10 12z'),
      shape('#3a2152', 'M34 26h24v20H34z'),
      shape('#1c1233', 'M29 28l17-14 17 14z'),
      shape('#ffc35e', 'M38 31h6v6h-6zM48 31h6v6h-6z'),
      tree(14, 48, 28, '#1c1233'),
      tree(24, 50, 20, '#1c1233'),
      tree(70, 52, 18, '#1c1233'),
    ),
  // The stars look scattered but come from remainders, so the picture is the same on every run.
  // Star 5 lands at x 235 % 160 = 75 and y 145 % 42 = 19 with radius 0.7. The moon becomes a
  // crescent because a slightly smaller dark dot is laid over it, and the hills come last to cover
  // low stars.
  night: () =>
    svg(
      160,
      60,
      sky(160, 60, '#12142e', '#3a2f73'),
      Array.from({ length: 40 }, (_, i) =>
        dot((i * 47) % 160, (i * 29) % 42, 0.3 + (i % 3) * 0.2, '#fff'),
      ).join(''),
      dot(120, 16, 7, '#fff1cf'),
      dot(123, 14, 6, '#1f1f48'),
      shape('#0d0f22', 'M0 60V46l22-10 20 12 26-14 30 16 24-10 38 12v8z'),
    ),
  // The same lake scene in a taller frame, so the waterline is at 62 and the bank has to reach
  // down to 100 rather than 60.
  shore: () =>
    lakeside(160, 100, shape('#24163f', 'M0 100V78q34-10 62 4l16 18z'), tree(18, 84, 40, '#1c1233')),
  // Squaring i in the star heights breaks up the even slope that a plain multiple would give; star
  // 4 lands at (148, 12). Remainders keep the stars above y 50, clear of the ground. The three sky
  // colours sit at offsets 0, 0.5 and 1, and the crossed logs follow the flame so that they lie in
  // front of it.
  camp: () =>
    svg(
      160,
      100,
      sky(160, 100, '#12142e', '#4a2f6b', '#b8566a'),
      Array.from({ length: 30 }, (_, i) =>
        dot((i * 37) % 160, (i * i * 7) % 50, 0.4 + (i % 3) * 0.2, '#fff'),
      ).join(''),
      shape('#1c1233', 'M0 100V72q80-14 160 0v28z'),
      shape('#ff9d68', 'M52 78l22-32 22 32z'),
      shape('#7c3552', 'M70 78l4-20 8 20z'),
      shape('#ffd66b', 'M118 80q-7-8 0-17 8 9 0 17'),
      line('#6a3b4f', 3, 'M110 82l16 3M126 82l-16 3'),
      tree(20, 78, 44, '#0f0b22'),
      tree(146, 78, 50, '#0f0b22'),
    ),
  // Seen from above, the bowl is two discs with one centre: radius 44 under radius 38 leaves a rim
  // of 6. Egg white and yolk work the same way, and the chopsticks come last to lie across the
  // bowl.
  ramen: () =>
    svg(
      160,
      100,
      box(160, 100, '#5a3a52'),
      dot(80, 50, 44, '#24324f'),
      dot(80, 50, 38, '#e8a55c'),
      line('#ffe3a8', 3, 'M54 44q14-10 26 0t26 0M52 54q14-10 28 0t28 0M56 64q12-10 24 0t24 0'),
      dot(98, 38, 9, '#fff6e6'),
      dot(98, 38, 4.5, '#ff9a3d'),
      shape('#4f8a4a', 'M56 32l14-6 3 6-14 6z'),
      line('#c9895c', 3, 'M116 12L150 84M124 10l32 70'),
    ),
  // Only the 32 dark squares are drawn; the light ones are the board showing through. Cells are 10
  // units wide from (40, 10), so a piece with coordinates ending in 5 stands in the middle of a
  // cell. The two larger pieces lie beside the board, which spans x 40 to 120.
  board: () =>
    svg(
      160,
      100,
      box(160, 100, '#3a5a4c'),
      shape('#e9cf9c', 'M40 10h80v80H40z'),
      Array.from({ length: 32 }, (_, i) => {
        // Four dark squares to a row, hence eight rows. Square 5 is row 1, column 1.
        const [row, column] = [Math.floor(i / 4), i % 4];
        // Columns are 20 apart to skip a light cell, and odd rows shift by 10 to make the
        // chequered pattern. Square 5 is drawn at x 40 + 20 + 10 = 70 and y 20.
        return shape('#a8643c', `M${40 + column * 20 + (row % 2) * 10} ${10 + row * 10}h10v10h-10z`);
      }).join(''),
      [dot(65, 35, 4, '#d84f45'), dot(95, 55, 4, '#2d4f8a'), dot(75, 65, 4, '#d84f45')].join(''),
      dot(20, 30, 7, '#d84f45'),
      dot(140, 66, 7, '#2d4f8a'),
    ),
  // The beam's point at (38, 27) lies inside the dark body painted over it, so the light seems to
  // come out of the machine. The audience is painted after the beam and stands out against it.
  screening: () =>
    svg(
      160,
      64,
      sky(160, 64, '#241348', '#4a2167'),
      shape('#7f6480', 'M38 27L160 0v46z'),
      dot(22, 18, 9, '#140c24'),
      dot(36, 17, 9, '#140c24'),
      shape('#140c24', 'M17 24h26v16H17z'),
      line('#140c24', 2.4, 'M25 40l-6 18M34 40l6 18'),
      dot(22, 18, 2.4, '#ffb45e'),
      dot(36, 17, 2.4, '#ffb45e'),
      [58, 75, 92, 109, 126, 143]
        .map((x, index) => {
          // Odd places sit 3 units lower, so the heads alternate between y 50 and 53 and the row
          // looks less regular.
          const y = 50 + (index % 2) * 3;
          // The shoulders are 18 units wide while the people sit 17 apart, so neighbours overlap
          // by one unit and form an unbroken row.
          return dot(x, y, 4.6, '#140c24') + shape('#140c24', `M${x - 9} 64q0-9 9-9t9 9z`);
        })
        .join(''),
    ),
  // The snow caps start at the exact peaks of the mountain path, (34, 12) and (78, 6), and must
  // move with them. The footpath follows the green hill and ends at y 64, on the bottom edge.
  trail: () =>
    svg(
      160,
      64,
      sky(160, 64, '#7cc3d8', '#d9e8d2'),
      dot(122, 14, 8, '#fff3d0'),
      shape('#5d8ba3', 'M0 50L34 12l20 22L78 6l34 32 18-14 30 24v16H0z'),
      shape('#fdf6ea', 'M34 12l7 8-4 2-4-2-5 3zM78 6l9 9-6 2-4-3-5 4-2-3z'),
      shape('#3f7d54', 'M0 48q46-12 84 0t76-4v20H0z'),
      line('#f3dca6', 3, 'M80 48q-2 5 6 7t-2 9'),
      tree(24, 60, 24, '#1f4d39'),
      tree(36, 61, 17, '#2a6048'),
      tree(136, 58, 26, '#1f4d39'),
      tree(149, 61, 18, '#2a6048'),
    ),
} satisfies Record<string, () => string>;

/**
 * The union of the exact keys above. This works because "satisfies" checks the entries without
 * widening the object; an annotation as Record<string, ...> would turn this type into plain
 * string.
 */
export type Picture = keyof typeof pictures;
