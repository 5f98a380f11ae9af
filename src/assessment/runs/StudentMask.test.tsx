/*
 * Checks the reading card by measuring it in a real browser, since its fit depends on the
 * viewport, the style sheet and the loaded font. The first two tests ask that the last line or
 * letter lies within the window and is still large enough; the third checks text selection.
 */
import { signal } from '@preact/signals';
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { cardLineTokens } from '../../rules/assessment/placement/placement-cards.ts';
import { formOf } from '../../rules/assessment/placement/placement-run.ts';
import { builtInPlacement } from '../../testing/assessment/placement-runs.ts';
import { mount } from '../../testing/mount.tsx';
import { StudentMask } from './StudentMask.tsx';

test.each([
  ['a laptop', 1366, 768],
  ['a low window', 1280, 600],
  ['a small phone', 360, 640],
  ['a phone held sideways', 740, 360],
])('the whole story is in sight on %s', async (_, width, height) => {
  await page.viewport(width, height);
  const story = cardLineTokens(formOf(builtInPlacement(), 'FORM_A'), 'STORY');
  mount(<StudentMask subtask="STORY" lines={story} timer={signal(null)} onExit={() => {}} />);
  const lastLine = page.getByTestId('student-block').element().lastElementChild!;
  // The card fits itself again once the fonts are ready, and that may happen just after this wait,
  // so the position is polled.
  await document.fonts.ready;
  await expect.poll(() => lastLine.getBoundingClientRect().bottom).toBeLessThanOrEqual(height);
  expect(Number.parseFloat(getComputedStyle(lastLine).fontSize)).toBeGreaterThanOrEqual(18);
});

test('on a phone held upright the fifty letters of the big assessment can be read', async () => {
  await page.viewport(360, 640);
  // Five lines of ten make fifty letters. Ten is above `UPRIGHT_COLUMNS`, so `--columns-upright`
  // becomes 5 and each line takes two rows.
  const lines = Array.from({ length: 5 }, () => [...'smtaipnodr']);
  mount(<StudentMask subtask="LETTER" lines={lines} timer={signal(null)} onExit={() => {}} />);
  await document.fonts.ready;
  const lastLetter = page.getByTestId('student-block').element().lastElementChild!
    .lastElementChild!;
  expect(lastLetter.getBoundingClientRect().bottom).toBeLessThanOrEqual(640);
  expect(Number.parseFloat(getComputedStyle(lastLetter).fontSize)).toBeGreaterThanOrEqual(24);
});

test('a child who points at the words marks no text', async () => {
  const lines = [['ship', 'drum']];
  mount(<StudentMask subtask="REAL_WORD" lines={lines} timer={signal(null)} onExit={() => {}} />);
  // A double click would normally select the word under it.
  await userEvent.dblClick(page.getByText('drum'));
  expect(getSelection()?.toString()).toBe('');
});
