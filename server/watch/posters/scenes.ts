/** Wide pictures for episodes. */
import { bg, type Draw, fir, rep, stars } from './drawing';

/**
 * Several scenes repeat this width as a plain number, such as the harbour water with 460, so
 * changing it here alone would widen the ground but not the picture.
 */
export const SCENE_WIDTH = 460;
/**
 * Ground shapes are drawn to end on this height: the snow of winterInn comes to 174 on the right
 * and goes down 41 more, to 215.
 */
export const SCENE_HEIGHT = 215;

const wide = (fill: string, more: string) => bg(fill, SCENE_WIDTH, SCENE_HEIGHT) + more;

/**
 * Being checked with satisfies rather than typed as a Record, the object keeps its five names, so
 * a misspelt scene is a type error.
 */
export const scenes = {
  // Heads stand 46 apart and every second one is 8 higher, while the shoulders, 52 wide, stay on
  // the bottom edge and overlap by 6.
  cinema: (fade) =>
    wide(
      fade('#1d1338', '#3a1f55'),
      `<path d="M108 92L460 6v170z" fill="#ffe3b0" opacity=".34"/><rect x="44" y="78" width="70" height="50" rx="9" fill="#120b24"/><circle cx="62" cy="62" r="20" fill="#120b24"/><circle cx="98" cy="60" r="23" fill="#120b24"/><circle cx="62" cy="62" r="6" fill="#ffb46e"/><circle cx="98" cy="60" r="7" fill="#ffb46e"/><path d="M70 128l-14 50M88 128l16 50" stroke="#120b24" stroke-width="7"/>${rep(6, (i) => `<g fill="#0d071b"><circle cx="${186 + i * 46}" cy="${178 - (i % 2) * 8}" r="14"/><path d="M${160 + i * 46} 215c0-30 52-30 52 0z"/></g>`)}`,
    ),
  // The broth ellipse spans 118 to 342, just like the straight top of bowl and band, and has to
  // follow them to hide that edge.
  noodles: (fade) =>
    wide(
      fade('#2a1640', '#a3425a', '#f5925a'),
      `<circle cx="230" cy="112" r="104" fill="#ffb46e" opacity=".25"/><path d="M118 112h224c0 62-46 88-112 88S118 174 118 112z" fill="#f6efe6"/><path d="M118 112h224c0 10-1 18-4 26H122c-3-8-4-16-4-26z" fill="#d8483f"/><ellipse cx="230" cy="112" rx="112" ry="24" fill="#ffd991"/><path d="M150 112c20-12 40 12 60 0s40 12 60 0 30 8 40 0M160 120c20-10 40 10 60 0s40 8 70 0" stroke="#e79a3c" stroke-width="5" fill="none"/><ellipse cx="194" cy="104" rx="24" ry="12" fill="#fff"/><circle cx="194" cy="103" r="8" fill="#ffae2b"/><path d="M262 98l34 4-8 12-32-4z" fill="#2f7a50"/><path d="M270 100L390 28M282 106L404 40" stroke="#4a2433" stroke-width="6" stroke-linecap="round"/>${rep(3, (i) => `<path d="M${186 + i * 42} 76c-12-16 12-22 0-40" stroke="#fff" opacity=".5" stroke-width="5" fill="none" stroke-linecap="round"/>`)}`,
    ),
  // The snow is painted after the firs and covers whatever of them reaches below its edge.
  winterInn: (fade) =>
    wide(
      fade('#0f1f4a', '#5f8ac2'),
      stars(26, 460, 110) +
        rep(12, (i) => fir(i * 42, 168 + (i % 2) * 8, 1.2 + (i % 3) * 0.4, '#17305c')) +
        `<path d="M0 172c140-16 320-14 460 2v41H0z" fill="#eaf3ff"/><path d="M176 176v-46l54-36 54 36v46z" fill="#5a3328"/><path d="M164 136l66-46 66 46" stroke="#f6fbff" stroke-width="11" fill="none"/><g fill="#ffca66"><rect x="192" y="138" width="20" height="16"/><rect x="248" y="138" width="20" height="16"/><rect x="221" y="142" width="18" height="34"/></g>`,
    ),
  // Each ripple starts 4 further left and is 8 wider, which keeps its middle at x 330 under the
  // lamp: 300 + 30 for the first, 276 + 54 for the last.
  harbour: (fade) =>
    wide(
      fade('#141a44', '#6a3a78', '#f79a6b'),
      stars(22, 460, 80) +
        `<path d="M330 58L0 8v70zM330 58l130-26v52z" fill="#ffe6a8" opacity=".28"/><path d="M318 70h24l8 92h-40z" fill="#f5ece2"/><path d="M315 92h30l2 20h-34zM312 132h36l2 20h-40z" fill="#d8483f"/><rect x="318" y="48" width="24" height="22" rx="3" fill="#ffe9b0"/><path d="M314 48l16-14 16 14z" fill="#2a1b3a"/><path d="M260 170c30-18 110-18 150 0z" fill="#2a1b3a"/><rect y="166" width="460" height="49" fill="${fade('#38245a', '#120d2a')}"/>${rep(7, (i) => `<rect x="${300 - i * 4}" y="${172 + i * 6}" width="${60 + i * 8}" height="1.800" fill="#ffd9a0" opacity=".5"/>`)}<path d="M60 168h70l-10 14H72z" fill="#f0e4d8"/><path d="M94 120v46l-30-6zM98 128v38l26-6z" fill="#fff6e6"/>`,
    ),
  // The snow caps start at the peaks' own points, 96 52 and 220 34, so a moved peak needs its cap
  // moved too.
  valley: (fade) =>
    wide(
      fade('#7cc4d8', '#fdeec9'),
      `<circle cx="352" cy="58" r="24" fill="#fff6d8"/><path d="M0 150L96 52l58 54 66-72 92 92 50-40 98 74v55H0z" fill="#5a8a9a"/><path d="M96 52l-22 22 16-3 10 10 14-8zM220 34l-26 28 20-4 12 12 22-10z" fill="#fff"/><path d="M0 172c90-40 170-30 250-10s140-10 210-4v57H0z" fill="#3d7a5a"/><path d="M226 215c-10-18 44-20 34-32s-40-8-30-20" stroke="#f3dba6" stroke-width="8" fill="none"/>` +
        fir(66, 186, 1.3, '#1f4f3c') +
        fir(98, 192, 1, '#28604a') +
        fir(386, 186, 1.4, '#1f4f3c') +
        fir(420, 194, 1, '#28604a'),
    ),
} satisfies Record<string, Draw>;
