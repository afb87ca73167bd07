// Browser tests drive the system's Chromium. Where there is none and this user may install
// packages, it comes from the system's own package manager; elsewhere the message says what to do.
import { execFileSync, spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';

function onPath(names) {
  for (const name of names) {
    const found = spawnSync('sh', ['-c', `command -v ${name}`], { encoding: 'utf8' });
    if (found.status === 0) return found.stdout.trim();
  }
  return undefined;
}

export function findChromium() {
  const chosen = process.env.VELMORA_CHROMIUM;
  if (chosen && !existsSync(chosen)) throw new Error(`VELMORA_CHROMIUM names no file: ${chosen}`);
  if (chosen) return chosen;
  return onPath(['chromium', 'chromium-browser', 'google-chrome']);
}

function hasEmojiFont() {
  return spawnSync('sh', ['-c', 'fc-list | grep -qi emoji']).status === 0;
}

if (process.argv[1] === new URL(import.meta.url).pathname) {
  const missing = [!findChromium() && 'chromium', !hasEmojiFont() && 'fonts-noto-color-emoji'].filter(
    Boolean,
  );
  const mayInstall = process.getuid?.() === 0 && onPath(['apt-get']);
  if (missing.length > 0 && mayInstall) {
    console.log(`Installing ${missing.join(' and ')}…`);
    const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
    execFileSync('apt-get', ['update', '-qq'], { stdio: 'inherit', env });
    execFileSync('apt-get', ['install', '-y', '-qq', '--no-install-recommends', ...missing], {
      stdio: 'inherit',
      env,
    });
  }
  if (!findChromium()) {
    console.error('The browser tests need Chromium: install it, or name it in VELMORA_CHROMIUM.');
    process.exit(1);
  }
}
