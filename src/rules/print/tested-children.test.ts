/*
 * Runs a small club of five children through testedChildren and compares the printed lines that
 * say whom to test. testedOn builds the children, one session and the class notes, and returns the
 * day, the tested children and the answers of the urgent checks. linesOf words them for a session
 * with time for tests, while the tests call testsAroundSession themselves for the card of a
 * session without it. Each id is also the display name and part of the learner code, so the
 * expected texts show who is meant.
 */
import { expect, test } from 'vitest';
import { SAMPLE_LESSON } from '../../content/sample-lesson.ts';
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { aPlacement } from '../../testing/assessment/assessments.ts';
import { aNote } from '../../testing/assessment/class-notes.ts';
import { aChild, aClub } from '../../testing/club/club.ts';
import { saturdayOf, sessionOfWeek } from '../../testing/club/club-weeks.ts';
import { aBlock, aPlan } from '../../testing/course/plans.ts';
import { DEFAULT_WAVE_WINDOWS } from '../assessment/big/assessment-windows.ts';
import { isPlacementAsked, isSkillCheckDue } from '../club/assess-board/urgent-checks.ts';
import type { ClubConfig } from '../model/club-config.ts';
import type { PlacementFormId } from '../model/club-constants.ts';
import type { KnownWave } from '../model/student.ts';
import type { ClassLine } from './class-lines.ts';
import { scriptDayOf } from './script-day.ts';
import { linesOfTests, testsAroundSession } from './test-lines.ts';
import { testedChildren } from './tested-children.ts';

/**
 * Form and date stand both on the child and in its result, so the two must change together.
 */
const placedIn = (id: string, week: number, form_id: PlacementFormId = 'FORM_A') => ({
  child: aChild({
    student_id: id,
    display_name: id,
    learner_code: `ZLM-${id}`,
    current_group: 'UGO_A1',
    last_form_used: form_id,
    last_assessed_at: `${saturdayOf(week)}T10:00:00.000Z`,
  }),
  result: aPlacement({
    assessment_id: `placement-${id}`,
    student_id: id,
    assessed_on: saturdayOf(week),
    week_number: week,
    form_id,
  }),
});
/**
 * As a child's latest_wave it makes Midline that child's own round in week 12; without it the
 * sheet says Baseline.
 */
const STARTED: KnownWave = {
  at: `${saturdayOf(1)}T10:00:00.000Z`,
  week_number: 1,
  wave: { wave: 'BASELINE', form_id: 'WAVE_A' },
};
const newChild = (id: string) =>
  aChild({ student_id: id, display_name: id, learner_code: `ZLM-${id}` });

interface Asked {
  /**
   * Week of the session. Obi's placement and today both lie on the Saturday before, so the tests
   * start at week 2.
   */
  week?: number;
  /** Null for a plan without time for tests. */
  test?: string | null;
  config?: ClubConfig;
  /** For whom a class note asks a placement. */
  again?: string;
  /** Who are in a class that asks for more than they read. */
  below?: readonly string[];
  /** The papers of a session after the next one hold no skill check cards. */
  isLater?: boolean;
  /** Who had a big assessment in the first week. */
  began?: readonly string[];
}

/**
 * An undefined list gives no texts, so a missing card compares as an empty array.
 */
const textsOf = (lines: readonly ClassLine[] = []) =>
  lines.map(({ name, children }) => `${name}: ${children}`);

function linesOf(asked?: Asked) {
  const { day, tested } = testedOn(asked);
  return textsOf(linesOfTests(tested, day));
}

/**
 * Ada was placed in week 1 with Form B, Eze in week 2 and Obi one week before the session, both
 * with Form A; Uche and Zina are new. Obi's note asks for a skill check in each run, hence his
 * line in so many expectations.
 */
function testedOn({
  week = 7,
  test: main = 'Placement',
  config = aClub().config,
  again,
  below = [],
  isLater = false,
  began = [],
}: Asked = {}) {
  const placed = [placedIn('Ada', 1, 'FORM_B'), placedIn('Eze', 2), placedIn('Obi', week - 1)];
  // Spreading `false` adds nothing, so a child outside both lists keeps its own group and has no
  // earlier big assessment.
  const students = [...placed.map(({ child }) => child), newChild('Uche'), newChild('Zina')].map(
    child => ({
      ...child,
      ...(below.includes(child.student_id) && { current_group: 'ENYI_C' as const }),
      ...(began.includes(child.student_id) && { latest_wave: STARTED }),
    }),
  );
  const tests = main && aBlock('one_to_one_tests', { values: { main }, duration_min: 35 });
  const club_plan = aPlan([tests || aBlock('learning_game')]);
  const session = sessionOfWeek(week, {}, { club_plan });
  const classSessions = [session];
  const read = { classSessions, teams: [], students };
  const asked = { session: session.class_session_id, week: null };
  const today = saturdayOf(week - 1);
  const club = aClub({ config });
  const day = scriptDayOf(club, read, asked, today, seasonRegistry, SAMPLE_LESSON).club!;
  const asksForCheck = aNote({ student_id: 'Obi' }, { trigger: { type: 'TYPE2_EGRA' } });
  const records = {
    students,
    sessions: classSessions,
    teams: [],
    assessments: placed.map(({ result }) => result),
    diagnostics: [],
    observations: [
      asksForCheck,
      ...(again
        ? [aNote({ id: 'again', student_id: again }, { trigger: { type: 'TYPE1_TARL' } })]
        : []),
    ],
    device: {},
  };
  // Must name the same child as the extra note: testedChildren sees only the records, while the
  // urgent checks get this map too.
  const askedChecks = new Map(again ? [[again, 'placement']] : []);
  const checked = { ...records, config, askedChecks };
  const isPlacementDue = isPlacementAsked(session, checked);
  // For a later session both are off, but isSkillDue and isPlacementDue are still returned as the
  // checks gave them.
  const papers = { isSkillDue: !isLater, isPlacementAsked: !isLater && isPlacementDue };
  return {
    day,
    tested: testedChildren(records, day, papers),
    isSkillDue: isSkillCheckDue(session, checked),
    isPlacementDue,
  };
}

// In week 5 Ada's placement is four weeks old and due, while Eze's is three weeks old and can
// wait. Ada last read B and gets A, Eze read A and gets B, and the two new children get different
// forms.
test('the paper of whoever tests names each child who is due once, with the form not read last', () => {
  expect(linesOf({ week: 5 })).toEqual([
    'Not tested yet: Uche ZLM-Uche (Form A), Zina ZLM-Zina (Form B)',
    'Skill check: Obi ZLM-Obi',
    'Test again: Ada ZLM-Ada (Form A)',
    'Then, if there is time: Eze ZLM-Eze (Form B)',
  ]);
});

test('who read below its class is named once for a skill check, but in no big assessment', () => {
  const skillChecksOn = (asked: Asked) => {
    const { day, tested, isSkillDue } = testedOn({ ...asked, below: ['Eze', 'Obi'] });
    const lines = asked.test === null ? testsAroundSession(tested, day, isSkillDue)?.lines : null;
    return textsOf(lines ?? linesOfTests(tested, day)).filter(line =>
      line.startsWith('Skill check'),
    );
  };
  // Obi is due by his note and by his class but is named once; Eze is there for his class alone.
  expect(skillChecksOn({})).toEqual(['Skill check: Obi ZLM-Obi, Eze ZLM-Eze']);
  // Without skill check cards nobody is added for reading below the class, which leaves Obi and
  // his note.
  expect(skillChecksOn({ isLater: true })).toEqual(['Skill check: Obi ZLM-Obi']);
  expect(skillChecksOn({ test: null })).toEqual([
    'Skill check, before or after the session: Obi ZLM-Obi, Eze ZLM-Eze',
  ]);
  const config = { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS };
  expect(skillChecksOn({ week: 12, config })).toEqual(['Skill check: Obi ZLM-Obi']);
});

// Ada is the only one below her class here, and the asked placement takes her out of that group,
// so isSkillDue is false as well.
test('such a child for whom a placement is asked needs no skill check that day', () => {
  for (const test of ['Placement', 'Placement and skill check', null]) {
    const { day, tested, isSkillDue } = testedOn({ test, below: ['Ada'], again: 'Ada' });
    // Gives nothing when the plan has time for tests, and the lines then come from linesOfTests.
    // The pattern below fits both wordings of “Test again”.
    const around = testsAroundSession(tested, day, isSkillDue, true);
    const lines = textsOf(around?.lines ?? linesOfTests(tested, day));
    expect(lines.filter(line => line.includes('Ada'))).toEqual([
      expect.stringMatching(/^Test again/),
    ]);
    expect(isSkillDue).toBe(false);
  }
});

test('for skill checks alone nobody is placed again but who is asked for', () => {
  // Ada and Eze are missing because a plan with skill checks alone places nobody in turn; new
  // children still get a form.
  const planned = [
    'Not tested yet: Uche ZLM-Uche (Form A), Zina ZLM-Zina (Form B)',
    'Skill check: Obi ZLM-Obi',
  ];
  expect(linesOf({ test: 'Skill check' })).toEqual(planned);
  const asked = { test: 'Skill check', again: 'Ada' };
  expect(linesOf(asked)).toEqual([...planned, 'Test again: Ada ZLM-Ada (Form A)']);
  expect(linesOf({ ...asked, isLater: true })).toEqual(planned);
});

test('in a big assessment each child has a big form, and is told the round to tick on its sheet', () => {
  const config = { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS };
  const bigIn = (week: number, began: readonly string[] = [], main = 'Placement') => {
    const [big, ...others] = linesOf({ week, config, began, test: main });
    expect(others).toEqual(['Skill check: Obi ZLM-Obi']);
    // Cuts out codes and form numbers: “Ada ZLM-Ada (Big form 1)” becomes “Ada (Big)”, so the test
    // leaves open which big form a child gets.
    return big?.replace(/ ZLM-\w+| form \d/g, '');
  };
  expect(bigIn(2)).toBe(
    'Big assessment (Baseline): Ada (Big), Eze (Big), Obi (Big), Uche (Big), Zina (Big)',
  );
  for (const main of ['Placement', 'Skill check']) {
    // Uche alone has not begun, so her round is Baseline instead of the Midline named for all, and
    // it is written beside her form.
    expect(bigIn(12, ['Ada', 'Eze', 'Obi', 'Zina'], main)).toBe(
      'Big assessment (Midline): Ada (Big), Eze (Big), Obi (Big), Uche (Big, Baseline), Zina (Big)',
    );
  }
});

test('without time for tests, one card has those whose papers are printed all the same', () => {
  // The two flags reach only the card. testedOn works out its own for the list, so a child can be
  // in `tested` and yet not on the card.
  const around = (asked: Asked, isSkillDue = true, isPlacementAsked = false) => {
    const { day, tested } = testedOn(asked);
    return textsOf(testsAroundSession(tested, day, isSkillDue, isPlacementAsked)?.lines);
  };
  const ofNew =
    'Not tested yet; test them before or after the session: Uche ZLM-Uche (Form A), Zina ZLM-Zina (Form B)';
  expect(around({ test: null })).toEqual([
    ofNew,
    'Skill check, before or after the session: Obi ZLM-Obi',
  ]);
  expect(around({ test: null }, false)).toEqual([ofNew]);
  // For a session after the next one nobody knows yet who is still to be placed by then.
  expect(around({ test: null, again: 'Ada' }, false)).toEqual([ofNew]);
  expect(around({ test: null, again: 'Ada' }, false, true)).toEqual([
    ofNew,
    'Test again, before or after the session: Ada ZLM-Ada (Form A)',
  ]);
  expect(around({ test: 'Placement' })).toEqual([]);
  const config = { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS };
  expect(around({ test: null, week: 12, config })[0]).toMatch(
    /^Big assessment \(Midline\), before or after the session: Ada ZLM-Ada \(Big form \d, Baseline\), .*Zina/,
  );
  // Between two rounds some have the big assessment, and others are placed again.
  const { day, tested } = testedOn({ test: null, week: 12, config });
  // Joins the lists of weeks 12 and 7 to get both kinds of test on one card. The same children
  // stand in both, but only the help texts are compared.
  const both = [...tested, ...testedOn({ test: null, again: 'Ada' }).tested];
  expect(testsAroundSession(both, day, false, true)?.helps.map(({ text }) => text)).toEqual([
    expect.stringMatching(/^The children under “Big assessment” on this card/),
  ]);
});
