import { act, createEvent, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { FocusControls } from './FocusControls.tsx';
import { forgetFocusTimer, getFocusTimerState } from './focusTimer.ts';
import { useFocusTimer } from './useFocusTimer.ts';

const Controls = () => <FocusControls state={useFocusTimer()} />;

async function tap(name: string, timeStamp: number) {
  const button = screen.getByRole('button', { name });
  const click = createEvent.click(button);
  Object.defineProperty(click, 'timeStamp', { value: timeStamp });
  await act(async () => fireEvent(button, click));
}

afterEach(() => act(forgetFocusTimer));

test('a double tap on "Start" or "Pause" does not end the run, though it hits "Beenden"', async () => {
  render(<Controls />);
  await tap('Start', 1000);
  await tap('Beenden & speichern', 1200);
  await tap('Pause', 3000);
  await tap('Beenden & speichern', 3200);
  expect(getFocusTimerState().sessionStart).not.toBeNull();

  await tap('Beenden & speichern', 4000);
  expect(getFocusTimerState().sessionStart).toBeNull();
});
