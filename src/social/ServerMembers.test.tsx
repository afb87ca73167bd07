/*
 * Checks two guards against presses that land on something which has just moved or appeared under
 * the finger. One test watches which rows get animated when a member comes online, the other taps
 * through the real click handlers.
 */
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { usePresenceStore } from '@/core/presence/presenceStore';
import type { ServerMember } from '@/core/wire/servers';
import { ServerMembers } from './ServerMembers';

afterEach(() => {
  Reflect.deleteProperty(Element.prototype, 'animate');
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
  cleanup();
});

it('takes no press for a moment on whoever has come into the place of another member', async () => {
  const settling: (string | null)[] = [];
  // Stands in for the browser's animation call and notes the text of each element it is called on.
  Element.prototype.animate = function (this: Element) {
    settling.push(this.textContent);
    return {} as Animation;
  };
  const members = ['Ada', 'Ben', 'Cleo'].map(
    (name) => ({ id: name, displayName: name, roles: [] }) as unknown as ServerMember,
  );
  vi.stubGlobal('matchMedia', () => ({ matches: true, addEventListener() {}, removeEventListener() {} }));
  // Ben is offline at first, so his coming online later changes the rows.
  usePresenceStore.setState({ online: ['Ada', 'Cleo'] });
  render(
    <ServerMembers
      userId="Ada"
      side="right"
      members={members}
      activity={{ entries: [] } as never}
      onProfile={vi.fn()}
      renderMember={({ id }) => (
        <div key={id}>
          <button type="button">{id}</button>
        </div>
      )}
    >
      {null}
    </ServerMembers>,
  );
  // Set after the first render, so that Ben arrives a second later by the clock.
  vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 1000);
  act(() => usePresenceStore.setState({ online: ['Ada', 'Ben', 'Cleo'] }));
  await waitFor(() => expect(settling).toContain('Ben'));
  // Ada was there before and keeps her place, so her row has to stay open to presses.
  expect(settling).not.toContain('Ada');
});

it('makes no invite code by the slow second tap on the button that has opened the list', () => {
  vi.stubGlobal('matchMedia', () => ({ matches: true, addEventListener() {}, removeEventListener() {} }));
  const onInvite = vi.fn();
  render(
    <>
      <button type="button">Show members</button>
      <ServerMembers
        userId="Ada"
        side="right"
        members={[]}
        activity={{ entries: [] } as never}
        onInvite={onInvite}
        onProfile={vi.fn()}
        renderMember={() => null}
      >
        {null}
      </ServerMembers>
    </>,
  );
  // A `detail` of 1 makes every tap a single click, as a slow second tap is. The guard therefore
  // cannot lean on the browser's own double-click count.
  const tap = (name: string) => fireEvent.click(screen.getByText(name), { detail: 1 });
  tap('Show members');
  tap('Invite');
  expect(onInvite).not.toHaveBeenCalled();
  // Only the first tap is swallowed, so this one makes the single expected call.
  tap('Invite');
  expect(onInvite).toHaveBeenCalledOnce();
});
