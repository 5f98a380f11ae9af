/*
 * Exercises the child drawer in a browser, inside a small list that opens it, closes it and takes
 * back saved plans. Signals hold the list's props and open state, so a test can swap the data
 * under an open drawer and watch it follow. Each test signs in before it mounts, because the role
 * decides what the plan part offers. Plans are put into the store where a test approves one, since
 * the save goes there and not only to the screen.
 */
import { signal } from '@preact/signals';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { formatDate, localDate } from '../../base/dates.ts';
import { soundMatrix, soundRows } from '../../rules/assessment/sounds/sound-matrix.ts';
import { getStore } from '../../store/store.ts';
import { aPlacement } from '../../testing/assessment/assessments.ts';
import { aPlanOf, aSkillCheck } from '../../testing/assessment/skill-checks.ts';
import { aChild, aSession, marks } from '../../testing/club/club.ts';
import { sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { mount } from '../../testing/mount.tsx';
import { texts } from '../../testing/on-screen.ts';
import { signInAs } from '../../testing/sign-in.ts';
import { PupilDrawer, type PupilDrawerProps } from './PupilDrawer.tsx';

/**
 * The assertion retries until it holds, so it must be awaited; `texts` is read once, at that
 * moment, and so comes after an awaited line.
 */
const shown = (testid: string) => expect.element(page.getByTestId(testid));

/**
 * Six wrong items in the blend part are enough to make that part a gap, which the first test
 * relies on.
 */
const check = aSkillCheck({ parts: { subtest3_blend: { wrong: [5, 6, 7, 8, 9, 10] } } });

/**
 * A day is 86,400,000 ms, so daysAgo(40) is exactly 960 hours back, written as a UTC time.
 */
const daysAgo = (days: number) => new Date(Date.now() - days * 86_400_000).toISOString();

/** A to-do list as the dashboard has it: the child's row goes when its plan is decided. */
function mountList(given: Partial<PupilDrawerProps>) {
  const props = signal(given);
  const isOpen = signal(false);
  // The mock counts the calls and also closes the drawer, as a real parent must: the drawer is
  // open for as long as it is drawn.
  const onclose = vi.fn(() => {
    isOpen.value = false;
  });
  function List() {
    // With no plans `every` is true, so the row is there in tests that give none. One approved
    // plan is enough to take it away.
    const { plans = [] } = props.value;
    return (
      <>
        <h2 id="to-do" tabIndex={-1}>
          To do
        </h2>
        {plans.every(plan => plan.decision === 'PENDING_REVIEW') && (
          <button
            type="button"
            id="row"
            onClick={() => {
              isOpen.value = true;
            }}
          >
            Pick
          </button>
        )}
        {isOpen.value && (
          <PupilDrawer
            student={aChild({ current_group: 'UGO_A1' })}
            students={[]}
            teams={[]}
            {...{ next: null, sessions: [], placements: [], diagnostics: [], matrix: undefined }}
            {...props.value}
            plans={plans}
            onsaved={plan => {
              // The saved plan replaces the old one in the props, which is how the drawer learns
              // of the decision.
              props.value = { ...props.value, plans: [plan] };
            }}
            onclose={onclose}
            focusAfter={() => document.getElementById('row') ?? document.getElementById('to-do')}
          />
        )}
      </>
    );
  }
  mount(<List />);
  // Some phones give a tapped button no focus; nor does a click from a script.
  const pick = () => document.getElementById('row')!.click();
  // Opens the drawer at once, so each test starts with it on screen; `pick` is returned for
  // opening it again.
  pick();
  return { props, onclose, pick };
}

test('a child who may read from memory is summed up; approving its plan takes the flag and the row', async () => {
  await signInAs('TEACHER');
  // Stored as well as passed in, because approving writes to the store and the test reads the
  // result back from there.
  const plan = await getStore().nextStepPlans.put(aPlanOf(check));
  // Away in week 1 and present in the next session: together these make the child a returnee.
  const away = sessionOfWeek(1, { 'child-1': 'A', obi: 'P' });
  const next = aSession({ attendance_records: marks({ 'child-1': 'P' }) });
  // This later check feeds the nonword line: six attempted items come out as the 60% expected
  // below, which is under 70%.
  const wordCheck = aSkillCheck({
    id: 'words',
    purpose: 'MOVE_UP_CHECK',
    assessed_on: '2026-01-24',
    parts: { subtest3_blend: { attempted: 6 } },
  });
  const { props } = mountList({
    next,
    sessions: [away, next],
    placements: [aPlacement({ result: { assigned_level: 'L2' } })],
    diagnostics: [check, wordCheck],
    plans: [plan],
  });
  // No matrix was given, so the sounds count as still being read.
  await expect.element(page.getByRole('dialog', { name: 'Ada' })).toHaveTextContent('Loading…');
  expect(texts('drawer-flag')).toEqual(['Returnee', 'Review', 'Memo']);
  await shown('drawer-placement-line').toHaveTextContent('Week 2 · L2 · Words · Ready → F2?');
  await shown('drawer-nonword').toHaveTextContent(
    'Nonword check (30 s, 24 Jan 2026): 60% · under 70%, may be reading from memory',
  );
  expect(texts('drawer-skill-part')[2]).toMatch(/^Blend Gap · nonwords \d+%$/);
  await shown('drawer-skill-link').toHaveAttribute(
    'href',
    '#/student/assess?id=child-1&diag=check-1',
  );

  const answer = { student_id: 'child-1', at: '', week: 2, source: 'QUIZ', ref: '' } as const;
  // Builds the matrix from one answer on "th" per argument; no argument means a matrix that was
  // read but has no results.
  const showAnswers = (...correct: boolean[]) => {
    const evidence = correct.map(isRight => ({ ...answer, sound: 'th', correct: isRight }));
    const matrix = soundMatrix(evidence, ['child-1'], soundRows(), null);
    props.value = { ...props.value, matrix };
  };
  showAnswers();
  await shown('drawer-sounds-none').toHaveTextContent('No sound results yet.');
  // One right answer gives the child results, yet "th" is neither secure nor in need of work, so
  // both rows stay away and the sentence changes.
  showAnswers(true);
  await shown('drawer-sounds-none').toHaveTextContent('No sound needs work.');
  showAnswers(false);
  await shown('drawer-needs-work').toHaveTextContent('th');
  await shown('drawer-secure').not.toBeInTheDocument();

  await page.getByRole('button', { name: 'Approve' }).click();
  await shown('plan-status').toHaveTextContent('Approved');
  // Only Review depends on the plan. Returnee comes from the sessions and Memo from the skill
  // checks, so both stay.
  expect(texts('drawer-flag')).toEqual(['Returnee', 'Memo']);
  expect(await getStore().nextStepPlans.get(plan.id)).toMatchObject({ decision: 'APPROVED' });
  await page.getByTestId('drawer-close').click();
  // The approved plan has taken the row off the list, so the focus falls to the heading.
  await expect.element(page.getByRole('heading', { name: 'To do' })).toHaveFocus();
});

test('a child who was never placed is placed from here', async () => {
  await signInAs('TEACHER');
  mountList({});
  await expect
    .element(page.getByRole('link', { name: 'Place now' }))
    .toHaveAttribute('href', '#/assess?student=child-1');
});

test('a plan that another window decided meanwhile stays as it was, and the drawer says why', async () => {
  await signInAs('TEACHER');
  // The store holds the decided plan while the drawer is given a pending one, as when another
  // window was quicker.
  await getStore().nextStepPlans.put(aPlanOf(check, { decision: 'OVERRIDDEN' }));
  mountList({ diagnostics: [check], plans: [aPlanOf(check)] });
  await page.getByRole('button', { name: 'Approve' }).click();
  await expect.element(page.getByRole('alert')).toHaveTextContent('This plan was already decided.');
  // The failed save never reached onsaved, so the props still hold the pending plan and its flag.
  expect(texts('drawer-flag')).toEqual(['Review']);
});

test('a plan has the day on which it was suggested or decided', async () => {
  await signInAs('TEACHER');
  const weakSounds = aSkillCheck({ parts: { subtest2_sounds: { wrong: [3, 4, 5, 9] } } });
  const decidedDaysAgo = (days: number) =>
    aPlanOf(weakSounds, { decision: 'APPROVED', decided_at: daysAgo(days) });
  const { props } = mountList({ plans: [aPlanOf(weakSounds)] });
  await shown('plan-day').toHaveTextContent('Suggested on 17 Jan 2026.');
  props.value = { plans: [decidedDaysAgo(40)] };
  // The expected day goes through localDate because the stored time is in UTC and can fall on
  // another calendar day here.
  const day = formatDate(localDate(new Date(daysAgo(40))));
  await shown('plan-day').toHaveTextContent(`Decided on ${day}.`);
});

test("a placement on another phone stands there by the child's level, not by an older result", async () => {
  // Only Date is faked; real timers keep running for the retrying assertions. Months count from 0,
  // so this is noon on 14 February 2026.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 1, 14, 12) });
  onTestFinished(() => void vi.useRealTimers());
  await signInAs('TEACHER');
  mountList({
    student: aChild({ current_level: 'L2', last_assessed_at: '2026-02-07T10:00:00.000Z' }),
    placements: [aPlacement({ result: { assigned_level: 'L1' } })],
    matrix: soundMatrix([], ['child-1'], soundRows(), null),
  });
  // The anchors matter: the level must stand alone, without the week or advice that the L1 result
  // would bring.
  await shown('drawer-placement-line').toHaveTextContent(/^L2 · Words$/);
});

test('an adult who runs no checks only reads; Escape and a link close it and the row gets the focus', async () => {
  await signInAs('ADMIN');
  // A null matrix means that the read failed, unlike undefined, which means that it is still
  // running.
  const { onclose, pick } = mountList({ plans: [aPlanOf(check)], matrix: null });
  await shown('drawer-plan').toHaveTextContent(
    /^A suggested plan is waiting for review by a teacher/,
  );
  await shown('drawer-placement-line').toHaveTextContent('No placement yet.');
  await shown('drawer-skill-none').toBeVisible();
  await shown('drawer-sounds-unread').toBeVisible();
  await shown('drawer-skill-link').not.toBeInTheDocument();

  await userEvent.keyboard('{Escape}');
  // The plan is still pending, so the row is there to take the focus.
  await expect.element(page.getByRole('button', { name: 'Pick' })).toHaveFocus();
  expect(onclose).toHaveBeenCalledTimes(1);
  pick();
  await page.getByRole('link', { name: 'Learning record →' }).click();
  await expect.poll(() => location.hash).toBe('#/student/record?id=child-1');
  // One call came from Escape and one from the link, which closes the drawer as it navigates.
  expect(onclose).toHaveBeenCalledTimes(2);
});
