/*
 * Runs the placement, skill and big assessment tabs in a real browser against the store, and
 * checks what an adult sees and where the links lead. Each test first fills the store with a
 * signed-in adult, a club, two children and a class session, and mounts a tab only after that.
 * Later steps act through the page, or change the store directly to play a full disk or a second
 * window. Most checks wait for the page to catch up, so a plain expect comes only after something
 * awaited.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { localDate } from '../../../base/dates.ts';
import { DEFAULT_WAVE_WINDOWS } from '../../../rules/assessment/big/assessment-windows.ts';
import { newNextStepPlan } from '../../../rules/assessment/skill/next-step-plans.ts';
import { suggestNextStep } from '../../../rules/assessment/skill/next-step-suggestion.ts';
import type { StaffRole } from '../../../rules/model/club-constants.ts';
import { session } from '../../../shell/session/session.ts';
import { getStore } from '../../../store/store.ts';
import { arriveAt } from '../../../testing/arrive.ts';
import { aPlacement } from '../../../testing/assessment/assessments.ts';
import { builtInPlacement } from '../../../testing/assessment/placement-runs.ts';
import { aSkillCheck } from '../../../testing/assessment/skill-checks.ts';
import { aChild, aClub, aSession } from '../../../testing/club/club.ts';
import { daysAgo } from '../../../testing/days.ts';
import { mount } from '../../../testing/mount.tsx';
import { press } from '../../../testing/on-screen.ts';
import { signInAs } from '../../../testing/sign-in.ts';
import { BigTab } from '../big-tab/BigTab.tsx';
import { PlacementTab } from '../placement-tab/PlacementTab.tsx';
import { SkillTab } from '../skill-tab/SkillTab.tsx';

// Also undoes the failing put when its test stops early; otherwise no later test could write to
// the store.
afterEach(() => vi.restoreAllMocks());

/** Today lies in the club's week 12. */
const start_date = daysAgo(11 * 7);

/**
 * The order matters: the club is stored before the session is refreshed, so that the session picks
 * it up. The first child keeps the defaults of aChild, which the tests meet as Ada with the id
 * child-1.
 */
async function clubWithAdaAndObi(role: StaffRole = 'TEACHER'): Promise<void> {
  await signInAs(role);
  await getStore().cohorts.put(aClub({ start_date }));
  await session.refreshCohort();
  await getStore().students.putMany([
    aChild(),
    aChild({ student_id: 'obi', display_name: 'Obi', learner_code: 'ZLM-002' }),
  ]);
  // The class session of today is the session-1 that the start links below carry.
  await getStore().classSessions.put(aSession({ session_date: localDate(), week_number: 12 }));
}

test('the picked child goes to the placement or to its paper sheet, whatever is searched for next', async () => {
  await clubWithAdaAndObi();
  mount(<PlacementTab />);
  const search = page.getByLabelText('Find a child');
  // With no child picked yet, the paper link leads to the search box instead of to a sheet.
  await page.getByTestId('paper-link').click();
  await expect.element(search).toHaveFocus();

  await press('Obi');
  // The search now finds nobody, yet Obi must stay picked: the links below still carry his id.
  await search.fill('zzz');
  await expect.element(page.getByText('No child with that name or code.')).toBeVisible();
  await expect
    .element(page.getByRole('link', { name: 'Start placement · Form A' }))
    .toHaveAttribute('href', '#/assess?student=obi&class_session=session-1&back=placement');
  await expect
    .element(page.getByTestId('paper-link'))
    .toHaveAttribute('href', '#/paper?student=obi');
});

test('the guide shows the card of the chosen step in the chosen form', async () => {
  await clubWithAdaAndObi();
  mount(<PlacementTab />);
  // The paragraph step is open before anything is pressed, so the press below is a real change.
  await expect.element(page.getByTestId('how-detail')).toHaveAttribute('data-step', 'paragraph');
  await press('3 Words');
  await press('Form B');
  // Form B is the second form, at index 1. Its words are read from the built-in placement, so the
  // test holds when the word list changes.
  const words = builtInPlacement().forms[1]!.real_words.map(item => item.word);
  await expect.element(page.getByTestId('how-material')).toHaveTextContent(words.join(' '));
});

test('an adult who does not assess gets no way into a run', async () => {
  await clubWithAdaAndObi('ADMIN');
  // Gives Ada a result, so there is something to show an adult who may look but not assess.
  await getStore().assessments.put(aPlacement());
  const tab = mount(<PlacementTab />);
  await press('Ada');
  await expect.element(page.getByTestId('placement-picked-info')).toHaveTextContent('L1 · Letters');
  await expect
    .element(page.getByTestId('recent-placement').getByRole('link'))
    .toHaveAttribute('href', '#/student?id=child-1');
  // Comes last on purpose: on a page that is still empty it would pass without proving anything.
  // The awaited checks above show that the child's panel and the recent list are there.
  expect(tab.querySelector('[href^="#/assess?"], [href^="#/paper"]')).toBeNull();
});

test('a first big assessment opens only once the order of forms is stored, and a failure is said', async () => {
  await clubWithAdaAndObi();
  const config = { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS };
  // Stored again, now with windows for the rounds, and so the session has to be refreshed a second
  // time.
  await getStore().cohorts.put(aClub({ start_date, config }));
  await session.refreshCohort();
  await arriveAt('/assessment/big');
  mount(<BigTab />);
  await expect
    .element(page.getByTestId('big-round'))
    .toHaveTextContent('This round: 0 of 2 done Still to do: Ada, Obi.');
  await press('Obi');
  // Every write to IndexedDB now throws, as on a full disk. Reads go on working.
  const full = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
    throw new Error('The disk is full.');
  });
  await page.getByTestId('big-start').click();
  await expect
    .element(page.getByTestId('big-picked').getByRole('alert'))
    .toHaveTextContent('Could not save: The disk is full.');
  // The address has not moved, so no run was opened without a stored order of forms.
  expect(location.hash).toBe('#/assessment/big');

  // With the real put back, the same button must work without a reload.
  full.mockRestore();
  await page.getByTestId('big-start').click();
  await expect
    .poll(() => location.hash)
    .toBe('#/assess/wave?student=obi&wave=BASELINE&form=WAVE_B&class_session=session-1');
  const obi = await getStore().students.get('obi');
  // The stored order begins with WAVE_B, the same form that the address above carries.
  expect(obi?.wave_form_sequence).toEqual(['WAVE_B', 'WAVE_C', 'WAVE_A']);
});

test('a decided plan leaves the list at once; one that another window decided says so', async () => {
  await clubWithAdaAndObi();
  const store = getStore();
  // Each check takes the child's id as its own, so the plans become plan-child-1 and plan-obi.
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
  // The approved plan leaves the list, so focus moves to the list and is not lost.
  await expect.element(page.getByTestId('plans-to-review')).toHaveFocus();
  await expect
    .element(page.getByTestId('recent-skill-check').filter({ hasText: 'Ada' }))
    .toHaveTextContent('Approved');
  expect(await store.nextStepPlans.get('plan-child-1')).toMatchObject({ decision: 'APPROVED' });

  await review('Obi').click();
  // Plays the other window: the plan is decided in the store after it was opened here. Written
  // before the click on Review, it would not test a plan that is open and out of date.
  await store.nextStepPlans.put({ ...plans[1]!, decision: 'APPROVED' });
  await press('Approve');
  await expect.element(page.getByRole('alert')).toHaveTextContent('This plan was already decided.');
});

test('on a small phone the list of a large club fades out, and its last name stands clear of that', async () => {
  await page.viewport(360, 640);
  await clubWithAdaAndObi();
  // With Ada and Obi this makes 28 children, enough for the list to scroll on the small screen.
  await getStore().students.putMany(
    Array.from({ length: 26 }, (_, i) =>
      aChild({ student_id: `c${i}`, display_name: `Uche ${i}`, learner_code: `ZLM-${100 + i}` }),
    ),
  );
  mount(<PlacementTab />);
  const last = page.getByTestId('placement-pick-child').last();
  await expect.element(last).toBeInTheDocument();
  // The scrolling list is the parent of the group that holds the last child.
  const list = last.element().closest('[data-testid=placement-pick-group]')!.parentElement!;
  // Reads the height of the fade from the computed mask, so the test follows the styles. If the
  // mask has another form there is no match, and the last line fails.
  const fade = /^linear-gradient\(to top, .+ ([\d.]+)px\)$/.exec(getComputedStyle(list).maskImage);
  list.scrollTop = list.scrollHeight;
  const bottomOf = (element: Element) => element.getBoundingClientRect().bottom;
  // At the end of the scroll, the space under the last name must be at least about as high as the
  // fade. One pixel is allowed for rounding: a fade of 32px needs more than 31px.
  expect(bottomOf(list) - bottomOf(last.element())).toBeGreaterThan(Number(fade![1]) - 1);
});
