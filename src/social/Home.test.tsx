import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { usePresenceStore } from '@/core/presence/presenceStore';
import { useSocialStore } from '@/core/social/socialStore';
import type { PersonSummary } from '@/core/wire/people';
import { useCallStore } from '@/voice/callStore';
import { Home, type HomeProps } from './Home';

afterEach(cleanup);

it('begins no call that a phone’s "Back" has left on a slow line', async () => {
  vi.stubGlobal('matchMedia', () => ({ matches: true, addEventListener() {}, removeEventListener() {} }));
  const ada = { id: 'ada', userName: 'ada', displayName: 'Ada' } as PersonSummary;
  let open = (_id: string) => {};
  const startCall = vi.fn();
  usePresenceStore.setState({ online: ['ada'] });
  useCallStore.setState({ startCall });
  useSocialStore.setState({
    friends: [ada],
    load: async () => {},
    openDm: () => new Promise((resolve) => (open = resolve)),
  });
  const home = (mobileDetail: boolean) => (
    <Home
      {...({ currentUser: { id: 'ben' }, usersById: new Map(), hub: {} } as unknown as HomeProps)}
      navigation={{ section: 'friends', setSection() {}, mobileDetail, setMobileDetail() {} }}
    />
  );
  const { rerender } = render(home(true));
  fireEvent.click(await screen.findByRole('button', { name: 'Call Ada' }));
  rerender(home(false));
  await act(async () => open('dm'));
  expect(startCall).not.toHaveBeenCalled();
});
