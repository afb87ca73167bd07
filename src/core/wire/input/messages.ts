import type { MessagesMethods } from '../messages';
import type { CallShapes } from './calls';
import { flag, id, whole } from './fields';

const messageId = whole('Message id');

export const messagesCalls: CallShapes<MessagesMethods> = {
  JoinChannel: [id('Channel')],
  LeaveChannel: [id('Channel')],
  PinMessage: [messageId, flag('Pinned')],
};
