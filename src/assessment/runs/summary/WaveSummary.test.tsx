import { beforeEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { localDate } from '../../../base/dates.ts';
import { DEFAULT_WAVE_WINDOWS } from '../../../rules/assessment/big/assessment-windows.ts';
import type { PlacementLevel, Wave } from '../../../rules/model/club-constants.ts';
import { session } from '../../../shell/session/session.ts';
import { getStore } from '../../../store/store.ts';
import { aBigAssessment } from '../../../testing/assessment/big-assessments.ts';
import { aChild, aClub } from '../../../testing/club/club.ts';
import { daysAgo } from '../../../testing/days.ts';
import { mount } from '../../../testing/mount.tsx';
import { signInAs } from '../../../testing/sign-in.ts';
import { WaveSummary } from './WaveSummary.tsx';

beforeEach(async () => {
  await signInAs('TEACHER');
  await getStore().cohorts.put(aClub({ start_date: localDate() }));
  await session.refreshCohort();
});

async function assess(
  student_id: string,
  wave: Wave,
  level: PlacementLevel,
  completed_at?: string,
) {
  const assessment_id = `${student_id} ${wave} ${completed_at}`;
  const when = completed_at ? { completed_at } : {};
  await getStore().students.put(aChild({ student_id }));
  await getStore().assessments.put(
    aBigAssessment(level, wave, { assessment_id, student_id, ...when }),
  );
}

const cells = (testid: string) => page.getByTestId(testid);

test('rounds are compared without a name; a child tested twice counts once', async () => {
  await assess('ada', 'BASELINE', 'L1');
  await assess('ada', 'BASELINE', 'L0', '2026-01-10T09:00:00.000Z');
  await assess('ada', 'MIDLINE', 'L4');
  await assess('obi', 'BASELINE', 'L4');
  mount(<WaveSummary />);
  await expect.element(cells('waves-tested')).toHaveTextContent('Children tested210');
  await expect
    .element(cells('waves-zero').last())
    .toHaveTextContent('1 of 2 (50%)1 not asked to read it (L0, L1)0 of 1 (0%)—');
  await expect
    .element(cells('waves-both'))
    .toHaveTextContent('1 child did both. These numbers are only about that child.');
  await expect
    .element(cells('waves-moves-line'))
    .toHaveTextContent('1 moved up · 0 stayed · 0 moved down');
  await expect.element(page.getByText('No child has done both yet.')).toBeVisible();
  await expect
    .element(cells('waves-replaced'))
    .toHaveTextContent('1 big assessment was done twice');
  await expect.element(page.getByText('Ada')).not.toBeInTheDocument();
});

test('the page opens with this half-year, and the one before can be chosen', async () => {
  const start_date = daysAgo(25 * 7);
  await getStore().cohorts.put({ ...session.cohort!, start_date });
  await session.refreshCohort();
  await assess('ada', 'ENDLINE', 'L1');
  await getStore().assessments.put(
    aBigAssessment('L1', 'BASELINE', { assessment_id: 'new', student_id: 'ada', week_number: 26 }),
  );
  mount(<WaveSummary />);
  await expect.element(cells('waves-tested')).toHaveTextContent('Children tested100');
  const baseline = page.getByRole('columnheader', { name: /^Baseline/ });
  await expect.element(baseline).toHaveTextContent(/^Baseline$/);
  await page.getByTestId('waves-cycle').selectOptions('Weeks 1–24');
  await expect.element(cells('waves-tested')).toHaveTextContent('Children tested001');
  await expect.element(baseline).toHaveTextContent('Baseline (week 1)');
});

test('a club without big assessments is told where to start one', async () => {
  mount(<WaveSummary />);
  const way = page.getByTestId('waves-summary-none').getByRole('link');
  await expect.element(way).toHaveAttribute('href', '#/assessment/big');
  const club = session.cohort!;
  const config = { ...club.config, wave_windows: DEFAULT_WAVE_WINDOWS };
  await getStore().cohorts.put({ ...club, config });
  await session.refreshCohort();
  await expect.element(way).toHaveAttribute('href', '#/assessment');
  const words = page.getByTestId('waves-summary-none');
  await expect.element(words).toHaveTextContent('Start one from To assess in week 1.');
  await getStore().cohorts.put({ ...club, config, start_date: '2026-01-05' });
  await session.refreshCohort();
  await expect.element(words).toHaveTextContent('Start one from To assess.');
});

test('the first rounds are named by the weeks that the club has set, or in which they were held', async () => {
  const wave_windows = {
    ...DEFAULT_WAVE_WINDOWS,
    MIDLINE: { from_week: 15, to_week: 16 },
    ENDLINE: { from_week: 23, to_week: 24 },
  };
  const club = session.cohort!;
  await getStore().cohorts.put({ ...club, config: { ...club.config, wave_windows } });
  await session.refreshCohort();
  await assess('ada', 'BASELINE', 'L1');
  const late = aBigAssessment('L3', 'MIDLINE', { student_id: 'ada', week_number: 16 });
  await getStore().assessments.put(late);
  mount(<WaveSummary />);
  await expect.element(page.getByText('Weeks 1, 15 and 23 of every 24 weeks.')).toBeVisible();
  const heads = page.getByTestId('waves-rounds').getByRole('columnheader');
  await expect
    .poll(() => heads.elements().map(head => head.textContent))
    .toEqual(
      expect.arrayContaining(['Baseline (week 1)', 'Midline (week 16)', 'Endline (week 23)']),
    );
});

test('another reference line holds for this page; an emptied one gives way to the next digits', async () => {
  await assess('ada', 'BASELINE', 'L4');
  mount(<WaveSummary />);
  const words = page.getByRole('spinbutton', { name: 'Words a minute' });
  const reached = cells('waves-benchmark');
  await expect.element(reached).toHaveTextContent('1 of 1 (100%)');
  await words.fill('');
  await expect.element(words).toHaveValue(45);
  await userEvent.keyboard('70');
  await expect.element(words).toHaveValue(70);
  await expect.element(reached).toHaveTextContent('0 of 1 (0%)');
  await page.getByRole('button', { name: 'Back to the default' }).click();
  await expect.element(words).toHaveValue(45);
});
