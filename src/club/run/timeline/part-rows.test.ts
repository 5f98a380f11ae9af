/*
 * Checks that the places which tell an adult what to do in a part of a club session agree: the
 * timeline row, the phone's running block, the big screen's prompts, the remote's lines and the
 * printed cards. Most tests take the same path: a plan and a run started at some part go into a
 * session, the session gives a timeline, and these with the records form the day that the readers
 * share. The screen's readers also need the prompts day built from it, and the view picked from
 * that. Expected texts are spelled out, so a changed wording fails here even where all places
 * still agree.
 */
import { expect, test } from 'vitest';
import { SAMPLE_LESSON } from '../../../content/sample-lesson.ts';
import { seasonRegistry } from '../../../content/seasons/registry.ts';
import { DEFAULT_WAVE_WINDOWS } from '../../../rules/assessment/big/assessment-windows.ts';
import { taskSeats } from '../../../rules/club/run/day-adults.ts';
import { readyMadePlan } from '../../../rules/club/run/ready-made-plan.ts';
import { sessionTimeline } from '../../../rules/club/run/session-timeline.ts';
import { SCRIPT_ADULTS, screenOf } from '../../../rules/course/lesson/lesson-script.ts';
import { planFromPreset } from '../../../rules/course/plan/plan-from-preset.ts';
import { startPlanRunAtSegment } from '../../../rules/course/run/plan-run.ts';
import { firstSentence } from '../../../rules/course/run/script-adults.ts';
import type { ClassSession } from '../../../rules/model/class-session.ts';
import type { Seat } from '../../../rules/model/club-constants.ts';
import { runningBlock } from '../../../rules/planning/companion/running-block.ts';
import { scriptCards } from '../../../rules/print/script-cards.ts';
import { scriptDayOf, sessionScriptOf } from '../../../rules/print/script-day.ts';
import { taskCards, withOtherParts } from '../../../rules/print/task-cards.ts';
import { clubPromptOf } from '../../../rules/screen/club/club-notes.ts';
import { clubSlotOf } from '../../../rules/screen/club/club-slot.ts';
import { aChild, aClub, marks } from '../../../testing/club/club.ts';
import { sessionOfWeek } from '../../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../../testing/course/plans.ts';
import { promptedView, promptsDayOf, promptsOfView } from '../prompts/prompts-of-view.ts';
import { timelineRows } from './part-rows.ts';

/**
 * Both fields are spread into the records of the tests below, directly or through recordsOf, so a
 * new required field of the device needs adding only here.
 */
const LAPTOP = { device_id: 'laptop', restored_club: null };

test('in a club without beginners no page, phone or script card sends an adult to them', () => {
  const club = aClub();
  const { config } = club;
  // The plan has to exist before the session, because the run is started from this same object and
  // both are stored in the session together.
  const plan = planFromPreset('club_standard_120', null);
  const session = sessionOfWeek(
    6,
    {},
    {
      club_plan: plan,
      timeline_run: startPlanRunAtSegment(plan, 1, '2026-02-14T10:00:00.000Z', 'T1'),
    },
  );
  const today = session.session_date;
  // The two children fill the F2 and INT classes and leave F1 empty, which is the situation under
  // test; a child in UGO_A1 would change every expected text.
  const students = [aChild({ current_group: 'UGO_A2' }), aChild({ current_group: 'ODUM_B' })];
  const records = {
    ...LAPTOP,
    session,
    sessions: [session],
    students,
    plans: [],
    teams: [],
    teachers: [],
  };
  const day = { config, records, session, timeline: sessionTimeline(session, config)! };
  // The prompts day wraps the same day object that the page and the phone read below, so a
  // difference between the places can't come from different input.
  const clubDay = promptsDayOf(day, seasonRegistry, SAMPLE_LESSON, today);
  const { shown } = promptedView(clubDay, { view: 'P3', part: 1 });
  const prompts = promptsOfView(clubDay, shown, { part: 1, seat: 'T1', scope: 'ALL' });
  const asked = { session: session.class_session_id, week: null };
  const scriptDay = scriptDayOf(
    club,
    { classSessions: [session], teams: [], students },
    asked,
    today,
    seasonRegistry,
    SAMPLE_LESSON,
  );
  // The cards are asked for by the lesson under B1, the class without children, since its adult is
  // the one who must be sent elsewhere.
  const lesson = scriptDay.lessons.B1!;
  const { cards } = scriptCards({
    season: seasonRegistry.seasonOf(lesson.pack),
    lesson_id: lesson.lesson,
    adults: ['A1', 'A2', 'A3'],
    template: 'CLUB_120',
    plan: scriptDay.plan,
    session: sessionScriptOf(scriptDay, lesson, null),
    config,
    sample: SAMPLE_LESSON,
  });

  // Three adults give three cards, and the first two carry the same lesson code. The order
  // matters, because the check of the script below reads the first card.
  expect(cards.map(({ code }) => code)).toEqual(['SA-F2-L06', 'SA-F2-L06', 'SA-INT-L06']);
  // Optional chaining turns a missing row, card or line into undefined, which then fails the
  // comparison under the name of its place instead of throwing before the others are compared.
  expect({
    page: timelineRows(day, 'T1')[1]?.label,
    prompts: prompts.card?.actions[0]?.text,
    remote: clubPromptOf(clubDay, shown, null).lines[0]?.text,
    phone: runningBlock(day, 'T1', session.updated_at)?.label,
    script: cards[0]?.rows.find(({ screen_id }) => screen_id === 'P3')?.doing,
  }).toEqual(
    Object.fromEntries(
      ['page', 'prompts', 'remote', 'phone', 'script'].map(place => [
        place,
        'F1: nobody yet, so help another group.',
      ]),
    ),
  );
});

test('while the class at the big screen has no lesson, laptop and phones send its adult to another group', () => {
  const { config } = aClub();
  const ready = planFromPreset('club_standard_120', null);
  // Lessons are overridden per block and class, under the block's instance id, an @ and the class.
  // Null here means that the class has no lesson in the block at index 1, which is the part the
  // run is started at.
  const plan = { ...ready, lessons: { [`${ready.blocks[1]!.instance_id}@B1`]: null } };
  const timeline_run = startPlanRunAtSegment(plan, 1, '2026-02-14T10:00:00.000Z', 'T1');
  const session = sessionOfWeek(6, {}, { club_plan: plan, timeline_run });
  const of = { session, sessions: [session], students: [], plans: [], teams: [], teachers: [] };
  const records = { ...LAPTOP, ...of };
  const day = { config, records, session, timeline: sessionTimeline(session, config)! };
  const clubDay = promptsDayOf(day, seasonRegistry, SAMPLE_LESSON, session.session_date);
  const { shown } = promptedView(clubDay, { view: 'P3', part: 1 });
  // Same adult and same part as in the test before, but another reason: the text must speak of the
  // missing lesson and not of missing children, although there are no children here either.
  expect([
    timelineRows(day, 'T1')[1]?.label,
    runningBlock(day, 'T1', session.updated_at)?.label,
    clubPromptOf(clubDay, shown, null).lines[0]?.text,
  ]).toEqual(Array(3).fill('F1: no lesson in this round, so help another group.'));
});

test('before its plan is stored a session has the same tasks, and nobody’s lesson on the big screen', () => {
  const club = aClub();
  const { config } = club;
  // No plan and no run are passed, so the timeline further down can get its parts only from the
  // ready-made plan handed to it.
  const session = sessionOfWeek(6);
  const today = session.session_date;
  const sessions = [session];
  const students = [aChild({ current_group: 'UGO_A2' }), aChild({ current_group: 'ODUM_B' })];
  const records = { ...LAPTOP, session, sessions, students, plans: [], teams: [], teachers: [] };
  // The staff mode must match the one given to scriptDayOf below. With two adults the expected
  // advice is to teach INT, where the three-adult plan of the first test says to help another
  // group.
  const ready = readyMadePlan({ config, sessions }, session, '2_ADULTS');
  const timeline = sessionTimeline(session, config, ready)!;
  const clubDay = promptsDayOf(
    { config, records, session, timeline },
    seasonRegistry,
    SAMPLE_LESSON,
    today,
  );
  // The part is null because no run has been started, so the view has to be found by its name
  // alone.
  const shownIn = (view: 'P3' | 'P4') => promptedView(clubDay, { view, part: null }).shown;
  const asked = { session: session.class_session_id, week: null };
  const scriptDay = scriptDayOf(
    club,
    { classSessions: sessions, teams: [], students, staffMode: '2_ADULTS' },
    asked,
    today,
    seasonRegistry,
    SAMPLE_LESSON,
  );
  const prompts = promptsOfView(clubDay, shownIn('P3'), { part: null, seat: 'T1', scope: 'ALL' });
  const script = sessionScriptOf(scriptDay, scriptDay.lessons.B1!, null)!.script;

  const nobodyYet = 'F1: nobody yet, so teach INT.';
  // One text has to hold three things in this order: the table, the advice for the empty F1 and
  // the note on the only INT child. The closing anchor also rejects anything added after them.
  const atTable = expect.stringMatching(
    /Intermediate table.* F1: nobody yet, so teach INT\. INT: only one child\..* with you\.$/,
  );
  // The page has the bare advice, while the prompts and the script wrap the same sentence in the
  // fuller text matched above.
  expect(timelineRows({ config, records, session, timeline }, 'T1')[1]?.label).toBe(nobodyYet);
  expect(prompts.card?.actions.map(({ text }) => text)).toEqual([
    atTable,
    expect.stringContaining('F2'),
  ]);
  // In the second round T2 has both B2 and INT children at the table, yet the chain lists B2
  // alone. Checking the two lists separately keeps a class from dropping out of the first
  // unnoticed.
  const offline = promptsOfView(clubDay, shownIn('P4'), { part: null, seat: 'T2', scope: 'ALL' });
  expect(offline.card?.students.map(({ key }) => key)).toEqual(['B2', 'INT']);
  expect(offline.card?.chain?.lists.map(({ track }) => track)).toEqual(['B2']);
  // The script is matched in part only: the A1 task must equal the prompt's text, and the left
  // half must have no widgets, as there is no class whose lesson could fill it.
  expect(screenOf(script, 'P3')).toMatchObject({
    teacher_actions: { A1: atTable },
    big_screen_ui: { left: { widgets: [] } },
  });
  // With F1 empty the first round shows a plain card with a title and no lines, whereas the second
  // round, checked next, still gets its split screen.
  expect(clubSlotOf(clubDay, shownIn('P3'), null)).toMatchObject({
    kind: 'CARD',
    card: { title: 'Groups, round 1', lines: [] },
  });
  expect(clubSlotOf(clubDay, shownIn('P4'), null).kind).toBe('SPLIT');
});

/** A session of a club that has nothing else but an adult for each of the seats. */
function recordsOf(session: ClassSession, seats: readonly Seat[]) {
  // The seat doubles as id and name, so a plan can name a teacher by seat, as `adults: { T1: 'T1'
  // }` does further down.
  const teachers = seats.map(seat => ({ teacher_id: seat, display_name: seat, seat, roles: [] }));
  const none = { students: [], plans: [], teams: [] };
  return { ...LAPTOP, ...none, session, sessions: [session], teachers };
}

test.each([
  [
    ['T1', 'T3'],
    ['A1', 'A3'],
  ],
  [['T3'], ['A3']],
] as const)(
  'with only %j here, a phone names nobody else and never says that A3 is away',
  (seats, adults) => {
    const { config } = aClub();
    const plan = planFromPreset('extended_150', null, '10:00', '2_ADULTS');
    // The plan marks only T2 as away. Whether T1 and T3 are here follows from the teachers in the
    // records, which is what the two rows of the table vary.
    const club_plan = { ...plan, adults: { T2: null } };
    // The run is started afresh at each index, so the rule is checked for all parts of the plan
    // and not just for the group rounds.
    for (const part of plan.blocks.keys()) {
      const timeline_run = startPlanRunAtSegment(club_plan, part, '2026-02-14T10:00:00.000Z', 'T1');
      const session = sessionOfWeek(6, {}, { club_plan, timeline_run });
      const records = recordsOf(session, seats);
      const day = { config, records, session, timeline: sessionTimeline(session, config)! };
      const clubDay = promptsDayOf(day, seasonRegistry, SAMPLE_LESSON, session.session_date);
      // The view isn't fixed, as it differs from part to part; it is looked up from the stop of
      // the same segment. A part without a stop would throw here.
      const { view } = clubDay.run.stops.find(({ segment }) => segment === part)!;
      const { lines } = clubPromptOf(clubDay, promptedView(clubDay, { view, part }).shown, null);
      // Sets ignore how many lines an adult has, but both directions count: a part in which an
      // expected adult gets no line fails just like one that names an extra adult.
      expect(new Set(lines.map(({ adult }) => adult))).toEqual(new Set(adults));
      expect(lines.map(({ text }) => text).join(' ')).not.toMatch(/no A3/i);
    }
  },
);

test('one adult alone tests the children in both halves of the first day', () => {
  const { config } = aClub();
  const plan = {
    ...planFromPreset('week1_baseline', null, '10:00', '2_ADULTS'),
    adults: { T2: null },
  };
  const timeline_run = startPlanRunAtSegment(plan, 1, '2026-02-14T10:00:00.000Z', 'T1');
  const session = sessionOfWeek(1, {}, { club_plan: plan, timeline_run });
  const timeline = sessionTimeline(session, config)!;
  // Session and timeline stay the same between calls and only the teachers change, so a different
  // answer can come only from who is here.
  const tests = (...seats: Seat[]) => {
    const records = recordsOf(session, seats);
    const rows = timelineRows({ config, records, session, timeline }, 'T1');
    // Indexes 1 and 3 are the two halves in which children are tested; the answer is one boolean
    // for each, in that order.
    return [1, 3].map(part => rows[part]!.label.includes('Baseline tests one by one'));
  };
  // With T3 present T1 tests in the first half only. Without T3 the second half falls to T1 as
  // well, or nobody would test then.
  expect(tests('T1', 'T3')).toEqual([true, false]);
  expect(tests('T1')).toEqual([true, true]);
});

// Each row gives the week, the children who are new, and what T1 and T2 are told. Undefined means
// that the label has no such sentence: with one new child there is nothing to share out, and the
// first day has lists instead.
test.each<[string, number, string[], (string | undefined)[]]>([
  ['two new children', 3, ['Obi', 'Ada'], ['first new child', 'last new child']],
  ['one new child', 3, ['Obi'], [undefined, undefined]],
  ['children placed long ago', 6, [], ['first child on the list', 'last child on the list']],
  ['a big assessment', 12, [], ['first child on the list', 'last child on the list']],
  ['the first day, which has lists', 1, ['Obi', 'Ada'], [undefined, undefined]],
])(
  'two adults who test at the same time begin with different children: %s',
  (_, week, newOnes, begins) => {
    const config = { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS };
    const club_plan = aPlan([aBlock('one_to_one_tests')]);
    const timeline_run = startPlanRunAtSegment(club_plan, 0, '2026-02-14T10:00:00.000Z', 'T1');
    // The fourth child is marked absent but is new in every row. If absent children were counted,
    // the row with one new child would have two, and the adults would be sent to a first and a
    // last one.
    const attendance_records = marks({ Obi: 'P', Ada: 'P', Uche: 'P', Ife: 'A' });
    const mode = week === 1 ? 'WEEK1_BASELINE' : 'ROUTINE';
    const session = sessionOfWeek(week, {}, { club_plan, timeline_run, attendance_records, mode });
    const students = ['Obi', 'Ada', 'Uche', 'Ife'].map(student_id => {
      const isNew = student_id === 'Ife' || newOnes.includes(student_id);
      // A child counts as new here by having no date of a last assessment, so the rows without new
      // children still have the absent one, who must not matter.
      return aChild({ student_id, last_assessed_at: isNew ? null : '2026-01-10T10:00:00.000Z' });
    });
    const records = { ...recordsOf(session, ['T1', 'T2', 'T3']), students };
    const day = { config, records, session, timeline: sessionTimeline(session, config)! };
    // The captured group is the text between "Begin with the" and the final full stop. "Begin with
    // the last new child." gives "last new child", and a label without the sentence gives
    // undefined, as the table expects.
    const told = (['T1', 'T2'] as const).map(
      seat => timelineRows(day, seat)[0]!.label.match(/Begin with the (.+)\.$/)?.[1],
    );
    expect(told).toEqual(begins);
  },
);

test('on a second day of first tests nobody is sent to a child whom another adult has tested before the break', () => {
  const { config } = aClub();
  const club_plan = planFromPreset('week1_baseline', null);
  const timeline_run = startPlanRunAtSegment(club_plan, 0, '2026-02-14T10:00:00.000Z', 'T1');
  // The baseline plan is used in week 2 on purpose of the case: its two testing parts, 1 and 3,
  // lie on either side of the break, and both children present are new.
  const session = sessionOfWeek(2, { Obi: 'P', Ada: 'P' }, { club_plan, timeline_run });
  const students = ['Obi', 'Ada'].map(student_id => aChild({ student_id }));
  const records = { ...recordsOf(session, ['T1', 'T2', 'T3']), students };
  const day = { config, records, session, timeline: sessionTimeline(session, config)! };
  const begins = (part: number, seat: Seat) =>
    timelineRows(day, seat)[part]!.label.match(/Begin with the (.+)\.$/)?.[1];
  expect([begins(1, 'T1'), begins(1, 'T2')]).toEqual(['first new child', 'last new child']);
  // T2 tests in both halves and keeps to the end of the list, while T3 takes over the front from
  // T1. After the break the sentence must add "not tested yet", since the first or last new child
  // may already be done.
  expect([begins(3, 'T3'), begins(3, 'T2')]).toEqual([
    'first new child not tested yet',
    'last new child not tested yet',
  ]);
});

test('in a plan for skill checks the adults hear of no other tests, on the page, the phone and the card', () => {
  const config = { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS };
  // These children are shared by all calls of toldIn, so the answers differ only by week, part and
  // seats.
  const students = ['Obi', 'Ada'].map(student_id => aChild({ student_id }));
  const values = { main: 'Skill check' };
  // The ready-made first day names its second tests itself.
  const blocks = planFromPreset('week1_baseline', null).blocks.map(block =>
    block.block_type === 'one_to_one_tests' ? { ...block, values } : block,
  );
  // The blocks are put into a new plan instead of changing the preset, so nothing that belongs to
  // the ready-made first day besides its blocks is carried over from it.
  const club_plan = aPlan(blocks);
  // Collects what the given seats are told in one part from all places, and what the leading adult
  // is told about the others. Each call builds its own session, so calls don't affect one another.
  const toldIn = (week: number, part: number, seats: Seat[], leader: Seat) => {
    const timeline_run = startPlanRunAtSegment(club_plan, part, '2026-02-14T10:00:00.000Z', 'T1');
    const session = sessionOfWeek(week, { Obi: 'P', Ada: 'P' }, { club_plan, timeline_run });
    const records = { ...recordsOf(session, ['T1', 'T2', 'T3']), students };
    const day = { config, records, session, timeline: sessionTimeline(session, config)! };
    const clubDay = promptsDayOf(day, seasonRegistry, SAMPLE_LESSON, session.session_date);
    const { shown } = promptedView(clubDay, { view: 'QUIET', part });
    // Remote and cards speak of script adults and not of seats, so the digit is carried over: T2
    // becomes A2.
    const adults = seats.map(seat => `A${seat[1]}`);
    const { lines } = clubPromptOf(clubDay, shown, null);
    const cards = taskCards(day, SCRIPT_ADULTS).filter(({ adult }) => adults.includes(adult));
    // The lists follow the order of the seats or of the lines and cards. Only the bring list is
    // flattened, so it holds the things for the first seat followed by those for the second.
    return {
      page: seats.map(seat => timelineRows(day, seat)[part]!.label),
      phone: seats.map(seat => runningBlock(day, seat, session.updated_at)?.label),
      remote: lines.filter(({ adult }) => adult && adults.includes(adult)).map(({ text }) => text),
      card: cards.map(({ rows }) => rows[part]!.doing),
      bring: seats.flatMap(seat => withOtherParts([], day, seat)[part]!.bring),
      leader: timelineRows(day, leader)[part]!.assessment?.byOthers,
    };
  };
  // One text for each of the two testing seats. An extra or missing line in any place changes the
  // length and fails.
  const told = ['Skill checks one by one', 'Skill checks one by one'];
  const everywhere = { page: told, phone: told, remote: told, card: told };
  // Both children are new: their papers come along, for before or after the session.
  const bringWith = (cards: string) => {
    // Only the middle entry depends on the week: placement cards in week 3, big assessment cards
    // in week 12. They are expected although the task's own text mentions skill checks alone.
    const ofEach = ['Skill check cards', cards, 'Without a device: record sheets'];
    return [...ofEach, ...ofEach];
  };
  const first = { ...everywhere, leader: 'Meanwhile A1 · T1 and A2 · T2 test children.' };
  expect([toldIn(3, 1, ['T1', 'T2'], 'T3'), toldIn(12, 1, ['T1', 'T2'], 'T3')]).toEqual([
    { ...first, bring: bringWith('Placement cards') },
    { ...first, bring: bringWith('Big assessment cards') },
  ]);
  // After the break T2 and T3 test and T1 leads, so the sentence about the others must name the
  // new pair.
  expect(toldIn(3, 3, ['T2', 'T3'], 'T1')).toEqual({
    ...everywhere,
    bring: bringWith('Placement cards'),
    leader: 'Meanwhile A2 · T2 and A3 · T3 test children.',
  });
});

test('one adult alone is in one place at a time, on the page, the phone and the script card', () => {
  const club = aClub();
  const { config } = club;
  // T2 remains among the teachers below, but the plan's null for that seat outweighs this and
  // leaves T1 alone.
  const club_plan = {
    ...planFromPreset('club_standard_120', null, '10:00', '2_ADULTS'),
    adults: { T1: 'T1', T2: null },
  };
  const timeline_run = startPlanRunAtSegment(club_plan, 1, '2026-02-14T10:00:00.000Z', 'T1');
  const session = sessionOfWeek(6, {}, { club_plan, timeline_run });
  const records = recordsOf(session, ['T1', 'T2']);
  const day = { config, records, session, timeline: sessionTimeline(session, config)! };
  const clubDay = promptsDayOf(day, seasonRegistry, SAMPLE_LESSON, session.session_date);
  const { shown } = promptedView(clubDay, { view: 'P3', part: 1 });
  const { card } = promptsOfView(clubDay, shown, { part: 1, seat: 'T1', scope: 'ALL' });
  const scriptDay = scriptDayOf(
    club,
    { classSessions: [session], teams: [], students: [], teachers: records.teachers },
    { session: session.class_session_id, week: null },
    session.session_date,
    seasonRegistry,
    SAMPLE_LESSON,
  );
  const lesson = scriptDay.lessons.B1!;
  // The cards don't work out for themselves that the adult is alone; this is handed over from the
  // script day, which got the same teachers as the page.
  const { cards } = scriptCards({
    season: seasonRegistry.seasonOf(lesson.pack),
    lesson_id: lesson.lesson,
    adults: ['A1', 'A2'],
    template: 'CLUB_120',
    plan: scriptDay.plan,
    isAlone: scriptDay.club!.isAlone,
    session: sessionScriptOf(scriptDay, lesson, null),
    config,
    sample: SAMPLE_LESSON,
  });

  const others =
    'Alone today: start the others first. They work in pairs: F2 build words with bottle caps, INT and ADV do their cards. A red cap means go and help.';
  // The adult's own task is read from the lesson on the screen and not written out, so a change to
  // the sample lesson's text doesn't break this test.
  const { A1: ownTask } = screenOf(shown.content.lesson, 'P3')!.teacher_actions;
  expect(timelineRows(day, 'T1')[1]?.label).toMatch(/^Start the others .* Big screen: lead F1/);
  // There must be exactly one action: starting the others comes first and the own task follows
  // after "Then:". Two separate actions would put the adult in two places at once.
  expect(card?.actions.map(({ text }) => text)).toEqual([`${others} Then: ${ownTask}`]);
  expect(card?.students.find(({ key }) => key === 'B2')?.text).toBe(
    'Build words with bottle caps.',
  );
  // A card without quick lists passes too; what is ruled out is an offline list, which would need
  // an adult at the table.
  expect(card?.quick?.lists.map(({ where }) => where) ?? []).not.toContain('OFFLINE');
  const { lines, two_adults } = clubPromptOf(clubDay, shown, null);
  // The remote splits what the card joins: both lines belong to A1, and the first is the
  // instruction to start the others.
  expect([lines.map(({ adult }) => adult), lines[0]?.text]).toEqual([['A1', 'A1'], others]);
  expect(two_adults).toBe(false);
  // From the fifth lesson on the card has only the first sentence of the adult's own task.
  const [doing, ...more] = cards.flatMap(({ rows }) =>
    rows.filter(({ screen_id }) => screen_id === 'P3').map(row => row.doing),
  );
  expect(more).toEqual([]);
  expect(doing).toBe(`${others} Then: ${firstSentence(ownTask)}`);
});

test('a session without a plan counts the adults as the one before did', () => {
  const { config } = aClub();
  // Only the earlier session's plan says that T2 and T3 are away. It has no blocks, so nothing but
  // its adults and staff mode can influence the result.
  const club_plan = aPlan([], { staff_mode: '2_ADULTS', adults: { T2: null, T3: null } });
  const session = sessionOfWeek(6);
  const sessions = [sessionOfWeek(5, {}, { club_plan }), session];
  const ready = readyMadePlan({ config, sessions }, session, '2_ADULTS');
  const timeline = sessionTimeline(session, config, ready)!;
  // The session of week 6 says nothing about adults itself; the ready-made plan must have carried
  // over the absences for the answer to be T1 alone.
  const seats = taskSeats({ records: recordsOf(session, ['T1']), session, timeline });
  expect(seats).toEqual(['T1']);
});

test('one adult with a single class teaches it in both group rounds', () => {
  const { config } = aClub();
  const adults = { T2: null, T3: null };
  const club_plan = { ...planFromPreset('club_standard_120', null, '10:00', '2_ADULTS'), adults };
  // Puts a single child in the given group and returns the page's label, the first prompt and then
  // all remote lines, so the length of the result also tells how many lines the remote has.
  const tasksIn = (round: 1 | 2, current_group: 'UGO_A1' | 'UGO_A2' | 'ODUM_B') => {
    const timeline_run = startPlanRunAtSegment(club_plan, round, '2026-02-14T10:00:00.000Z', 'T1');
    const session = sessionOfWeek(6, {}, { club_plan, timeline_run });
    const records = { ...recordsOf(session, ['T1']), students: [aChild({ current_group })] };
    const day = { config, records, session, timeline: sessionTimeline(session, config)! };
    const clubDay = promptsDayOf(day, seasonRegistry, SAMPLE_LESSON, session.session_date);
    // The round doubles as the index of the part, and each round has its own view; a mismatch
    // would compare texts of different parts.
    const view = round === 1 ? 'P3' : 'P4';
    const { shown } = promptedView(clubDay, { view, part: round });
    const { card } = promptsOfView(clubDay, shown, { part: round, seat: 'T1', scope: 'ALL' });
    const { lines } = clubPromptOf(clubDay, shown, null);
    return [
      timelineRows(day, 'T1')[round]!.label,
      card!.actions[0]!.text,
      ...lines.map(l => l.text),
    ];
  };
  // In the second round F1 is off-screen, and three entries mean that the remote has a single
  // line: the lone adult isn't also told to lead an empty class at the big screen.
  const ofF1 = tasksIn(2, 'UGO_A1');
  expect(ofF1).toEqual([
    'Off-screen corner: take F1.',
    expect.stringMatching(/^Play a market bag with F1/),
    expect.stringMatching(/^Offline: /),
  ]);
  expect(tasksIn(2, 'UGO_A2')[0]).toMatch(/^Big screen: lead F2/);
  // INT gets no big-screen lead in either round, so all places must turn the adult from the empty
  // class to INT.
  for (const round of [1, 2] as const) {
    for (const task of tasksIn(round, 'ODUM_B')) expect(task).toContain('so teach INT.');
  }
});
