/** What detection reports as a game although it only starts or supports one. */
const LAUNCHER_NAMES = new Set([
  'metadata',
  'riot client',
  'riotclient',
  'steam',
  'steam client',
  'epic games launcher',
  'ea desktop',
  'ea app',
  'origin',
  'ubisoft connect',
  'ubisoft game launcher',
  'rockstar games launcher',
  'social club',
  'battle.net',
  'minecraft launcher',
  'launcher',
  'support',
  'redist',
  '_commonredist',
  'commonredist',
  'directx',
]);

export function isRealGame(name: string): boolean {
  const plain = name.trim().toLowerCase();
  return plain !== '' && !LAUNCHER_NAMES.has(plain);
}
