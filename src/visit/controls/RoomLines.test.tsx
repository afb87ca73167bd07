/*
 * Fills both stores at once and checks that the voice notice wins over the visit's status.
 */
import { render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { useVoiceStore } from '@/voice/voiceStore';
import { useVisitStore } from '../visitStore';
import { RoomLines } from './RoomLines';

test('whoever is no longer heard reads why in the room as well', () => {
  useVisitStore.setState({ status: 'Connected' });
  useVoiceStore.setState({ notice: 'No microphone was found.' });
  render(<RoomLines />);
  // The hint has the status role too but comes second, so the first match is the line under test.
  expect(screen.getAllByRole('status')[0]?.textContent).toBe('No microphone was found.');
});
