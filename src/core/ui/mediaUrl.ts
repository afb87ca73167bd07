import { API_BASE_URL } from '@/core/config';

/** The full address of a picture or file: the server names its own by path, and previews have addresses of their own. */
export function mediaUrl(url: string): string {
  return /^(https?|blob|data):/i.test(url) ? url : API_BASE_URL + url;
}
