/*
 * Plays a new club's first Saturdays through the screens, with a clock that is moved on between
 * them. In the first test five children take different ways through the assessments, and the
 * second Saturday builds on what the first one stored. In the second test the planned first day
 * passes without a club, so the first assessments move to the following Saturday. Order matters
 * throughout: each result decides a child's class, which later steps look up.
 */
import { test } from 'vitest';
import { goTo, press, pressLink, typePin } from './support/adult.ts';
import { addChild, makeClass, rowOf } from './support/children.ts';
import {
  createSession,
  endSession,
  everyoneComes,
  hasCounts,
  mark,
  openClubDay,
} from './support/club-day.ts';
import {
  answerAll,
  childSaysYes,
  finishParagraph,
  markWrong,
  moveUp,
  place,
  readFor,
  readOnlyLetters,
  readWords,
  showResult,
  startBigAssessment,
  startPaperSheet,
  startPlacement,
} from './support/reading.ts';
import { daysLater, startClubAt, weeksLater } from './support/saturdays.ts';

test('a new club has its first two Saturdays', async () => {
  const page = await startClubAt();
  for (const child of ['Ada', 'Obi', 'Chidi', 'Bisi', 'Eze']) await addChild(page, child);
  await makeClass(page, 'Sunrise', ['Ada', 'Eze']);

  await createSession(page);
  await press(page, 'All present');
  await mark(page, 'Eze', 'Absent');
  // Five children less Eze, who was set to absent after "All present", leaves four.
  await hasCounts(page, '4 present', '1 absent');

  // Ada reads the story, too: she is in the wrong class.
  await startPlacement(page, 'Ada');
  await finishParagraph(page, 'Fluent sentence reading');
  await readFor(page, 40, 'Finished early');
  await page.getByText('Fluent (reads in phrases)').click();
  await press(page, 'Story done');
  await answerAll(page);
  await showResult(page);
  // Ada's class is changed by hand here: she began in Sunrise and is found in Bookworms at the
  // end.
  await press(page, 'Override level');
  await press(page, 'Save level');
  await page.getByText('Already in the top track.').waitFor();

  // Obi reads words, while the laptop is locked once and loaded anew once.
  await startPlacement(page, 'Obi');
  // Two marks make "Errors: 2", the count that has to survive first the lock and then the reload.
  await markWrong(page, 3, 8);
  await press(page, 'Lock');
  await typePin(page);
  await page.getByText('Errors: 2').waitFor();
  await page.reload();
  await typePin(page);
  await page.getByText('Errors: 2').waitFor();
  await finishParagraph(page, 'Halting (word by word)');
  await press(page, 'Words done');
  await press(page, 'Practice done — start');
  await press(page, 'Made-up words done');
  await showResult(page);
  await page.getByText('First assessment: Obi joins Fundamental 2.').waitFor();

  // Chidi was marked on paper. Somebody calls in the middle of the typing.
  await startPaperSheet(page, 'Chidi');
  await page.getByText('Halting (word by word)').click();
  await press(page, 'Done — next part');
  // Three of five are wrong, so "Right: 2 / 5" must still be there after the lock.
  await markWrong(page, 0, 1, 2);
  await press(page, 'Lock');
  await typePin(page);
  await page.getByText('Right: 2 / 5').waitFor();
  await press(page, 'Done — next part');
  await press(page, 'Done — next part');
  await page.getByText('L1', { exact: true }).click();
  await press(page, 'Save');
  await page.getByText('First assessment: Chidi joins Fundamental 1.').waitFor();

  await startBigAssessment(page, 'Bisi');
  await finishParagraph(page, 'Fluent sentence reading');
  await readFor(page, 50, 'Finished early');
  await page.getByText('Fluent (reads in phrases)').click();
  await press(page, 'Story done');
  await answerAll(page);
  // Each timed part is awaited by its name before the timer starts, so that a slow change of step
  // can't put the reading into the part before.
  for (const part of ['Letter sounds (timed)', 'Made-up words (timed)']) {
    await page.getByTestId('step-name').getByText(part).waitFor();
    await readFor(page, 55, 'Finished – stop timer');
    await press(page, 'Next');
  }
  await press(page, 'The child has left');
  await press(page, 'Save');
  await page.getByText('Saved. Nothing here goes on the big screen.').waitFor();

  await goTo(page, 'Assessment', 'Big assessment');
  await pressLink(page, 'Big assessment results →');
  // Only Bisi took the big assessment; the placements of the others must not be counted here.
  await page.getByRole('row', { name: 'Children tested 1 0 0' }).waitFor();

  await endSession(page);
  await goTo(page, 'Classes', 'Edit classes');
  // Chidi joins Eze at this level while Ada has left it, which makes two.
  await page.getByText('Fundamental 1 · 2 children').waitFor();

  await weeksLater(page, 1);
  await goTo(page, 'Teach', 'Sessions');
  await pressLink(page, 'Add today’s session');
  await press(page, 'Create session');
  await everyoneComes(page, 5);

  // Eze was away last week and has never been placed: the list of the day says so.
  await goTo(page, 'Assessment');
  const eze = page.getByRole('article', { name: 'Eze' });
  await eze.getByText('missed last time').waitFor();
  await eze.getByText('Not placed yet').waitFor();
  await pressLink(page, 'Start placement: Eze');
  await childSaysYes(page, 'Eze');
  await finishParagraph(page, 'Halting (word by word)');
  // Three wrong words lead Eze on to letter sounds, whereas Obi, with no word marked wrong, went
  // on to made-up words.
  await markWrong(page, 0, 1, 2);
  await press(page, 'Words done');
  await press(page, 'Letter sounds done');
  await showResult(page);
  await page.getByText('Not yet. Stays in the same level.').waitFor();
  await pressLink(page, 'Back to To assess');
  await eze.getByText('✓ Done').waitFor();

  // Chidi reads words by now, and made-up ones, so he doesn't just know them by heart. The lead teacher decides.
  await place(page, 'Chidi', readWords);
  // The result alone changes no class: Chidi is only ready until `moveUp` confirms it.
  await page.getByText('Ready to move up').waitFor();
  await moveUp(page, 'Chidi');
  await endSession(page);

  // After the reload both Saturdays have to come from what was stored, not from the state of the
  // open page.
  await page.reload();
  await typePin(page);
  await page.getByRole('button', { name: 'Sat 9 Jan 2027, ✓ Ended' }).waitFor();
  await page.getByRole('button', { name: 'Sat 16 Jan 2027, ✓ Ended' }).waitFor();
  await goTo(page, 'Teach', 'Session review');
  // Two children were assessed, yet three checks count: Chidi's nonword check is listed apart from
  // his placement.
  await page.getByText('5 of 5 here · 3 checks').waitFor();
  await page.getByText('Placement L1 → L2').waitFor();
  await page.getByText('Nonword check 90%').waitFor();
  await goTo(page, 'Students');
  await rowOf(page, 'Ada').getByText('Bookworms').waitFor();
  await rowOf(page, 'Chidi').getByText('Comets').waitFor();
});

test('a club whose first Saturday fell out tests its children a week later', async () => {
  // The clock starts two days before the planned Saturday. Nine days on, 2 + 7, it is the Saturday
  // after, and the planned one has gone by unused.
  const page = await startClubAt('2027-01-07T18:00');
  for (const child of ['Ada', 'Obi']) await addChild(page, child);
  await createSession(page, '2027-01-09');

  await daysLater(page, 9);
  await openClubDay(page, 2);
  await page.getByText('Check-in is done.').waitFor();
  await pressLink(page, 'Run the session');
  await page.getByText("Is this the club's first day?").waitFor();
  // Until this is pressed the day isn't treated as the first one; afterwards the timeline is that
  // of the first assessments.
  await press(page, 'Make this week 1');
  await page.getByTestId('timeline-template').getByText('Week 1: first assessments').waitFor();

  await pressLink(page, 'Assess children');
  const board = page.getByTestId('assess-board');
  // The search stays inside the board and takes the exact name, so that a similar link elsewhere
  // on the page isn't clicked.
  await board.getByRole('link', { name: 'Start placement: Ada', exact: true }).click();
  await childSaysYes(page, 'Ada');
  // The two children read differently on purpose: letters only puts Ada in Sunrise, words put Obi
  // in Comets. Neither class was made by hand in this test.
  await readOnlyLetters(page);
  await showResult(page);
  await place(page, 'Obi', readWords);
  await endSession(page);
  await goTo(page, 'Students');
  await rowOf(page, 'Ada').getByText('Sunrise').waitFor();
  await rowOf(page, 'Obi').getByText('Comets').waitFor();

  // From then on it is a club in its second week.
  await weeksLater(page, 1);
  await createSession(page);
  await goTo(page, 'Teach', 'Schedule Builder');
  // The lesson is awaited first. On a page that isn't drawn yet the question below would be absent
  // as well, and its check would prove nothing.
  await page.getByText('SA-F1-L02').first().waitFor();
  await page.getByText("Is this the club's first day?").waitFor({ state: 'detached' });
});
