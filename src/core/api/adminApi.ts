/*
 * Passes storage upkeep and invitations on to `call`; only the cleanup sends a body.
 */
import { call } from './request';

/** Running the platform. */
export const adminApi = {
  storageStatus: () => call('storageStatus', {}),
  storageCleanup: (retentionDays: number) => call('storageCleanup', {}, { body: { retentionDays } }),
  createInvite: () => call('createInvite', {}),
};
