/*
 * Checks the prompts on the way from a class session to the texts that the adults read, with the
 * real season content. The helper promptsOf does the shared work: it makes config, records,
 * timeline and day, and returns the readers at, for the prompts of a view, and told, for what
 * screen, laptop and phone say about it. The tests vary the plan, the week, the staff or the
 * classes. Where a lesson's own text is expected it is read from the registry, so new wording
 * there needs no change here.
 */
import { expect, test } from 'vitest';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { SAMPLE_LESSON } from '../../../content/seasons/sample-lesson.ts';
import { planClasses } from '../../../rules/club/classes/band-rows.ts';
import { lessonOfDay } from '../../../rules/club/classes/session-blocks.ts';
import { sessionTimeline } from '../../../rules/club/run/session-timeline.ts';
import { screenOf } from '../../../rules/course/lesson/lesson-script.ts';
import type { BlockView } from '../../../rules/course/plan/block-types/block-catalogue.ts';
import { fillPlanLessons } from '../../../rules/course/plan/fill-plan-lessons.ts';
import { planFromPreset } from '../../../rules/course/plan/plan-from-preset.ts';
import { pacingViews } from '../../../rules/course/run/pacing.ts';
import type { ClassSession } from '../../../rules/model/class-session.ts';
import type { ClubConfig } from '../../../rules/model/club-config.ts';
import type { StaffMode } from '../../../rules/model/club-constants.ts';
import type { Team } from '../../../rules/model/team.ts';
import { clubPromptOf } from '../../../rules/screen/club/club-notes.ts';
import { clubSlotOf } from '../../../rules/screen/club/club-slot.ts';
import type { ShownView } from '../../../shell/windows/club-view-channel.ts';
import { aChild, aClass, aClub } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { promptedView, promptsDayOf, promptsOfView } from './prompts-of-view.ts';

/**
 * Each team gets one child, so no class is empty; with no teams there are no children either.
 */
function promptsOf(
  session: ClassSession,
  settings: Partial<ClubConfig> = {},
  teams: readonly Team[] = [],
) {
  // The season starts in week 2 unless the settings, which are spread last, say otherwise. Week 6
  // is then the fifth week of the season, for which L05 is due.
  const config = { ...aClub().config, club_season_start_week: 2, ...settings };
  const records = {
    session,
    sessions: [session],
    students: teams.map(({ team_id }) => aChild({ student_id: team_id, team_id })),
    plans: [],
    teams,
    teachers: [],
    device_id: 'laptop',
    restored_club: null,
  };
  const timeline = sessionTimeline(session, config)!;
  // The session's own date is passed as today, so the results do not depend on the day the tests
  // run.
  const day = promptsDayOf(
    { config, records, session, timeline },
    seasonRegistry,
    SAMPLE_LESSON,
    session.session_date,
  );
  // Takes the same first step as the panel: it settles the shown view, from which the prompts are
  // then built.
  const viewAt = (view: BlockView, part: number | null, onScreen: ShownView | null) =>
    promptedView(day, { view, part }, onScreen).shown;
  return {
    ofMost: lessonOfDay(day.taught),
    views: pacingViews(timeline.pacing),
    // The scope ALL brings back the actions of each adult and not just those of T1. No part is
    // given by default, whereas told starts from part 0.
    at: (view: BlockView, part: number | null = null, onScreen: ShownView | null = null) =>
      promptsOfView(day, viewAt(view, part, onScreen), { part, seat: 'T1', scope: 'ALL' }),
    /** What the class sees, and what each adult reads on the laptop and on a phone. */
    told: (view: BlockView, part = 0, onScreen: ShownView | null = null) => {
      // One shown view feeds all three results, so they speak of the same moment.
      const shown = viewAt(view, part, onScreen);
      const { card } = promptsOfView(day, shown, { part, seat: 'T1', scope: 'ALL' });
      // The laptop's entry is undefined when the view has no card, which a test below relies on.
      return {
        screen: clubSlotOf(day, shown, null).kind,
        laptop: card?.actions.map(({ text }) => text),
        phone: clubPromptOf(day, shown, null).lines.map(({ text }) => text),
      };
    },
  };
}

/** As it is written, with nothing applied to it. */
const L05 = seasonRegistry.lessonOf('SEASON_A', 'L05')!;
/**
 * The phone reads this with a short ending, the laptop the longer sentence made from it.
 */
const PAIRS = 'INT and ADV work in pairs';
const WATCH_PAIRS = `${PAIRS} the whole time: look over at them now and then; a red cap means go and help.`;

test.each([
  ['silent_signal', 'P1', 'WARM_UP'],
  ['station_split', 'P3', 'SPLIT'],
  ['storytelling', 'P2', 'STORY'],
  ['buddy_reading', 'P5', 'BUDDY'],
  ['learning_game', 'P6', 'GAME'],
  ['fold_and_bookbank', 'P7', 'FOLD'],
] as const)('in a block %s the adults read the lesson as it is written', (type, view, screen) => {
  const toldTo = (staff_mode: StaffMode) => {
    // The plan is made of this one block, so the part 0 that told takes by default is the block
    // under test.
    const club_plan = aPlan([aBlock(type)], { staff_mode });
    return promptsOf(sessionOfWeek(6, {}, { club_plan })).told(view);
  };
  // The lesson keeps two texts for each adult: the laptop shows the actions, the phone the cues.
  const { teacher_actions, teacher_cues } = screenOf(L05, view)!;
  const { A1, A2, A3 } = teacher_actions;
  const cues = teacher_cues!;
  expect(toldTo('3_ADULTS')).toEqual({
    screen,
    laptop: [A1, A2, A3],
    phone: [cues.A1, cues.A2, cues.A3],
  });
  // With two adults, A2 takes on the text of A3, except in the split: there A2 is told to look
  // after INT and ADV, who work in pairs.
  const isSplit = screen === 'SPLIT';
  // The laptop adds the work of the absent A3 to A2's text and so has two entries; the phone keeps
  // it as a third line.
  expect(toldTo('2_ADULTS')).toEqual({
    screen,
    laptop: [A1, `${A2} Also (no A3 today): ${isSplit ? WATCH_PAIRS : A3}`],
    phone: [
      cues.A1,
      cues.A2,
      `No A3 today: ${isSplit ? `${PAIRS}; a red cap means go and help.` : cues.A3}`,
    ],
  });
});

test.each([
  [
    'tiered_qa',
    'QA',
    'QUESTIONS',
    [
      "Big screen: story questions, one group's card at a time",
      'Sit by the youngest children: Igbo first, then English key words',
      'Sit with the older children and help them answer',
    ],
  ],
  [
    'break',
    'BREAK',
    'BREAK',
    [
      'Everyone looks far away, stands and stretches',
      'Take the youngest children for water and the toilet',
      'Set out what the next part needs',
    ],
  ],
  [
    'custom_card',
    'CUSTOM',
    'CARD',
    ['Big screen: the custom card', 'Help the children follow', 'Get the next part ready'],
  ],
  [
    'typed',
    'CUSTOM',
    'CARD',
    ['Lead “Drumming”', 'Help the children follow', 'Get the next part ready'],
  ],
  [
    'one_to_one_tests',
    'QUIET',
    'CARD',
    [
      'Baseline tests one by one',
      'Baseline tests one by one',
      'Rest of the class: quiet drawing or bingo',
    ],
  ],
] as const)('in a block %s, which has no lesson, each seat has its task', (type, view, ...told) => {
  // What is left of the row: the kind of slot on the big screen, then the three tasks in the order
  // of the seats.
  const [screen, tasks] = told;
  // Only the typed row needs an id and a name for its type; the name returns in the first task,
  // "Lead “Drumming”".
  const ofType = type === 'typed' ? { type_id: 'bt-1', type_name: 'Drumming' } : {};
  const club_plan = aPlan([aBlock(type, ofType)], { staff_mode: '3_ADULTS' });
  const shown = promptsOf(sessionOfWeek(6, {}, { club_plan })).told(view);
  // Leaves the laptop out, because its value depends on the type and is checked by itself below.
  expect(shown).toMatchObject({ screen, phone: tasks });
  // Only the questions have prompts of their own; for the others the run page says it.
  expect(shown.laptop).toEqual(type === 'tiered_qa' ? tasks : undefined);
});

test('A1 teaches the lesson of the first day’s last card, and the others do what the card says', () => {
  const club_plan = planFromPreset('week1_baseline', null);
  // The season has to start in week 1 here, so that the session of week 1 falls on lesson L01.
  const { told } = promptsOf(sessionOfWeek(1, {}, { club_plan }), { club_season_start_week: 1 });
  // The tasks of A2 and A3 from the card, in that order; the text of A1 comes from the lesson
  // instead.
  const ofCard = [
    '5 min: merge results and put children in classes, then 15 min: first INT lesson',
    '5 min: rhythm game, then 15 min: first ADV lesson, then 5 min: close',
  ];
  const { teacher_actions, teacher_cues } = screenOf(
    seasonRegistry.lessonOf('SEASON_A', 'L01')!,
    'P3',
  )!;
  // Asks for CUSTOM in part 4 while the big screen shows P3 of the same part. The view on the
  // screen wins, so the slot is SPLIT and not CARD.
  expect(told('CUSTOM', 4, { segment: 4, view: 'P3', line: null })).toEqual({
    screen: 'SPLIT',
    laptop: [teacher_actions.A1, ...ofCard],
    phone: [teacher_cues!.A1, ...ofCard],
  });
});

test('every view of every week of a year tells each adult what to do', () => {
  // Begins at week 2, where the season of promptsOf starts, and covers 49 weeks.
  for (let week = 2; week <= 50; week += 1) {
    const { views, at } = promptsOf(sessionOfWeek(week));
    for (const view of views) {
      const { card } = at(view);
      // The second argument of expect names the case, such as "6 P3", since a failure in this
      // double loop would not say where it happened.
      expect(
        card?.actions.map(({ adult }) => adult),
        `${week} ${view}`,
      ).toEqual(['A1', 'A2', 'A3']);
    }
  }
});

test('a group round has the alert and code of the class at the screen, the rest the alert of most classes', () => {
  // Sets B1 to lesson 2 from week 6 on, while the other levels stay at lesson 5.
  const behind = { B1: [{ week: 6, season: 1, lesson_no: 2 }] };
  const { at } = promptsOf(sessionOfWeek(6), { club_track_lesson_jumps: behind });
  const { red_alerts } = seasonRegistry.seasonOf('SEASON_A');
  // P3 has the B1 class at the screen and so takes code and alert from L02; P4 has a class that is
  // at L05.
  expect(at('P3').lessonCode).toMatch(/02$/);
  expect(at('P3').card?.alert.accent).toEqual(red_alerts.L02.accent);
  expect(at('P4').lessonCode).toMatch(/05$/);
  // The whole club shares P1, so no single code fits and it is null. The alert still needs one
  // lesson and takes L05, where most classes are.
  expect(at('P1')).toMatchObject({
    lessonCode: null,
    card: { alert: { accent: red_alerts.L05.accent } },
  });
});

test('a club that is still in the season before gets the alert, code and script card of its lesson', () => {
  const behind = { pack: 'SEASON_A', lesson: 'L11' } as const;
  // The last argument answers with the same lesson whatever it is asked, so the whole plan is
  // behind.
  const club_plan = fillPlanLessons(
    planFromPreset('club_standard_120', 'L01', '10:00'),
    planClasses([]),
    () => behind,
  );
  const { at, ofMost } = promptsOf(sessionOfWeek(14, {}, { club_plan }));
  expect(ofMost).toEqual(behind);
  expect(at('P3').lessonCode).toBe('SA-F1-L11');
  const { accent } = seasonRegistry.seasonOf('SEASON_A').red_alerts.L11;
  expect(at('P1').card?.alert.accent).toEqual(accent);
  // The counterpart without that plan: week 14 is the thirteenth week of a season that began in
  // week 2, and by the calendar it already belongs to the first lesson of SEASON_B.
  expect(promptsOf(sessionOfWeek(14)).ofMost).toEqual({ pack: 'SEASON_B', lesson: 'L01' });
});

test('the adults read the questions of the classes that the club has', () => {
  const questionsFor = (...levels: Team['level'][]) => {
    const teams = levels.map((level, i) => aClass({ team_id: `class-${i}`, level }));
    const { qa } = promptsOf(sessionOfWeek(6), {}, teams).at('QA').card!;
    // The sequence task is kept apart from the lines, so its name is added at the end if there is
    // one.
    return [...qa!.lines, ...(qa!.sequence ? [qa!.sequence] : [])].map(({ name }) => name);
  };
  // Without classes nothing is left out and all four names appear. With classes only theirs
  // remain: B1 brings F1, and B2 brings F2.
  expect(questionsFor()).toEqual(['F1', 'INT', 'ADV', 'F2']);
  expect(questionsFor('B1', 'ADV')).toEqual(['F1', 'ADV']);
  expect(questionsFor('B2')).toEqual(['F2']);
});

test.each([
  ['BINGO_3X3', 'Space spins, then ticks the square'],
  ['STAND_UP', 'Space ticks the card, then the next card'],
])('the keys are those of the game %s', (game, keys) => {
  const club_plan = aPlan([aBlock('learning_game', { content: { game } })]);
  const { at } = promptsOf(sessionOfWeek(6, {}, { club_plan }));
  // Compares only the phrase that belongs to the game, so other keys may stand beside it.
  expect(at('P6').keys).toContain(keys);
});

test('of two custom cards the running one is shown, with whoever leads it', () => {
  // The story is part 0, which makes the two custom cards parts 1 and 2.
  const club_plan = aPlan([
    aBlock('storytelling'),
    aBlock('custom_card', { instance_id: 'first', content: { card_title: 'Sing' } }),
    aBlock('custom_card', { instance_id: 'second', content: { card_title: 'Dance' } }),
  ]);
  const { at } = promptsOf(sessionOfWeek(6, {}, { club_plan }));
  // With no part given, the first custom card of the plan is taken. A null card is what sends the
  // panel to PlainPrompts.
  expect(at('CUSTOM')).toMatchObject({ card: null, custom: { title: 'Sing' }, lead: 'T1' });
  expect(at('CUSTOM', 2)).toMatchObject({ label: 'Dance', custom: { title: 'Dance' } });
  // The minutes must differ as well, which shows that they belong to the part and not to the first
  // block with that view.
  expect(at('CUSTOM', 2).minutes).not.toBe(at('CUSTOM').minutes);
});
