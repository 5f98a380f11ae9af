import { expect, test } from 'vitest';
import { marks } from '../../../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../../testing/course/plans.ts';
import type { ClassSession } from '../../../model/class-session.ts';
import { LESSON_IDS } from '../../../model/lesson-ids.ts';
import { startRun } from '../../run/session-clock.ts';
import type { LessonPlan, PlanLessons, PlannedLesson } from '../lesson-plan.ts';
import { presetBlocks } from '../session-presets.ts';
import {
  classLessonForSession,
  classLessonForWeek,
  classLessonsByTrack,
  type LessonRef,
  lessonRefOfBlock,
  nextLessonAfterLast,
  readableLessonInSession,
  sessionLessonOfClass,
  suggestedLesson,
} from './block-lessons.ts';
import {
  checkPlanLessons,
  copyBlockLessons,
  dropBlockLessons,
  missingLessonEntries,
} from './lesson-entries.ts';

const SPLIT = aBlock('station_split');
const STORY = aBlock('storytelling');
const QUESTIONS = aBlock('tiered_qa');

function lesson(code: string): LessonRef {
  const [pack, id] = code.split(' ');
  return { pack: `SEASON_${pack}`, lesson: id } as LessonRef;
}

const codeOf = (ref: LessonRef | null | undefined) => ref && `${ref.pack.slice(-1)} ${ref.lesson}`;

function planOf(lessons: PlanLessons, blocks = [SPLIT, STORY, QUESTIONS]): LessonPlan {
  return aPlan(blocks, { lessons });
}

const sessionOn = (session_date: string, week_number: number, lessons?: PlanLessons) => ({
  session_date,
  week_number,
  ...(lessons && { club_plan: planOf(lessons) }),
});

test('a class’s own entry decides before its level’s, even when it says "no lesson"', () => {
  const plan = planOf({
    'station_split-1@sunrise': lesson('A L03'),
    'station_split-1@moon': null,
    'station_split-1@B1': lesson('A L05'),
    'storytelling-1': lesson('A L07'),
  });
  const ofSplit = (key: string) => lessonRefOfBlock(plan, SPLIT, key, 'B1');
  expect(codeOf(ofSplit('sunrise'))).toBe('A L03');
  expect(ofSplit('moon')).toBeNull();
  expect(codeOf(ofSplit('star'))).toBe('A L05');
  expect(codeOf(lessonRefOfBlock(plan, STORY, 'star', 'ADV'))).toBe('A L07');
  expect(lessonRefOfBlock(plan, aBlock('silent_signal'), 'star', 'B1')).toBeUndefined();
});

test('a block from a file may be called anything without finding a lesson', () => {
  const questions = aBlock('tiered_qa', { instance_id: 'constructor' });
  expect(lessonRefOfBlock(planOf({}, [questions]), questions, 'B1', 'B1')).toBeUndefined();
});

test.each([
  ['A L04', 'A L03', 'A L02'],
  ['B L01', 'A L12', 'A L12'],
  ['A L01', 'C L12', 'C L12'],
  // A story of another season does not move the class there.
  ['B L10', 'B L09', 'C L01'],
])('the next lesson is %s after %s, with the story of %s', (next, group, story) => {
  const last = sessionOn('2026-01-10', 1, {
    'station_split-1@B1': lesson(group),
    'storytelling-1': lesson(story),
  });
  const earlier = sessionOn('2026-01-03', 1, { 'station_split-1@B1': lesson('C L11') });
  expect(codeOf(nextLessonAfterLast([earlier, last], 'B1', 'B1', '2026-01-17', null))).toBe(next);
});

test.each([
  ['A L12', 'B L01', 'B L02'],
  ['C L12', 'A L01', 'A L02'],
  ['A L01', 'C L12', 'A L02'],
  ['A L02', 'C L12', 'A L03'],
  // An old lesson taken again moves nobody back.
  ['C L05', 'A L03', 'C L06'],
])('after %s and %s on one day the next lesson is %s', (first, second, next) => {
  const rounds = [SPLIT, aBlock('station_split', { instance_id: 'station_split-2' })];
  const lessons = {
    'station_split-1@B1': lesson(first),
    'station_split-2@B1': lesson(second),
  };
  const last = { ...sessionOn('2026-01-10', 1), club_plan: planOf(lessons, rounds) };
  expect(codeOf(nextLessonAfterLast([last], 'B1', 'B1', '2026-01-17', null))).toBe(next);
});

test('a day of stories alone, or without a lesson for the class, leaves it where it was', () => {
  const groups = sessionOn('2026-01-03', 1, { 'station_split-1@B1': lesson('A L03') });
  const stories = sessionOn('2026-01-10', 2, { 'storytelling-1': lesson('A L09') });
  const none = sessionOn('2026-01-17', 3, {
    'station_split-1@B1': null,
    'storytelling-1': lesson('A L10'),
  });
  const next = (...sessions: Parameters<typeof nextLessonAfterLast>[0]) =>
    codeOf(nextLessonAfterLast(sessions, 'B1', 'B1', '2026-01-24', lesson('A L05')));
  expect(next(groups, stories, none)).toBe('A L04');
  expect(next(stories)).toBe('A L10');
  expect(next(none)).toBe('A L05');
});

test.each([
  ['repeated a lesson', [SPLIT], lesson('A L02'), 'A L03'],
  ['had "No lesson"', [SPLIT], null, 'A L04'],
  ['had no groups', [], null, 'A L04'],
])('a class that %s goes on from there, whatever it did alone', (_, groups, taken, next) => {
  const before = sessionOn('2026-01-10', 2, { 'station_split-1@sunrise': lesson('A L03') });
  const session = sessionOn('2026-01-24', 4);
  const cls = { key: 'sunrise', level: 'B1' } as const;
  for (const type of ['storytelling', 'tiered_qa', 'learning_game', 'fold_and_bookbank'] as const) {
    const alone = aBlock(type, { instance_id: 'alone', only: 'sunrise' });
    const lessons = { 'station_split-1@sunrise': taken, alone: lesson('A L09') };
    const last = { ...sessionOn('2026-01-17', 3), club_plan: planOf(lessons, [...groups, alone]) };
    const of = { config: null, sessions: [before, last], session, cls, pack: 'SEASON_A' } as const;
    expect([type, codeOf(suggestedLesson(of))]).toEqual([type, next]);
  }
});

test.each([
  ['a welcome day with a story', { 'storytelling-1': lesson('C L01') }, [STORY]],
  ['a welcome day with a game', { 'learning_game-1': lesson('A L01') }, [aBlock('learning_game')]],
  ['days of "No lesson"', { 'station_split-1@sunrise': null }, [SPLIT]],
])('after %s a class begins with the first lesson', (_, lessons, blocks) => {
  const held = [1, 2, 3].map(week => ({
    ...sessionOn(`2026-01-1${week}`, week),
    club_plan: planOf(lessons, blocks),
  }));
  const cls = { key: 'sunrise', level: 'B1' } as const;
  const of = { config: { club_season_start_week: 2 }, sessions: held, cls } as const;
  const session = sessionOn('2026-01-24', 4);
  expect(codeOf(suggestedLesson({ ...of, session, pack: 'SEASON_A' }))).toBe('A L01');
});

test('a class that was away on the only day with groups still has its first lesson on a day of stories', () => {
  const tests = aPlan(presetBlocks('week1_baseline'), { preset_id: 'week1_baseline' });
  const ofBoth = { 'station_split-1@moon': lesson('A L02'), 'station_split-1@sunrise': null };
  const sessions = [
    { ...sessionOn('2026-01-10', 1), club_plan: tests },
    sessionOn('2026-01-17', 2, ofBoth),
    { ...sessionOn('2026-01-24', 3), club_plan: planOf({ 'storytelling-1': null }, [STORY]) },
  ];
  const of = { config: null, sessions, session: sessions[2]!, pack: 'SEASON_A' } as const;
  const practised = (key: string) =>
    codeOf(readableLessonInSession({ ...of, cls: { key, level: 'B1' } }));
  expect([practised('moon'), practised('sunrise')]).toEqual(['A L02', 'A L01']);
});

test('first assessments after a welcome day end with the first lesson', () => {
  const tests = aPlan(presetBlocks('week1_baseline'), { preset_id: 'week1_baseline' });
  const sessions = [
    { ...sessionOn('2026-01-03', 1), club_plan: planOf({ 'storytelling-1': null }, [STORY]) },
    { ...sessionOn('2026-01-10', 2), club_plan: tests },
    sessionOn('2026-01-17', 3),
  ];
  const cls = { key: 'sunrise', level: 'B1' } as const;
  const of = { config: null, sessions, cls, pack: 'SEASON_A' } as const;
  const taken = sessions.map(session => codeOf(classLessonForSession({ ...of, session })));
  expect(taken.slice(1)).toEqual(['A L01', 'A L02']);
});

test.each([
  ['held', true, 'A L02'],
  ['hidden', false, 'A L01'],
])('beside a card of the club’s own, the lesson of the first day is %s', (_, enabled, next) => {
  const preset = presetBlocks('week1_baseline');
  const blocks = [...preset, { ...aBlock('custom_card'), instance_id: 'custom_card-3' }];
  const lessonCard = blocks[preset.length - 1]!;
  blocks[preset.length - 1] = { ...lessonCard, enabled };
  const club_plan = aPlan(blocks, { preset_id: 'week1_baseline' });
  const sessions = [{ ...sessionOn('2026-01-10', 1), club_plan }, sessionOn('2026-01-17', 2)];
  const cls = { key: 'sunrise', level: 'B1' } as const;
  const of = { config: null, sessions, session: sessions[1]!, cls, pack: 'SEASON_A' } as const;
  expect(codeOf(suggestedLesson(of))).toBe(next);
});

test('with two days a week the second goes on from the first assessments, if these were held', () => {
  const club_plan = aPlan(presetBlocks('week1_baseline'), { preset_id: 'week1_baseline' });
  const ended_at = '2026-01-07T12:00:00.000Z';
  const cls = { key: 'sunrise', level: 'B1' } as const;
  const lessonsWith = (...testDays: object[]) => {
    const dates = ['2026-01-07', '2026-01-10', '2026-01-14'];
    const days = dates.map((date, i) => ({ ...sessionOn(date, i < 2 ? 1 : 2), ...testDays[i] }));
    return days.map(session =>
      codeOf(suggestedLesson({ config: null, sessions: days, session, cls, pack: 'SEASON_A' })),
    );
  };
  const held = { club_plan, ended_at };
  expect(lessonsWith(held).slice(0, 2)).toEqual(['A L01', 'A L02']);
  expect(lessonsWith(held, held)).toEqual(['A L01', 'A L02', 'A L03']);
  expect(lessonsWith({ club_plan }, held)).toEqual(['A L01', 'A L01', 'A L02']);
});

test('where two devices each held a day, no class goes back to the lesson of the one that was behind', () => {
  const before = sessionOn('2026-01-10', 1, { 'station_split-1@B1': lesson('A L03') });
  const ofLaptop = sessionOn('2026-01-17', 2, { 'station_split-1@B1': lesson('A L04') });
  const ofPhone = sessionOn('2026-01-17', 2, { 'station_split-1@B1': lesson('A L03') });
  for (const sessions of [
    [before, ofLaptop, ofPhone],
    [before, ofPhone, ofLaptop],
  ]) {
    expect(codeOf(nextLessonAfterLast(sessions, 'B1', 'B1', '2026-01-24', null))).toBe('A L05');
    const cls = { key: 'B1', level: 'B1' } as const;
    const ofWeek = classLessonForWeek({ config: null, sessions, week: 2, cls, pack: 'SEASON_A' });
    expect(codeOf(ofWeek)).toBe('A L04');
  }
});

test('a device that gave old lessons again, unaware of the days since, sets no class back; whoever picks one does', () => {
  const next = (...codes: string[]) => {
    const sessions = codes.map((code, i) => {
      const [picked, cls = 'moon'] = code.split('@');
      const ref = lesson(picked!.replace('!', ''));
      const given = code.endsWith('!') ? ref : { ...ref, suggested: true as const };
      return sessionOn(`2026-01-${10 + i}`, i + 1, { [`station_split-1@${cls}`]: given });
    });
    return codeOf(nextLessonAfterLast(sessions, 'moon', 'B1', '2026-02-24', null));
  };
  expect(next('A L03', 'A L04', 'A L05', 'A L06', 'A L04')).toBe('A L07');
  expect(next('A L04', 'A L05', 'A L06', 'A L04', 'A L05')).toBe('A L07');
  expect(next('A L12', 'B L01', 'A L12')).toBe('B L02');
  expect(next('C L11', 'C L12', 'A L01', 'A L02')).toBe('A L03');
  expect(next('A L08@B1', 'A L04', 'A L05')).toBe('A L06');
  expect(next('A L05', 'A L06', 'A L02!')).toBe('A L03');
  expect(next('A L05', 'A L06', 'A L02!', 'A L03')).toBe('A L04');
});

test('twice through the whole course a class stays at no lesson and leaves none out', () => {
  const course = ['A', 'B', 'C'].flatMap(pack => LESSON_IDS.map(id => `${pack} ${id}`));
  const sessions: ReturnType<typeof sessionOn>[] = [];
  for (const [i, code] of [...course, ...course].entries()) {
    const date = saturdayOf(i + 1);
    const next = nextLessonAfterLast(sessions, 'moon', 'B1', date, lesson('A L01'))!;
    expect(codeOf(next)).toBe(code);
    const suggested = { ...next, suggested: true as const };
    sessions.push(sessionOn(date, i + 1, { 'station_split-1@moon': suggested }));
  }
});

test('a class’s lesson comes from the plan, else from the last one taught, else the calendar', () => {
  const last = sessionOn('2026-01-10', 2, { 'station_split-1@B1': lesson('A L05') });
  const today = sessionOn('2026-01-17', 3, { 'station_split-1@INT': lesson('A L09') });
  const byTrack = classLessonsByTrack({
    config: null,
    sessions: [last, today],
    classes: [],
    week: 3,
    pack: 'SEASON_A',
    session: today,
  });
  expect(Object.values(byTrack).map(codeOf)).toEqual(['A L06', 'A L03', 'A L09', 'A L03']);
});

test.each([
  ['without one for the class', planOf({ 'station_split-1@sunrise': null })],
  [
    'of tests and a story',
    planOf({ 'station_split-1@sunrise': lesson('A L02'), 'storytelling-1': lesson('A L02') }, [
      { ...SPLIT, enabled: false },
      STORY,
    ]),
  ],
])('the first day’s lesson is followed by the second, also after a day %s', (_, club_plan) => {
  const firstDay = {
    ...sessionOn('2026-01-10', 1),
    club_plan: aPlan(presetBlocks('week1_baseline'), { preset_id: 'week1_baseline' }),
  };
  const none = { ...sessionOn('2026-01-17', 2), club_plan };
  const session = sessionOn('2026-01-24', 3);
  const planned = sessionOn('2026-01-24', 3, { 'station_split-1@sunrise': lesson('A L02') });
  const lessonOn = (day: typeof session, key: string) => {
    const cls = { key, level: 'B1' } as const;
    const sessions = [firstDay, none, day];
    const of = { config: null, sessions, session: day, cls, pack: 'SEASON_A' } as const;
    return codeOf(classLessonForSession(of));
  };
  expect(lessonOn(session, 'sunrise')).toBe('A L02');
  expect(lessonOn(planned, 'made since')).toBe('A L02');
});

test('a class that an earlier version taught by the calendar, without a plan, goes on from there', () => {
  const planned = sessionOn('2026-01-10', 2, { 'station_split-1@sunrise': lesson('A L02') });
  const run = { template: 'CLUB_120', started_at: '2026-02-21T09:00:00.000Z', events: [] };
  const unplanned = {
    ...sessionOn('2026-02-21', 8),
    timeline_run: run,
    ended_at: '2026-02-21T11:00:00.000Z',
  };
  const today = sessionOn('2026-03-07', 10);
  const sessions = [planned, unplanned, today];
  const lessonOn = (session: typeof today, key = 'sunrise') =>
    codeOf(
      classLessonForSession({
        config: null,
        sessions,
        session,
        cls: { key, level: 'B1' },
        pack: 'SEASON_A',
      }),
    );
  const taught = [planned, unplanned, today].map(session => lessonOn(session));
  expect(taught).toEqual(['A L02', 'A L08', 'A L09']);
  expect(lessonOn(today, 'new')).toBe('A L09');
});

test('a class made in mid-season goes on beside most others, however many weeks had no groups', () => {
  const beforeItsLevelHadAny = sessionOn('2026-02-07', 5, {
    'station_split-1@sunrise': lesson('A L05'),
    'station_split-1@B1': lesson('A L05'),
  });
  const taught = sessionOn('2026-06-06', 22, {
    'station_split-1@sunrise': lesson('B L08'),
    'station_split-1@moon': lesson('B L09'),
    'station_split-1@star': lesson('B L09'),
    'station_split-1@ADV': lesson('B L10'),
  });
  const unplanned = sessionOn('2026-06-13', 23);
  // The new class's first day: its plan names every class, but the groups are hidden.
  const withoutGroups = {
    ...sessionOn('2026-06-20', 24),
    club_plan: planOf(
      { 'station_split-1@new': lesson('B L10'), 'storytelling-1': lesson('B L02') },
      [{ ...SPLIT, enabled: false }, STORY],
    ),
  };
  const session = sessionOn('2026-07-04', 26);
  const sessions = [beforeItsLevelHadAny, taught, unplanned, withoutGroups, session];
  const next = (key: string) =>
    codeOf(
      classLessonForSession({
        config: null,
        sessions,
        session,
        cls: { key, level: 'B1' },
        pack: 'SEASON_C',
      }),
    );
  expect(['new', 'sunrise'].map(next)).toEqual(['B L10', 'B L09']);
});

test('a new class has the lesson of the others after a day on which a device gave them an old one again', () => {
  const taught = ['A L05', 'A L06', 'A L04'].map((code, i) => {
    const ref = { ...lesson(code), suggested: true as const };
    return sessionOn(saturdayOf(5 + i), 5 + i, { 'station_split-1@moon': ref });
  });
  const session = sessionOn(saturdayOf(8), 8);
  const next = (key: string) => {
    const cls = { key, level: 'B1' } as const;
    return codeOf(
      suggestedLesson({ config: null, sessions: taught, session, cls, pack: 'SEASON_A' }),
    );
  };
  expect(['moon', 'new'].map(next)).toEqual(['A L07', 'A L07']);
});

test('the first assessments of a later school year end with a lesson that is not taught again', () => {
  const tests = {
    ...sessionOn('2026-09-12', 36),
    club_plan: aPlan(presetBlocks('week1_baseline'), { preset_id: 'week1_baseline' }),
  };
  const taught = sessionOn('2026-09-05', 35, { 'station_split-1@sunrise': lesson('B L05') });
  const sessions = [taught, tests, sessionOn('2026-09-19', 37)];
  const lessonsOf = (key: string) =>
    sessions.map(session => {
      const cls = { key, level: 'B1' } as const;
      return codeOf(
        classLessonForSession({ config: null, sessions, session, cls, pack: 'SEASON_C' }),
      );
    });
  expect(lessonsOf('sunrise')).toEqual(['B L05', 'B L06', 'B L07']);
  expect(lessonsOf('made-since').slice(1)).toEqual(['B L06', 'B L07']);
});

test('of two first days a class that came to one goes on with the second lesson', () => {
  const club_plan = aPlan(presetBlocks('week1_baseline'), { preset_id: 'week1_baseline' });
  const [mark] = sessionOfWeek(1, { ada: 'P' }).attendance_records;
  const firstDay = (session_date: string, away: string) => {
    const classes_away = { class_keys: [away], student_ids: ['obi'] };
    const attendance_records = [{ ...mark!, classes_away }];
    return sessionOfWeek(1, {}, { session_date, club_plan, attendance_records });
  };
  const sessions = [firstDay('2026-01-07', 'moon'), firstDay('2026-01-10', 'sunrise')];
  const nextOf = (key: string) => {
    const of = { config: null, sessions, session: sessionOfWeek(2) } as const;
    return codeOf(suggestedLesson({ ...of, cls: { key, level: 'B1' }, pack: 'SEASON_A' }));
  };
  expect(['sunrise', 'moon'].map(nextOf)).toEqual(['A L02', 'A L02']);
});

test('a class that came to one of a day’s two rooms has not had the lesson of the other', () => {
  const childOf = { sunrise: 'ada', moon: 'obi' };
  const room = (here: keyof typeof childOf, away: keyof typeof childOf, code: string) => {
    const classes_away = { class_keys: [away], student_ids: [childOf[away]] };
    const keys = ['station_split-1@sunrise', 'station_split-1@moon'];
    const club_plan = planOf(Object.fromEntries(keys.map(key => [key, lesson(code)])));
    const session = sessionOfWeek(2, { [childOf[here]]: 'P', [childOf[away]]: 'A' }, { club_plan });
    const [first, ...marks] = session.attendance_records;
    return { ...session, attendance_records: [{ ...first!, classes_away }, ...marks] };
  };
  const ofMoon = room('moon', 'sunrise', 'A L04');
  const ofSunrise = room('sunrise', 'moon', 'A L03');
  const { club_plan: _, ...unplanned } = ofSunrise;
  const nextAfter = (...sessions: ClassSession[]) =>
    ['sunrise', 'moon'].map(key => {
      const of = { config: null, sessions, session: sessionOfWeek(3) } as const;
      return codeOf(suggestedLesson({ ...of, cls: { key, level: 'B1' }, pack: 'SEASON_A' }));
    });
  expect(nextAfter(ofMoon, ofSunrise)).toEqual(['A L04', 'A L05']);
  expect(nextAfter(ofSunrise, ofMoon)).toEqual(['A L04', 'A L05']);
  // A helper's phone held its room without a plan: that one went by the other's.
  expect(nextAfter(ofMoon, unplanned)).toEqual(['A L05', 'A L05']);
  // Its "All present" gives way to an absence that was marked by name, as within one session.
  const allPresent = marks({ ada: 'P', obi: 'P' }, '2025-01-17');
  const ofAll = { ...unplanned, attendance_records: allPresent };
  expect(nextAfter(ofMoon, ofAll)).toEqual(nextAfter(ofMoon));
});

test('beside a phone’s own session, the laptop’s says what was taught, if it taught the class', () => {
  const taught = (code: string | null) => ({
    club_plan: planOf({
      'station_split-1@sunrise': code ? { ...lesson(code), suggested: true } : null,
    }),
  });
  const checkedIn = sessionOfWeek(2, { ada: 'P', obi: 'P' }, taught('A L04'));
  const run = { ...checkedIn, timeline_run: startRun('CLUB_120', '2025-01-17T09:00:00.000Z') };
  const nextBeside = (
    marked: Parameters<typeof sessionOfWeek>[1],
    code: string | null,
    ofPhone = checkedIn,
  ) => {
    const ofLaptop = sessionOfWeek(2, marked, { ...taught(code), on_laptop: true });
    const sessions = [ofLaptop, ofPhone];
    const of = { config: null, sessions, session: sessionOfWeek(3) } as const;
    const cls = { key: 'sunrise', level: 'B1' } as const;
    return codeOf(suggestedLesson({ ...of, cls, pack: 'SEASON_A' }));
  };
  expect(nextBeside({ ada: 'A', obi: 'P' }, 'A L03')).toBe('A L04');
  // It only notes who can't come: without a big screen the class went by the laptop's papers.
  expect(nextBeside({ ada: 'A' }, 'A L03')).toBe('A L04');
  expect(nextBeside({ ada: 'A' }, 'A L03', run)).toBe('A L05');
  // The class had its lesson in the phone's room.
  expect(nextBeside({ obi: 'P' }, null)).toBe('A L05');
});

test('on a day on which “everyone else” was absent and nobody came, a level without children waits, too', () => {
  const nextAfter = (attendance_records: ReturnType<typeof marks>) => {
    const club_plan = planOf({ 'station_split-1@B2': lesson('A L04') });
    const sessions = [sessionOfWeek(4, {}, { club_plan, attendance_records })];
    const of = { config: null, sessions, session: sessionOfWeek(5) } as const;
    return codeOf(suggestedLesson({ ...of, cls: { key: 'B2', level: 'B2' }, pack: 'SEASON_A' }));
  };
  expect(nextAfter(marks({ ada: 'P' }))).toBe('A L05');
  expect(nextAfter(marks({ ada: 'A' }, '2025-01-31'))).toBe('A L04');
});

test('a new class that had "No lesson" on its first days still has its first lesson before it', () => {
  const others = (date: string, week: number, code: string, ofNew: PlanLessons = {}) =>
    sessionOn(date, week, { 'station_split-1@sunrise': lesson(code), ...ofNew });
  const firstDay = {
    ...sessionOn('2026-01-10', 1),
    club_plan: aPlan(presetBlocks('week1_baseline'), { preset_id: 'week1_baseline' }),
  };
  const none = { 'station_split-1@new': null };
  const sessions = [
    firstDay,
    others('2026-02-07', 5, 'A L06'),
    others('2026-02-14', 6, 'A L07', none),
    others('2026-02-21', 7, 'A L08', none),
    sessionOn('2026-02-28', 8),
  ];
  const cls = { key: 'new', level: 'B1' } as const;
  const nextAfter = (held: number) => {
    const session = sessions[held]!;
    const of = { config: null, sessions: sessions.slice(0, held), session, cls } as const;
    return codeOf(suggestedLesson({ ...of, pack: 'SEASON_A' }));
  };
  expect([2, 3, 4].map(nextAfter)).toEqual(['A L07', 'A L07', 'A L07']);
});

test.each([
  ['has had no session', {}, [], 'A L06'],
  ['had "No lesson"', { 'station_split-1@new': null }, [], 'A L04'],
  ['stayed away', { 'station_split-1@new': lesson('A L04') }, ['new'], 'A L04'],
  ['was taught', { 'station_split-1@new': lesson('A L04') }, [], 'A L05'],
])('a class made from another that %s since goes on from there', (_, ofNew, class_keys, next) => {
  const others = {
    'station_split-1@moon': lesson('A L08'),
    'station_split-1@star': lesson('A L08'),
  };
  const sunrise = (code: string) => ({ ...others, 'station_split-1@sunrise': lesson(code) });
  const [mark] = sessionOfWeek(7, { ada: 'P' }).attendance_records;
  const sessions = [
    sessionOfWeek(6, {}, { club_plan: planOf(sunrise('A L03')) }),
    sessionOfWeek(
      7,
      {},
      {
        club_plan: planOf({ ...sunrise('A L05'), ...ofNew }),
        attendance_records: [{ ...mark!, classes_away: { class_keys, student_ids: ['obi'] } }],
      },
    ),
  ];
  const cls = { key: 'new', level: 'B1', goes_on_from: ['never taught', 'sunrise'] } as const;
  const of = { config: null, sessions, session: sessionOfWeek(8), cls } as const;
  expect(codeOf(suggestedLesson({ ...of, pack: 'SEASON_A' }))).toBe(next);
});

test('a level whose last class has gone goes on beside the others', () => {
  const sunriseOn = (date: string, week: number, code: string, other: PlanLessons) =>
    sessionOn(date, week, { 'station_split-1@sunrise': lesson(code), ...other });
  const firstDays = sunriseOn('2026-01-10', 2, 'A L02', { 'station_split-1@B2': lesson('A L02') });
  const withMoon = sunriseOn('2026-03-07', 10, 'A L05', {
    'station_split-1@moon': lesson('A L05'),
  });
  const session = sessionOn('2026-03-14', 11);
  const sessions = [firstDays, withMoon, session];
  const cls = { key: 'B2', level: 'B2' } as const;
  const next = classLessonForSession({ config: null, sessions, session, cls, pack: 'SEASON_A' });
  expect(codeOf(next)).toBe('A L06');
});

test('in a week with two sessions, the one that has lessons for the class decides', () => {
  const sessions = [
    sessionOn('2026-01-17', 3),
    sessionOn('2026-01-16', 3, { 'station_split-1@B1': lesson('A L08') }),
  ];
  const cls = { key: 'B1', level: 'B1' } as const;
  const ofWeek = (week: number) =>
    codeOf(classLessonForWeek({ config: null, sessions, week, cls, pack: 'SEASON_A' }));
  expect(ofWeek(3)).toBe('A L08');
  expect(ofWeek(4)).toBe('A L04');
});

test('only missing lessons are asked for: one for each class, or one for the whole club', () => {
  const blocks = [SPLIT, QUESTIONS, aBlock('learning_game', { only: 'moon' }), aBlock('break')];
  const classes = [
    { key: 'sunrise', level: 'B1' },
    { key: 'moon', level: 'INT' },
  ] as const;
  const missing = missingLessonEntries(
    planOf({ 'station_split-1@sunrise': null }, blocks),
    classes,
    cls => lesson(cls ? (cls.level === 'INT' ? 'A L02' : 'A L01') : 'A L09'),
  );
  expect(Object.entries(missing).map(([key, ref]) => `${key} ${codeOf(ref)}`)).toEqual([
    'station_split-1@moon A L02',
    'tiered_qa-1 A L09',
    'learning_game-1 A L02',
  ]);
});

test('a new class takes the lesson that was picked for its level while that had no class', () => {
  const sunrise = { key: 'sunrise', level: 'B1' } as const;
  const lessonAfter = (ofLevel: PlannedLesson) => {
    const plan = planOf({ 'station_split-1@B1': ofLevel }, [SPLIT]);
    const missing = missingLessonEntries(plan, [sunrise], () => lesson('A L02'));
    return codeOf(missing['station_split-1@sunrise']);
  };
  expect(lessonAfter(lesson('A L05'))).toBe('A L05');
  expect(lessonAfter({ ...lesson('A L05'), suggested: true })).toBe('A L02');
});

test('the game follows the classes also where their lessons are still missing', () => {
  const rounds = [SPLIT, aBlock('station_split', { instance_id: 'station_split-2' })];
  const plan = planOf({ 'station_split-2@moon': lesson('C L01') }, [
    ...rounds,
    aBlock('learning_game'),
  ]);
  const moon = { key: 'moon', level: 'B1' } as const;
  const missing = missingLessonEntries(plan, [moon], (cls, wanted) =>
    cls ? lesson('A L05') : sessionLessonOfClass({ club_plan: wanted!.plan }, 'moon', 'B1', null),
  );
  expect(codeOf(missing['learning_game-1'])).toBe('A L05');
});

test('a copied block takes its lessons along; a removed one takes them away', () => {
  const own = { 'station_split-1@B1': lesson('A L03') };
  const copied = copyBlockLessons(own, 'station_split-1', 'station_split-12');
  expect(copied).toEqual({ ...own, 'station_split-12@B1': lesson('A L03') });
  expect(dropBlockLessons(copied, 'station_split-12')).toEqual(own);
  expect(dropBlockLessons(own, 'station_split-1')).toBeUndefined();
  expect(copyBlockLessons(own, 'tiered_qa-1', 'tiered_qa-2')).toBe(own);
});

test('lessons for parts that have none are refused, the others are kept', () => {
  const problems: string[] = [];
  const ref = lesson('A L03');
  const kept = checkPlanLessons(
    {
      'station_split-1': ref,
      'tiered_qa-1@B1': ref,
      'gone-1': ref,
      'station_split-1@B1@x': ref,
      'station_split-1@B2': { pack: 'SEASON_Z', lesson: 'L03' },
      'station_split-1@B1': { ...ref, colour: 'red' },
      'storytelling-1': null,
    },
    [SPLIT, STORY, QUESTIONS],
    problems,
  );
  expect(kept).toEqual({ 'station_split-1@B1': ref, 'storytelling-1': null });
  expect(problems).toEqual([
    ...['station_split-1', 'tiered_qa-1@B1', 'gone-1', 'station_split-1@B1@x'].map(
      key => `lessons.${key}: no part with a lesson is called that.`,
    ),
    'lessons.station_split-1@B2: should be a season and a lesson, like SEASON_A and L03, or null.',
  ]);
});
