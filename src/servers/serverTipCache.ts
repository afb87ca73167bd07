import { api } from '@/core/api/api';
import { rememberLists } from '@/core/state/rememberLists';

/** Lists of servers that need not be open, for their tips and menus. */
export const serverTipCache = {
  members: rememberLists(api.serverMembers),
  channels: rememberLists(api.serverChannels),
};
