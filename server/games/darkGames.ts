/*
 * Holds store entries as plain data, each with a function that draws its cover as SVG text.
 * Loading the list draws nothing: whoever paints a cover calls draw with fade and word, and the
 * drawing hands a background and shapes to scene. Later shapes cover earlier ones, so their order
 * is part of the picture. Coordinates assume a frame of 460 by 215. Variety comes from remainders
 * of the loop index, not from chance, so a cover keeps its look between calls. Some fields may be
 * absent: Sunken Courts has no price, and its age is -120 days.
 */
import { fir, repeat, SERIF, scene, stars } from './ink';
import type { StoreGame } from './storeGame';

/** Long roads, old magic and things behind doors. */
export const DARK_GAMES: readonly StoreGame[] = [
  {
    name: 'Mossward',
    studio: 'Oldwood',
    publisher: 'Lowland Games',
    tags: [122, 1695, 21],
    features: ['Single-player', 'Online Co-op'],
    price: 39.99,
    score: 92,
    daysOld: 180,
    reviews: 21_530,
    liked: 95,
    on: 'w',
    text: 'A knight without a king guards a forest without an end. Every tree remembers what you did.',
    website: 'https://mossward.example',
    // Nine trunks go down first, then the pale shaft of light, the ground and the knight, so the
    // light tints the trees but not the figure. Trunks start 56 apart and are 16, 26 or 36 wide by
    // i % 3; the last starts at 436 and ends at 472, past the right edge. In the title,
    // paint-order puts the 7-wide outline beneath the fill, which would otherwise lose part of
    // each letter to it.
    draw: ({ fade, word }) =>
      scene(
        fade('#d9efc0', '#3f8a63'),
        repeat(
          9,
          (i) =>
            `<rect x="${i * 56 - 12}" y="0" width="${16 + (i % 3) * 10}" height="200" fill="${['#2d6a4f', '#1f5240', '#3a7a58'][i % 3]}"/>`,
        ) +
          `<path d="M150 0L60 215h130L220 0z" fill="#fbffdc" opacity=".35"/>
<path d="M0 176c150-20 300-18 460 4v35H0z" fill="#143a2e"/>
<path d="M222 182v-34c0-12 24-12 24 0v34z" fill="#d6dbe0"/>
<circle cx="234" cy="130" r="12" fill="#aeb7c0"/>
<path d="M226 130h16" stroke="#143a2e" stroke-width="4"/>
<path d="M258 182V116" stroke="#fff" stroke-width="4"/>
<path d="M250 156h16" stroke="#d9a441" stroke-width="4"/>`,
      ) +
      word(
        'Mossward',
        234,
        76,
        50,
        '#fdfff0',
        `${SERIF} stroke="#143a2e" stroke-width="7" paint-order="stroke"`,
      ),
  },
  {
    name: 'Cinderpath',
    studio: 'Ashfall',
    tags: [122, 19],
    features: ['Single-player', 'Full controller support'],
    price: 29.99,
    off: 20,
    score: 84,
    daysOld: 505,
    reviews: 16_020,
    liked: 88,
    on: 'w',
    text: 'Carry the last ember up a mountain that would rather you didn’t.',
    // The twenty sparks look scattered but are computed: i = 7 gives x = 469 % 460 = 9 and y = 273
    // % 180 = 93. The remainder by 180 keeps their centres above the ground, which begins at 188.
    // The mountain comes before the fire, so the flame and the lava running down from the peak
    // stay visible on its dark side.
    draw: ({ fade, word }) =>
      scene(
        fade('#16070f', '#5a1522', '#f06a2a'),
        `<path d="M110 190l90-116h44l96 116z" fill="#1f0b14"/>
<path d="M200 74h44l-8 26-12-8-10 22-6-18z" fill="#ffb03a"/>
<path d="M222 70c-20-16 8-26-6-44 26 10 30 30 18 44z" fill="#ff7a2e" opacity=".8"/>
<path d="M222 112c6 30-24 40-8 78h26c-14-34 12-44 0-82z" fill="#ff7a2e"/>
<rect y="188" width="460" height="27" fill="#10050a"/>${repeat(20, (i) => `<circle cx="${(i * 67) % 460}" cy="${(i * 39) % 180}" r="1.8" fill="#ffb03a"/>`)}`,
      ) + word('CINDERPATH', 230, 172, 38, '#ffe6cc', `${SERIF} letter-spacing="6"`),
  },
  {
    name: 'Ghost Motel',
    studio: 'Late Checkout',
    tags: [1667, 492],
    features: ['Online Co-op', 'VR supported'],
    price: 13.99,
    off: 45,
    score: 81,
    daysOld: 440,
    reviews: 10_870,
    liked: 91,
    on: 'w',
    text: 'Four guests check in, five come down to breakfast. Clean the rooms before they clean you.',
    // Doors stand 58 apart, and door 3 begins at 58 + 3 * 58 = 232. The ghost's path starts at
    // that same x and is painted after the doors, so it stands in front of the one glowing door;
    // move either and the other has to follow. Window 1 is the only lit one. MOTEL is placed at
    // 407, the middle of the sign, which starts at 372 and is 70 wide.
    draw: ({ fade, word }) =>
      scene(
        fade('#0d0b26', '#3a1d52'),
        stars(30, 460, 90),
        `<path d="M40 100h300v90H40z" fill="#1c1538"/><path d="M30 92h320v14H30z" fill="#5b2a66"/>
<path d="M0 190h460v25H0z" fill="#08061a"/>
<path d="M392 190V44M372 44h70v52h-70z" stroke="#ff4fa3" stroke-width="5" fill="#1c1538"/>`,
        repeat(
          5,
          (i) =>
            `<path d="M${58 + i * 58} 128h22v62h-22z" fill="${i === 3 ? '#7dffd0' : '#0d0b26'}"/><rect x="${84 + i * 58}" y="130" width="18" height="20" fill="${i === 1 ? '#ffd35c' : '#2a2050'}"/>`,
        ),
        `<path d="M232 190c-6-40 0-62 16-62s24 20 18 62l-9-7-8 7-8-7z" fill="#d8fff0" opacity=".9"/><circle cx="244" cy="146" r="3.5" fill="#0d0b26"/><circle cx="256" cy="146" r="3.5" fill="#0d0b26"/>`,
        word('GHOST', 166, 56, 40, '#7dffd0', 'letter-spacing="6"'),
        word('MOTEL', 407, 78, 17, '#ff8cc6'),
      ),
  },
  {
    name: 'Last Tram Home',
    studio: 'Late Checkout',
    tags: [1667, 21],
    features: ['Single-player'],
    price: 6.99,
    score: 75,
    daysOld: 74,
    reviews: 3_390,
    liked: 84,
    on: 'wl',
    text: 'It is 00:47 and the next stop isn’t on the plan. Nobody else seems to mind.',
    // Ten houses stand 50 apart and are 38 wide, which leaves gaps of 12. For i = 1 the roof is at
    // 60 + 37 = 97 and the wall ends 130 lower, at 227. Even the tallest house reaches down to
    // 190, so the ground, painted afterwards from 184, hides the uneven feet. Windows with an
    // index divisible by three shine at 0.9, the others at 0.2. The tram's light beams come after
    // the rails and tint them.
    draw: ({ fade, word }) =>
      scene(
        fade('#04151a', '#0f3a40'),
        repeat(
          10,
          (i) =>
            `<path d="M${i * 50} ${60 + ((i * 37) % 40)}h38v130H${i * 50}z" fill="#072228"/><rect x="${i * 50 + 10}" y="${84 + ((i * 29) % 50)}" width="6" height="8" fill="#e8c25a" opacity="${i % 3 ? 0.2 : 0.9}"/>`,
        ),
        `<path d="M0 184h460v31H0z" fill="#02090b"/><path d="M128 196L0 215h80zM332 196l128 19h-80z" fill="#3b5a5e"/>
<path d="M168 70h124l12 20v106H156V90z" fill="#d9c07a"/><path d="M166 92h128v46H166z" fill="#0b2a30"/><path d="M156 150h148v10H156z" fill="#8f2f2a"/>
<circle cx="178" cy="176" r="9" fill="#fffbd8"/><circle cx="282" cy="176" r="9" fill="#fffbd8"/>
<path d="M178 176L40 215h130zM282 176l138 39H290z" fill="#fffbd8" opacity=".2"/>
<path d="M222 138v-22c0-14 18-14 18 0v22z" fill="#04151a"/><path d="M230 70V52M200 50h60" stroke="#3b5a5e" stroke-width="3"/>`,
        word('LAST TRAM HOME', 230, 36, 25, '#f0dfa4', 'letter-spacing="6"'),
      ),
  },
  {
    name: 'Wolves of Vell',
    studio: 'Oldwood',
    publisher: 'Lowland Games',
    tags: [122, 1695, 3834],
    features: ['Single-player', 'Full controller support'],
    price: 59.99,
    score: 94,
    daysOld: 14,
    reviews: 19_870,
    liked: 93,
    on: 'w',
    text: 'A kingdom under snow, a pack that speaks, and a crown nobody should wear twice.',
    website: 'https://wolvesofvell.example',
    // One remainder, i % 3, sets height, size and shade of a fir together, so the trees fall into
    // three matching rows: i = 2 gives 182, 2.1 and the darkest blue. The moon is painted before
    // them and the snow after them, which covers whatever reaches below its edge. The fallback to
    // an empty colour is there for the type checker, since the remainder is 0, 1 or 2 and each has
    // an entry.
    draw: ({ fade, word }) =>
      scene(
        fade('#0f2038', '#5c7fa3', '#d8e3ee'),
        `<circle cx="330" cy="74" r="52" fill="#f7f3e3"/>`,
        repeat(14, (i) =>
          fir(
            i * 36 - 4,
            166 + (i % 3) * 8,
            1.3 + (i % 3) * 0.4,
            ['#1d3652', '#294a6a', '#16293f'][i % 3] ?? '',
          ),
        ),
        `<path d="M0 178c140-22 300-20 460 6v31H0z" fill="#eef4fa"/>
<path d="M270 186c2-40 14-62 38-78l-4-24 16 12 18-14 2 24 34 18-8 12-30 2c-4 20 0 34 8 48z" fill="#131a2b"/>
<path d="M270 186c-26 2-44-6-54-26 22 8 40 2 58-16z" fill="#131a2b"/><circle cx="340" cy="116" r="3" fill="#ffc44d"/>`,
        word('WOLVES', 130, 72, 40, '#fff', `${SERIF} letter-spacing="4"`),
        word('of Vell', 140, 106, 30, '#ffd98a', `${SERIF} font-style="italic"`),
      ),
  },
  {
    name: 'Salt & Sails',
    studio: 'Nine Islands',
    tags: [1695, 3834, 21],
    features: ['Online Co-op', 'Online PvP'],
    price: 34.99,
    off: 60,
    score: 80,
    daysOld: 1_240,
    reviews: 17_760,
    liked: 83,
    on: 'w',
    text: 'Build a ship from what the storm left you, then sail it back into the storm.',
    // The ship is painted between two swells, so the front one covers the bottom of the hull and
    // makes it sit in the water. In the wave paths, t mirrors the previous control point, which
    // turns one crest into alternating crests and troughs. Ship parts are drawn around a local
    // origin, so the group's translate and rotate move and tilt them as one. The title uses the
    // escaped ampersand because it becomes SVG text; the name field keeps the plain sign.
    draw: ({ fade, word }) =>
      scene(
        fade('#133a4a', '#2f8a8f', '#f0c98a'),
        `<path d="M0 150q30-20 60 0t60 0 60 0 60 0 60 0 60 0 60 0 60 0v65H0z" fill="#0f5a66"/>
<g transform="translate(300 120) rotate(-6)"><path d="M-84 26H90L64 66h-128z" fill="#5a2f22"/><path d="M-84 26H90l-6 10H-76z" fill="#d9a441"/>
<path d="M-30 26v-112M34 26V-74" stroke="#3a1d16" stroke-width="6"/>
<path d="M-66-74q40 14 72 0 8 40 0 78-36-12-72 0-10-38 0-78z" fill="#fff3dc"/><path d="M8-62q28 10 54 0 8 32 0 62-28-10-54 0 6-32 0-62z" fill="#f0dcb8"/>
<path d="M-30-86v-18l26 8-26 9" fill="#c7302c"/><circle cx="-30" cy="-36" r="13" fill="#c7302c"/></g>
<path d="M0 186q30-18 60 0t60 0 60 0 60 0 60 0 60 0 60 0 60 0v29H0z" fill="#0a3f4c"/>`,
        word('Salt &amp;', 92, 74, 42, '#fff3dc', `${SERIF} font-style="italic"`),
        word('Sails', 116, 118, 50, '#fff3dc', `${SERIF} font-style="italic"`),
      ),
  },
  {
    name: 'The Hollow Choir',
    studio: 'Ashfall',
    tags: [1667, 122],
    features: ['Single-player', 'Full controller support'],
    price: 27.99,
    score: 87,
    daysOld: 290,
    reviews: 8_240,
    liked: 90,
    on: 'w',
    text: 'They sing so that it keeps sleeping. Tonight one voice is missing, and it is yours.',
    // Eleven singers are spaced 44 apart, from x = 10 to x = 450. Odd ones stand 10 higher and
    // wear a darker robe, which gives two rows from one loop. Each is drawn around its own origin:
    // the face and mouth name no cx, which SVG takes as 0, so they stay centred under the hood.
    // They come after the window and cover its lower part.
    draw: ({ fade, word }) =>
      scene(
        fade('#1a0508', '#5c0f1a'),
        `<path d="M150 215V96c0-70 160-70 160 0v119z" fill="#e8b98a"/><path d="M166 215V100c0-54 128-54 128 0v115z" fill="#8f1c24"/>
<path d="M230 58v157M166 130h128" stroke="#e8b98a" stroke-width="5"/><circle cx="230" cy="92" r="18" fill="#ffdf9a"/>`,
        repeat(
          11,
          (i) => `<g transform="translate(${i * 44 + 10} ${188 - (i % 2) * 10})">
<path d="M-22 40c0-44 8-62 22-62s22 18 22 62z" fill="${i % 2 ? '#12040a' : '#1f070e'}"/><ellipse cy="-6" rx="8" ry="10" fill="#f0d8c0"/><ellipse cy="-2" rx="3" ry="4.5" fill="#12040a"/></g>`,
        ),
        word('THE HOLLOW', 82, 54, 17, '#f0d8c0', `${SERIF} letter-spacing="2"`),
        word('CHOIR', 380, 56, 29, '#f0d8c0', `${SERIF} letter-spacing="4"`),
      ),
  },
  {
    name: 'Glacier Nine',
    studio: 'Cold Current',
    tags: [3834, 1695, 493],
    features: ['Online Co-op', 'Single-player'],
    price: 24.49,
    off: 10,
    daysOld: 37,
    reviews: 5_510,
    liked: 81,
    on: 'wl',
    text: 'A research station, a failing generator and a wall of ice that moves when you sleep.',
    // Both bands of northern light are strokes without a fill, since a filled open path would be
    // closed into a solid shape. They are painted before the ice, whose peaks therefore cut into
    // them, and at 0.4 opacity the stars shine through. The title sets its weight in a style,
    // because an inline style wins over a weight given as an attribute.
    draw: ({ fade, word }) =>
      scene(
        fade('#041c33', '#0f6a7f', '#9ff0dc'),
        stars(40, 460, 80),
        `<path d="M0 70q80-50 160 0t160-10 140 0" stroke="#7dffc0" stroke-width="16" fill="none" opacity=".4"/>
<path d="M0 96q90-46 190-6t270-20" stroke="#c9a0ff" stroke-width="10" fill="none" opacity=".4"/>
<path d="M0 215V130l50-34 34 30 46-54 60 62 40-20 60 50 50-70 60 44 60-30v108z" fill="#d5f6fb"/>
<path d="M130 72l60 62-30 81H96zM340 94l60 44-20 77h-60z" fill="#7fc6dc"/>
<path d="M0 196h460v19H0z" fill="#f7feff"/>
<rect x="214" y="168" width="62" height="26" rx="8" fill="#e8552f"/><rect x="224" y="176" width="10" height="8" fill="#ffe9a0"/><rect x="242" y="176" width="10" height="8" fill="#ffe9a0"/><path d="M262 168v-30" stroke="#e8552f" stroke-width="3"/>`,
        word('GLACIER NINE', 230, 50, 32, '#f7feff', 'letter-spacing="9" style="font-weight:400"'),
      ),
  },
  {
    name: 'Lantern & Lark',
    studio: 'Brass & Feather',
    tags: [21, 122, 492],
    features: ['Shared/Split Screen', 'Online Co-op'],
    price: 19.49,
    daysOld: 52,
    score: 85,
    reviews: 4_905,
    liked: 96,
    on: 'wml',
    text: 'One of you sees in the dark, the other can sing it away. A fairy tale for exactly two.',
    // Minus signs double as separators in the branch path, so the numbers before them need no
    // space. For i = 1 it reads M34 215q-2-90 10-168: a curve from (34, 215) up to (44, 47), with
    // a stroke of 7 + 5 = 12. The two translucent discs share a centre, so their light adds up
    // around the lantern, and they come after the branches in order to tint them.
    draw: ({ fade, word }) =>
      scene(
        fade('#1d1145', '#6b2d7a', '#e0708a'),
        repeat(
          12,
          (i) =>
            `<path d="M${i * 44 - 10} 215q${10 - (i % 3) * 12}-90 ${(i % 2) * 20 - 10}-${150 + (i % 4) * 18}" stroke="#120a2e" stroke-width="${7 + (i % 3) * 5}" fill="none"/>`,
        ),
        `<circle cx="230" cy="140" r="74" fill="#ffc96b" opacity=".25"/><circle cx="230" cy="140" r="42" fill="#ffc96b" opacity=".35"/>
<path d="M214 122h32l6 44h-44z" fill="#ffe6a0"/><path d="M208 118h44v-8h-44zM204 166h52v9h-52zM222 110v-12h16v12" fill="#2a1838"/>
<path d="M290 112c14-18 34-16 42-2l16 2-14 8c-4 18-28 22-52 12z" fill="#8fe0ff"/><circle cx="328" cy="110" r="2.5" fill="#1d1145"/><path d="M296 118l-26 16 30-4z" fill="#4fa8d8"/>`,
        word('Lantern &amp; Lark', 230, 58, 40, '#fff0d0', `${SERIF} font-style="italic"`),
      ),
  },
  {
    name: 'Sunken Courts',
    studio: 'Third Bell',
    tags: [9, 122],
    features: ['Single-player', 'Online PvP'],
    daysOld: -120,
    reviews: 0,
    liked: 0,
    on: 'w',
    text: 'Politics under water. Everyone whispers, everyone hears.',
    // Odd columns are 14 lower at the top and less transparent than even ones. For i = 1 the shaft
    // starts at x = 112 with its top at 104 and opacity 0.8. Its capital starts 7 further left and
    // is 38 wide against 24, so it juts out equally on both sides. The expression for the top
    // occurs in both paths and has to change in both, or capitals part from their shafts. The
    // shafts of light come later and lie faintly over the columns.
    draw: ({ fade, word }) =>
      scene(
        fade('#0a5c70', '#04202f'),
        repeat(
          6,
          (
            i,
          ) => `<path d="M${40 + i * 72} 190V${90 + (i % 2) * 14}h24v100z" fill="#c8dfc9" opacity="${0.5 + (i % 2) * 0.3}"/>
<path d="M${33 + i * 72} ${90 + (i % 2) * 14}h38l-5-12h-28zM${33 + i * 72} 190h38v8H${33 + i * 72}z" fill="#e4f2dc" opacity=".8"/>`,
        ),
        `<path d="M0 196h460v19H0z" fill="#021018"/><path d="M180 0l-70 215h90L240 0zM300 0l10 215h60L330 0z" fill="#d8fff4" opacity=".1"/>
<path d="M196 152c20-26 60-26 82 0 12-10 22-12 30-10-6 10-6 20 0 30-10 2-20-2-30-10-22 22-62 20-82-10z" fill="#ffb545"/><circle cx="218" cy="148" r="4" fill="#04202f"/>
<path d="M214 126l8-18 10 12 10-16 8 16 12-10-2 20" fill="#ffe08a"/>`,
        word('SUNKEN COURTS', 230, 56, 34, '#e9fff2', `${SERIF} letter-spacing="5"`),
      ),
  },
];
