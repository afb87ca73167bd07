/*
 * Holds more store entries of the same shape, each pairing catalogue data with a function that
 * draws its cover as SVG text. A drawing receives word, and fade where it needs a gradient, and
 * builds its picture from a background and layers that are painted in order. Rows and grids are
 * counted out by repeat, while at places a few figures from lists of x, y and size. Several
 * drawings also pick colours from those numbers, so moving or resizing a figure can recolour it.
 * Rooftop Raccoons has a price of 0, which a plain truth test would confuse with a missing price.
 */
import { at, repeat, SERIF, scene, stars } from './ink';
import type { StoreGame } from './storeGame';

/** Races, fights and battles of wits. */
export const FAST_GAMES: readonly StoreGame[] = [
  {
    name: 'Starfall Couriers',
    studio: 'Low Orbit Post',
    tags: [19, 492, 599],
    features: ['Online Co-op', 'Full controller support'],
    price: 29.99,
    off: 35,
    score: 84,
    daysOld: 316,
    reviews: 18_204,
    liked: 91,
    on: 'wml',
    text: 'Deliver fragile parcels between falling moons with up to four friends. One flies, one packs, one reads the map, and one apologises to the customers.',
    website: 'https://starfallcouriers.example',
    // What fade returns can stand wherever SVG takes a fill, so it serves here both as the
    // background and inside the planet's circle. The planet is meant to be cut off: centred at
    // (400, 190) with radius 96, it runs past the right and bottom edges. The title is added after
    // the scene and so lies on top of it.
    draw: ({ fade, word }) =>
      scene(
        fade('#0a0820', '#31185c'),
        stars(46, 460, 215) +
          `<circle cx="400" cy="190" r="96" fill="${fade('#5ce0d0', '#1c5c8a')}"/>
<circle cx="72" cy="46" r="20" fill="#ff9d6b"/>
<path d="M212 148l96-22-34 34-18 2-22 26-4-22z" fill="#f4f0ff"/>
<path d="M308 126l-34 34-18 2z" fill="#b6a5ee"/>
<path d="M214 152L80 184l120-42z" fill="#ffb44f" opacity=".8"/>`,
      ) +
      word('STARFALL', 218, 70, 44, '#fff', 'font-style="italic"') +
      word('COURIERS', 246, 98, 22, '#5ce0d0', 'letter-spacing="9"'),
  },
  {
    name: 'Kart Kitchen',
    studio: 'Hot Pan Club',
    tags: [699, 597, 492],
    features: ['Shared/Split Screen', 'Online PvP'],
    price: 14.99,
    score: 78,
    daysOld: 540,
    reviews: 15_870,
    liked: 88,
    on: 'wm',
    text: 'Race frying pans across the counter without dropping the omelette. Eight cooks, one sink, no brakes.',
    // A plain colour serves as the background, so fade isn't asked for. The 26 tiles form two rows
    // of 13: i % 13 is the column and Math.floor(i / 13) the row. Tile 14 is column 1, row 1, at
    // (36, 183); the sum 2 is even, so it is dark, and neighbours alternate. Tiles are half a unit
    // larger than their spacing, and this overlap hides hairline seams between them.
    draw: ({ word }) =>
      scene(
        '#ff6a3d',
        repeat(
          26,
          (i) =>
            `<rect x="${(i % 13) * 36}" y="${150 + Math.floor(i / 13) * 33}" width="36.5" height="33.5" fill="${((i % 13) + Math.floor(i / 13)) % 2 ? '#fff4e2' : '#2a1830'}"/>`,
        ) +
          `<ellipse cx="230" cy="134" rx="76" ry="22" fill="#2a1830"/>
<ellipse cx="230" cy="128" rx="76" ry="20" fill="#50465e"/>
<path d="M304 122l80-16 4 12-80 16z" fill="#2a1830"/>
<circle cx="178" cy="152" r="17" fill="#2a1830"/>
<circle cx="282" cy="152" r="17" fill="#2a1830"/>
<circle cx="178" cy="152" r="7" fill="#ffd23f"/>
<circle cx="282" cy="152" r="7" fill="#ffd23f"/>
<ellipse cx="228" cy="124" rx="36" ry="11" fill="#fff"/>
<circle cx="236" cy="121" r="9" fill="#ffc21f"/>`,
      ) +
      word(
        'KART KITCHEN',
        230,
        78,
        46,
        '#fff4e2',
        'font-style="italic" letter-spacing="-1" stroke="#2a1830" stroke-width="8" paint-order="stroke"',
      ),
  },
  {
    name: 'Gravel & Glory',
    studio: 'Third Gear',
    tags: [699, 599],
    features: ['Single-player', 'Steering wheel support'],
    price: 29.99,
    off: 40,
    score: 81,
    daysOld: 820,
    reviews: 9_412,
    liked: 86,
    on: 'w',
    text: 'Forty stages of dust, a co-driver with opinions, and a car that remembers every ditch.',
    // The dust sets its opacity on the group and not on the circles. SVG blends a group as a
    // whole, so the overlapping puffs form one even cloud; with opacity on each circle, the
    // overlaps would show as denser patches. The car comes after the dust and its wheels after the
    // body, which keeps both in front. The title needs the escaped ampersand, as it becomes SVG
    // text.
    draw: ({ fade, word }) =>
      scene(
        fade('#ffcf8a', '#d9743f'),
        `<path d="M0 130l80-64 60 46 80-76 90 84 60-40 90 60v75H0z" fill="#a64c34"/>
<path d="M0 168c140-18 300-14 460 2v45H0z" fill="#5c2a25"/>
<g fill="#f3c08f" opacity=".8"><circle cx="120" cy="166" r="24"/>
<circle cx="88" cy="158" r="32"/>
<circle cx="46" cy="164" r="28"/>
</g>
<path d="M140 168l10-24 30-4 22-18h52l28 22 36 6 4 18z" fill="#2f6fde"/>
<path d="M190 140l16-13h18v13zM230 127h20l17 14h-37z" fill="#dbeeff"/>
<path d="M236 144h30v22h-30z" fill="#fff"/>
<circle cx="180" cy="170" r="16" fill="#20131a"/>
<circle cx="288" cy="170" r="16" fill="#20131a"/>`,
      ) +
      word(
        'GRAVEL &amp; GLORY',
        250,
        56,
        33,
        '#fff7e6',
        'font-style="italic" stroke="#5c2a25" stroke-width="6" paint-order="stroke"',
      ),
  },
  {
    name: 'Tide & Tactics',
    studio: 'Nine Islands',
    tags: [9, 492],
    features: ['Online PvP', 'Play by post'],
    price: 19.99,
    off: 33,
    score: 87,
    daysOld: 410,
    reviews: 7_655,
    liked: 93,
    on: 'wml',
    text: 'The map shrinks with every flood. Take the hills, trade the harbours, and be gone before the water is back.',
    // Builds a map of 28 hexagons in four rows of seven. Rows are 30 apart while a tile is 40
    // high, so the points of one row slot between those of the row above. That only fits because
    // odd rows shift by 34, half the column spacing of 68. The flags are added after the loop and
    // stand on top of the tiles.
    draw: ({ fade, word }) =>
      scene(
        fade('#0f8a98', '#0b4f6e'),
        repeat(28, (i) => {
          // For i = 8 this gives column 1 of row 1: x = 28 + 68 + 34 = 130 and y = 138. The colour
          // index is 24 % 5 = 4. Stepping by 3 through five entries visits each before repeating,
          // and the blue listed twice gives water two tiles in five.
          const x = 28 + (i % 7) * 68 + (Math.floor(i / 7) % 2) * 34,
            y = 108 + Math.floor(i / 7) * 30,
            c = ['#e9d08a', '#6cc07a', '#2fa7b5', '#2fa7b5', '#4aa765'][(i * 3) % 5];
          // The second path is the tile's dark side, 8 deep, hung below its two lower edges. Tiles
          // are painted row by row from the top, so the next row covers part of these sides and
          // the map looks stacked. Drawing the rows in another order would lay the sides over the
          // tiles in front.
          return `<path d="M${x} ${y - 20}l32 10v20l-32 10-32-10v-20z" fill="${c}"/>
<path d="M${x - 32} ${y + 10}l32 10 32-10v8l-32 10-32-10z" fill="#083a52" opacity=".5"/>`;
        }) +
          `<path d="M164 112V70l26 10-26 10" fill="#d8483f" stroke="#fff" stroke-width="3"/>
<path d="M300 138V96l26 10-26 10" fill="#5b4bd6" stroke="#fff" stroke-width="3"/>`,
      ) + word('TIDE &amp; TACTICS', 230, 56, 34, '#fff'),
  },
  {
    name: 'Paper Siege',
    studio: 'Fold & Co',
    tags: [9, 597, 492],
    features: ['Online Co-op', 'Level editor'],
    price: 14.99,
    off: 50,
    score: 80,
    daysOld: 1_130,
    reviews: 11_038,
    liked: 89,
    on: 'wml',
    text: 'Defend a castle of card against an air force of homework. Everything burns, and everything can be folded again.',
    // Each plane is listed as x, y and scale. SVG applies the transforms from right to left, so a
    // plane is turned and scaled around its own origin before it moves to its place; changing the
    // scale leaves its position alone. The join is needed because an array added to a string would
    // put commas between the planes. The darker castle walls come after the light front, giving it
    // depth.
    draw: ({ fade, word }) =>
      scene(
        fade('#f6d9b8', '#e8a06a'),
        `<path d="M260 196V92l20-14 20 14v26h40V80l22-16 22 16v38h40v78z" fill="#fff8ec"/>
<path d="M280 78v118h-20V92zM362 64v132h-22V80z" fill="#e2cdb2"/>
<path d="M280 78V52l26 9zM362 64V38l26 9z" fill="#c7402f"/>
<path d="M0 196h460v19H0z" fill="#8a4b34"/>` +
          [
            [60, 120, 1.2],
            [130, 158, 0.9],
            [190, 104, 0.7],
          ]
            .map(
              ([
                x,
                y,
                s,
              ]) => `<g transform="translate(${x} ${y}) scale(${s}) rotate(-12)"><path d="M-34 4L34-14 2 22z" fill="#fff"/>
<path d="M-34 4L34-14-8 8z" fill="#d8c3aa"/>
</g>`,
            )
            .join(''),
      ) + word('Paper Siege', 128, 62, 36, '#7a2f22', SERIF),
  },
  {
    name: 'Neon Parcel',
    studio: 'Low Orbit Post',
    tags: [19, 1695],
    features: ['Single-player', 'Full controller support'],
    price: 18.99,
    off: 10,
    score: 76,
    daysOld: 9,
    reviews: 1_204,
    liked: 82,
    on: 'w',
    text: 'One drone, one night, a city that never signs for anything. Fly low, read the lights, ring twice.',
    website: 'https://neonparcel.example',
    // Towers are 27 wide and 32 apart, and a height of 150 takes even the highest one past the
    // bottom edge. The inner loop adds five windows to each, shifting every second one by 10. For
    // i = 3 the top is 74 + 111 % 70 = 115, and window k = 1 lies at (108, 139) in colour (3 + 1)
    // % 3 = 1. Both loops use the same (i * 37) % 70; if only one changes, the windows leave their
    // towers.
    draw: ({ fade, word }) =>
      scene(
        fade('#1a0638', '#7a1f86'),
        repeat(
          15,
          (i) =>
            `<rect x="${i * 32 - 4}" y="${74 + ((i * 37) % 70)}" width="27" height="150" fill="${['#120428', '#240a48', '#1a0638'][i % 3]}"/>${repeat(5, (k) => `<rect x="${i * 32 + 2 + (k % 2) * 10}" y="${84 + ((i * 37) % 70) + k * 14}" width="5" height="4" fill="${['#ff5fb0', '#45e6f5', '#ffe14f'][(i + k) % 3]}" opacity=".9"/>`)}`,
        ) +
          `<g transform="translate(330 56)"><rect x="-16" y="0" width="32" height="24" rx="3" fill="#ffb45e"/>
<path d="M0 0v24" stroke="#8a4b12" stroke-width="4"/>
<path d="M-34-12h28M6-12h28M-20-12v12M20-12v12" stroke="#45e6f5" stroke-width="4" stroke-linecap="round"/>
</g>`,
      ) + word('NEON PARCEL', 160, 66, 32, '#ffe9fb'),
  },
  {
    name: 'Corner Kart',
    studio: 'Backyard Motors',
    tags: [699, 597],
    features: ['Shared/Split Screen', 'Online PvP'],
    price: 9.99,
    daysOld: 1_480,
    reviews: 13_320,
    liked: 92,
    on: 'wm',
    text: 'Every track is one corner. It is a very good corner.',
    // The red kerb follows the inner edge of the road, whose shape ends with the same curve in the
    // other direction, so a change to the bend has to be made in both paths. The karts' size also
    // decides their look: above 1 means an orange kart with a red helmet, otherwise purple with a
    // white one. The larger kart is listed last and is therefore painted in front. CORNER and KART
    // are separate words so that each can have its own colour.
    draw: ({ fade, word }) =>
      scene(
        fade('#7fd3ff', '#e8f8ff'),
        `<path d="M0 120h460v95H0z" fill="#58b368"/>
<path d="M0 215C40 120 200 96 460 108v52c-190-12-280 10-300 55z" fill="#4a4a5c"/>
<path d="M12 215C52 126 206 102 460 114" fill="none" stroke="#fff" stroke-width="5" stroke-dasharray="18 14"/>
<path d="M160 215c20-45 110-67 300-55" fill="none" stroke="#e5484d" stroke-width="9" stroke-dasharray="16 16"/>`,
        at(
          [
            [250, 140, 1],
            [150, 166, 1.25],
          ],
          (x, y, size) => `<g transform="translate(${x} ${y}) rotate(-12) scale(${size})">
<path d="M-36 6l8-12h18l8-10h16l6 12 16 4v10h-72z" fill="${size > 1 ? '#ffb020' : '#6a5cff'}"/>
<circle cx="2" cy="-22" r="9" fill="${size > 1 ? '#e5484d' : '#fff'}"/>
<circle cx="-22" cy="9" r="10" fill="#20131a"/><circle cx="26" cy="9" r="10" fill="#20131a"/></g>`,
        ),
        word('CORNER', 128, 60, 44, '#20315c', 'font-style="italic" letter-spacing="-1"'),
        word('KART', 304, 60, 44, '#e5484d', 'font-style="italic" letter-spacing="-1"'),
      ),
  },
  {
    name: 'Jelly Grand Prix',
    studio: 'Wobble Works',
    tags: [699, 597, 493],
    features: ['Online Co-op', 'Online PvP'],
    price: 7.99,
    off: 25,
    daysOld: 64,
    reviews: 2_260,
    liked: 79,
    on: 'w',
    text: 'Sweet, soft and absurdly fast. Whoever still has a shape at the finish wins.',
    // Stripes are 30 wide and start 60 apart, so stripe and gap are equal. The jelly colour is
    // chosen by size first and by place second: 1.3 makes the middle one pink, then x = 96 is
    // below 200 and gives green, and x = 366 falls through to orange. The scale applies to the
    // whole group, so the strokes of the larger jelly grow too, from 6 to 7.8. At 0.9 opacity the
    // stripes show faintly through.
    draw: ({ fade, word }) =>
      scene(
        fade('#ffd7ec', '#ff9ecb'),
        repeat(8, (i) => `<path d="M${i * 60 - 20} 215l40-70h30l-40 70z" fill="#fff" opacity=".45"/>`),
        at(
          [
            [96, 168, 1],
            [228, 160, 1.3],
            [366, 170, 0.95],
          ],
          (x, y, size) => `<g transform="translate(${x} ${y}) scale(${size})">
<path d="M-42 20c-6-50 12-66 42-66s48 16 42 66c-14 8-70 8-84 0z" fill="${size > 1 ? '#ff4f7b' : x < 200 ? '#37c98b' : '#ffb020'}" opacity=".9"/>
<path d="M-26-20c4-12 12-16 24-17" stroke="#fff" stroke-width="6" fill="none" stroke-linecap="round" opacity=".8"/>
<circle cx="-11" cy="-4" r="5" fill="#3a1230"/><circle cx="13" cy="-4" r="5" fill="#3a1230"/>
<path d="M-7 7q8 8 16 0" stroke="#3a1230" stroke-width="3" fill="none"/></g>`,
        ),
        word('Jelly Grand Prix', 230, 62, 42, '#a01258', 'letter-spacing="-1"'),
      ),
  },
  {
    name: 'Iron Tulip',
    studio: 'Polder Nine',
    publisher: 'Lowland Games',
    tags: [19, 9],
    features: ['Single-player', 'Online PvP'],
    price: 39.99,
    score: 90,
    daysOld: 205,
    reviews: 16_904,
    liked: 94,
    on: 'w',
    text: 'Machines as tall as mills fight over the last dry field. Plan in the morning, regret in the afternoon.',
    // The tulips are painted after the machine, so they grow in front of its feet: those end at y
    // = 190, while the highest blossoms begin at 196 - 16 = 180. Row and colour come from the same
    // i % 3, which makes all red tulips stand highest, cream ones 6 lower and purple ones 12
    // lower. Sixteen plants at steps of 30 run from x = 6 to x = 456, nearly the full width.
    draw: ({ fade, word }) =>
      scene(
        fade('#f5c04a', '#e8642f'),
        `<circle cx="330" cy="110" r="70" fill="#fff0c2" opacity=".6"/>
<path d="M300 190l14-70-16-34 22-30h28l22 30-16 34 14 70h-22l-10-46h-6l-10 46z" fill="#2b2130"/>
<path d="M316 84h36v12h-36z" fill="#ff5a3c"/>
<path d="M296 92l-54-22 4-10 58 18zM372 92l46 30-6 10-48-28z" fill="#2b2130"/>`,
        repeat(
          16,
          (i) => `<g transform="translate(${i * 30 + 6} ${196 + (i % 3) * 6})">
<path d="M0 0v20" stroke="#2f6b3c" stroke-width="4"/>
<path d="M-9-16l5 5 4-8 4 8 5-5v10c0 10-18 10-18 0z" fill="${['#d8263c', '#fff4e0', '#8a1c5a'][i % 3]}"/></g>`,
        ),
        word('IRON', 120, 84, 58, '#2b2130', 'letter-spacing="4"'),
        word('TULIP', 126, 134, 48, '#a01830', 'letter-spacing="4"'),
      ),
  },
  {
    name: 'Pocket Galaxy',
    studio: 'Small Hours',
    tags: [9, 599, 492],
    features: ['Single-player', 'Cloud saves'],
    price: 12.99,
    score: 83,
    daysOld: 700,
    reviews: 6_018,
    liked: 90,
    on: 'wml',
    text: 'An empire that fits into a lunch break, with eleven suns and a very small fleet.',
    // Orbits widen by 40 and heighten by 13 per step, from 60 by 18 to 220 by 70, around the sun
    // at (230, 120). Planets are placed by hand and painted after the orbits. Their radius also
    // picks their colour through size % 4: 9 and 13 both give 1 and share a colour, 16 gives 0 and
    // 11 gives 3. Resizing a planet by anything but a multiple of 4 therefore recolours it.
    draw: ({ fade, word }) =>
      scene(
        fade('#0b1030', '#2a1a5e'),
        stars(60),
        repeat(
          5,
          (i) =>
            `<ellipse cx="230" cy="120" rx="${60 + i * 40}" ry="${18 + i * 13}" fill="none" stroke="#8ea2ff" stroke-width="1.5" opacity=".55"/>`,
        ),
        `<circle cx="230" cy="120" r="26" fill="#ffd25e"/><circle cx="230" cy="120" r="36" fill="#ffd25e" opacity=".25"/>`,
        at(
          [
            [150, 104, 9],
            [322, 146, 13],
            [92, 148, 16],
            [404, 92, 11],
          ],
          (x, y, size) =>
            `<circle cx="${x}" cy="${y}" r="${size}" fill="${['#5ce0d0', '#ff7d6b', '#b58cff', '#7fd36b'][size % 4]}"/>`,
        ),
        word('pocket galaxy', 230, 52, 34, '#fff', 'letter-spacing="5" style="font-weight:400"'),
      ),
  },
  {
    name: 'Rooftop Raccoons',
    studio: 'Bin Night',
    tags: [19, 597, 493],
    features: ['Online Co-op', 'Remote Play Together'],
    price: 0,
    daysOld: 22,
    reviews: 8_790,
    liked: 87,
    on: 'wm',
    text: 'Four thieves in striped tails against one city block. What falls off the roof was never yours.',
    website: 'https://rooftopraccoons.example',
    // The roofs come first, so the three raccoons sit in front of them. Each animal is drawn
    // around the middle of its body: the body ellipse names no centre, which SVG takes as (0, 0),
    // so scaling leaves it at the listed point. Within a raccoon the order matters too. The tail
    // comes before the body, which hides where it begins, and the mask before the eyes, which
    // would otherwise vanish under it.
    draw: ({ fade, word }) =>
      scene(
        fade('#1c2f6b', '#6b5bb0', '#f4a3a0'),
        `<circle cx="372" cy="56" r="30" fill="#fff3cf"/>
<path d="M0 150l70-40 70 40v65H0zM150 170h130v45H150zM290 140l84-46 86 46v75H290z" fill="#2a1f4a"/>
<path d="M-6 152l76-44 76 44M284 142l90-50 92 50" stroke="#d8655a" stroke-width="9" fill="none"/>`,
        at(
          [
            [70, 96, 1],
            [214, 158, 1.15],
            [372, 80, 0.95],
          ],
          (x, y, size) => `<g transform="translate(${x} ${y}) scale(${size})">
<path d="M20 8c26 2 34-14 26-30 16 16 10 44-20 44z" fill="#8c8fa3"/><path d="M38 0l9 6M44-10l9 4" stroke="#20203a" stroke-width="5"/>
<ellipse rx="26" ry="19" fill="#9a9db2"/><path d="M-22-10l-2-14 13 7zM22-10l2-14-13 7z" fill="#6c6f86"/>
<path d="M-24-3q24-12 48 0-8 12-18 4-6-4-12 0-10 8-18-4z" fill="#20203a"/>
<circle cx="-9" cy="-1" r="3.5" fill="#fff"/><circle cx="9" cy="-1" r="3.5" fill="#fff"/><circle cy="9" r="3" fill="#20203a"/></g>`,
        ),
        word('ROOFTOP RACCOONS', 176, 42, 27, '#fff3cf', 'letter-spacing="1"'),
      ),
  },
];
