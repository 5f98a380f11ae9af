/*
 * Opens the card page for a stored child and checks the canvas by its accessible name, which holds
 * the words of the card. The first test follows a card from a closed share sheet to a shared file,
 * and the second checks the class that is named.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { localDate } from '../../base/dates.ts';
import { openRoute, router } from '../../shell/routing/router.ts';
import { writeAudit } from '../../shell/session/write-audit.ts';
import { getStore } from '../../store/store.ts';
import { aBigAssessment, bigRunContent } from '../../testing/assessment/big-assessments.ts';
import { aChild, aClass } from '../../testing/club/club.ts';
import { inDays } from '../../testing/days.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { FamilyCard } from './FamilyCard.tsx';

// With `spy` the real function still runs and its calls are recorded.
vi.mock('../../shell/session/write-audit.ts', { spy: true });

afterEach(() => vi.unstubAllGlobals());

test('a story read in a big assessment can be celebrated; only a card that was shared is logged', async () => {
  await signInAs('TEACHER');
  const record = aBigAssessment('L4', 'BASELINE', { student_id: 'ada', assessed_on: localDate() });
  // The index counts from zero, so in a story of 60 words the last one is 59, which means that the
  // whole story was read.
  record.subtasks.story_orf!.last_word_read_index = bigRunContent().form.orf.total_words - 1;
  await getStore().students.put(aChild({ student_id: 'ada', display_name: 'Ada Obi' }));
  await getStore().assessments.put(record);
  // The first try is rejected with the error that browsers give when the share sheet is closed.
  // Later calls succeed.
  const share = vi.fn().mockRejectedValueOnce(new DOMException('closed', 'AbortError'));
  Object.assign(navigator, { canShare: () => true, share });
  vi.stubGlobal('matchMedia', () => ({ matches: true }));
  vi.mocked(writeAudit).mockClear();
  openRoute('/student/card', { id: 'ada' });
  // The page takes the id from the route when it renders, so the route has to have arrived before
  // mounting.
  await expect.poll(() => router.query.get('id')).toBe('ada');
  mount(<FamilyCard />);

  await expect
    .element(page.getByTestId('card-canvas'))
    .toHaveAccessibleName(/Ada read a whole story out loud!/);
  await page.getByTestId('card-share').click();
  await expect.poll(() => share.mock.calls).toHaveLength(1);
  await page.getByText('Ada helped a friend to learn!').click();
  // A closed share sheet is not reported as a problem.
  expect(page.getByRole('alert').query()).toBeNull();
  await page.getByTestId('card-share').click();
  await expect.element(page.getByText('Card shared.')).toBeVisible();
  expect(vi.mocked(writeAudit).mock.calls).toEqual([
    ['FAMILY_CARD', 'ada', { template: 'HELPED_A_FRIEND', via: 'share' }],
  ]);
  const [file] = share.mock.lastCall![0].files;
  expect(file.name).toBe(`quorvel-card-${localDate()}.png`);
  // Decoding the file proves that it is a real picture of the full size.
  expect(await createImageBitmap(file)).toMatchObject({ width: 1080, height: 1350 });
});

test('the card of a move up names the class that the child moves to', async () => {
  await signInAs('TEACHER');
  const { teams, students } = getStore();
  await teams.put(aClass({ team_id: 'comets', name: 'Comets', level: 'B2' }));
  await teams.put(aClass({ team_id: 'drummers', name: 'Drummers', level: 'INT' }));
  // The move is still two days off and `team_id` says Comets, yet the card must name Drummers, the
  // class at the level of the new group.
  const inTwoDays = inDays(2);
  const ada = aChild({ student_id: 'ada', team_id: 'comets', current_group: 'ODUM_B' });
  await students.put({ ...ada, group_assigned_at: `${inTwoDays}T00:00:00.000Z` });
  openRoute('/student/card', { id: 'ada' });
  await expect.poll(() => router.query.get('id')).toBe('ada');
  mount(<FamilyCard />);
  await expect.element(page.getByTestId('card-canvas')).toHaveAccessibleName(/Drummers/);
});
