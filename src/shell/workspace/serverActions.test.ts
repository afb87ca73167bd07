/*
 * Checks that offerInviteCode shows its dialog before the code is there, fills it in on arrival,
 * and leaves it closed once it was dismissed.
 */
import { expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { closeOverlay, useOverlaysStore } from './overlaysStore';
import { offerInviteCode } from './serverActions';

test('an invite code is waited for in its dialog, and does not come over what people do after closing that', async () => {
  vi.spyOn(api, 'createServerInvite').mockResolvedValue({ code: 'SOUP' });
  const shown = () => useOverlaysStore.getState().inviteCode;
  // Not awaited yet, so that the waiting dialog can be seen first.
  let offered = offerInviteCode('home');
  expect(shown()).toMatchObject({ title: 'Invite code' });
  await offered;
  expect(shown()).toMatchObject({ code: 'SOUP' });
  offered = offerInviteCode('home');
  closeOverlay('inviteCode');
  await offered;
  expect(shown()).toBeUndefined();
});
