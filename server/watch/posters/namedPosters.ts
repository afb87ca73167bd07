/** Posters that were drawn for one title each, by that title. */
import { bg, type Draw, fir, rep, serif, stars, word } from './drawing';

/**
 * posterFor looks a title up here before it touches motif or palette, and a hit is returned as it
 * is, so a key has to equal the title to the letter: the Mapmaker key holds the curly ’, and a
 * straight one would miss. Nothing is lettered on afterwards, so each drawing sets its own title.
 * The space is 200 wide and 300 high, as in the ferry's water, which starts at y 204 and is 96
 * high. Strings are joined in painting order, back to front: bg comes first because it would cover
 * whatever stood before it.
 */
export const namedPosters: Record<string, Draw> = {
  'The Long Ferry': (fade) =>
    bg(fade('#191338', '#7b3560', '#f5a06c')) +
    stars(16, 200, 120) +
    `<circle cx="142" cy="108" r="25" fill="#ffe9c9"/><rect y="204" width="200" height="96" fill="${fade('#4a2553', '#120c28')}"/>${rep(6, (i) => `<rect x="${112 + i * 3}" y="${212 + i * 11}" width="${60 - i * 7}" height="2" rx="1" fill="#ffd9a8" opacity=".5"/>`)}<path d="M22 196h156l-19 26H44z" fill="#0d0920"/><path d="M50 170h104v26H50zM70 150h62v20H70z" fill="#221634"/><rect x="112" y="130" width="13" height="20" fill="#e25a48"/>${rep(8, (i) => `<rect x="${57 + i * 11.5}" y="179" width="6" height="7" fill="#ffd58a"/>`)}${rep(4, (i) => `<rect x="${77 + i * 13}" y="157" width="7" height="6" fill="#ffd58a"/>`)}` +
    word('THE LONG', 100, 36, 12, '#ffe9c9', 'letter-spacing="6"') +
    word('FERRY', 100, 72, 42, '#fff6e8', 'letter-spacing="2"'),
  'Paper Foxes': (fade) =>
    bg(fade('#0d4d55', '#17776f')) +
    `<path d="M44 92l22 62 34-14zM156 92l-22 62-34-14z" fill="#d9572b"/><path d="M44 92l14 48 20-6zM156 92l-14 48-20-6z" fill="#7a2a1c"/><path d="M58 140l42-10 42 10 8 40-50 56-50-56z" fill="#f47c3c"/><path d="M50 180l34 6 16 50zM150 180l-34 6-16 50z" fill="#fff1dd"/><path d="M100 130l-16 56 16 50 16-50z" fill="#ff9655"/><path d="M72 168l14 4-12 4zM128 168l-14 4 12 4zM93 226h14l-7 10z" fill="#20131a"/>` +
    word('Paper', 62, 46, 30, '#ffe2bd', `${serif} font-style="italic"`) +
    word('Foxes', 132, 74, 36, '#ffe2bd', `${serif} font-style="italic"`),
  'Night Bakery': (fade) =>
    bg(fade('#10142f', '#2a2352')) +
    stars(10, 200, 60) +
    `<path d="M34 214v-76a66 66 0 0 1 132 0v76z" fill="${fade('#ffc766', '#ff8f45')}"/><path d="M100 72v142M34 150h132" stroke="#3b2130" stroke-width="5"/><ellipse cx="66" cy="200" rx="24" ry="13" fill="#8a4520"/><ellipse cx="134" cy="196" rx="25" ry="17" fill="#a0562a"/><path d="M120 188l8 10M132 184l8 12M52 194l6 9M64 190l7 10" stroke="#ffd9a0" stroke-width="3" stroke-linecap="round"/><rect x="22" y="212" width="156" height="12" rx="3" fill="#5b2f3a"/>` +
    word('Night Bakery', 100, 262, 23, '#ffe6bf', serif) +
    word('OPEN UNTIL SUNRISE', 100, 281, 7.5, '#d7b6c9', 'letter-spacing="2.5"'),
  'Low Tide': (fade) =>
    bg(fade('#f7e2cb', '#ecab92')) +
    `<circle cx="100" cy="170" r="50" fill="#fff7ea"/><rect y="170" width="200" height="130" fill="${fade('#8fb4b8', '#38606f')}"/><path d="M50 170a50 50 0 0 0 100 0z" fill="#fff7ea" opacity=".25"/><path d="M97 144h6l3 14-2 12h-8l-2-12z" fill="#2b3442"/><circle cx="100" cy="140" r="4" fill="#2b3442"/><path d="M97 172h6l2 24h-10z" fill="#2b3442" opacity=".3"/>` +
    word('low tide', 100, 60, 38, '#7d4a4f', 'letter-spacing="-1" style="font-weight:400"'),
  'Signal to Noise': () =>
    bg('#150a12') +
    rep(
      9,
      (i) =>
        `<circle cx="132" cy="190" r="${14 + i * 17}" fill="none" stroke="#ff4d3d" stroke-width="${7 - i * 0.7}" opacity="${1 - i * 0.09}"/>`,
    ) +
    `<circle cx="132" cy="190" r="6" fill="#fff"/>` +
    ['SIGNAL', 'TO', 'NOISE']
      .map(
        (t, i) =>
          `<text x="14" y="${48 + i * 34}" font-size="36" font-weight="700" fill="#fbeee6" letter-spacing="-1">${t}</text>`,
      )
      .join(''),
  'The Mapmaker’s Daughter': () =>
    bg('#efe2c4') +
    rep(
      7,
      (i) =>
        `<path transform="translate(104 186) rotate(${i * 5}) scale(${0.25 + i * 0.19})" d="M-60-12C-56-52-8-60 22-50S70-14 58 18 10 56-22 48-64 20-60-12z" fill="none" stroke="#b78a55" stroke-width="${1.6 / (0.25 + i * 0.19)}"/>`,
    ) +
    `<path d="M20 268C52 226 74 262 92 214s48-16 66-64" fill="none" stroke="#b8342c" stroke-width="3" stroke-dasharray="7 5"/><path d="M151 140l14 14M165 140l-14 14" stroke="#b8342c" stroke-width="4"/>` +
    word('The', 100, 30, 14, '#4b3524', `${serif} font-style="italic"`) +
    word('Mapmaker’s', 100, 56, 25, '#4b3524', serif) +
    word('Daughter', 100, 84, 27, '#4b3524', serif),
  // The word is set before the blades, so the blades grow over its letters; the two dots come last
  // because they lie on the blade of i = 3. Tilt repeats after five blades, height after four and
  // colour after three, so no two of the eleven are alike. For i = 4 the foot is at x -6 + 84 = 78
  // and y 294, the tilt is 44 - 22 = 22 degrees, the height 128 and the colour '#22593a'. The
  // height has to stay positive, since its minus sign is written into the path.
  Moss: (fade) =>
    bg(fade('#0a1a14', '#2f5a34')) +
    word('MOSS', 100, 178, 56, '#cfeaa6', 'letter-spacing="-3"') +
    rep(
      11,
      (i) =>
        `<path transform="translate(${-6 + i * 21} ${302 - (i % 3) * 8}) rotate(${(i % 5) * 11 - 22})" d="M0 0C-16-44-12-96 0-${128 + (i % 4) * 14} 12-96 16-44 0 0z" fill="${['#17412b', '#22593a', '#0f3122'][i % 3]}"/>`,
    ) +
    `<circle cx="62" cy="246" r="3" fill="#f5f0b0"/><circle cx="74" cy="246" r="3" fill="#f5f0b0"/>`,
  'Eleven Doors': (fade) =>
    bg(fade('#2b2f63', '#1c1d44')) +
    rep(12, (i) => {
      // The cells fill row by row, four to a row: the remainder of i gives the column and the
      // whole quotient the row. Columns stand 39 apart for doors 30 wide, rows 66 apart for doors
      // 54 high, which leaves gaps of 9 and 12. The one open door is i = 6, in column 2 and row 1
      // counted from 0, at x 26 + 78 = 104 and y 30 + 66 = 96. The last door, i = 11, ends at x
      // 173 and y 216, clear of the words set beneath. Of the twelve, eleven stay closed.
      const x = 26 + (i % 4) * 39,
        y = 30 + Math.floor(i / 4) * 66,
        o = i === 6;
      // An open door gets a leaf and a patch of light, a closed one a knob. With x 104 and y 96
      // the leaf swings out to x 93, over the gap and 2 units of door 5, which is painted before
      // it. The light widens from 30 to 58 units between y 150 and 174, but the row below starts
      // at 162 and is painted later, so its doors cover the light where they meet. Closed doors
      // take their colour from i % 3; with four doors to a row it moves on by one each row, so
      // neighbours above and beside differ.
      return `<rect x="${x}" y="${y}" width="30" height="54" rx="2" fill="${o ? '#ffd35c' : ['#454a8f', '#3b3f80', '#525aa6'][i % 3]}"/>${o ? `<path d="M${x} ${y}l-11 7v54l11-7z" fill="#6c74c4"/><path d="M${x} ${y + 54}h30l14 24h-58z" fill="#ffd35c" opacity=".35"/>` : `<circle cx="${x + 24}" cy="${y + 29}" r="1.8" fill="#d7d9ff"/>`}`;
    }) +
    word('Eleven', 100, 252, 24, '#fff') +
    word('Doors', 100, 279, 30, '#ffd35c'),
  'Orbit 9': (fade) =>
    bg(fade('#04060e', '#122446')) +
    stars(34, 200, 220) +
    `<circle cx="100" cy="352" r="152" fill="${fade('#ffb46f', '#b23e5c')}"/><ellipse cx="100" cy="240" rx="150" ry="22" fill="none" stroke="#ffe1bd" stroke-width="3" opacity=".7" transform="rotate(-9 100 240)"/><g transform="translate(124 138) rotate(24)"><rect x="-10" y="-6" width="20" height="24" rx="7" fill="#f3f5fb"/><circle cy="-12" r="10" fill="#f3f5fb"/><rect x="-7" y="-16" width="14" height="8" rx="4" fill="#22345c"/></g><path d="M118 150C90 176 92 200 60 208" stroke="#f3f5fb" fill="none" opacity=".6"/>` +
    word('ORBIT', 84, 62, 30, '#fff', 'letter-spacing="7" style="font-weight:400"') +
    word('9', 164, 62, 34, '#ffb46f'),
  'Sunday Drivers': () =>
    bg('#ffcf45') +
    `<circle cx="150" cy="120" r="32" fill="#ff7a4d"/><path d="M0 190c40-40 84-36 118-8s60 8 82-6v124H0z" fill="#2f9c7c"/><path d="M0 232c56-20 130-16 200 4v64H0z" fill="#1d6f63"/><path d="M34 226c2-16 8-18 22-20l14-20h46l20 20c22 2 28 6 28 20z" fill="#e23f43"/><path d="M76 192h20v14H66zM102 192h12l14 14h-26z" fill="#dff4ff"/><circle cx="62" cy="228" r="12" fill="#241a2b"/><circle cx="136" cy="228" r="12" fill="#241a2b"/><circle cx="62" cy="228" r="4.5" fill="#fff"/><circle cx="136" cy="228" r="4.5" fill="#fff"/>` +
    `<g transform="rotate(-5 100 60)">${word('SUNDAY', 96, 50, 36, '#241a2b', 'letter-spacing="-1"')}${word('DRIVERS', 100, 82, 36, '#241a2b', 'letter-spacing="-1"')}</g>`,
  'Glass Mountain': (fade) =>
    bg(fade('#251050', '#b4467f', '#ffb68a')) +
    `<path d="M100 74L20 250h160z" fill="#d8c8ff"/><path d="M100 74L64 250H20z" fill="#8f7be0"/><path d="M100 74l20 96-56 80z" fill="#b7a5f5"/><path d="M100 74l80 176-60-80z" fill="#f4ecff"/><path d="M120 170l60 80h-70z" fill="#a992ee"/><rect y="250" width="200" height="50" fill="#1c0c3c"/><circle cx="46" cy="66" r="11" fill="#fff2d8"/>` +
    word('GLASS MOUNTAIN', 100, 280, 15, '#f4ecff', 'letter-spacing="2"'),
  'The Quiet Floor': () =>
    bg('#0b1116') +
    `<path d="M0 0l74 96v92L0 300zM200 0l-74 96v92l74 112z" fill="#16232b"/><path d="M0 300l74-112h52l74 112z" fill="#1d3038"/><path d="M74 96h52v92H74z" fill="#0f1a20"/><path d="M84 112h32v76H84z" fill="#ff5a4a"/><path d="M84 188h32l34 112H50z" fill="#ff5a4a" opacity=".28"/><path d="M97 150h7l3 38h-13z" fill="#0b1116"/><circle cx="100.500" cy="146" r="4.500" fill="#0b1116"/>` +
    word('THE QUIET FLOOR', 100, 40, 12, '#d6e4ea', 'letter-spacing="3"'),
  'Kites over Minato': (fade) =>
    bg(fade('#4fb3ea', '#bfe8f2', '#fff1cf')) +
    `<g fill="#fff" opacity=".9"><ellipse cx="38" cy="170" rx="46" ry="15"/><ellipse cx="58" cy="158" rx="28" ry="16"/><ellipse cx="170" cy="196" rx="48" ry="14"/></g>` +
    [
      [62, 104, '#ff5d5d', 1],
      [140, 108, '#ffc23d', 1.2],
      [108, 178, '#5a55d6', 0.8],
    ]
      .map(
        ([x, y, c, s]) =>
          `<g transform="translate(${x} ${y}) rotate(18) scale(${s})"><path d="M0-24l17 20L0 26-17-4z" fill="${c}"/><path d="M0-24V26M-17-4h34" stroke="#fff" opacity=".6"/><path d="M0 26c14 14-12 22 2 40" stroke="${c}" fill="none" stroke-width="2"/></g>`,
      )
      .join('') +
    `<path d="M0 262l30-20 30 20v-8l40-24 40 24v10l28-16 32 18v40H0z" fill="#27406b"/>` +
    word('KITES', 60, 40, 30, '#fff') +
    word('over Minato', 128, 60, 14, '#1d3d66', `${serif} font-style="italic"`),
  'A Parliament of Rooks': (fade) =>
    bg(fade('#c2302f', '#8b1626')) +
    `<circle cx="104" cy="150" r="66" fill="#f7dcc0"/><path d="M92 300c4-60 2-96-6-124l-32-30 32 16-8-40 16 34 12-52 2 56 30-30-22 44 36-8-40 24c-8 30-6 70 0 110z" fill="#1a0d14"/>` +
    [
      [40, 96],
      [150, 84],
      [168, 128],
      [28, 140],
      [120, 60],
    ]
      .map(
        ([x, y], i) =>
          `<path transform="translate(${x} ${y}) scale(${0.8 + (i % 3) * 0.25})" d="M0 0c-6-8-12-8-18-5 8 0 11 5 18 11 7-6 10-11 18-11-6-3-12-3-18 5z" fill="#1a0d14"/>`,
      )
      .join('') +
    word('A Parliament', 100, 28, 19, '#f7dcc0', serif) +
    word('of Rooks', 100, 48, 19, '#f7dcc0', serif),
  'Two Umbrellas': (fade) =>
    bg(fade('#f4a9bf', '#fbe3da')) +
    rep(26, (i) => `<path d="M${(i * 37) % 200} ${(i * 53) % 250}l-5 16" stroke="#fff" opacity=".7"/>`) +
    `<path d="M18 164a46 46 0 0 1 92 0z" fill="#d93a5e"/><path d="M90 148a48 48 0 0 1 96 0z" fill="#3c5fb0"/><path d="M64 164v52M138 148v68" stroke="#42283a" stroke-width="3"/><path d="M52 186h22l6 52H46z" fill="#42283a"/><path d="M126 176h24l6 62h-36z" fill="#6b3a55"/><circle cx="63" cy="178" r="9" fill="#42283a"/><circle cx="138" cy="168" r="9" fill="#6b3a55"/><path d="M0 238h200v62H0z" fill="#e58aa4"/>` +
    word('Two Umbrellas', 100, 276, 20, '#fff', `${serif} font-style="italic"`),
  'Bear With Me': () =>
    bg('#86cbbd') +
    `<circle cx="48" cy="122" r="26" fill="#6b3f2a"/><circle cx="152" cy="122" r="26" fill="#6b3f2a"/><circle cx="48" cy="122" r="13" fill="#d79a6e"/><circle cx="152" cy="122" r="13" fill="#d79a6e"/><ellipse cx="100" cy="184" rx="82" ry="76" fill="#8a5436"/><ellipse cx="100" cy="212" rx="36" ry="28" fill="#eec39b"/><ellipse cx="100" cy="198" rx="12" ry="8" fill="#2b1a18"/><path d="M100 206v12m-14 0c5 7 23 7 28 0" stroke="#2b1a18" stroke-width="3" fill="none" stroke-linecap="round"/><circle cx="70" cy="172" r="6" fill="#2b1a18"/><circle cx="130" cy="172" r="6" fill="#2b1a18"/><path d="M58 156l18-6M142 150l-18 4" stroke="#2b1a18" stroke-width="4" stroke-linecap="round"/>` +
    word('BEAR WITH ME', 100, 52, 21, '#173f3c', 'letter-spacing="-.5"'),
  'Winter Count': (fade) =>
    bg(fade('#dde7f2', '#a6b9d0')) +
    rep(9, (i) =>
      fir(
        12 + i * 23,
        200 + (i % 3) * 10,
        1 + (i % 3) * 0.35,
        ['#5c7896', '#48637f', '#6f8aa6'][i % 3] ?? '',
      ),
    ) +
    `<path d="M0 214c60-16 140-14 200 4v82H0z" fill="#f7fafd"/><path d="M82 214h40v-24l-20-17-20 17z" fill="#c8382f"/><path d="M76 194l26-23 26 23" fill="none" stroke="#fff" stroke-width="6"/><rect x="97" y="198" width="10" height="16" fill="#ffd98a"/>` +
    rep(20, (i) => `<circle cx="${(i * 61) % 200}" cy="${(i * 41) % 270}" r="1.7" fill="#fff"/>`) +
    word('winter count', 100, 262, 22, '#2c4058', 'letter-spacing="3" style="font-weight:400"'),
  'Neon Laundry': (fade) =>
    bg(fade('#160a36', '#35105a')) +
    [0, 1, 2, 3]
      .map((i) => {
        // Two columns by two rows, 88 apart both ways, with x and y near the middle of a panel.
        // For i = 3 that is x 56 + 88 = 144, y 128 + 88 = 216 and the last colour. Panels reach 38
        // to either side of x, so the margins are 18 on the left and 200 - 182 = 18 on the right,
        // and the top row starts at y 90, below both title lines. The colours go by the same i: a
        // fifth panel without a fifth colour would write the word undefined into its markup, and
        // would run past the bottom at 300.
        const x = 56 + (i % 2) * 88,
          y = 128 + Math.floor(i / 2) * 88,
          c = ['#ff4fa3', '#3fe0f0', '#ffe14f', '#a77bff'][i];
        // The opaque panel has to come first, then the faint disc, its ring and the wave on top.
        // For i = 0 the panel starts at 18, 90 and the ring sits at 56, 131, which is 3 below y.
        // Radius 25 and half the stroke make 27, so 11 units stay free on either side. The wave's
        // relative steps of 20 and 12 take it from x - 16 to x + 16, inside the ring. Each string
        // is one element of the mapped array, so the join that follows is needed: adding the array
        // itself would put commas between the panels.
        return `<rect x="${x - 38}" y="${y - 38}" width="76" height="78" rx="8" fill="#241050"/><circle cx="${x}" cy="${y + 3}" r="25" fill="${c}" opacity=".18"/><circle cx="${x}" cy="${y + 3}" r="25" fill="none" stroke="${c}" stroke-width="4"/><path d="M${x - 16} ${y + 8}c8-9 12 6 20-2s8 2 12-2" stroke="${c}" stroke-width="3" fill="none"/>`;
      })
      .join('') +
    word('NEON', 100, 44, 34, '#ff8cc6', 'letter-spacing="5"') +
    word('laundry', 100, 70, 22, '#7df0fa', `${serif} font-style="italic"`),
  'The Whale Choir': (fade) =>
    bg(fade('#bfeadb', '#1f7f8c', '#08263f')) +
    `<path d="M20 176c10-44 66-58 112-44 24 8 34 18 44 10l14-16c2 16-4 24-12 30 8 2 14 8 16 20-12-6-22-6-32-4-22 30-64 40-98 30-24-6-40-14-44-26z" fill="#0d3550"/><path d="M22 180c22 14 66 20 108 4-22 28-84 30-108-4z" fill="#cfeee6" opacity=".75"/><circle cx="58" cy="164" r="3" fill="#fff"/>` +
    rep(
      9,
      (i) =>
        `<circle cx="${40 + ((i * 29) % 130)}" cy="${100 - ((i * 17) % 64)}" r="${2 + (i % 4)}" fill="none" stroke="#fff" opacity=".8"/>`,
    ) +
    word('The Whale Choir', 100, 262, 19, '#e9fff8', serif),
  'Half a Lemon': () =>
    bg('#f6efd9') +
    `<circle cx="100" cy="170" r="74" fill="#f7c821"/><circle cx="100" cy="170" r="66" fill="#fffbe8"/>${rep(8, (i) => `<path transform="rotate(${i * 45} 100 170)" d="M100 164L82 118c8-9 28-9 36 0z" fill="#ffdc4a"/>`)}<path d="M0 170h200v130H0z" fill="#f6efd9"/>` +
    word('half', 62, 224, 40, '#2f4a38', 'letter-spacing="-2"') +
    word('a lemon', 100, 262, 40, '#2f4a38', 'letter-spacing="-2"'),
};
