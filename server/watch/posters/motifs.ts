/** Scenes that posters are composed of. Each leaves the upper third to the title. */
import { bg, type Draw, fir, rep, stars } from './drawing';

/** Two colours of the background, a strong one, a dark one and a light one. */
export type Palette = readonly [top: string, bottom: string, strong: string, dark: string, light: string];

/**
 * The last colour is the one that stands out from the background, not always a pale one: on the
 * pale sand, mint, rose, ice, lemon and cream it is a deep tone. In lemon and cream it even equals
 * the dark one, so shapes in those two colours merge there.
 */
export const palettes = {
  dusk: ['#2a1b4e', '#d9667a', '#ffb067', '#160d2b', '#fff0dc'],
  sea: ['#0b3a53', '#3fa7a3', '#ffd36b', '#062130', '#eafcf6'],
  sand: ['#f6dfb6', '#e89a62', '#c8412f', '#4a2420', '#5a2a20'],
  mint: ['#bfe8d4', '#6fb9a4', '#f0654f', '#17433f', '#123833'],
  coal: ['#17171d', '#33323f', '#e8503a', '#08080b', '#f4efe8'],
  rose: ['#f8cdd2', '#e57d96', '#7b2b62', '#3b1233', '#4d1740'],
  ice: ['#dcebf7', '#8fb4d6', '#e4604c', '#22415f', '#1c3954'],
  forest: ['#0f2c22', '#4d8a55', '#f4c95d', '#081811', '#f1f6d8'],
  lemon: ['#fbe27a', '#f2b134', '#2b5bb5', '#2a1f3d', '#2a1f3d'],
  violet: ['#1d1147', '#7d3fb0', '#5fe0d4', '#0e0726', '#f3e9ff'],
  cream: ['#f4ecda', '#e4d3b2', '#2f6a5d', '#3a2c22', '#3a2c22'],
  wine: ['#5b1230', '#b23347', '#f5c7a0', '#240510', '#ffeedd'],
} satisfies Record<string, Palette>;

/**
 * Each scene takes a palette first and returns the drawing function that picture runs with its
 * fade. Scenes that ignore fade have a flat background. Later shapes cover earlier ones, so the
 * order within each string matters.
 */
export const motifs = {
  // The snow caps start exactly at the two summits, 52 152 and 126 136, and follow their slopes.
  // Moving a summit means moving its cap. The sun comes before the mountains so that they hide
  // part of it.
  peaks:
    ([top, bottom, strong, dark, light]: Palette) =>
    (fade) =>
      `${bg(fade(top, bottom))}<circle cx="138" cy="142" r="30" fill="${strong}"/><path d="M-10 250l62-98 34 50 40-66 84 120v60H-10z" fill="${dark}" opacity=".6"/><path d="M52 152l-17 27 12-4 8 8 11-9zM126 136l-18 30 13-5 8 9 12-10z" fill="${light}"/><path d="M-10 262c50-30 90-24 130-4s70 4 100-8v60H-10z" fill="${dark}"/>`,
  // Towers are 25 wide but only 24 apart, so no sky shows between them. Tops vary by remainder:
  // tower 2 starts at 158 + 82 % 72 = 168. With a height of 160 even the highest runs past the
  // lower edge. Windows fill two columns and four rows.
  city:
    ([top, bottom, strong, dark, light]) =>
    (fade) =>
      `${bg(fade(top, bottom))}<circle cx="62" cy="138" r="24" fill="${light}" opacity=".9"/>${rep(9, (i) => {
        const [x, y] = [i * 24 - 8, 158 + ((i * 41) % 72)];
        const windows = rep(8, (k) =>
          (i * 3 + k) % 3
            ? `<path d="M${x + 5 + (k % 2) * 9} ${y + 9 + Math.floor(k / 2) * 15}h5v7h-5z" fill="${strong}"/>`
            : '',
        );
        return `<path d="M${x} ${y}h25v160h-25z" fill="${dark}" opacity="${0.72 + (i % 3) * 0.14}"/>${windows}`;
      })}`,
  // The boat comes first so that the front of the water laps over its hull. Six arcs of 40 from
  // -40 end exactly at the right edge, 200; one fewer would leave a gap. Odd rows shift by 20 so
  // that crests don't line up.
  waves:
    ([top, bottom, strong, dark, light]) =>
    (fade) =>
      `${bg(fade(top, bottom))}<path d="M92 118v60H48z" fill="${light}"/><path d="M98 106v72h44z" fill="${strong}"/><path d="M40 184h116l-18 22H58z" fill="${dark}"/>${rep(5, (i) => `<path d="M${-40 + (i % 2) * 20} ${212 + i * 20}q20-16 40 0t40 0 40 0 40 0 40 0 40 0v100H-40z" fill="${i % 2 ? bottom : dark}" opacity="${0.5 + i * 0.1}"/>`)}`,
  // Bars in the background colour cut the sun into stripes and thicken downwards from 2 to 10.4.
  // The clip keeps the sun's rectangle within its circle.
  stripes:
    ([top, bottom, strong, dark]) =>
    () =>
      `${bg(top)}<clipPath id="sun"><circle cx="100" cy="200" r="74"/></clipPath><g clip-path="url(#sun)"><path d="M0 110h200v190H0z" fill="${strong}"/>${rep(7, (i) => `<path d="M0 ${186 + i * 14}h200v${2 + i * 1.4}H0z" fill="${top}"/>`)}</g><path d="M92 208h16l6 66H86z" fill="${dark}"/><circle cx="100" cy="196" r="11" fill="${dark}"/><path d="M0 272h200v28H0z" fill="${bottom}"/>`,
  // The pane is inset by 10 on each side of the dark rectangle, which leaves the frame. The
  // glazing bars come after the figure, so it appears to sit behind the glass.
  window:
    ([top, bottom, strong, dark, light]) =>
    () =>
      `${bg(top)}${rep(12, (i) => `<path d="M0 ${i * 26}h200" stroke="${bottom}" opacity=".5"/>`)}<path d="M38 112h124v150H38z" fill="${dark}"/><path d="M48 122h104v130H48z" fill="${strong}"/><path d="M74 252c0-30 8-42 26-46 18 4 26 16 26 46z" fill="${dark}"/><circle cx="100" cy="188" r="16" fill="${dark}"/><path d="M97 122h6v60h-6zM48 176h104v5H48z" fill="${dark}" opacity=".5"/><path d="M30 258h140v10H30z" fill="${light}"/>`,
  // Dashes start at 184, 189, 204, 229 and 264 and grow with the distance from the horizon at 178.
  // Each moves left by 0.8 while widening by 1.6, which keeps it centred on 100. The ground covers
  // the lower half of the sun.
  road:
    ([top, bottom, strong, dark, light]) =>
    (fade) =>
      `${bg(fade(top, bottom))}<circle cx="100" cy="176" r="40" fill="${strong}"/><path d="M0 178h200v122H0z" fill="${dark}"/><path d="M94 178h12l68 122H26z" fill="${bottom}" opacity=".45"/>${rep(5, (i) => `<path d="M${99 - i * 0.8} ${184 + i * i * 5}h${2 + i * 1.6}v${5 + i * 4}h${-2 - i * 1.6}z" fill="${light}"/>`)}${rep(4, (i) => `<path d="M${24 - i * 12} ${178 - i * 8}v${22 + i * 18}M${176 + i * 12} ${178 - i * 8}v${22 + i * 18}" stroke="${dark}" stroke-width="${2 + i}"/>`)}`,
  // The ring is two half ellipses with the same ends: the far half is drawn before the disc and
  // the near half after it, so the ring seems to pass around the planet. The lower shade uses the
  // disc's own radius, 52, to meet its edge.
  planet:
    ([top, bottom, strong, dark, light]) =>
    (fade) =>
      `${bg(fade(top, bottom))}${stars(40, 200, 300, light)}<g transform="rotate(-16 100 196)"><path d="M14 196a86 20 0 0 1 172 0" fill="none" stroke="${light}" stroke-width="5"/><circle cx="100" cy="196" r="52" fill="${strong}"/><path d="M50 210a52 52 0 0 0 100 0c-30 14-70 14-100 0z" fill="${bottom}"/><path d="M14 196a86 20 0 0 0 172 0" fill="none" stroke="${light}" stroke-width="5"/></g><circle cx="164" cy="122" r="9" fill="${dark}"/>`,
  // Hill, walls, roof and firs share the dark colour and merge into one outline, so the windows
  // must come after the walls to be seen.
  house:
    ([top, bottom, strong, dark, light]) =>
    (fade) =>
      `${bg(fade(top, bottom))}<circle cx="148" cy="126" r="18" fill="${light}" opacity=".85"/><path d="M-10 250c50-40 150-44 220 0v60H-10z" fill="${dark}"/><path d="M74 168h58v62H74z" fill="${dark}"/><path d="M64 172l39-40 39 40z" fill="${dark}"/><path d="M84 182h15v17H84zM107 182h15v17h-15z" fill="${strong}"/>${fir(36, 240, 1.5, dark)}${fir(170, 244, 1.2, dark)}${rep(3, (i) => `<circle cx="${124 + i * 6}" cy="${128 - i * 13}" r="${5 + i * 3}" fill="${light}" opacity=".35"/>`)}`,
  // Ten petals at 36 degrees close the circle, and an even number is needed for the two colours to
  // alternate all the way round. The centre, radius 17, hides the petals' roots, and the dots turn
  // at a distance of 10 within it.
  bloom:
    ([top, bottom, strong, dark, light]) =>
    () =>
      `${bg(top)}<path d="M100 200c4 40-6 70 4 110" stroke="${dark}" stroke-width="6" fill="none"/><path d="M104 270c30-30 52-22 60-26-6 26-30 38-60 34zM98 252c-24-22-44-18-54-20 8 22 28 32 54 28z" fill="${dark}"/>${rep(10, (i) => `<path transform="rotate(${i * 36} 100 176)" d="M100 170c-22-18-18-46 0-62 18 16 22 44 0 62z" fill="${i % 2 ? strong : bottom}"/>`)}<circle cx="100" cy="176" r="17" fill="${dark}"/>${rep(8, (i) => `<circle transform="rotate(${i * 45} 100 176)" cx="100" cy="166" r="2" fill="${light}"/>`)}`,
  // Fish 8 is the odd one out, in the strong colour and half as large again. It lands at x 24 +
  // 376 % 160 = 80, y 118 + 2 * 36 = 190, near the middle. Changing the multipliers moves it too.
  shoal:
    ([top, bottom, strong, dark, light]) =>
    (fade) =>
      `${bg(fade(top, bottom))}${rep(14, (i) => {
        const fill = i === 8 ? strong : dark;
        return `<g transform="translate(${24 + ((i * 47) % 160)} ${118 + Math.floor(i / 3) * 36}) scale(${i === 8 ? 1.5 : 0.9 + (i % 3) * 0.1})"><path d="M-18 0c8-12 22-12 30 0-8 12-22 12-30 0zM10 0l12-8v16z" fill="${fill}"/><circle cx="-9" cy="-2" r="1.8" fill="${light}"/></g>`;
      })}`,
  // The same keyhole outline is drawn twice, large in the strong colour and smaller in the dark
  // one, so what remains of the first forms the rim.
  lock:
    ([top, bottom, strong, dark, light]) =>
    () =>
      `${bg(top)}<path d="M0 0l200 300H0z" fill="${bottom}" opacity=".5"/><circle cx="100" cy="164" r="42" fill="${strong}"/><path d="M86 176h28l18 96H68z" fill="${strong}"/><circle cx="100" cy="164" r="26" fill="${dark}"/><path d="M92 178h16l12 80H80z" fill="${dark}"/><path d="M97 216h7l5 42H91z" fill="${light}"/><circle cx="100.500" cy="210" r="5" fill="${light}"/>`,
  // Each step is 30 wide and 24 higher than the one before, with enough height to run off the
  // lower edge. The figure stands on the fifth, whose top is 288 - 4 * 24 = 192, so changing the
  // rise means moving the figure.
  steps:
    ([top, bottom, strong, dark, light]) =>
    () =>
      `${bg(top)}${rep(7, (i) => `<path d="M${-10 + i * 30} ${288 - i * 24}h30v${60 + i * 30}h-30z" fill="${i % 2 ? bottom : strong}"/><path d="M${-10 + i * 30} ${288 - i * 24}h30v7h-30z" fill="${light}" opacity=".75"/>`)}<path d="M127 158h8l4 32h-16z" fill="${dark}"/><circle cx="131" cy="151" r="6.500" fill="${dark}"/><path d="M125 190h6v-2M131 190h6" stroke="${dark}" stroke-width="4"/>`,
  // A bird's y repeats the curve of its wire, with x / 200 as the position along it. Bird 1 sits
  // at x 61 on wire 1: 154 + 21 * 2 * 0.305 * 0.695 is about 163. If the wires' spacing or sag
  // changes, this sum must change as well, or the birds float.
  wires:
    ([top, bottom, , dark, light]) =>
    (fade) =>
      `${bg(fade(top, bottom))}${rep(5, (i) => `<path d="M0 ${130 + i * 24}q100 ${24 - i * 3} 200 0" stroke="${dark}" fill="none" stroke-width="1.600"/>`)}${rep(
        9,
        (i) => {
          const [x, row] = [18 + ((i * 43) % 168), i % 5];
          const y = 130 + row * 24 + (24 - row * 3) * 2 * (x / 200) * (1 - x / 200);
          return `<path transform="translate(${x} ${y})" d="M-7-1c-2-10 4-15 9-15 4 0 6 2 9 4l-5 1c0 8-5 11-13 10z" fill="${i === 4 ? light : dark}"/>`;
        },
      )}<path d="M0 262c70-24 140-18 200 0v38H0z" fill="${dark}"/>`,
  // The dark colour is the background here, and the two see-through circles lie under the flame as
  // its glow.
  flame:
    ([top, , strong, dark, light]) =>
    () =>
      `${bg(dark)}<circle cx="100" cy="160" r="90" fill="${top}" opacity=".6"/><circle cx="100" cy="160" r="58" fill="${strong}" opacity=".25"/><path d="M100 112c26 32 22 62 0 70-22-8-26-38 0-70z" fill="${strong}"/><path d="M100 142c11 16 9 32 0 36-9-4-11-20 0-36z" fill="${light}"/><path d="M98 180h4v12h-4z" fill="${dark}"/><path d="M78 190h44v110H78z" fill="${light}"/><path d="M78 190h14v40c0 10-14 10-14 0zM108 190h14v110h-14z" fill="${strong}" opacity=".3"/>`,
  // The dark ellipse spans 42 to 146, the exact width of the cup's rim. Steam rises at 72, 94 and
  // 116, evenly around the cup's middle at 94.
  cup:
    ([top, bottom, strong, dark, light]) =>
    () =>
      `${bg(top)}<ellipse cx="100" cy="262" rx="86" ry="17" fill="${bottom}"/><path d="M42 178h104c0 54-14 80-52 80s-52-26-52-80z" fill="${strong}"/><circle cx="150" cy="206" r="18" fill="none" stroke="${strong}" stroke-width="9"/><ellipse cx="94" cy="178" rx="52" ry="12" fill="${dark}"/>${rep(3, (i) => `<path d="M${72 + i * 22} 158c-14-14 12-22 0-42" stroke="${light}" stroke-width="4" stroke-linecap="round" fill="none" opacity=".75"/>`)}`,
  // The rails come before the engine so that it stands on them, and the dark bar at its foot comes
  // last to cover the lower edge of the body.
  train:
    ([top, bottom, strong, dark, light]) =>
    (fade) =>
      `${bg(fade(top, bottom))}<path d="M0 248h200v52H0z" fill="${dark}"/><path d="M66 248L20 300M134 248l46 52M60 262h80M46 280h108" stroke="${light}" stroke-width="3" opacity=".5"/><path d="M58 138c0-22 84-22 84 0v104H58z" fill="${strong}"/><path d="M68 144h64v40H68z" fill="${dark}"/><path d="M72 148h26v32H72zM102 148h26v32h-26z" fill="${light}" opacity=".85"/><path d="M58 198h84v8H58z" fill="${light}"/><circle cx="74" cy="222" r="7" fill="${light}"/><circle cx="126" cy="222" r="7" fill="${light}"/><path d="M50 240h100v12H50z" fill="${dark}"/>`,
  // The lids' curves reach 44 above and below 190, which leaves room for the iris of radius 37.
  // The glint is fixed white because the palette's light colour is a deep tone in some palettes.
  eye:
    ([top, bottom, strong, dark, light]) =>
    () =>
      `${bg(top)}${rep(18, (i) => `<path transform="rotate(${i * 20} 100 190)" d="M97 100h6l8-60H89z" fill="${bottom}" opacity=".55"/>`)}<path d="M14 190q86-88 172 0-86 88-172 0z" fill="${light}"/><circle cx="100" cy="190" r="37" fill="${strong}"/><circle cx="100" cy="190" r="18" fill="${dark}"/><circle cx="112" cy="177" r="7" fill="#fff"/>`,
  // The cards turn by -19, 0 and 19 degrees around a point below the picture, as if held in a
  // hand. The middle one has its own colours, and the right one overlaps it.
  cards:
    ([top, bottom, strong, dark, light]) =>
    () =>
      `${bg(top)}${rep(3, (i) => `<g transform="rotate(${(i - 1) * 19} 100 330)"><rect x="62" y="126" width="76" height="116" rx="9" fill="${i === 1 ? light : bottom}" stroke="${dark}" stroke-width="2"/><path d="M100 162c9-15 31-3 22 13-5 9-15 14-22 22-7-8-17-13-22-22-9-16 13-28 22-13z" fill="${i === 1 ? strong : dark}"/></g>`)}`,
  desert:
    ([top, bottom, strong, dark, light]) =>
    (fade) =>
      `${bg(fade(top, bottom))}<circle cx="56" cy="146" r="26" fill="${light}"/><path d="M0 236c60-28 130-20 200 6v58H0z" fill="${strong}"/><path d="M118 250V148c0-14 22-14 22 0v102zM90 182c0-9 13-9 13 0v18h20v12h-24c-6 0-9-4-9-9zM166 166c0-9-13-9-13 0v26h-18v12h22c6 0 9-4 9-9z" fill="${dark}"/><path d="M0 266c70-20 140-10 200 8v26H0z" fill="${dark}" opacity=".35"/>`,
  // The centres are 50 apart with a radius of 56, so the discs overlap. Multiply darkens the
  // second against the first and also against the background.
  moons:
    ([top, bottom, strong, dark, light]) =>
    () =>
      `${bg(top)}<circle cx="76" cy="190" r="56" fill="${strong}"/><circle cx="126" cy="190" r="56" fill="${bottom}" style="mix-blend-mode:multiply"/><path d="M20 268h160" stroke="${dark}" stroke-width="2"/><circle cx="101" cy="190" r="6" fill="${light}"/>`,
  // The frame's own stroke overrides the group's dark one. Its ends meet the hubs at 58 226 and
  // 146 226, so wheels and frame have to move together.
  bicycle:
    ([top, bottom, strong, dark, light]) =>
    () =>
      `${bg(top)}<circle cx="100" cy="176" r="72" fill="${bottom}"/><g fill="none" stroke="${dark}" stroke-width="5"><circle cx="58" cy="226" r="29"/><circle cx="146" cy="226" r="29"/><path d="M58 226l24-48h46l-28 48zM82 178l18 48M146 226l-22-66h14M72 170h20" stroke="${strong}"/></g><path d="M0 256h200v44H0z" fill="${dark}"/><path d="M150 160l16-20 8 24z" fill="${light}"/>`,
  // The fade has three colours, with the palette's top in the middle, so the sky starts dark.
  // Sizes run from 0.6 to 1.38: lantern 3 has 15 % 7 = 1 and so 0.73.
  lanterns:
    ([top, bottom, strong, dark, light]) =>
    (fade) =>
      `${bg(fade(dark, top, bottom))}${rep(9, (i) => {
        const size = 0.6 + ((i * 5) % 7) * 0.13;
        return `<g transform="translate(${22 + ((i * 59) % 164)} ${112 + ((i * 37) % 130)}) scale(${size})"><circle r="30" fill="${strong}" opacity=".22"/><path d="M-13-16h26l4 30h-34z" fill="${strong}"/><path d="M-6 4c0-10 12-10 12 0v10H-6z" fill="${light}"/></g>`;
      })}<path d="M0 268c60-14 140-14 200 0v32H0z" fill="${dark}"/>`,
  // The bands stay level because they are outside the turned group, and the cassette covers their
  // middle.
  tape:
    ([top, bottom, strong, dark, light]) =>
    () =>
      `${bg(top)}<path d="M0 170h200v16H0zM0 192h200v9H0z" fill="${strong}"/><g transform="rotate(-8 100 190)"><rect x="26" y="138" width="148" height="98" rx="9" fill="${dark}"/><rect x="38" y="148" width="124" height="54" rx="5" fill="${light}"/><path d="M38 160h124v8H38z" fill="${strong}"/><rect x="60" y="174" width="80" height="24" rx="12" fill="${dark}"/><circle cx="74" cy="186" r="8" fill="${bottom}"/><circle cx="126" cy="186" r="8" fill="${bottom}"/><path d="M58 236l8-20h68l8 20z" fill="${bottom}"/></g>`,
} satisfies Record<string, (palette: Palette) => Draw>;

/**
 * Both unions come from the keys, so a new entry extends them by itself. This relies on satisfies
 * above: a Record<string, …> annotation would widen them to string.
 */
export type Motif = keyof typeof motifs;
export type PaletteName = keyof typeof palettes;
