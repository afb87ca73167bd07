import { fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test } from 'vitest';
import { Slider } from './Slider';

test('a finger that scrolls the page on from a slider leaves that as it was', () => {
  function Volume() {
    const [volume, setVolume] = useState(80);
    return <Slider label="Volume" value={volume} onChange={setVolume} />;
  }
  render(<Volume />);
  const slider = screen.getByRole<HTMLInputElement>('slider');
  const touch = () => {
    fireEvent.pointerDown(slider);
    fireEvent.change(slider, { target: { value: '25' } });
  };
  touch();
  fireEvent.pointerCancel(slider);
  expect(slider.value).toBe('80');
  touch();
  fireEvent.pointerUp(slider);
  expect(slider.value).toBe('25');
});
