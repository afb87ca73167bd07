import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { api } from '@/core/api/api';
import { Guestbook } from './Guestbook';

afterEach(cleanup);

test('a note that outlives the panel keeps the gift that was chosen with it', () => {
  vi.spyOn(api, 'denNotes').mockResolvedValue({ notes: [], canModerate: false });
  const open = () => render(<Guestbook ownerId="ben" version={0} onClose={() => {}} />);
  open();
  fireEvent.change(screen.getByLabelText('Note'), { target: { value: 'For the sofa' } });
  fireEvent.click(screen.getByText('🌹'));
  cleanup();
  open();
  expect(screen.getByLabelText('Note')).toHaveProperty('value', 'For the sofa');
  expect(screen.getByText('🌹').ariaPressed).toBe('true');
});
