/*
 * Drives the mounted lesson page in a browser and checks both what it shows and which scores end
 * up in the store. Each test calls open first, which signs in, fills the store, sets the address
 * and mounts the page, in that order. Tests then tap as a teacher would, or write to the store as
 * another device would. After such a write they dispatch a focus event, because the page reads its
 * records again when its window is seen again. Expectations that follow a save or a new read are
 * awaited, since both take a moment.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { updateSession } from '../../data/club/update-session.ts';
import { withoutRemoved } from '../../rules/assessment/sounds/quiz-attempt.ts';
import { fixedPacings } from '../../rules/course/plan/fixed-pacings.ts';
import { startPlanRunAtSegment } from '../../rules/course/run/plan-run.ts';
import { startRun } from '../../rules/course/run/session-clock.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { openRoute } from '../../shell/routing/router.ts';
import { getStore } from '../../store/store.ts';
import { arriveAt } from '../../testing/arrive.ts';
import { otherEndOf } from '../../testing/big-screen.ts';
import { aChild, aClass, aSession, marks } from '../../testing/club/club.ts';
import { aLessonScreen } from '../../testing/course/lesson-screen.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { onPhoneOf } from '../../testing/devices/phone.ts';
import { mount } from '../../testing/mount.tsx';
import { signInAs } from '../../testing/sign-in.ts';
import { LessonCompanion } from './LessonCompanion.tsx';
import { storedQuiz } from './stored-quiz.ts';

const byId = (testid: string) => page.getByTestId(testid);
const button = (name: string | RegExp) => page.getByRole('button', { name });
/**
 * Reads the elements at once without waiting, so call it after an awaited expectation has shown
 * that the list is up to date.
 */
const texts = (testid: string) =>
  byId(testid)
    .elements()
    .map(({ textContent }) => textContent);
/**
 * Reads the store and not the page, and leaves out removed scores, so that an undone score does
 * not count.
 */
const attempts = async () => withoutRemoved(await getStore().quizAttempts.list());
/**
 * A locator looks its element up on use, so it can be made here before anything is mounted.
 */
const status = byId('score-status');

/**
 * Sets up one club session with four children and waits until the page shows. The defaults give a
 * week 6 session on a laptop without further address parameters.
 */
async function open(
  fields: Partial<ClassSession> = {},
  device: 'laptop' | 'phone' = 'laptop',
  query = {},
) {
  await signInAs('TEACHER');
  if (device === 'phone') onPhoneOf();
  // Questions are kept in local storage under the session and the level. Those of an earlier test
  // would otherwise decide which questions this one sees.
  storedQuiz('session-1', 'UGO').write(null);
  const child = (id: string, no: number, name: string, group: 'UGO_A1' | 'ODUM_B' = 'UGO_A1') =>
    aChild({
      student_id: id,
      learner_code: `ZLM-00${no}`,
      display_name: name,
      current_group: group,
    });
  // Obi is stored before Ada, while the tests expect Ada first, so the order on the page can't
  // simply be that of storing. Two children are called Ada, which makes their codes part of their
  // names.
  await getStore().students.putMany([
    child('obi', 2, 'Obi'),
    child('ada', 1, 'Ada'),
    child('ada-2', 3, 'Ada', 'ODUM_B'),
    child('uche', 4, 'Uche'),
  ]);
  // Uche is absent and the second Ada is in another group, so the first list holds just Ada
  // (ZLM-001) and Obi.
  const attendance_records = marks({ ada: 'P', obi: 'P', 'ada-2': 'P', uche: 'A' });
  // The given fields come last and so replace the defaults, such as the week number.
  await getStore().classSessions.put(aSession({ week_number: 6, attendance_records, ...fields }));
  // The address has to be set before mounting, because the page takes its session from it.
  await arriveAt('/lesson', { session: 'session-1', ...query });
  mount(<LessonCompanion />);
  await expect.element(byId('lesson-companion')).toBeVisible();
}

test('the step follows the parts of a club plan, and its class game opens the quiz', async () => {
  const plan = aPlan([aBlock('storytelling'), aBlock('learning_game')]);
  // Gives the plan together with a run that enters the block at this index now: 0 is the story, 1
  // the class game.
  const runAt = (index: number) => ({
    club_plan: plan,
    timeline_run: startPlanRunAtSegment(plan, index, new Date().toISOString(), null),
  });
  await open(runAt(0));
  await expect.element(button('Story')).toHaveAttribute('aria-pressed', 'true');
  // Moves the run in the store behind the page's back. The focus event below is what makes the
  // page notice.
  await updateSession('session-1', session => ({ ...session, ...runAt(1) }));
  dispatchEvent(new Event('focus'));
  await expect.element(byId('quiz')).toHaveTextContent('Write it large on paper');
});

test('after a club session children are scored on what their level was taught', async () => {
  const plan = aPlan([aBlock('station_split')]);
  const run = startPlanRunAtSegment(plan, 0, new Date().toISOString(), null);
  // Week 2 tells the two sources apart: the level lesson of the club plan has i, p, n, and the
  // week's lesson on the lesson screen has s, a.
  await open({ week_number: 2, club_plan: plan, timeline_run: run });
  await expect.element(byId('level-lesson')).toHaveTextContent('SA-F1-L02 · New sounds: i, p, n');
  await expect
    .element(page.getByRole('link', { name: 'SA-F1-L02' }))
    .toHaveAttribute('href', '#/curriculum?lesson=L02&level=B1&season=A');
  await button('New sounds').click();
  expect(texts('skill-chip').slice(0, 3)).toEqual(['Sound i', 'Sound p', 'Sound n']);

  // Until an adult picks a sound, each child is asked for one of its own level.
  await getStore().teams.put(aClass({ name: 'Comets', level: 'B2' }));
  // Ada joins a B2 class while Obi stays as he was, so the same week now asks two levels for
  // different sounds.
  await getStore().students.put({ ...(await getStore().students.get('ada'))!, team_id: 'class-1' });
  dispatchEvent(new Event('focus'));
  await expect.element(button('Sound ie')).toBeVisible();
  // Ada is asked for ie from her own level and Obi for i. The note about a level's own lesson is
  // expected once for Ada and not at all for Obi.
  for (const [name, sound] of [
    ['Ada (ZLM-001)', 'ie'],
    ['Obi', 'i'],
  ] as const) {
    await button(name).click();
    await expect
      .element(byId('call-dock').getByText(`${name} · Sound ${sound}`, { exact: true }))
      .toBeVisible();
    // Another sound than the one that looked chosen is explained beside the ratings.
    expect(byId('own-lesson').elements()).toHaveLength(sound === 'ie' ? 1 : 0);
  }

  // The quiz, too: each level has its own.
  await page.getByRole('tab', { name: 'End-of-class quiz' }).click();
  // A locator too, so after the change to F2 below it finds the first question of that quiz.
  const first = byId('quiz-question').first();
  await expect.element(first).toHaveTextContent(/Today's lesson.*What sound does this make\? n/);
  // The anchored pattern proves that the F1 quiz offers Obi and leaves out Ada, who is at the
  // other level now.
  await expect.element(first.getByTestId('quiz-child')).toHaveTextContent(/^Choose…Obi$/);
  await first.getByTestId('quiz-child').selectOptions('Obi');
  await first.getByRole('button', { name: 'On their own' }).click();
  await expect.element(byId('quiz-progress')).toHaveTextContent('1 of 5 scored');
  expect(await attempts()).toMatchObject([{ lesson_id: 'G1W2', skill_id: 'PHONEME_n' }]);
  // The answer just given counts for F1 alone: F2 starts at 0 of 5 and offers Ada instead of Obi.
  await button('F2').click();
  await expect.element(byId('quiz-progress')).toHaveTextContent('0 of 5 scored');
  await expect.element(first.getByTestId('quiz-child')).toHaveTextContent(/^Choose…Ada/);

  // On the lesson screen all take the week's sounds.
  const timeline_run = startRun('BIGSCREEN_60', new Date().toISOString());
  await updateSession('session-1', stored => ({ ...stored, timeline_run }));
  dispatchEvent(new Event('focus'));
  await expect.element(byId('level-lesson')).not.toBeInTheDocument();
  await expect.element(byId('this-lesson')).toHaveTextContent('New sounds: s, a');
});

test('a double tap gives one score, and "Undo" takes back that one', async () => {
  await open();
  await expect.element(byId('lesson-now')).toHaveTextContent('The session has not started.');
  expect(texts('call-child')).toEqual(['Ada (ZLM-001)', 'Obi']);
  await button('New sounds').click();
  for (const name of ['Ada (ZLM-001)', 'Obi']) {
    await button(name).click();
    // The second tap of the double click must neither save again nor reach something else. The
    // lists below confirm it with "1 scored" for each child.
    await button('With a hint').dblClick();
    await expect.element(status).toHaveTextContent(`Saved: ${name} · Sound `);
    await expect.element(status).toHaveTextContent(/ · With a hint.$/);
    // Waits until the dock has closed, so that the next child's rating can't be taken for this
    // one's.
    await expect.element(byId('call-dock')).not.toBeInTheDocument();
  }
  expect(texts('call-child')).toEqual(['Ada (ZLM-001)✓ 1 scored', 'Obi✓ 1 scored']);

  // Obi was scored last, so undo takes his score and Ada's stays.
  await byId('score-undo').click();
  await expect.element(status).toHaveTextContent(/^Removed: Obi/);
  expect(await attempts()).toMatchObject([
    { student_id: 'ada', lesson_id: 'G2W1', rater_seat: 'T1' },
  ]);
});

test('"All" lists every child who is here but keeps the lesson; namesakes get their codes', async () => {
  await open();
  // Kept as text to compare with later: "All" may change who is listed, but not what is taught.
  const lesson = byId('this-lesson').element().textContent;
  await button('Obi').click();
  await button(/^All$/).click();
  // Three of the four children are listed, with the second Ada from the other group. Uche is still
  // missing because he is absent.
  expect(texts('call-child')).toEqual(['Ada (ZLM-001)', 'Obi', 'Ada (ZLM-003)']);
  expect(byId('this-lesson').element().textContent).toBe(lesson);
  // Obi was chosen before the list changed, and the choice must not stay open over a new list.
  // Here query gives null for a missing element instead of throwing.
  expect(byId('call-dock').query()).toBeNull();
  await button('Advanced').click();
  await expect.element(byId('this-lesson')).toHaveTextContent('No lesson pack for Advanced');
  await expect.element(byId('nobody-present')).toBeVisible();
});

test('on a phone the part that is on is known only while no other device moves the class on', async () => {
  const plan = aPlan([aBlock('storytelling'), aBlock('learning_game')]);
  const run = startPlanRunAtSegment(plan, 0, new Date().toISOString(), null);
  await open({ club_plan: plan, timeline_run: run }, 'phone');
  const now = byId('lesson-now');
  await expect.element(now).toHaveTextContent(/^Now: /);
  // The same run, now marked as moved on from a laptop. The phone can't follow those moves, so it
  // must stop naming a part.
  const timeline_run = { ...run, from_laptop: true };
  await getStore().classSessions.put(aSession({ week_number: 6, club_plan: plan, timeline_run }));
  dispatchEvent(new Event('focus'));
  await expect.element(now).toHaveTextContent('Another device runs the session');
});

test('the way to the quiz opens it, also on a phone that can’t see the class game begin', async () => {
  // No run is given, so the address parameter is the sole reason for the quiz to open.
  await open({}, 'phone', { quiz: 1 });
  await expect.element(byId('quiz')).toBeVisible();
});

test('at the foot of the page neither the buttons for a score nor its news move a child', async () => {
  // A small phone screen, on which the page is long enough to scroll.
  await page.viewport(360, 640);
  await open();
  // At the end of the page a change in its height could shift what is under the finger.
  scrollTo(0, document.documentElement.scrollHeight);
  // Measured from the top of the window, so both scrolling and a new layout would change the
  // number. It has to be the same with the dock open, after the save, and with the dock open for
  // another child.
  const top = () => button(/^Ada/).element().getBoundingClientRect().top;
  const before = top();
  await button(/^Ada/).click();
  await expect.element(byId('call-dock')).toBeVisible();
  expect(top()).toBe(before);
  await button('With a hint').click();
  await expect.element(status).toHaveTextContent(/^Saved: Ada/);
  await expect.element(byId('call-dock')).not.toBeInTheDocument();
  expect(top()).toBe(before);
  await button('Obi').click();
  await expect.element(byId('call-dock')).toBeVisible();
  expect(top()).toBe(before);
});

test('a club with mentors reads what they do now, and in Groups the steps of the Book Circle', async () => {
  // The first block has its own work for mentors, the second carries a written note. The two parts
  // of the test show one each.
  const plan = aPlan([
    aBlock('station_split', { content: { left_group: 'B1' } }),
    aBlock('tiered_qa', { mentor_note: 'Sit with Uche' }),
  ]);
  const at = (segment: number) => ({
    timeline_run: startPlanRunAtSegment(plan, segment, new Date().toISOString(), null),
  });
  // The session is given the run without the plan beside it. That the note still shows below means
  // it is read from the run.
  await open(at(0));
  await expect.element(byId('lesson-now')).toHaveTextContent('Now:');
  expect(byId('lesson-mentors').query()).toBeNull();

  // Ife is the first child with a mentor date. Before her the club has no mentors, so the line
  // about them must be absent.
  await getStore().students.put(
    aChild({ student_id: 'big', display_name: 'Ife', mentor_since: '2026-01-10' }),
  );
  dispatchEvent(new Event('focus'));
  await expect
    .element(byId('lesson-mentors'))
    .toHaveTextContent('Mentors: Book Circle + F1 helper');
  await expect.element(byId('book-circle-strip')).toHaveTextContent(/^Book Circle logBefore class/);

  await updateSession('session-1', stored => ({ ...stored, ...at(1) }));
  dispatchEvent(new Event('focus'));
  await expect.element(byId('lesson-mentors')).toHaveTextContent(/^Mentors: Sit with Uche$/);
});

test('the lesson screen and the scores ask for the same sounds, also before its clock is started', async () => {
  await open({ week_number: 2 });
  // No run has started. The address by itself decides here: on the remote the week's lesson
  // counts, on the lesson page that of the level.
  for (const [path, sounds] of [
    ['/remote', 'New sounds: s, a'],
    ['/lesson', 'New sounds: i, p, n'],
  ] as const) {
    openRoute(path, { session: 'session-1' });
    await expect.element(byId('this-lesson')).toHaveTextContent(sounds);
  }
  // This status is the state of a lesson screen and hides the locator of the same name within the
  // test.
  const { status } = aLessonScreen();
  const message = { kind: 'status', class_session_id: 'session-1', status };
  // Plays the big screen's side of the channel. Its report for this session is enough to turn the
  // lesson page to the week's sounds, with no run in the store.
  otherEndOf('quorvel-lesson').post(message);
  await expect.element(byId('this-lesson')).toHaveTextContent('New sounds: s, a');
});

test('a hold asks for marks and saves nothing by itself', async () => {
  await open();
  await button('Obi').click();
  // Held for 700 ms, long enough to count as a hold, so the menu opens and the tap itself gives no
  // score.
  await button('Needs more help').click({ delay: 700 });
  await expect.element(page.getByRole('dialog')).toBeVisible();
  await button(/^Save$/).click();
  await expect.element(status).toHaveTextContent('Nothing saved: no marks were chosen.');
  expect(await attempts()).toEqual([]);

  // The right mouse button opens the same menu as a hold.
  await button('Needs more help').click({ button: 'right' });
  // A second tap on a mark takes it off: E-bd, then E-bd and A-th, then E-bd again. Escape closes
  // the menu as "Save" does, so the score goes in with E-bd alone.
  for (const tag of [/^E-bd/, /^A-th/, /^A-th/]) await button(tag).click();
  await userEvent.keyboard('{Escape}');
  await expect.element(status).toHaveTextContent('Needs more help (E-bd).');
  expect(await attempts()).toMatchObject([{ rating: 'NEEDS_SUPPORT', error_tags: ['E-bd'] }]);

  await button('Ada').click();
  // Closed without a mark, so Ada gets no score, and the news still names Obi's as the last one
  // saved.
  await button('With a hint').click({ button: 'right' });
  await userEvent.keyboard('{Escape}');
  await expect.element(status).toHaveTextContent(/^Nothing saved: .* Last saved: Obi/);
});

test('a score that is refused says why and keeps the child and the marks for another try', async () => {
  await open();
  // Just the first put fails; the next reaches the real store. The spy is taken off when the test
  // finishes, also when it fails.
  const put = vi.spyOn(getStore().quizAttempts, 'put').mockRejectedValueOnce(new Error('No room.'));
  onTestFinished(() => put.mockRestore());
  await button('Obi').click();
  await button('On their own').click({ button: 'right' });
  await button(/^A-vw/).click();
  await button(/^Save$/).click();
  await expect.element(byId('score-error')).toHaveTextContent('No room.');
  // The mark is not tapped again here. That A-vw is in the stored score proves that it was kept
  // from the refused try.
  await button('On their own').click({ button: 'right' });
  await button(/^Save$/).click();
  await expect.element(status).toHaveTextContent(/^Saved: Obi/);
  expect(await attempts()).toMatchObject([{ exempt_tags: ['A-vw'] }]);
});

test('marks of a quiz answer that was refused do not go to the next child', async () => {
  await open();
  const put = vi.spyOn(getStore().quizAttempts, 'put').mockRejectedValueOnce(new Error('No room.'));
  onTestFinished(() => put.mockRestore());
  await byId('tab-quiz').click();
  const question = byId('quiz-question').first();
  // Passes the question to a child and opens the marks for "On their own".
  const hold = async (child: string) => {
    await question.getByTestId('quiz-child').selectOptions(child);
    await question.getByRole('button', { name: 'On their own' }).click({ button: 'right' });
  };
  await hold('Obi');
  await button(/^A-vw/).click();
  await button(/^Save$/).click();
  await expect.element(byId('score-error')).toHaveTextContent('No room.');
  // The same question goes to another child. Ada's score must hold A-th alone, without the A-vw
  // that was refused for Obi.
  await hold('Ada (ZLM-001)');
  await button(/^A-th/).click();
  await button(/^Save$/).click();
  await expect.element(status).toHaveTextContent(/^Saved: Ada/);
  expect(await attempts()).toMatchObject([{ student_id: 'ada', exempt_tags: ['A-th'] }]);
});

test('during the quiz block the quiz opens; its questions are kept, and fixed by the first answer', async () => {
  const { segments } = new Map(fixedPacings()).get('BIGSCREEN_90')!;
  const { from_min } = segments.find(({ lesson_scene }) => lesson_scene === 'MOD_GAME_QUIZ')!;
  // Puts the clock one minute into the quiz block: a block from minute 60 would need a start 61
  // minutes ago.
  const started = new Date(Date.now() - (from_min + 1) * 60_000).toISOString();
  await open({ timeline_run: startRun('BIGSCREEN_90', started) });
  await expect.element(byId('lesson-now')).toHaveTextContent(/^Now: .+\(\d+:\d\d left\)$/);
  await button('6 questions').click();
  await expect.element(byId('quiz-progress')).toHaveTextContent('0 of 6 scored');
  // Read after the change to 6 questions, as the ids to compare with once a question has been
  // swapped.
  const { ids } = storedQuiz('session-1', 'UGO').read()!;

  const second = byId('quiz-question').nth(1);
  const right = second.getByRole('button', { name: 'On their own' });
  // An answer needs a child, so the ratings can't be tapped before one is chosen.
  await expect.element(right).toBeDisabled();
  await second.getByTestId('quiz-child').selectOptions('Obi');
  await right.dblClick();
  await expect.element(second).toHaveTextContent('✓ Obi · On their own');
  // One score in spite of the double click, and it names the second of the kept questions.
  expect(await attempts()).toMatchObject([{ source: 'QUIZ', quiz_item_id: ids[1] }]);
  // With one answer in, the set as a whole is fixed, but a question without an answer can still be
  // swapped.
  await expect.element(byId('quiz-new')).toBeDisabled();

  // The first swap button belongs to question 1. The change has to reach local storage and touch
  // that place alone.
  await byId('quiz-swap').first().click();
  const swapped = storedQuiz('session-1', 'UGO').read()!.ids;
  expect(swapped.map((id, index) => id === ids[index])).toEqual([
    false,
    true,
    true,
    true,
    true,
    true,
  ]);
});

// Each row holds the words for the title, the end time and the link expected. A session that runs
// leads back to the class, one that has ended to its entry among the sessions.
test.each([
  ['runs', undefined, '#/class?session=session-1'],
  ['has ended', new Date().toISOString(), '#/sessions?id=session-1'],
])('the way back of a session that %s', async (_, ended_at, way) => {
  await open({ timeline_run: startRun('BIGSCREEN_90', new Date().toISOString()), ended_at });
  const back = byId('lesson-companion').getByRole('link').first();
  await expect.element(back).toHaveAttribute('href', way);
});
