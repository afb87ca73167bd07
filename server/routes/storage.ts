/** How full the platform's storage is, for those who look after it. */
import { isStaff } from '../access';
import type { Area } from '../area';
import { forbidden } from '../refusal';

/** In percent. */
const WARN_AT = 80;
const CRITICAL_AT = 95;

export function storageRoutes({ handle, world, storageBytes }: Area): void {
  handle('storageStatus', ({ user }) => {
    if (!isStaff(user)) throw forbidden();
    const usedBytes = [...world.uploads.values()].reduce((sum, { size }) => sum + size, 0);
    const percent = Math.round((usedBytes / storageBytes) * 1000) / 10;
    const level = percent >= CRITICAL_AT ? 'critical' : percent >= WARN_AT ? 'warn' : 'ok';
    return { usedBytes, maxBytes: storageBytes, percent, level, fileCount: world.uploads.size };
  });
}
