/*
 * Passes uploads on to `receiveUpload`, with no limits of its own.
 */
import type { Area } from '../area';

export function uploadRoutes({ handle, receiveUpload }: Area): void {
  handle('upload', ({ user, request }) => receiveUpload(request, user.id));
}
