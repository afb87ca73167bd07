import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { usePresenceStore } from '@/core/presence/presenceStore';
import { useSocialStore } from '@/core/social/socialStore';
import type { PersonSummary } from '@/core/wire/people';
import { useCallStore } from '@/voice/callStore';
import { Home, type HomeProps } from './Home';

afterEach(cleanup);

const phone = { section: 'friends', mobileDetail: true, setSection() {}, setMobileDetail() {} } as const;

it.each([
  ['begins no call that a phone’s "Back" has left', 'Call Ada', { ...phone, mobileDetail: false }],
  ['opens no conversation that a phone’s "Back" has left', 'Message Ada', { ...phone, mobileDetail: false }],
  ['opens no conversation over another page', 'Message Ada', { ...phone, section: 'bots' as const }],
  ['opens no conversation for those who went to a server', 'Message Ada', null],
])('%s on a slow line', async (_, button, left) => {
  vi.stubGlobal('matchMedia', () => ({ matches: true, addEventListener() {}, removeEventListener() {} }));
  const ada = { id: 'ada', userName: 'ada', displayName: 'Ada' } as PersonSummary;
  let open = (_id: string) => {};
  const [startCall, selectConvo] = [vi.fn(), vi.fn()];
  usePresenceStore.setState({ online: ['ada'] });
  useCallStore.setState({ startCall });
  useSocialStore.setState({
    friends: [ada],
    load: async () => {},
    openDm: () => new Promise((resolve) => (open = resolve)),
    selectConvo,
  });
  const home = (navigation: HomeProps['navigation']) => (
    <Home
      {...({ currentUser: { id: 'ben' }, usersById: new Map(), hub: {} } as unknown as HomeProps)}
      navigation={navigation}
    />
  );
  const { rerender, unmount } = render(home(phone));
  fireEvent.click(await screen.findByRole('button', { name: button }));
  if (left) rerender(home(left));
  else unmount();
  await act(async () => open('dm'));
  expect(startCall).not.toHaveBeenCalled();
  expect(selectConvo).not.toHaveBeenCalled();
});
