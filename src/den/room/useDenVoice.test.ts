/*
 * Mounts and unmounts the voice hook against the real stores, with the voice store's join replaced
 * so that no microphone is needed. The tests follow what the hook leaves in those stores: whether
 * muting outlasts a visit, who owns the channel when two visits overlap, and whether somebody is
 * muted before they join.
 */
import { renderHook, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import type { CallInfo } from '@/core/wire/voice';
import { useCallStore } from '@/voice/callStore';
import { useVoiceStore } from '@/voice/voiceStore';
import { useDenVisitStore } from '../denVisitStore';
import { useDenVoice } from './useDenVoice';

test.each([
  ['whose host sends them away begins the next talk muted', true],
  ['who leaves is heard in the next talk, as after a voice channel', false],
])('a muted guest %s', async (_, hasEnded) => {
  // The channel has to be set here, as the hook's cleanup hangs up and settles the muting only
  // while channelId is still the owner's id.
  const join = async (channelId: string) => useVoiceStore.setState({ channelId });
  useVoiceStore.setState({ join });
  const session = { current: { hasEnded } };
  const { result, unmount } = renderHook(() => useDenVoice('ben', "Ben's den", session));
  await waitFor(() => expect(result.current.isReady).toBe(true));
  useVoiceStore.setState({ muted: true });
  unmount();
  expect(useVoiceStore.getState()).toMatchObject({ channelId: null, muted: hasEnded });
});

test('whoever leaves and comes back while the browser asks for the microphone is heard', async () => {
  const grants: (() => void)[] = [];
  const join = async (channelId: string) => {
    // The channel is taken before the grant arrives, so the first visit's cleanup has something to
    // leave while its join is still pending.
    useVoiceStore.setState({ channelId });
    await new Promise<void>((grant) => grants.push(grant));
  };
  useVoiceStore.setState({ join });
  // The first visit's late grant compares this id with its own. Without it, that visit would hang
  // up the channel that the second one is using.
  useDenVisitStore.setState({ open: { id: 'ben', name: 'Ben' } });
  const session = { current: null };
  const visit = async (count: number) => {
    const visiting = renderHook(() => useDenVoice('ben', "Ben's den", session));
    await waitFor(() => expect(grants).toHaveLength(count));
    return visiting;
  };
  (await visit(1)).unmount();
  const { result } = await visit(2);
  for (const grant of grants) grant();
  await waitFor(() => expect(result.current.isReady).toBe(true));
  expect(useVoiceStore.getState().channelId).toBe('ben');
});

test('a Den hears nothing of a call or another tab that hides its door, nor of a call on another device', async () => {
  const heard: boolean[] = [];
  const session = { current: null };
  // Muting is read at the moment of joining, so muting only afterwards would fail here.
  const join = async () => void heard.push(!useVoiceStore.getState().muted);
  const hidden = vi.spyOn(document, 'hidden', 'get');
  const there = (left: boolean) => ({ status: 'idle', elsewhere: { left } as CallInfo }) as const;
  for (const [call, isHidden] of [
    [{ status: 'active', docked: true }, false],
    [{ status: 'active', docked: false }, false],
    [{ status: 'active', docked: true }, true],
    [there(false), false],
    [there(true), false],
  ] as const) {
    // Each round begins unmuted, or one that mutes would decide the next.
    useVoiceStore.setState({ join, muted: false });
    hidden.mockReturnValue(isHidden);
    useCallStore.setState({ minimized: false, ...call });
    const { result, unmount } = renderHook(() => useDenVoice('ben', "Ben's den", session));
    await waitFor(() => expect(result.current.isReady).toBe(true));
    unmount();
  }
  expect(heard).toEqual([true, false, false, false, true]);
});
