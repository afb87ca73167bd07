/** Well-known games and programs. Loaded with the first picture of a game, and never asked of the server. */
export interface KnownGame {
  /**
   * Matched by `gameNameKey`, so case, spaces and signs do not matter, but two entries must not
   * share a key: the later one would replace the earlier in the map. The first three characters of
   * the key must also be in `KNOWN_STARTS` in `gameArt.ts`, or the name alone does not get this
   * list loaded. 'Fall Guys' becomes 'fallguys' and needs 'fal'.
   */
  name: string;
  /**
   * Takes the place of the colour that is otherwise computed from the name.
   */
  color: string;
  /** Its number in the store. */
  appId?: number;
  /** The file name of its logo, for what the store does not have. */
  logo?: string;
}

/**
 * The number alone yields the picture's address, so these games are not looked up. Several names
 * may share a number, as both Counter-Strike entries do with 730.
 */
const IN_STORE: readonly [name: string, appId: number, color: string][] = [
  ['Counter-Strike 2', 730, '#f0a500'],
  ['Counter-Strike', 730, '#f0a500'],
  ['Dota 2', 570, '#b3392c'],
  ['Half-Life 2', 220, '#e07b1f'],
  ['Portal 2', 620, '#2f8fd0'],
  ['Left 4 Dead 2', 550, '#5f8f3a'],
  ['Team Fortress 2', 440, '#b8603a'],
  ['Deadlock', 1422450, '#8f7a4a'],
  ['Apex Legends', 1172470, '#c8343a'],
  ['Overwatch 2', 2357570, '#f28a1c'],
  ['Destiny 2', 1085660, '#5b7fa8'],
  ['Rainbow Six Siege', 359550, '#4a6a8a'],
  ['PUBG: BATTLEGROUNDS', 578080, '#d9921a'],
  ['Battlefield 2042', 1517290, '#1f8f9a'],
  ['ELDEN RING', 1245620, '#b8944a'],
  ['ELDEN RING NIGHTREIGN', 2622380, '#8a6db5'],
  ['Warframe', 230410, '#3f8fb0'],
  ['THE FINALS', 2073850, '#d8243c'],
  ['Call of Duty', 1938090, '#4b5320'],
  ['Call of Duty: Modern Warfare', 1938090, '#4b5320'],
  ['Call of Duty: Warzone', 1938090, '#6b8e23'],
  ['Grand Theft Auto V', 271590, '#4f9a4a'],
  ['Red Dead Redemption 2', 1174180, '#9c2a2a'],
  ['Rust', 252490, '#c4452d'],
  ['Terraria', 105600, '#4a9a52'],
  ['Valheim', 892970, '#4f7a94'],
  ['Project Zomboid', 108600, '#8a8f3a'],
  ['Palworld', 1623730, '#39a5d8'],
  ['Factorio', 427520, '#d98a2b'],
  ['Stardew Valley', 413150, '#5aa845'],
  ['Among Us', 945360, '#c51f2c'],
  ['Phasmophobia', 739630, '#5a6f8f'],
  ['Lethal Company', 1966720, '#d1492e'],
  ['R.E.P.O.', 3241660, '#d4b32a'],
  ['Rocket League', 252950, '#1f7fe0'],
  ['Marvel Rivals', 2767030, '#e0b520'],
  ['Cyberpunk 2077', 1091500, '#e6d515'],
  ['The Witcher 3', 292030, '#9c2a2a'],
  ['HELLDIVERS 2', 553850, '#d8c21f'],
  ["No Man's Sky", 275850, '#d8573a'],
  ['Sea of Thieves', 1172620, '#1f9a8a'],
  ['Dead by Daylight', 381210, '#7a1f1f'],
  ['The Outlast Trials', 1304930, '#8f5a2a'],
  ['Outlast 2', 414700, '#9c2a2a'],
  ['Outlast', 238320, '#7a1f1f'],
];

/**
 * File names are written plainly, with their spaces, because `gameArtFor` encodes them: 'Godot
 * icon.svg' becomes 'Godot%20icon.svg' in the address. These entries have no store number, and
 * their picture keeps its shape instead of filling the frame.
 */
const WITH_LOGO: readonly [name: string, logo: string, color: string][] = [
  ['VALORANT', 'Valorant logo - pink color version.svg', '#ff4655'],
  ['League of Legends', 'League of Legends 2019 vector.svg', '#1e90ff'],
  ['Fortnite', 'Fortnite F lettermark logo.png', '#7b4dff'],
  ['Minecraft', 'Minecraft-creeper-face.svg', '#5d9c4b'],
  ['Roblox', 'Roblox Logo 2022.svg', '#e2231a'],
  ['Visual Studio Code', 'Visual Studio Code 1.35 icon.svg', '#0a3c5e'],
  ['Visual Studio Code Insiders', 'Visual Studio Code 1.35 icon.svg', '#13504a'],
  ['Visual Studio', 'Visual Studio Icon 2019.svg', '#5c2d91'],
  ['IntelliJ IDEA', 'IntelliJ IDEA Icon.svg', '#2b2b4a'],
  ['JetBrains Rider', 'JetBrains Rider Icon.svg', '#3a0f2a'],
  ['PyCharm', 'PyCharm Icon.svg', '#13512e'],
  ['WebStorm', 'WebStorm Icon.svg', '#083a46'],
  ['PhpStorm', 'PhpStorm Icon.svg', '#3a1a52'],
  ['Android Studio', 'Android Studio icon (2023).svg', '#13402a'],
  ['Sublime Text', 'Breezeicons-apps-48-sublime-text.svg', '#5a3a0a'],
  ['Notepad++', 'Notepad++ Logo.svg', '#3a4a1a'],
  ['Unity', 'Unity Technologies logo.svg', '#222c37'],
  ['Unreal Engine', 'Unreal Engine Logo.svg', '#0e1128'],
  ['Godot', 'Godot icon.svg', '#1f3a52'],
];

/**
 * With neither number nor logo, these are still looked up, under the name as written here, unless
 * the caller allows local knowledge only. The colour stays the one given here whatever the answer.
 */
const WITH_COLOR: readonly [name: string, color: string][] = [
  ['Fall Guys', '#ff6fb5'],
  ['Genshin Impact', '#4a90d9'],
  ['Honkai: Star Rail', '#8a6db5'],
  ['Riot Client', '#ff4655'],
  ['Wuthering Waves', '#2fa3a3'],
];

/**
 * Each group sets only the optional field it has. `resolveGameArt` relies on that: a number or a
 * logo ends its work before any request.
 */
export const KNOWN_GAMES: readonly KnownGame[] = [
  ...IN_STORE.map(([name, appId, color]) => ({ name, appId, color })),
  ...WITH_LOGO.map(([name, logo, color]) => ({ name, logo, color })),
  ...WITH_COLOR.map(([name, color]) => ({ name, color })),
];
