import { fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, test } from 'vitest';
import type { GradingSystem, Tendency } from '#/data/model/records.ts';
import { startWithYear } from '#/testing/testStore.ts';
import { GradePad } from './GradePad.tsx';

function Pad({ system, start }: { system: GradingSystem; start: number }) {
  const [value, setValue] = useState(start);
  const [tendency, setTendency] = useState<Tendency>();
  const [isPending, setIsPending] = useState(false);
  return (
    <>
      <output>{isPending ? 'pending' : `${value}${tendency ?? ''}`}</output>
      <GradePad
        system={system}
        value={value}
        onChange={setValue}
        tendency={tendency}
        onTendencyChange={setTendency}
        pending={isPending}
        onPendingChange={setIsPending}
      />
    </>
  );
}

const entered = () => screen.getByRole('status').textContent;
const tap = (name: string) => fireEvent.click(screen.getByRole('button', { name }));

test('1+ and 6- cannot be entered, and the plus of 3+ is removed when the mark becomes 1', () => {
  render(<Pad system="deutschland" start={2} />);
  tap('Tendenz plus');
  tap('3');
  expect(entered()).toBe('3+');
  tap('1');
  expect(entered()).toBe('1');
  expect(screen.queryByRole('button', { name: 'Tendenz plus' })).toBeNull();

  tap('Tendenz minus');
  expect(entered()).toBe('1-');
  tap('Tendenz minus');
  expect(entered()).toBe('1');
  tap('6');
  expect(screen.queryByRole('button', { name: 'Tendenz minus' })).toBeNull();
});

test('choosing a mark ends the state "Note steht noch aus"', () => {
  render(<Pad system="austria" start={2} />);
  tap('Note steht noch aus');
  expect(entered()).toBe('pending');
  expect(screen.queryByRole('button', { pressed: true, name: '2' })).toBeNull();
  tap('5');
  expect(entered()).toBe('5');
  expect(screen.queryByRole('button', { name: '6' })).toBeNull();
});

test('keys move the points between "Note steht noch aus" and 15', () => {
  render(<Pad system="oberstufe" start={1} />);
  const slider = screen.getByRole('slider', { name: 'Punkte' });
  const after = (key: string) => {
    fireEvent.keyDown(slider, { key });
    return entered();
  };
  expect(['ArrowLeft', 'ArrowDown', 'ArrowLeft'].map(after)).toEqual(['0', 'pending', 'pending']);
  expect(slider.getAttribute('aria-valuetext')).toBe('Note steht noch aus');
  expect(['ArrowRight', 'End', 'ArrowUp', 'Home'].map(after)).toEqual(['0', '15', '15', 'pending']);
});

// School type G is a Gymnasium, F a Fachoberschule.
test.each([
  ['G', 'nicht bestanden'],
  ['F', 'bestanden'],
] as const)('at a school of type %s, 4 points are %s', async (schoolType, verdict) => {
  await startWithYear({ schoolType });
  render(<Pad system="oberstufe" start={4} />);
  screen.getByText(verdict);
});

test('scrolling the tape chooses the points under the lens', () => {
  render(<Pad system="oberstufe" start={10} />);
  const tape = document.querySelector('.points-tape') as HTMLElement;
  const scrolledTo = (scrollLeft: number) => {
    fireEvent.scroll(tape, { target: { scrollLeft } });
    return entered();
  };
  expect(tape.scrollLeft).toBe(440);
  expect([262, 640, 690, 19, -30].map(scrolledTo)).toEqual(['6', '15', '15', 'pending', 'pending']);
  // Halfway between two ticks: the tape must not be moved while it is still scrolling.
  expect([scrolledTo(60), tape.scrollLeft]).toEqual(['1', 60]);
  tap('7 Punkte');
  expect(entered()).toBe('7');
  expect(tape.scrollLeft).toBe(320);
});
