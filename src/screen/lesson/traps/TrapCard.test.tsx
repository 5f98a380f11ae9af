/*
 * Mounts the trap card in a real browser page with hand-made drill states and reads the verdicts
 * and quiz parts from the drawn elements.
 */
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { alertPairTrap } from '../../../rules/course/words/trap-drills.ts';
import { trapState } from '../../../rules/course/words/trap-state.ts';
import { mount } from '../../../testing/mount.tsx';
import { TrapCard } from './TrapCard.tsx';

/**
 * The quiz test expects no listen button, so it relies on these words having no recorded clip.
 */
const CARD = alertPairTrap({ left: 'zib', right: 'zeb' }, 'Short i, short e.');

/**
 * The changes lie over a fresh state of the same card, so its key matches unless a test replaces
 * it. The verdicts come back in column order.
 */
function verdictsOf(changes: object) {
  const drill = { ...trapState(CARD), ...changes };
  mount(<TrapCard card={CARD} drill={drill} marks send={() => {}} />);
  const columns = page.getByTestId('trap-word').elements();
  return columns.map(column => column.getAttribute('data-verdict'));
}

test('a quiz gives its word away nowhere, and leaves a word without a clip to the adult', () => {
  expect(verdictsOf({ quiz: true, pick: 0 })).toEqual(['NONE', 'NONE']);
  expect(page.getByRole('heading').element().textContent).toBe('Left hand or right hand?');
  expect(page.getByTestId('trap-quiz-picture').element().textContent).toBe('Listen');
  expect(page.getByTestId('trap-quiz-listen').query()).toBeNull();
});

test('the answer marks the word that was said', () => {
  expect(verdictsOf({ revealed: true, pick: 0 })).toEqual(['HEARD', 'TRAP']);
});

test('a card never shows the answer of the card before it', () => {
  // The key belongs to another card, so the revealed flag must be dropped along with the rest of
  // that state.
  expect(verdictsOf({ key: 'PAIR:thin-tin', revealed: true })).toEqual(['NONE', 'NONE']);
});
