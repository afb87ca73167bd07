/*
 * Keeps the state of a knock for the component: the latest request, an error text and a counter of
 * attempts. A change of owner or attempt ends the previous visit through the effect's cleanup and
 * knocks anew.
 */
import { useEffect, useState } from 'react';
import type { DenEntryRequest } from '@/core/wire/dens';
import { knockAtDen } from './knockAtDen';

const EXPIRED = 'The request expired. Ask the owner again when they are ready.';

/** One visitor's way through one door. */
export function useDenEntry(ownerId: string) {
  const [attempt, setAttempt] = useState(0);
  const [request, setRequest] = useState<DenEntryRequest>();
  const [error, setError] = useState('');

  // Each attempt is a request of its own
  useEffect(() => knockAtDen(ownerId, { onChange: setRequest, onFail: setError }), [ownerId, attempt]);

  useEffect(() => {
    if (request?.status !== 'pending') return;
    // Any newer state of the request clears this timer. A deadline already past gives a negative
    // delay, which fires at once.
    const timer = setTimeout(() => setError(EXPIRED), Date.parse(request.expiresAt) - Date.now());
    return () => clearTimeout(timer);
  }, [request]);

  // An error outweighs the status: even an approved request does not admit while one is set.
  return {
    request,
    error,
    isAdmitted: !error && request?.status === 'approved',
    isEnded: !!error || request?.status === 'denied' || request?.status === 'cancelled',
    askAgain() {
      setError('');
      setRequest(undefined);
      setAttempt(attempt + 1);
    },
  };
}
