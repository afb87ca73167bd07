import { API_BASE_URL } from '@/core/config';

/** The full address of an attachment. Only web addresses stand on their own: messages are written by others. */
export function absoluteUrl(url: string): string {
  return /^https?:\/\//i.test(url) ? url : API_BASE_URL + url;
}
