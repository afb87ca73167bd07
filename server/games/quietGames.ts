/*
 * Supplies the calm part of the invented store: a fixed list in which a game's shop data stands
 * next to the function that draws its header picture. Loading the list draws nothing; paint in
 * ink.ts calls draw and hands in fade, which files a gradient and returns a reference, and word,
 * which gives lettering or nothing. The result is SVG text in which later shapes cover earlier
 * ones. storeFront.ts numbers games by their place, so one added or removed here changes the appId
 * of those behind it.
 */
import { at, fir, repeat, SERIF, scene, stars } from './ink';
import type { StoreGame } from './storeGame';

/** For slow evenings. */
export const QUIET_GAMES: readonly StoreGame[] = [
  {
    name: 'Harbour Lights',
    studio: 'Little Ferry Studio',
    tags: [21, 3834, 492],
    features: ['Single-player', 'Online Co-op'],
    price: 24.99,
    score: 88,
    daysOld: 260,
    reviews: 24_610,
    liked: 96,
    on: 'wml',
    text: 'Keep a lighthouse through one long autumn. Ships come in, stories go out, and somebody keeps moving the stairs.',
    website: 'https://harbourlights.example',
    // The beams come before the tower, whose lamp room then hides the point at 330 58 where they
    // meet. The light on the water stays centred under that lamp, because a strip that begins 4
    // further left is 8 wider: the first runs from 300 to 360, the last from 276 to 384.
    draw: ({ fade, word }) =>
      scene(
        fade('#141a44', '#6a3a78', '#f79a6b'),
        stars(22, 460, 80) +
          `<path d="M330 58L0 8v70zM330 58l130-26v52z" fill="#ffe6a8" opacity=".28"/>
<path d="M318 70h24l8 92h-40z" fill="#f5ece2"/>
<path d="M315 92h30l2 20h-34zM312 132h36l2 20h-40z" fill="#d8483f"/>
<rect x="318" y="48" width="24" height="22" rx="3" fill="#ffe9b0"/>
<path d="M314 48l16-14 16 14z" fill="#2a1b3a"/>
<path d="M260 170c30-18 110-18 150 0z" fill="#2a1b3a"/>
<rect y="166" width="460" height="49" fill="${fade('#38245a', '#120d2a')}"/>${repeat(7, (i) => `<rect x="${300 - i * 4}" y="${172 + i * 6}" width="${60 + i * 8}" height="1.8" fill="#ffd9a0" opacity=".5"/>`)}<path d="M60 168h70l-10 14H72z" fill="#f0e4d8"/>
<path d="M94 120v46l-30-6zM98 128v38l26-6z" fill="#fff6e6"/>`,
      ) + word('HARBOUR LIGHTS', 168, 74, 29, '#fff6e6', 'letter-spacing="1"'),
  },
  {
    name: 'Tiny Orchard',
    studio: 'Windfall',
    tags: [597, 599],
    features: ['Single-player', 'Cloud saves'],
    price: 0,
    score: 79,
    daysOld: 30,
    reviews: 12_480,
    liked: 95,
    on: 'wml',
    text: 'Five trees, four seasons and one patient goat. Visit for ten minutes, stay for the apples.',
    // The third number of a place is the radius of the crown, and the tree is measured by it. With
    // 52, 150 and 30 the trunk reaches from 150 to 188, the crown covers it down to 171, and the
    // apples go from x 34 to 70 in steps of 9.
    draw: ({ fade, word }) =>
      scene(
        fade('#9be0f0', '#f3f7d4'),
        `<circle cx="390" cy="44" r="22" fill="#ffe07a"/>
<path d="M0 150c90-60 190-44 260-14s130 10 200-14v93H0z" fill="#8fcf6a"/>
<path d="M0 180c120-34 300-30 460 0v35H0z" fill="#5fae55"/>` +
          at(
            [
              [52, 150, 30],
              [128, 132, 22],
              [318, 140, 26],
              [398, 152, 34],
              [250, 158, 20],
            ],
            (x, y, r) => `<rect x="${x - 4}" y="${y}" width="8" height="${r + 8}" fill="#7a4b2e"/>
<circle cx="${x}" cy="${y - r * 0.3}" r="${r}" fill="#2f8a4c"/>${repeat(5, (i) => `<circle cx="${x - r * 0.6 + i * r * 0.3}" cy="${y - r * 0.5 + (i % 2) * r * 0.5}" r="${r * 0.14}" fill="#ff5b4a"/>`)}`,
          ),
      ) + word('tiny orchard', 214, 78, 42, '#1f5b3a', 'letter-spacing="-1.5"'),
  },
  {
    name: 'Deepline',
    studio: 'Cold Current',
    tags: [3834, 21, 599],
    features: ['Single-player', 'Full controller support'],
    price: 24.99,
    off: 55,
    score: 85,
    daysOld: 930,
    reviews: 14_206,
    liked: 92,
    on: 'w',
    text: 'A yellow submarine, eleven kilometres of rope, and a map with nothing on it yet.',
    // The light begins at x 250 under the hull, which is drawn later and ends at 252, so no gap
    // shows. The title sets its weight as a style because word already writes a font-weight
    // attribute: a second one would make the SVG invalid, and a style wins over the attribute.
    draw: ({ fade, word }) =>
      scene(
        fade('#0d6a86', '#03131f'),
        `<path d="M250 122L460 60v140z" fill="#fff6c0" opacity=".22"/>
<path d="M130 122c0-22 26-32 64-32s58 14 58 32-20 32-58 32-64-10-64-32z" fill="#ffb02e"/>
<rect x="176" y="70" width="30" height="24" rx="5" fill="#e08d12"/>
<circle cx="222" cy="120" r="13" fill="#bdf1ff" stroke="#8a5208" stroke-width="4"/>
<path d="M130 110l-20-14v52l20-14z" fill="#e08d12"/>
<path d="M0 196c60-20 120 6 190-6s170-16 270 8v17H0z" fill="#020a10"/>${repeat(8, (i) => `<circle cx="${100 - i * 7}" cy="${90 - i * 10}" r="${2 + (i % 3)}" fill="none" stroke="#bdf1ff" opacity=".7"/>`)}`,
      ) + word('DEEPLINE', 320, 50, 30, '#e9fbff', 'letter-spacing="9" style="font-weight:400"'),
  },
  {
    name: 'Frostbound Inn',
    studio: 'Warm Hearth',
    tags: [599, 597, 492],
    features: ['Single-player', 'Level editor'],
    price: 19.99,
    off: 75,
    score: 77,
    daysOld: 1_390,
    reviews: 9_930,
    liked: 90,
    on: 'wm',
    text: 'The pass is closed and the guests keep coming. Cook, mend, listen, and never run out of candles.',
    // The feet of the firs reach 8 times their size below y, at least down to 177.6. The snow
    // starts no lower than 174 and has to be drawn after them to hide them. SERIF on the title
    // replaces the family that paint sets for the whole picture.
    draw: ({ fade, word }) =>
      scene(
        fade('#0f1f4a', '#5f8ac2'),
        stars(26, 460, 110) +
          repeat(12, (i) => fir(i * 42, 168 + (i % 2) * 8, 1.2 + (i % 3) * 0.4, '#17305c')) +
          `<path d="M0 172c140-16 320-14 460 2v41H0z" fill="#eaf3ff"/>
<path d="M176 176v-46l54-36 54 36v46z" fill="#5a3328"/>
<path d="M164 136l66-46 66 46" stroke="#f6fbff" stroke-width="11" fill="none"/>
<g fill="#ffca66"><rect x="192" y="138" width="20" height="16"/>
<rect x="248" y="138" width="20" height="16"/>
<rect x="221" y="142" width="18" height="34"/>
</g>`,
      ) + word('Frostbound Inn', 230, 66, 36, '#f6fbff', SERIF),
  },
  {
    name: 'Night Ferry',
    studio: 'Little Ferry Studio',
    tags: [21, 492],
    features: ['Single-player'],
    price: 11.99,
    score: 86,
    daysOld: 610,
    reviews: 5_340,
    liked: 94,
    on: 'wml',
    text: 'One crossing, nine passengers, and a thermos that never empties. Talk until the other shore is there.',
    // A second circle in a dark blue near the sky's makes the moon a crescent, so another sky
    // needs another colour there. Remainders scatter the lights on the water the same way at each
    // painting: strip 5 has 265 % 220 = 45 and starts at x 195.
    draw: ({ fade, word }) =>
      scene(
        fade('#081330', '#1d3a66', '#35608a'),
        stars(50, 460, 100),
        `<circle cx="86" cy="52" r="24" fill="#f5f0d6"/><circle cx="97" cy="46" r="22" fill="#0d1c40"/>
<path d="M0 152h460v63H0z" fill="#0a1c38"/>
<path d="M150 152V122h220v30zM182 122V98h150v24zM278 98V72h28v26z" fill="#e9e2d4"/>
<path d="M278 82h28v8h-28z" fill="#d8483f"/>
<path d="M120 150h284l-26 34H150z" fill="#b8342c"/><path d="M120 150h284l-6 8H126z" fill="#fff4e2"/>`,
        repeat(11, (i) => `<rect x="${162 + i * 18}" y="130" width="10" height="10" rx="2" fill="#ffd07a"/>`),
        repeat(7, (i) => `<rect x="${192 + i * 19}" y="105" width="10" height="9" rx="2" fill="#ffd07a"/>`),
        repeat(
          14,
          (i) =>
            `<rect x="${150 + ((i * 53) % 220)}" y="${188 + (i % 4) * 6}" width="${18 + (i % 3) * 12}" height="2" fill="#ffd07a" opacity=".55"/>`,
        ),
        word('Night Ferry', 240, 56, 40, '#f5f0d6', `${SERIF} font-style="italic"`),
      ),
  },
  {
    name: 'Paper Boats',
    studio: 'Fold & Co',
    tags: [699, 597, 492],
    features: ['Shared/Split Screen', 'Online PvP'],
    price: 14.99,
    off: 100,
    score: 82,
    daysOld: 480,
    reviews: 7_112,
    liked: 94,
    on: 'wml',
    text: 'Fold a boat, pick a gutter, hope for rain. A quiet racing game for people who are in no hurry.',
    // The third number is a scale, and being above 1 also picks the tilt and the red flag, which
    // the middle boat alone gets. The order of wave, boats, wave sets that boat into the water:
    // its hull reaches down to about 183, and the front wave begins at 176. Both waves are 480
    // long, so no gap is left at the right.
    draw: ({ fade, word }) =>
      scene(
        fade('#dcecf0', '#9cc7d2'),
        repeat(
          30,
          (i) =>
            `<path d="M${(i * 59) % 460} ${(i * 31) % 150}l-4 14" stroke="#5f93a6" stroke-width="2" opacity=".6"/>`,
        ),
        `<path d="M0 150q40-14 80 0t80 0 80 0 80 0 80 0 80 0v65H0z" fill="#3f8aa0"/>`,
        at(
          [
            [90, 150, 0.9],
            [238, 158, 1.4],
            [384, 150, 0.8],
          ],
          (x, y, size) => `<g transform="translate(${x} ${y}) rotate(${size > 1 ? -4 : 5}) scale(${size})">
<path d="M-50-8h100L30 18h-60z" fill="#fff"/><path d="M-50-8L0-10 0 18h-30z" fill="#e7dfd0"/><path d="M0-44L26-8h-52z" fill="#fffaf0"/><path d="M0-44v36h-26z" fill="#d9cfbc"/>
${size > 1 ? '<path d="M0-44v-14l14 5-14 5" fill="#e5484d"/>' : ''}</g>`,
        ),
        `<path d="M0 176q40-12 80 0t80 0 80 0 80 0 80 0 80 0v39H0z" fill="#2c6f86" opacity=".85"/>`,
        word('paper boats', 230, 58, 44, '#24566a', 'letter-spacing="-1"'),
      ),
  },
  {
    name: 'Moss & Mortar',
    studio: 'Little Ferry Studio',
    tags: [599, 493, 492],
    features: ['Online Co-op', 'Level editor'],
    price: 17.99,
    daysOld: 46,
    reviews: 3_015,
    liked: 93,
    on: 'wl',
    text: 'Mend a ruined village with up to three friends. Open to everyone while it is being built.',
    website: 'https://mossandmortar.example',
    // The title writes its ampersand as an entity because word puts text into the SVG as it is;
    // the name above is plain data and keeps the sign. Stones with an odd number move 230 to the
    // right, onto the second house: stone 1 lands at 74 + 37 + 230 = 341.
    draw: ({ fade, word }) =>
      scene(
        fade('#f7e7b8', '#b6d394'),
        `<path d="M0 150c120-50 320-50 460 0v65H0z" fill="#7fae62"/>
<path d="M70 180V96l50-30 50 30v84zM300 180V104l44-26 44 26v76z" fill="#cdbfa8"/>
<path d="M62 100l58-38 58 38" stroke="#b8553c" stroke-width="12" fill="none"/>
<path d="M292 108l26-17M366 92l30 18" stroke="#b8553c" stroke-width="12"/>
<path d="M104 180v-34c0-18 32-18 32 0v34z" fill="#6b4a35"/>
<path d="M326 132h36v26h-36z" fill="#6b5c4a"/>
<path d="M196 180v-70M270 180v-70M190 126h86M190 152h86" stroke="#8a6238" stroke-width="6"/>`,
        repeat(
          26,
          (i) =>
            `<rect x="${74 + ((i * 37) % 90) + (i % 2) * 230}" y="${104 + ((i * 23) % 70)}" width="14" height="7" rx="2" fill="#a89a82" opacity=".7"/>`,
        ),
        repeat(
          30,
          (i) =>
            `<circle cx="${(i * 47) % 460}" cy="${184 + (i % 4) * 7}" r="${9 + (i % 3) * 5}" fill="${['#4f8a45', '#3b7440', '#639e4e'][i % 3]}"/>`,
        ),
        word('Moss &amp; Mortar', 232, 52, 38, '#3b5a2e', SERIF),
      ),
  },
  {
    name: 'Beekeeper’s Summer',
    studio: 'Windfall',
    tags: [599, 597],
    features: ['Single-player', 'Cloud saves'],
    price: 8.99,
    daysOld: 158,
    reviews: 2_870,
    liked: 97,
    on: 'wm',
    text: 'Hives, meadows and a neighbour who is allergic. Nothing is urgent except the lime blossom.',
    // A bee is drawn around 0 0, wings first, so that the body covers where they join. Its scale
    // counts for line widths too: the outline of 3 becomes 3.9 on the middle bee.
    draw: ({ fade, word }) =>
      scene(
        fade('#ffe48a', '#ffc23d'),
        repeat(24, (i) => {
          // Eight cells to a row, the middle row moved by half a step of 62. Cell 9 is the second
          // of row 1: x is 62 + 31 = 93, y is 54 + 84 = 138.
          const [x, y] = [(i % 8) * 62 + (Math.floor(i / 8) % 2) * 31, Math.floor(i / 8) * 54 + 84];
          // A cell is 60 wide and would touch the next row at a distance of 51, so steps of 62 and
          // 54 leave narrow gaps, which the strokes close. (i * 5) % 3 runs 0, 2, 1, so neighbours
          // within a row differ in colour.
          return `<path transform="translate(${x} ${y})" d="M0-34l30 17v34L0 34l-30-17v-34z" fill="${['#f5a81c', '#ffb733', '#e88f0c'][(i * 5) % 3]}" stroke="#fff0b8" stroke-width="4"/>`;
        }),
        at(
          [
            [90, 150, 0.9],
            [250, 122, 1.3],
            [380, 158, 1],
          ],
          (x, y, size) => `<g transform="translate(${x} ${y}) rotate(-10) scale(${size})">
<ellipse cx="-6" cy="-20" rx="12" ry="18" fill="#fff" opacity=".85" transform="rotate(-20)"/><ellipse cx="12" cy="-18" rx="11" ry="17" fill="#fff" opacity=".85" transform="rotate(20)"/>
<ellipse rx="28" ry="18" fill="#ffd84a" stroke="#3a2410" stroke-width="3"/><path d="M-8-17v34M6-18v36" stroke="#3a2410" stroke-width="8"/><circle cx="20" cy="-3" r="3" fill="#3a2410"/></g>`,
        ),
        word('Beekeeper’s Summer', 230, 50, 36, '#5a3208', `${SERIF} font-style="italic"`),
      ),
  },
  {
    name: 'Quiet Quarry',
    studio: 'Slate & Son',
    tags: [599, 493],
    features: ['Single-player', 'Steam Workshop'],
    price: 21.99,
    off: 15,
    daysOld: 118,
    reviews: 1_980,
    liked: 85,
    on: 'wl',
    text: 'Run a small pit with large machines. Leave the hill more beautiful than you found it, or at least level.',
    // A later layer covers the one before except for a strip about 26 high. Colours are taken by i
    // without a remainder, so a sixth layer needs a sixth colour, or its fill would read
    // undefined. Sides of 140 carry even the first layer, which starts at 84, past the lower edge.
    draw: ({ fade, word }) =>
      scene(
        fade('#bfe0ea', '#f5efe0'),
        repeat(
          5,
          (i) =>
            `<path d="M0 ${84 + i * 26}l${90 + i * 20} 0 16 12h${130 - i * 14}l18-12H460v140H0z" fill="${['#d9b48a', '#c99c70', '#b58458', '#9c6c45', '#7f5535'][i]}"/>`,
        ),
        `<g transform="translate(270 150)"><rect x="-58" y="18" width="96" height="20" rx="10" fill="#2a2430"/><path d="M-48-20h60l16 38h-76z" fill="#f2b21d"/><path d="M-38-14h30v18h-30z" fill="#cfeaf5"/><path d="M16-8l58-52 44 42" stroke="#f2b21d" stroke-width="11" fill="none"/><path d="M104-26l32 12-8 24-28-4z" fill="#2a2430"/></g>`,
        word('QUIET QUARRY', 164, 56, 29, '#5f3d22', 'letter-spacing="3"'),
      ),
  },
  {
    name: 'Clockwork Canary',
    studio: 'Brass & Feather',
    tags: [21, 492, 597],
    features: ['Single-player', 'Full controller support'],
    price: 12.49,
    off: 30,
    score: 89,
    daysOld: 355,
    reviews: 4_460,
    liked: 96,
    on: 'wml',
    text: 'A bird with forty springs looks for the hand that wound it. Every room is a riddle that ticks.',
    // The third number is the radius of a wheel, whose teeth are the dashes of a thick circle.
    // Inner ring and spokes are shares of it: 52 gives a ring of 37.44 and spokes 72.8 long. The
    // title is two words because they differ in colour and place.
    draw: ({ fade, word }) =>
      scene(
        fade('#0f3d3a', '#1d6a5c'),
        at(
          [
            [72, 150, 46],
            [390, 66, 52],
            [420, 190, 38],
          ],
          (x, y, size) =>
            `<g transform="translate(${x} ${y})" fill="none" stroke="#c89a3c" opacity=".8"><circle r="${size}" stroke-width="9" stroke-dasharray="9 7"/><circle r="${size * 0.72}" stroke-width="6"/><path d="M${-size * 0.7} 0h${size * 1.4}M0 ${-size * 0.7}v${size * 1.4}" stroke-width="5"/></g>`,
        ),
        `<g transform="translate(236 138)"><path d="M-70 30C-60-30-20-56 24-44c34 8 40 44 14 66-30 26-70 24-108 8z" fill="#ffd23f"/>
<path d="M-70 30l-44 22 30-40z" fill="#e8a412"/><path d="M-30 2C-10-16 16-10 20 12 2 26-18 22-30 2z" fill="#e8a412"/>
<circle cx="30" cy="-22" r="11" fill="#0f3d3a"/><circle cx="33" cy="-25" r="4" fill="#fff"/><path d="M50-20l28 6-26 12z" fill="#ff7a2e"/>
<path d="M-20-46v-20h-14v-10h40v10h-14v18" fill="#c89a3c"/><path d="M-4 38v28M14 36v30" stroke="#c89a3c" stroke-width="5"/></g>`,
        word('Clockwork', 104, 52, 32, '#ffe9b0', SERIF),
        word('Canary', 124, 86, 32, '#ffd23f', SERIF),
      ),
  },
  {
    name: 'Dune Radio',
    studio: 'Long Wave',
    tags: [3834, 1695, 492],
    features: ['Single-player'],
    daysOld: -60,
    reviews: 0,
    liked: 0,
    on: 'wm',
    text: 'Walk towards the voice. It reads the weather for places that are no longer there.',
    // The waves keep their middle at y 43, beside the tip of the mast at 370 42, because one that
    // starts 6 higher is 12 longer: they run from 30 to 56, 24 to 62 and 18 to 68. Changing one
    // step means changing the other.
    draw: ({ fade, word }) =>
      scene(
        fade('#ff8f6b', '#ffd29a'),
        `<circle cx="230" cy="112" r="60" fill="#fff2d0" opacity=".9"/>
<path d="M0 150c90-50 160-10 240-20s150-50 220-10v95H0z" fill="#d9774a"/>
<path d="M0 182c110-50 200 10 300-14s120-20 160-6v53H0z" fill="#a84a36"/>
<path d="M352 150l18-108 18 108M358 116h24M363 88h14" stroke="#3a1a2a" stroke-width="4" fill="none"/>`,
        repeat(
          3,
          (i) =>
            `<path d="M${386 + i * 10} ${30 - i * 6}a${14 + i * 11} ${14 + i * 11} 0 0 1 0 ${26 + i * 12}" fill="none" stroke="#fff" stroke-width="3"/>`,
        ),
        `<path d="M110 178l4-24c0-8 12-8 12 0l4 24z" fill="#3a1a2a"/><circle cx="120" cy="144" r="6" fill="#3a1a2a"/>`,
        word('DUNE RADIO', 168, 56, 34, '#5a1c2a', 'letter-spacing="8" style="font-weight:400"'),
      ),
  },
];
