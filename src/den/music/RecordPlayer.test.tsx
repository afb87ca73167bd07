import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { RecordPlayer } from './RecordPlayer';

afterEach(cleanup);

test('a half-written song name outlasts a look at the uploaded tracks', () => {
  vi.spyOn(api, 'denTracks').mockResolvedValue([]);
  render(<RecordPlayer ownerId="ada" owner version={0} onClose={() => undefined} />);
  const song = () => screen.getByLabelText<HTMLInputElement>('Song name or link');
  fireEvent.change(song(), { target: { value: 'Night fer' } });
  fireEvent.click(screen.getByText(/Uploaded tracks/));
  fireEvent.click(screen.getByText(/Ask the DJ/));
  expect(song().value).toBe('Night fer');
});
