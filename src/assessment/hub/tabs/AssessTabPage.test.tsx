import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { dateOfDay, dayNumberOf, localDate, nowIso } from '../../../base/dates.ts';
import { DEFAULT_WAVE_WINDOWS } from '../../../rules/assessment/big/assessment-windows.ts';
import { newNextStepPlan } from '../../../rules/assessment/skill/next-step-plans.ts';
import { suggestNextStep } from '../../../rules/assessment/skill/next-step-suggestion.ts';
import type { StaffRole } from '../../../rules/model/club-constants.ts';
import { session } from '../../../shell/session/session.ts';
import { getStore } from '../../../store/store.ts';
import { arriveAt } from '../../../testing/arrive.ts';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { aBigAssessment } from '../../../testing/assessment/big-assessments.ts';
import { builtInPlacement } from '../../../testing/assessment/placement-runs.ts';
import {
  aNewSkillCheck,
  aSkillCheck,
  runSkillCheck,
} from '../../../testing/assessment/skill-checks.ts';
import { aChild, aClub, aSession } from '../../../testing/club/club.ts';
import { mount } from '../../../testing/mount.tsx';
import { press } from '../../../testing/on-screen.ts';
import { signInAs } from '../../../testing/sign-in.ts';
import { BigTab } from '../big-tab/BigTab.tsx';
import { PlacementTab } from '../placement-tab/PlacementTab.tsx';
import { SkillTab } from '../skill-tab/SkillTab.tsx';

afterEach(() => vi.restoreAllMocks());

/** Today lies in the club's week 12. */
const start_date = dateOfDay(dayNumberOf(localDate()) - 11 * 7);

async function clubWithAdaAndObi(role: StaffRole = 'TEACHER'): Promise<void> {
  await signInAs(role);
  await getStore().cohorts.put(aClub({ start_date }));
  await session.refreshCohort();
  await getStore().students.putMany([
    aChild(),
    aChild({ student_id: 'obi', display_name: 'Obi', learner_code: 'ZLM-002' }),
  ]);
  await getStore().classSessions.put(aSession({ session_date: localDate(), week_number: 12 }));
}

test('the guide shows the card of the chosen step in the chosen form', async () => {
  await clubWithAdaAndObi();
  mount(<PlacementTab />);
  await expect.element(page.getByTestId('how-detail')).toHaveAttribute('data-step', 'paragraph');
  await press('3 Words');
  await press('Form B');
  const words = builtInPlacement().forms[1]!.real_words.map(item => item.word);
  await expect.element(page.getByTestId('how-material')).toHaveTextContent(words.join(' '));
});

test('the picked child goes to the placement or to its paper sheet, whatever is searched for next', async () => {
  await clubWithAdaAndObi();
  mount(<PlacementTab />);
  const search = page.getByLabelText('Find a child');
  await page.getByTestId('paper-link').click();
  await expect.element(search).toHaveFocus();

  await press('Obi');
  await search.fill('zzz');
  await expect.element(page.getByText('No child with that name or code.')).toBeVisible();
  await expect
    .element(page.getByRole('link', { name: 'Start placement · Form A' }))
    .toHaveAttribute('href', '#/assess?student=obi&class_session=session-1&back=placement');
  await expect
    .element(page.getByTestId('paper-link'))
    .toHaveAttribute('href', '#/paper?student=obi');
});

test('an adult who does not assess gets no way into a run', async () => {
  await clubWithAdaAndObi('ADMIN');
  await getStore().assessments.put(aPlacement());
  const tab = mount(<PlacementTab />);
  await press('Ada');
  await expect.element(page.getByTestId('placement-picked-info')).toHaveTextContent('L1 · Letters');
  await expect
    .element(page.getByTestId('recent-placement').getByRole('link'))
    .toHaveAttribute('href', '#/student?id=child-1');
  expect(tab.querySelector('[href^="#/assess?"], [href^="#/paper"]')).toBeNull();
});

test('a first big assessment opens only once the order of forms is stored, and a failure is said', async () => {
  await clubWithAdaAndObi();
  const config = { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS };
  await getStore().cohorts.put(aClub({ start_date, config }));
  await session.refreshCohort();
  await arriveAt('/assessment/big');
  mount(<BigTab />);
  await expect
    .element(page.getByTestId('big-round'))
    .toHaveTextContent('This round: 0 of 2 done Still to do: Ada, Obi.');
  await press('Obi');
  const full = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new Error('The disk is full.');
  });
  await page.getByTestId('big-start').click();
  await expect
    .element(page.getByTestId('big-picked').getByRole('alert'))
    .toHaveTextContent('Could not save: The disk is full.');
  expect(location.hash).toBe('#/assessment/big');

  full.mockRestore();
  await page.getByTestId('big-start').click();
  await expect
    .poll(() => location.hash)
    .toBe('#/assess/wave?student=obi&wave=BASELINE&form=WAVE_B&class_session=session-1');
  const obi = await getStore().students.get('obi');
  expect(obi?.wave_form_sequence).toEqual(['WAVE_B', 'WAVE_C', 'WAVE_A']);
});

test('a round that nobody did or that comes soon can be moved, but not into the one that is open, nor when few had to', async () => {
  await clubWithAdaAndObi('ADMIN');
  await getStore().assessments.put(aBigAssessment('L2', 'ENDLINE', { week_number: 24 }));
  const config = { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS };
  const moved = page.getByTestId('big-moved');
  for (const [week, isOffered, shown] of [
    // No week is earlier than the first.
    [-1, false, 'Start big assessment in 2 weeks'],
    [5, true, '0 of 2 done'],
    [12, false, '0 of 2 done'],
    [28, false, '0 of 1 done'],
    // Two weeks before the next one: the club may have holidays by then.
    [34, true, '0 of 1 done'],
  ] as const) {
    const begun = dateOfDay(dayNumberOf(localDate()) - (week - 1) * 7);
    await getStore().cohorts.put(aClub({ start_date: begun, config }));
    await session.refreshCohort();
    await getStore().classSessions.put(aSession({ session_date: localDate(), week_number: week }));
    const tab = mount(<BigTab />);
    await expect.element(page.getByTestId('big-assessment-card')).toHaveTextContent(shown);
    expect(moved.elements()).toHaveLength(isOffered ? 1 : 0);
    tab.remove();
  }
});

test('a decided plan leaves the list at once; one that another window decided says so', async () => {
  await clubWithAdaAndObi();
  const store = getStore();
  const checks = ['child-1', 'obi'].map(student_id =>
    aSkillCheck({ id: student_id, student_id, parts: { subtest1_letters: { attempted: 3 } } }),
  );
  const plans = checks.map(check =>
    newNextStepPlan(check, suggestNextStep(check, { first_name: 'Ada', track: 'B1' }), {
      id: `plan-${check.id}`,
      created_at: '2026-01-17T11:00:00.000Z',
    }),
  );
  await store.diagnostics.putMany(checks);
  await store.nextStepPlans.putMany(plans);
  mount(<SkillTab />);
  const review = (name: string) =>
    page
      .getByTestId('plan-to-review')
      .filter({ hasText: name })
      .getByText('Review', { exact: true });

  // The guide fills the window.
  await expect.element(page.getByTestId('plans-to-review')).not.toBeInViewport();
  await press('2 plans to review ↓');
  await expect.element(page.getByTestId('plans-to-review')).toBeInViewport();

  await review('Ada').click();
  await press('Approve');
  await expect.element(page.getByTestId('plans-to-review-count')).toHaveTextContent('1');
  await expect.element(page.getByTestId('plans-to-review')).toHaveFocus();
  await expect
    .element(page.getByTestId('recent-skill-check').filter({ hasText: 'Ada' }))
    .toHaveTextContent('Approved');
  expect(await store.nextStepPlans.get('plan-child-1')).toMatchObject({ decision: 'APPROVED' });

  await review('Obi').click();
  await store.nextStepPlans.put({ ...plans[1]!, decision: 'APPROVED' });
  await press('Approve');
  await expect.element(page.getByRole('alert')).toHaveTextContent('This plan was already decided.');
});

test('a skill check that was left half-way on this device is named, one that was only opened is not', async () => {
  await clubWithAdaAndObi();
  const { device_id } = await getStore().getDevice();
  const opened = aNewSkillCheck({ assessed_on: localDate(), device_id });
  const first = { type: 'OPEN', part: 'subtest1_letters' } as const;
  const begun = runSkillCheck({ ...opened, id: 'of-obi', student_id: 'obi' }, [
    first,
    { type: 'START', at: nowIso() },
  ]);
  await getStore().diagnostics.putMany([runSkillCheck(opened, [first]), begun]);
  mount(<SkillTab />);
  await expect.element(page.getByTestId('left-half-way')).toHaveTextContent('Not finished yet:Obi');
});

test('who reviews a plan hears of the child’s other one, which comes next', async () => {
  await clubWithAdaAndObi();
  const planOf = (part: 'subtest1_letters' | 'subtest3_blend', day: string) => {
    const check = aSkillCheck({ id: part, parts: { [part]: { wrong: [0, 1, 2, 3, 4, 5] } } });
    const next = suggestNextStep(check, { first_name: 'Ada', track: 'B1' });
    return newNextStepPlan(check, next, { id: part, created_at: `${day}T11:00:00.000Z` });
  };
  const plans = [planOf('subtest3_blend', '2026-01-10'), planOf('subtest1_letters', '2026-01-17')];
  await getStore().nextStepPlans.putMany(plans);
  mount(<SkillTab />);
  await page.getByTestId('plan-review-toggle').click();
  const other = page.getByTestId('plan-other');
  await expect.element(other).toHaveTextContent('One more plan waits for review: Blending');
  await press('Approve');
  // Until the decision is saved, the button still closes the first plan.
  await expect.element(other).not.toBeInTheDocument();
  await page.getByTestId('plan-review-toggle').click();
  await expect.element(page.getByTestId('plan-focus')).toHaveTextContent('Blending');
  expect(other.elements()).toEqual([]);
});

test('on a small phone the list of a large club fades out, and its last name stands clear of that', async () => {
  await page.viewport(360, 640);
  await clubWithAdaAndObi();
  await getStore().students.putMany(
    Array.from({ length: 26 }, (_, i) =>
      aChild({ student_id: `c${i}`, display_name: `Uche ${i}`, learner_code: `ZLM-${100 + i}` }),
    ),
  );
  mount(<PlacementTab />);
  const last = page.getByTestId('placement-pick-child').last();
  await expect.element(last).toBeInTheDocument();
  const list = last.element().closest('[data-testid=placement-pick-group]')!.parentElement!;
  const fade = /^linear-gradient\(to top, .+ ([\d.]+)px\)$/.exec(getComputedStyle(list).maskImage);
  list.scrollTop = list.scrollHeight;
  const bottomOf = (element: Element) => element.getBoundingClientRect().bottom;
  expect(bottomOf(list) - bottomOf(last.element())).toBeGreaterThan(Number(fade![1]) - 1);
});
