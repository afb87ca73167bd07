/*
 * Checks the body of the storage cleanup: whole days, from 0.
 */
import { record, whole } from './fields';

export const adminBodies = {
  storageCleanup: record({ retentionDays: whole('Days') }),
};
