import { API_BASE_URL } from '@/core/config';
import { guardWork } from '@/core/ui/unsavedWork';
import { endpoints } from '@/core/wire/endpoints';
import type { UploadedFile } from '@/core/wire/messages';
import { ApiError, refusal } from './apiError';
import { tryRefresh } from './refresh';
import { getAccessToken } from './tokens';

/** Receives the part sent so far, from 0 to 1. */
export type UploadProgress = (fraction: number) => void;

export async function uploadFile<Answer = UploadedFile>(
  file: File,
  onProgress?: UploadProgress,
  path: string = endpoints.upload.path,
  signal?: AbortSignal,
): Promise<Answer> {
  // Whoever has cut a picture or recorded something has left the window that it was made in, and believes it saved.
  const end = guardWork(() => true);
  try {
    return await send(file, onProgress, path, signal);
  } catch (error) {
    if (error instanceof ApiError && error.status === 401 && (await tryRefresh())) {
      return await send(file, onProgress, path, signal);
    }
    throw error;
  } finally {
    end();
  }
}

/** `fetch` cannot report how much of a body has left, hence the older request object. */
function send<Answer>(
  file: File,
  onProgress: UploadProgress | undefined,
  path: string,
  signal: AbortSignal | undefined,
): Promise<Answer> {
  return new Promise((resolve, reject) => {
    signal?.throwIfAborted();
    const form = new FormData();
    form.append('file', file);

    const request = new XMLHttpRequest();
    request.open('POST', API_BASE_URL + path);
    const token = getAccessToken();
    if (token) request.setRequestHeader('Authorization', `Bearer ${token}`);
    if (onProgress) {
      request.upload.onprogress = (event) => {
        if (event.lengthComputable) onProgress(event.loaded / event.total);
      };
    }
    request.onerror = () => reject(new ApiError(0, 'Upload failed.'));
    request.onload = () => {
      const { status, responseText } = request;
      if (status < 200 || status > 299) return reject(refusal(status, responseText));
      try {
        resolve(JSON.parse(responseText));
      } catch (error) {
        reject(error);
      }
    };
    signal?.addEventListener('abort', () => {
      request.abort();
      reject(signal.reason);
    });
    request.send(form);
  });
}
