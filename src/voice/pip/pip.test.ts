/*
 * Checks which picture the floating window gets for a talk, and when a talk can still be returned
 * to. The real stores are filled with setState and pipSourceFor or returnToCall is then called
 * directly, so nothing is rendered. The stores are shared module state, so each test relies on the
 * reset that runs before it.
 */
import { beforeEach, expect, it } from 'vitest';
import { useSettingsStore } from '@/core/settings/settingsStore';
import type { PersonSummary } from '@/core/wire/people';
import { useCallStore } from '../callStore';
import { useVoiceInviteStore } from '../voiceInviteStore';
import { useVoiceStore } from '../voiceStore';
import { useCallFocusStore } from './callFocusStore';
import { pipSourceFor } from './pipSource';
import { returnToCall } from './returnToCall';

/**
 * An id is enough: pipSourceFor compares streams by identity and reads only the id, to tell which
 * screens are watched.
 */
const stream = (id: string) => ({ id }) as MediaStream;
const camera = stream('camera');
const screen = stream('screen');
const peer = { userId: 'ben', muted: false, deafened: false, speaking: false };

beforeEach(() => {
  useCallStore.setState(useCallStore.getInitialState());
  useVoiceStore.setState(useVoiceStore.getInitialState());
  useVoiceInviteStore.setState(useVoiceInviteStore.getInitialState());
  useSettingsStore.setState(useSettingsStore.getInitialState());
  useCallFocusStore.setState(useCallFocusStore.getInitialState());
});

it('shows of a call what the person looks at, and nothing of whom they have hidden', () => {
  expect(pipSourceFor('direct')).toBeNull();
  useCallStore.setState({
    status: 'active',
    other: { id: 'ben', displayName: 'Ben' } as PersonSummary,
    videoStreams: { b1: camera },
    screenStreams: { b1: screen },
  });
  // The focused screen is not in watchedScreenIds yet, so it is no candidate and the first camera
  // is chosen. Once 'screen' is listed, the focus wins.
  useCallFocusStore.setState({ focus: { direct: screen, voice: null } });
  expect(pipSourceFor('direct')?.stream).toBe(camera);
  useCallStore.setState({ watchedScreenIds: ['screen'] });
  expect(pipSourceFor('direct')?.stream).toBe(screen);
  useSettingsStore.setState({ hiddenVideoUsers: ['ben'] });
  expect(pipSourceFor('direct')?.stream).toBeNull();
});

it('never shows the picture of a bot', () => {
  // The only camera belongs to a peer id that starts with 'bot:', so no candidate is left, though
  // the talk itself still yields a source.
  useVoiceStore.setState({ channelId: 'v1', peers: { 'bot:1': peer }, videoStreams: { 'bot:1': camera } });
  expect(pipSourceFor('voice')).toMatchObject({ stream: null, name: 'Voice call' });
});

it('returns only to a talk that still goes on', () => {
  const target = { session: 'voice', channelId: 'v1', serverId: 's1' } as const;
  // No channel is joined yet, so the target does not match and no join is queued.
  returnToCall(target);
  expect(useVoiceInviteStore.getState().pendingJoin).toBeNull();
  useVoiceStore.setState({ channelId: 'v1', serverId: 's1' });
  returnToCall(target);
  expect(useVoiceInviteStore.getState().pendingJoin).toEqual({
    serverId: 's1',
    channelId: 'v1',
    activeOnly: true,
  });
});
