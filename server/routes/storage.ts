/** How full the platform's storage is, for those who look after it. */
import { isStaff } from '../access';
import type { Area } from '../area';
import { forbidden } from '../refusal';

/** In percent. */
const WARN_AT = 80;
const CRITICAL_AT = 95;

export function storageRoutes({ handle, world, uploadRoom }: Area): void {
  handle('storageStatus', async ({ user }) => {
    if (!isStaff(user)) throw forbidden();
    const { usedBytes, maxBytes } = await uploadRoom.status();
    const percent = maxBytes > 0 ? Math.round((usedBytes / maxBytes) * 1000) / 10 : 100;
    const level = percent >= CRITICAL_AT ? 'critical' : percent >= WARN_AT ? 'warn' : 'ok';
    return { usedBytes, maxBytes, percent, level, fileCount: world.uploads.size };
  });
}
