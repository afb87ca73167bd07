/** "Sends" mail by writing it to a folder and announcing it on the console. */
import { randomBytes } from 'node:crypto';
import { mkdir, writeFile } from 'node:fs/promises';
import { join } from 'node:path';

export interface Mailer {
  send(to: string, subject: string, body: string): Promise<void>;
}

export function createMailer(dataFolder: string, announce: (line: string) => void): Mailer {
  const folder = join(dataFolder, 'mail');
  return {
    async send(to, subject, body) {
      // With recursive, a folder that already exists is no error, so this can run before every
      // mail.
      await mkdir(folder, { recursive: true, mode: 0o700 });
      const time = new Date();
      // Windows allows no colons in file names. The random part keeps mails of the same
      // millisecond apart.
      const file = join(
        folder,
        `${time.toISOString().replaceAll(':', '-')}-${randomBytes(3).toString('hex')}.txt`,
      );
      await writeFile(file, `To: ${to}\nDate: ${time.toUTCString()}\nSubject: ${subject}\n\n${body}\n`, {
        mode: 0o600,
      });
      // Reached only once the file is written; a failed write rejects and announces nothing.
      announce(`Mail to ${to}: ${subject}\n  ${body.replaceAll('\n', '\n  ')}`);
    },
  };
}
