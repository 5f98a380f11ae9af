import { expect, test } from 'vitest';
import { SAMPLE_LESSON } from '../../../content/sample-lesson.ts';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { planClasses } from '../../../rules/club/classes/band-rows.ts';
import { lessonOfDay } from '../../../rules/club/classes/session-blocks.ts';
import { sessionTimeline } from '../../../rules/club/run/session-timeline.ts';
import type { BlockView } from '../../../rules/course/plan/block-types/block-catalogue.ts';
import type { TypesConfig } from '../../../rules/course/plan/block-types/block-types.ts';
import { fillPlanLessons } from '../../../rules/course/plan/fill-plan-lessons.ts';
import type { PlanLessons } from '../../../rules/course/plan/lesson-plan.ts';
import { planFromPreset } from '../../../rules/course/plan/plan-from-preset.ts';
import { pacingViews } from '../../../rules/course/run/pacing.ts';
import type { ClassSession } from '../../../rules/model/class-session.ts';
import type { ClubConfig } from '../../../rules/model/club-config.ts';
import type { Seat, StaffMode } from '../../../rules/model/club-constants.ts';
import type { Team } from '../../../rules/model/team.ts';
import { clubPromptOf } from '../../../rules/screen/club/club-notes.ts';
import type { ShownView } from '../../../shell/windows/club-view-channel.ts';
import { aChild, aClass, aClub } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan, withTypes } from '../../../testing/course/plans.ts';
import { promptedView, promptsDayOf, promptsOfView } from './prompts-of-view.ts';

function promptsOf(
  session: ClassSession,
  settings: Partial<ClubConfig> = {},
  teams: readonly Team[] = [],
) {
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
  const day = promptsDayOf(
    { config, records, session, timeline },
    seasonRegistry,
    SAMPLE_LESSON,
    session.session_date,
  );
  return {
    ofMost: lessonOfDay(day.taught),
    views: pacingViews(timeline.pacing),
    at: (
      view: BlockView,
      part: number | null = null,
      seat: Seat = 'T1',
      onScreen: ShownView | null = null,
    ) =>
      promptsOfView(day, promptedView(day, { view, part }, onScreen).shown, {
        part,
        seat,
        scope: 'ALL',
      }),
    onPhone: (view: BlockView) =>
      clubPromptOf(day, promptedView(day, { view, part: null }).shown, null).lines,
  };
}

test('every view of every week of a year tells each adult what to do', () => {
  for (let week = 2; week <= 50; week += 1) {
    const { views, at } = promptsOf(sessionOfWeek(week));
    for (const view of views) {
      const { card } = at(view);
      expect(
        card?.actions.map(({ adult }) => adult),
        `${week} ${view}`,
      ).toEqual(['A1', 'A2', 'A3']);
    }
  }
});

test('a group round has the alert and code of the class at the screen, the rest the alert of the adult’s own', () => {
  const behind = { B1: [{ week: 6, season: 1, lesson_no: 2 }] };
  const { at } = promptsOf(sessionOfWeek(6), { club_track_lesson_jumps: behind });
  const { L02, L05 } = seasonRegistry.seasonOf('SEASON_A').red_alerts;
  expect(at('P3').lessonCode).toMatch(/02$/);
  expect(at('P3').card?.alert.accent).toEqual(L02.accent);
  expect(at('P4').lessonCode).toMatch(/05$/);
  expect(at('P1')).toMatchObject({ lessonCode: null, card: { alert: { accent: L02.accent } } });
  expect(at('P1', null, 'T2').card?.alert.accent).toEqual(L05.accent);
});

test('a club that is still in the season before gets the alert, code and script card of its lesson', () => {
  const behind = { pack: 'SEASON_A', lesson: 'L11' } as const;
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
  expect(promptsOf(sessionOfWeek(14)).ofMost).toEqual({ pack: 'SEASON_B', lesson: 'L01' });
});

test('a group round names the keys of the pages that its class sees', () => {
  const { at } = promptsOf(sessionOfWeek(5));
  // Fundamental 1 learns new sounds and then reads; Fundamental 2 has a dictation.
  expect(at('P3').keys).toMatch(/Space plays .* M shows .* N goes to the sentences$/);
  expect(at('P4').keys).toMatch(/H shows or hides .* M covers or shows the dictation word$/);
});

test('adults change groups for the second round, and not again for its copy', () => {
  const inRound = (instance_id: string) =>
    aBlock('station_split', { instance_id, content: { left_group: 'B2' } });
  const blocks = [aBlock('station_split'), inRound('station_split-2'), inRound('station_split-3')];
  const { at } = promptsOf(sessionOfWeek(5, {}, { club_plan: aPlan(blocks) }));
  const taskIn = (part: number) => at('P4', part).card?.actions[0]?.text;
  expect(taskIn(1)).toBe(
    `Children stay, you change groups. Your new group turns to the big screen. ${taskIn(2)}`,
  );
});

test('a part that the club does away from the big screen has no keys there', () => {
  const club_plan = aPlan([aBlock('storytelling'), aBlock('learning_game')]);
  const session = sessionOfWeek(5, {}, { club_plan });
  const keysWith = (types: TypesConfig) =>
    (['P2', 'P6'] as const).map(view => promptsOf(session, types ?? {}).at(view).keys);
  expect(keysWith(null)).not.toContain(null);
  const away = { place: 'AWAY' } as const;
  expect(keysWith(withTypes({ storytelling: away, learning_game: away }))).toEqual([null, null]);
});

test('the prompts name the words that the pages of new sounds hide', () => {
  const { at } = promptsOf(sessionOfWeek(3));
  expect(at('P3').screenHelp).toMatch(/i: it, sit · p: pat, tip · n: nap, tin$/);
  expect(at('P4').screenHelp).toBeNull();
});

test('a bingo board’s prompts say how to earn a star and what the older classes do with their word', () => {
  const gameIn = (week: number, ...levels: Team['level'][]) =>
    promptsOf(
      sessionOfWeek(week),
      {},
      levels.map((level, i) => aClass({ team_id: `class-${i}`, level })),
    ).at('P6');
  expect(gameIn(3, 'B1', 'INT')).toMatchObject({
    keys: expect.stringContaining('A gives the class a star'),
    screenHelp: expect.stringMatching(/^“Blend \+ part of speech”/),
  });
  expect(gameIn(4, 'B1', 'INT').screenHelp).toBeNull();
});

test('while the class at the screen has no lesson, the others keep their tasks and get its adult’s help', () => {
  const blocks = [aBlock('station_split', { content: { left_group: 'B1' } })];
  const promptsWith = (lessons: PlanLessons) => {
    const club_plan = aPlan(blocks, { lessons });
    return promptsOf(sessionOfWeek(6, {}, { club_plan })).at('P3').card!;
  };
  const [usual, card] = [promptsWith({}), promptsWith({ 'station_split-1@B1': null })];
  const [, ...others] = usual.actions;
  expect(card.actions).toMatchObject([
    { adult: 'A1', text: 'F1: no lesson in this round, so help another group.' },
    ...others,
  ]);
  expect(usual.students.map(({ key }) => key)).toEqual(['B1', 'B2', 'INT', 'ADV']);
  expect(card.students).toEqual(usual.students.slice(1));
  expect(card.quick?.lists.map(({ track }) => track)).toEqual(['B2']);
});

test.each([
  ['ADV', 9, /PURPLE pencils.* ADV is at another lesson: lay out what its card asks for\.$/],
  ['B1', 10, /caps ai and oa.* F1 is at another lesson: leave these caps out of its bags\.$/],
  ['INT', 5, /card that is up\.$/],
  // The others need no reading records that day, the card of this class does.
  ['INT', 10, /One sound.” INT is at another lesson: lay out what its card asks for\.$/],
  ['INT', 11, /Intermediate.* INT is at another lesson: lay out what its card asks for\.$/],
  ['INT', 12, /card asks for and paper for the mind maps on the Intermediate table\.$/],
] as const)(
  '%s a lesson behind in week %i: what A3 gets ready for the others',
  (track, week, says) => {
    const behind = { [track]: [{ week, season: 1, lesson_no: week - 2 }] };
    const { at, onPhone } = promptsOf(sessionOfWeek(week), { club_track_lesson_jumps: behind });
    const { text } = at('P1').card!.actions.at(-1)!;
    expect(text).toMatch(says);
    // The short task there may name none of the things.
    const [note = ''] = / \w+ is at another lesson.*/.exec(text) ?? [];
    expect(onPhone('P1').at(-1)!.text.endsWith(note)).toBe(true);
  },
);

test('with two adults, A2 alone is told what a class at another lesson needs', () => {
  const club_plan = aPlan([aBlock('silent_signal')], { staff_mode: '2_ADULTS' });
  const behind = { ADV: [{ week: 9, season: 1, lesson_no: 7 }] };
  const { at } = promptsOf(sessionOfWeek(9, {}, { club_plan }), {
    club_track_lesson_jumps: behind,
  });
  const told = at('P1').card!.actions.filter(({ text }) =>
    text.includes('ADV is at another lesson'),
  );
  expect(told.map(({ adult }) => adult)).toEqual(['A2']);
});

test('groups for one class alone ask nothing of the adults for the others', () => {
  const levels = ['B1', 'B2', 'INT', 'ADV'] as const;
  const teams = levels.map(level => aClass({ team_id: level.toLowerCase(), level }));
  const club_plan = aPlan([aBlock('station_split', { only: 'b1' })], { staff_mode: '3_ADULTS' });
  const { at } = promptsOf(sessionOfWeek(6, {}, { club_plan }), {}, teams);
  const { actions, students, quick, chain } = at('P3', 0).card!;
  const others = 'Stay with the other classes.';
  expect(actions.map(({ text }) => text)).toEqual([expect.any(String), others, others]);
  expect(students.map(({ key }) => key)).toEqual(['B1']);
  const lists = [...(quick?.lists ?? []), ...(chain?.lists ?? [])];
  expect(lists.filter(({ track }) => track !== 'B1')).toEqual([]);
});

test('the adults read the questions of the classes that the club has', () => {
  const questionsFor = (...levels: Team['level'][]) => {
    const teams = levels.map((level, i) => aClass({ team_id: `class-${i}`, level }));
    const { qa } = promptsOf(sessionOfWeek(6), {}, teams).at('QA').card!;
    return [...qa!.lines, ...(qa!.sequence ? [qa!.sequence] : [])].map(({ name }) => name);
  };
  expect(questionsFor()).toEqual(['F1', 'INT', 'ADV', 'F2']);
  expect(questionsFor('B1', 'ADV')).toEqual(['F1', 'ADV']);
  expect(questionsFor('B2')).toEqual(['F2']);
});

test('questions that a plan asks of one class only have tasks of their own', () => {
  const teams = [
    aClass({ team_id: 'sun' }),
    aClass({ team_id: 'books', name: 'Bookworms', level: 'ADV' }),
  ];
  const ofClass = aBlock('tiered_qa', { instance_id: 'tiered_qa-2', only: 'sun' });
  const club_plan = aPlan([aBlock('tiered_qa'), ofClass], { staff_mode: '3_ADULTS' });
  const { at } = promptsOf(sessionOfWeek(6, {}, { club_plan }), {}, teams);
  const tasksIn = (part: number) => at('QA', part).card?.actions.map(({ text }) => text);
  expect(tasksIn(0)).toContain('Sit with the older children and help them answer');
  expect(tasksIn(1)?.slice(2)).toEqual(['Stay with the other classes.']);
  expect(at('QA', 1).card?.qa?.lines).toHaveLength(1);
});

test('of two custom cards the running one is shown, with whoever leads it', () => {
  const club_plan = aPlan([
    aBlock('storytelling'),
    aBlock('custom_card', { instance_id: 'first', content: { card_title: 'Sing' } }),
    aBlock('custom_card', { instance_id: 'second', content: { card_title: 'Dance' } }),
  ]);
  const { at } = promptsOf(sessionOfWeek(6, {}, { club_plan }));
  expect(at('CUSTOM')).toMatchObject({ card: null, custom: { title: 'Sing' }, lead: 'T1' });
  expect(at('CUSTOM', 2).custom?.title).toBe('Dance');
  expect(at('CUSTOM', 2).minutes).not.toBe(at('CUSTOM').minutes);
});

test('the first day ends with the first lesson of every level, on that card and no other', () => {
  const club_plan = planFromPreset('week1_baseline', null);
  const { at } = promptsOf(sessionOfWeek(1, {}, { club_plan }), { club_season_start_week: 1 });
  const first = { pack: 'SEASON_A', lesson: 'L01' };
  expect(at('CUSTOM', 4).firstLessons).toEqual(
    ['B1', 'B2', 'INT', 'ADV'].map(track => ({ track, ...first })),
  );
  expect(at('CUSTOM', 4).groupsOnScreen).toEqual(['B1', 'B2']);
  expect(at('CUSTOM', 0)).toMatchObject({ firstLessons: [], groupsOnScreen: [] });
});

test('the first day’s welcome says how to play what the adults’ tasks only name', () => {
  const club_plan = planFromPreset('week1_baseline', null);
  const { at } = promptsOf(sessionOfWeek(1, {}, { club_plan }), { club_season_start_week: 1 });
  const names = at('CUSTOM', 0).helps.map(({ name }) => name);
  expect(names).toEqual(['Icebreaker', 'Signals', 'Bilingual story']);
});

test.each([
  { staff_mode: '3_ADULTS', task: /first INT lesson$/, leads: 'with A2' },
  { staff_mode: '2_ADULTS', task: /first INT and ADV lesson/, leads: 'with your partner' },
] as const)(
  'in the first lesson of $staff_mode the children hear of whoever has them',
  expected => {
    const { staff_mode, task, leads } = expected;
    const club_plan = { ...planFromPreset('week1_baseline', null), staff_mode };
    const { at } = promptsOf(sessionOfWeek(1, {}, { club_plan }), { club_season_start_week: 1 });
    const { card, cardLead } = at('CUSTOM', 4, 'T1', { segment: 4, view: 'P3', line: null });
    expect(card?.actions.find(({ adult }) => adult === 'A2')?.text).toMatch(task);
    expect(card?.students.find(({ key }) => key === 'INT')?.text).toContain(`#1A ${leads}`);
    expect(cardLead).toBe('A2');
    expect(at('P3').cardLead).toBe(staff_mode === '3_ADULTS' ? 'A3' : 'A2');
  },
);

test('in the first lesson whoever has no older class has the one that is not at the big screen', () => {
  const settings = {
    club_season_start_week: 1,
    // The first lesson has no sounds to repeat.
    club_track_lesson_jumps: { B2: [{ week: 1, season: 1, lesson_no: 2 }] },
  };
  const cardFor = (staff_mode: StaffMode, view: BlockView, ...levels: Team['level'][]) => {
    const club_plan = { ...planFromPreset('week1_baseline', null), staff_mode };
    const teams = levels.map(level => aClass({ team_id: level, level }));
    const { at } = promptsOf(sessionOfWeek(1, {}, { club_plan }), settings, teams);
    const card = at('CUSTOM', 4, 'T2', { segment: 4, view, line: null }).card!;
    const [lead, task, third] = card.actions.map(({ text }) => text);
    const inCorner = card.students.find(({ key }) => key === (view === 'P3' ? 'B2' : 'B1'))?.text;
    return { lead, task, third, quick: card.quick, inCorner };
  };
  const cardOf = cardFor.bind(null, '2_ADULTS');
  expect(cardOf('P3', 'B1', 'B2')).toEqual({
    lead: expect.stringMatching(/^Teach/),
    task: expect.stringMatching(/^Hide a seed.* F2 feel one thing.*one long smile.”$/),
    quick: expect.objectContaining({ how: expect.stringMatching(/^A2: start the offline corner/) }),
    inCorner: 'Feel the thing, say its word and build it.',
  });
  expect(cardOf('P1', 'B1', 'B2').task).toMatch(/^Bring the smallest .* is a good start\.$/);
  expect(cardOf('P4', 'B1', 'B2').task).toMatch(/^Build at and sat with F1.* together\.$/);
  expect(cardOf('P3', 'B1', 'B2', 'INT')).toEqual({
    lead: expect.stringMatching(/^Start F2 first: .* Then: Teach/),
    task: expect.stringMatching(/first INT lesson/),
    quick: null,
    inCorner: 'Build words with bottle caps.',
  });
  expect(cardFor('3_ADULTS', 'P3', 'B1', 'B2', 'INT')).toEqual({
    lead: expect.stringMatching(/^Teach/),
    task: expect.stringMatching(/first INT lesson/),
    third: expect.stringMatching(/^Hide a seed.* F2 feel one thing/),
    quick: null,
    inCorner: 'Feel the thing, say its word and build it.',
  });
});
