/*
 * Binds the calls for storage and invites to their paths, and types what they answer.
 */
import { get, send } from './endpoint';

export interface StorageStatus {
  usedBytes: number;
  maxBytes: number;
  percent: number;
  /** `warn` and `critical` ask for attention. */
  level: string;
  fileCount: number;
}

/**
 * The code comes wrapped in an object, not as a bare string.
 */
type Code = { code: string };

export const adminEndpoints = {
  storageStatus: get<StorageStatus>()('/api/admin/storage'),
  storageCleanup: send()('POST', '/api/admin/storage/cleanup'),
  createInvite: send<Code>()('POST', '/api/invites'),
} as const;
