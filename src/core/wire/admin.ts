import { get, send } from './endpoint';
import type { Untyped } from './values';

type Code = { code: string };

export const adminEndpoints = {
  storageStatus: get<Untyped>()('/api/admin/storage'),
  storageCleanup: send<{ retentionDays: number }>()('POST', '/api/admin/storage/cleanup'),
  createInvite: send<undefined, Code>()('POST', '/api/invites'),
} as const;
