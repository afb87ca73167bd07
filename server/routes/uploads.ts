import type { Area } from '../area';
import { receiveUpload } from '../uploads';

export function uploadRoutes({ handle, world, uploadFolder }: Area): void {
  handle('upload', ({ user, request }) => receiveUpload(request, uploadFolder, world, user.id));
}
