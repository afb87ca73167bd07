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
  // jsdom's pointer events carry no position, which a mouse event of the same name does.
  const finger = (type: string, clientY: number) =>
    fireEvent(
      slider,
      Object.assign(new MouseEvent(type, { bubbles: true, clientY }), { pointerType: 'touch' }),
    );
  const touch = () => {
    finger('pointerdown', 300);
    fireEvent.change(slider, { target: { value: '25' } });
  };
  touch();
  fireEvent.pointerCancel(slider);
  expect(slider.value).toBe('80');
  // The page is at its end.
  touch();
  finger('pointerup', 180);
  expect(slider.value).toBe('80');
  touch();
  finger('pointerup', 310);
  expect(slider.value).toBe('25');
});
