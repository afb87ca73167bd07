/*
 * Follows a picture whose upload fails only after its owner has turned from the profile to the
 * character page. The upload stays pending until the test rejects it, so the change of pages comes
 * first. The error has to show up on a page that did not start the upload.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { api } from '@/core/api/api';
import { useAuthStore } from '@/core/auth/authStore';
import type { CurrentUser } from '@/core/wire/people';
import { SettingsModal } from './SettingsModal';

// CharacterPage loads this module lazily, so its text tells that the page has really arrived.
vi.mock('@/characters/editor/CharacterPanel', () => ({ CharacterPanel: () => <p>Wizard hat</p> }));

afterEach(cleanup);

it('says that a picture is refused also to whoever dresses their character by then', async () => {
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }));
  useAuthStore.setState({ user: { id: 'ada', userName: 'ada', displayName: 'Ada' } as CurrentUser });
  let refuse = (_reason: Error) => {};
  // A promise runs its executor at once, so refuse is the real reject function before anything
  // renders.
  vi.spyOn(api, 'upload').mockReturnValue(new Promise((_, reject) => (refuse = reject)));
  const { baseElement } = render(<SettingsModal initialTab="profile" onClose={vi.fn()} />);
  await screen.findByText('Change avatar');
  const avatar = baseElement.querySelector('input[type=file]') as HTMLInputElement;
  fireEvent.change(avatar, { target: { files: [new File([], 'wave.gif', { type: 'image/gif' })] } });
  await screen.findByText('Uploading…');
  fireEvent.click(screen.getByRole('button', { name: '3D Character' }));
  await screen.findByText('Wizard hat');
  await act(async () => refuse(new Error('Too large.')));
  expect(screen.getByRole('alert').textContent).toContain('Too large.');
});
