/*
 * Checks the script cards in the browser, from stored records and an address to the cards on the
 * page. The first tests store a session, set `router.query`, mount the page and read the labels
 * and rows of the cards. The last ones skip the page: they build the cards of two adults for all
 * lessons, draw them in the preview and measure whether they fit. Since many reads are made once,
 * without a retry, a waiting `expect.element` or `expect.poll` usually comes first.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { SEASON_PACKS } from '../../content/seasons/registry.ts';
import { SAMPLE_LESSON } from '../../content/seasons/sample-lesson.ts';
import { presetBlocks } from '../../rules/course/plan/session-presets.ts';
import { LESSON_IDS } from '../../rules/model/lesson-ids.ts';
import { type ScriptCard, scriptCards } from '../../rules/print/script-cards.ts';
import { scriptPlanOf } from '../../rules/print/script-plan.ts';
import { router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { getStore } from '../../store/store.ts';
import { aPlanOf, aSkillCheck } from '../../testing/assessment/skill-checks.ts';
import { aChild, aClass, aSession } from '../../testing/club/club.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { mount } from '../../testing/mount.tsx';
import { texts } from '../../testing/on-screen.ts';
import { signInAs } from '../../testing/sign-in.ts';
import { FittedPreview } from '../frame/FittedPreview.tsx';
import { PrintClubScript } from './PrintClubScript.tsx';
import { ScriptSheet } from './ScriptSheet.tsx';

/**
 * Used by the first test as the plan of a stored session, and at the end of the file to build the
 * cards that are measured.
 */
const TWO_ADULTS = aPlan(presetBlocks('camp_180'), { staff_mode: '2_ADULTS' });

// The address changes three times under one mounted page, so this also checks that the cards
// follow a new query without a new mount.
test('the cards follow the linked session, and the template where there is no such session', async () => {
  await signInAs('TEACHER');
  await getStore().classSessions.put(aSession({ week_number: 14, club_plan: TWO_ADULTS }));
  await getStore().teams.put(aClass({ level: 'B2' }));
  const last_assessed_at = '2026-01-10T10:00:00.000Z';
  await getStore().students.put(aChild({ team_id: 'class-1', last_assessed_at }));
  await getStore().students.put(aChild({ student_id: 'uche', display_name: 'Uche' }));
  // The address disagrees with the session on purpose: week 30 here, week 14 in the record. Codes
  // with SB show that the session was followed, as week 30 gives SC further down.
  router.query = new URLSearchParams('session=session-1&week=30&lesson=L05&adult=A2');
  const host = mount(<PrintClubScript />);
  const cards = () => [...host.querySelectorAll('article')].map(card => card.ariaLabel);

  await expect.element(page.getByTestId('script-two-adults')).toBeVisible();
  // With two adults there is no box for A3 to tick.
  await expect.element(page.getByLabelText('A3', { exact: true })).not.toBeInTheDocument();
  // Ticking A1 adds to A2 from the address. The cards come out in the order of the adults, not in
  // the order they were chosen.
  await page.getByLabelText('A1', { exact: true }).click();
  expect(cards()).toEqual(['Script card SB-F1-L05 A1', 'Script card SB-F2-L05 A2']);
  // The card lies on the children's table.
  router.query = new URLSearchParams('session=session-1&lesson=L02&adult=A1');
  await expect.poll(cards).toEqual(['Script card SB-F2-L02 A1']);
  expect(host.textContent).not.toMatch(/Ada|Uche/);

  // Nobody has A3's card that day, but the plan does have a lesson.
  router.query = new URLSearchParams('session=session-1&lesson=L05&adult=A3');
  await expect.poll(cards).toEqual([]);
  // No task card may step in for the missing script card.
  expect(texts('task-card')).toEqual([]);

  // No session is stored under this id, so week, lesson and length are taken from the address. A3
  // has a card again, as the plan for two adults no longer applies.
  router.query = new URLSearchParams('session=gone&week=30&lesson=L05&adult=A3&length=90');
  await expect.element(page.getByTestId('script-version')).toHaveTextContent('Short (90 minutes)');
  expect(cards()).toEqual(['Script card SC-INT-L05 / SC-ADV-L05 A3']);
  // This unticks the only adult chosen, which leaves nothing to print.
  await page.getByLabelText('A3', { exact: true }).click();
  await expect.element(page.getByRole('button', { name: 'Print' })).toBeDisabled();
});

test('the card of the warm-up has the sounds of approved plans, as the big screen does', async () => {
  await signInAs('TEACHER');
  // Four wrong answers in the sounds part of the check. The approved plan built on it asks for
  // `m`.
  const check = aSkillCheck({ parts: { subtest2_sounds: { wrong: [3, 4, 5, 9] } } });
  // The plan is approved on 17 January and the session is on 24 January, so the decision is
  // already made when the card is printed.
  const decided = { decision: 'APPROVED', decided_at: '2026-01-17T12:00:00.000Z' } as const;
  const targeted_items = { phonemes_to_flash: ['m'], words_for_chain: [] };
  await getStore().diagnostics.put(check);
  await getStore().nextStepPlans.put(aPlanOf(check, { ...decided, targeted_items }));
  await getStore().students.put(aChild());
  await getStore().classSessions.put(aSession({ session_date: '2026-01-24', week_number: 3 }));
  router.query = new URLSearchParams('session=session-1&adult=A1');
  const host = mount(<PrintClubScript />);
  // The pattern wants `m` after at least a comma, so it joins the sounds that the warm-up already
  // has and does not replace them.
  await expect.poll(() => host.textContent).toMatch(/in this order: [a-z, ]*, m/);
});

test('each adult reads who tests and who has the class, in the order of the session', async () => {
  await signInAs('TEACHER');
  // The preset is taken apart to put the tests in second place and one more game at the end. The
  // rows must follow this order, not that of the preset.
  const [warmUp, groups, ...others] = presetBlocks('club_standard_120');
  const tests = aBlock('one_to_one_tests');
  // Its own `instance_id` keeps this block apart from another game in the same plan.
  const again = aBlock('learning_game', { instance_id: 'second-game' });
  const blocks = [warmUp!, tests, groups!, ...others, again];
  const club_plan = aPlan(blocks, { staff_mode: '2_ADULTS' });
  await getStore().classSessions.put(aSession({ club_plan }));
  router.query = new URLSearchParams('session=session-1');
  const host = mount(<PrintClubScript />);
  await expect.element(page.getByLabelText('Script card SA-F1-L02 A1')).toBeVisible();
  // There is one table body for each adult. A row's text is that of its cells run together without
  // spaces, which is why the expected strings look as they do.
  const rows = [...host.querySelectorAll('tbody')].map(({ rows }) =>
    [...rows].map(row => row.textContent),
  );
  expect(rows.map(ofAdult => ofAdult.length)).toEqual([blocks.length, blocks.length]);
  // Row 1 is the tests block, minutes 5 to 40 for both adults. The first tests the children while
  // the second has the rest of the class.
  expect(rows.map(ofAdult => ofAdult[1])).toEqual([
    '5–40One-to-one testsBaseline tests one by one—',
    '5–40One-to-one testsRest of the class: quiet drawing or bingo—',
  ]);
  // The last row has to be the added game. The two added blocks move the end of the session to
  // minute 173.
  expect(rows[0]!.at(-1)).toMatch(/^155–173Class gameBig screen: /);
});

// Both cases expect the same result: a day of first assessments prints the same tasks with a
// stored plan and without one.
test.each([
  ['not saved', undefined],
  ['kept', aPlan(presetBlocks('week1_baseline'))],
])('a day of first assessments, its plan %s, prints each adult’s tasks', async (_, plan) => {
  await signInAs('TEACHER');
  // The device's own setting for the number of adults, put in place before the page is mounted.
  await getStore().updateDevice({ default_staff_mode: '3_ADULTS' });
  const first = aSession({ week_number: 1, session_date: '2026-01-10' });
  await getStore().classSessions.put(plan ? { ...first, club_plan: plan } : first);
  router.query = new URLSearchParams('session=session-1&lesson=L01&length=120');
  mount(<PrintClubScript />);
  await expect.element(page.getByLabelText('Script card A3')).toBeVisible();
  await expect.element(page.getByRole('button', { name: 'Print' })).toBeEnabled();
  expect(texts('task-card')).toHaveLength(3);
  // Fifteen parts are on the page, five on each of three cards. Leaving out the first 10 keeps
  // those of the last card. They join up from 0 to 120 minutes, and the two test blocks change
  // roles: first the rest of the class, then the tests.
  expect(texts('script-part').slice(10)).toEqual([
    '0–15Welcome to the LumbrelBilingual story to start the day—',
    '15–50One-to-one testsRest of the class: quiet drawing or bingo—',
    '50–60BreakGet ready to run baseline tests—',
    '60–95One-to-one testsBaseline tests one by one—',
    '95–120Our first lesson5 min: rhythm game, then 15 min: first ADV lesson, then 5 min: close—',
  ]);
  expect(texts('task-bring')[0]).toMatch(/^Bring: placement cards and record sheets/);
});

test('on the Sunday that ends a season the cards are for the session to come', async () => {
  // A Sunday, the day after the stored session of week 12. The address names no session, so the
  // page has to find the next one by itself, and that is lesson L01 with an SB code.
  vi.setSystemTime(new Date('2026-03-29T10:00:00'));
  // Registered before the first `await`, so the real clock comes back even if the test fails
  // halfway.
  onTestFinished(() => void vi.useRealTimers());
  await signInAs('TEACHER');
  await getStore().classSessions.put(aSession({ session_date: '2026-03-28', week_number: 12 }));
  router.query = new URLSearchParams('adult=A2');
  mount(<PrintClubScript />);
  await expect.element(page.getByLabelText('Script card SB-F2-L01 A2')).toBeVisible();
});

// The address stays the same throughout; only the lock changes. The card goes from SB-F2-L05 to
// SA-F2-L05 because the stored session of week 14 no longer decides the pack.
test('after a lock the cards are no longer those of the session, and the page says so', async () => {
  await signInAs('TEACHER');
  await getStore().classSessions.put(aSession({ week_number: 14 }));
  router.query = new URLSearchParams('session=session-1&lesson=L05&adult=A2');
  mount(<PrintClubScript />);
  await expect.element(page.getByLabelText('Script card SB-F2-L05 A2')).toBeVisible();
  // Checked before the lock as well, so the note is known to appear because of it.
  await expect.element(page.getByTestId('print-locked')).not.toBeInTheDocument();

  await session.lock();
  await expect.element(page.getByLabelText('Script card SA-F2-L05 A2')).toBeVisible();
  await expect.element(page.getByTestId('print-locked')).toBeVisible();
});

/**
 * The card of A2 for each lesson of each season, built once when the file loads and shared by the
 * two tests below. The plan for two adults gives A2 more to do, which makes the cards longer.
 */
const twoAdultCards = SEASON_PACKS.flatMap(season =>
  LESSON_IDS.flatMap(
    lesson_id =>
      scriptCards({
        season,
        lesson_id,
        adults: ['A2'],
        template: 'CLUB_120',
        plan: scriptPlanOf({ club_plan: TWO_ADULTS }, null),
        config: null,
        sample: SAMPLE_LESSON,
      }).cards,
  ),
);

/**
 * Draws the cards in the same fitted preview that the pages use. The fonts must be loaded first,
 * or the text would be measured in a fallback font with other line heights. The sample letters `ọ`
 * and `ṅ` make the browser fetch the faces that cover them as well.
 */
async function preview(cards: readonly ScriptCard[]) {
  await Promise.all(
    ['1em Andika', 'bold 1em Andika'].map(font => document.fonts.load(font, 'aọṅ')),
  );
  // One more row, after minute 180, is added to each card to make the fit harder.
  const doing = 'Baseline tests one by one';
  const tests = { minutes: '180–215', name: 'One-to-one tests', doing };
  const sheets = cards.map(card => (
    <ScriptSheet key={card.code} card={card} rows={[...card.rows, tests]} />
  ));
  return mount(<FittedPreview>{sheets}</FittedPreview>);
}

test('with the jobs of two adults, every lesson’s card still ends on its page', async () => {
  const host = await preview(twoAdultCards);
  const bottomOf = (box: Element | null) => box!.getBoundingClientRect().bottom;
  const areas = [...host.querySelectorAll<HTMLElement>('[data-fit]')];
  // Makes sure that there is something to measure. With no areas found, the check below would pass
  // without testing a card.
  expect(areas).toHaveLength(36);
  // A card is cut when its footer ends more than half a pixel below its area. With the area ending
  // at 1000, a footer at 1000.4 passes as rounding and one at 1000.6 counts as cut.
  const cut = areas.filter(area => bottomOf(area.querySelector('footer')) > bottomOf(area) + 0.5);
  // Compares the names and not a number, so a failure tells which cards are too long.
  expect(cut.map(area => area.dataset.fit)).toEqual([]);
});

test('a card that no type size can save is named before it is printed', async () => {
  const [first, second] = twoAdultCards;
  // The first card is left as it is, and the second gets 13 characters repeated 2000 times, 26,000
  // in all, which no smaller type can fit on a page.
  await preview([first!, { ...second!, red_alert: 'Listen well. '.repeat(2000) }]);
  // The name must follow “small type:” directly and be followed by “The end”, so the card that
  // does fit is not named with it.
  await expect
    .element(page.getByTestId('print-cut-off'))
    .toHaveTextContent(/small type: Script card SA-F2-L02 A2\. The end/);
});
