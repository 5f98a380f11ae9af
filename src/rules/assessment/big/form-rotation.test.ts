/*
 * Tests how children are given their order of forms and which round and form come next, for clubs
 * with and without rounds. Most cases build a few records with took and ask the rules about chosen
 * weeks. The four children have rising learner codes, and forms are shared out in the order of
 * those codes.
 */
import { expect, test } from 'vitest';
import { aBigAssessment } from '../../../testing/assessment/big-assessments.ts';
import { aChild, aClub } from '../../../testing/club/club.ts';
import { saturdayOf } from '../../../testing/club/club-weeks.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { Wave } from '../../model/club-constants.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import type { AssessmentFormId } from '../placement/placement-bundle.ts';
import { DEFAULT_WAVE_WINDOWS } from './assessment-windows.ts';
import { formSequences, nextWaveFor, nextWaveFromHistory } from './form-rotation.ts';
import { withLatestWave } from './latest-wave.ts';
import { needsEntryBaseline, waveStatusLists } from './round-status.ts';

/**
 * The default windows switch the rounds on; a test that needs a club without them uses
 * aClub().config as it is.
 */
const config: ClubConfig = { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS };
const [ada, obi, uche, ngozi] = ['ada', 'obi', 'uche', 'ngozi'].map((student_id, i) =>
  aChild({ student_id, learner_code: `ZLM-00${i + 1}` }),
) as [Child, Child, Child, Child];
type Child = ReturnType<typeof aChild>;

/**
 * The id joins child and week, so records of one child in different weeks stay distinct.
 */
function took(child: Child, wave: Wave, form_id: AssessmentFormId, week_number: number) {
  const { student_id } = child;
  const assessment_id = `${student_id}-${week_number}`;
  return aBigAssessment('L2', wave, { assessment_id, student_id, form_id, week_number });
}

test('new children are spread evenly over the three orders of forms', () => {
  // The default records are a new array on each call, so formSequences, which remembers its result
  // per array, works out each case afresh.
  const first = (children: Child[], records = [took(ngozi, 'BASELINE', 'WAVE_A', 1)]) =>
    [...formSequences(children, records)].map(([id, [form]]) => `${id} ${form}`);
  // The children are passed in reverse, which shows that the learner code decides and not the
  // place in the list.
  expect(first([uche, obi, ada])).toEqual(['ada WAVE_A', 'obi WAVE_B', 'uche WAVE_C']);
  const gone = aChild({ student_id: 'gone', learner_code: 'ZLM-000', active: false });
  const left = { ...ngozi, learner_code: 'ZLM-000', active: false };
  // The inactive child without a record gets no sequence and uses up no place. The inactive one
  // who has begun still counts for WAVE_A, so ada and obi get the two orders that are less used.
  expect(first([gone, left, ada, obi])).toEqual(['ngozi WAVE_A', 'ada WAVE_B', 'obi WAVE_C']);
});

test('a child meets another form in each round, and the next cycle begins anew', () => {
  const child: Child = { ...ada, wave_form_sequence: ['WAVE_B', 'WAVE_C', 'WAVE_A'] };
  const baseline = took(child, 'BASELINE', 'WAVE_B', 1);
  const next = (week: number) => nextWaveFor(child, [child, obi], config, week, [baseline]);
  expect(next(12)).toMatchObject({ wave: 'MIDLINE', form_id: 'WAVE_C', sequence_is_new: false });
  // Week 14 is outside the rounds, and the child has a start in this cycle, so nothing is due.
  expect(next(14)).toBeNull();
  // Week 36 falls in a middle round, as the next test shows, but this child has no start in the
  // second cycle and so gets one. The forms of the first cycle no longer count as used.
  expect(next(36)).toMatchObject({ wave: 'BASELINE', form_id: 'WAVE_B' });
});

test('a child who took the end round just before a start round goes on with the middle round', () => {
  const child: Child = { ...ada, wave_form_sequence: ['WAVE_B', 'WAVE_C', 'WAVE_A'] };
  const end = took(child, 'ENDLINE', 'WAVE_A', 24);
  const middle = took(child, 'MIDLINE', 'WAVE_B', 36);
  const next = (week: number, ...records: Assessment[]) => {
    // When nothing is due the result is null, and the empty object turns that into two undefined
    // values.
    const { wave, form_id } = nextWaveFor(child, [child], config, week, [end, ...records]) ?? {};
    return [wave, form_id];
  };
  expect(next(30)).toEqual([undefined, undefined]);
  // The end round in week 24 stands in for the start of the new cycle, so this is not a BASELINE.
  // WAVE_B follows WAVE_A in the child's order.
  expect(next(36)).toEqual(['MIDLINE', 'WAVE_B']);
  expect(next(48, middle)).toEqual(['ENDLINE', 'WAVE_C']);
});

test('a club without rounds goes from start to middle to end, each on a new form', () => {
  const records = [
    took(ada, 'BASELINE', 'WAVE_B', 1),
    took(ada, 'MIDLINE', 'WAVE_A', 9),
    took(ada, 'ENDLINE', 'WAVE_C', 20),
  ];
  const next = (count: number) => nextWaveFromHistory(ada, records.slice(0, count));
  // Here the first unused form in the fixed order is taken, not the child's sequence: after WAVE_B
  // comes WAVE_A. After three rounds the wave stays at ENDLINE and the forms begin again with
  // WAVE_A.
  expect([0, 1, 2, 3].map(next)).toEqual([
    { wave: 'BASELINE', form_id: 'WAVE_A' },
    { wave: 'MIDLINE', form_id: 'WAVE_A' },
    { wave: 'ENDLINE', form_id: 'WAVE_C' },
    { wave: 'ENDLINE', form_id: 'WAVE_A' },
  ]);
  // Only the latest round is known and no record is held. MIDLINE is second in the order, so two
  // rounds count as done and ENDLINE follows.
  const latest_wave = { at: '', week_number: 9, wave: records[1]!.wave! };
  expect(nextWaveFromHistory({ ...ada, latest_wave }, []).wave).toBe('ENDLINE');
});

test('a round lists who is done, who was assessed just before it and who is due', () => {
  const records = [
    took(ada, 'BASELINE', 'WAVE_A', 25),
    took(obi, 'ENDLINE', 'WAVE_B', 24),
    took(uche, 'BASELINE', 'WAVE_C', 21),
  ];
  const inactive = { ...ngozi, active: false };
  const children = [uche, obi, ada, inactive];
  const lists = waveStatusLists('BASELINE', config, children, records, 26);
  // The round began in week 25. The end round in week 24 is close enough for obi to be skipped,
  // while the start in week 21 is too early and leaves uche due. The inactive child is in none of
  // the lists.
  expect(lists).toEqual({
    wave: 'BASELINE',
    span: { from_week: 25, to_week: 26 },
    done: [ada],
    skipped: [obi],
    due: [uche],
  });
});

test('a child who joins between the rounds gets a first big assessment', () => {
  const needs = (week: number, records = [took(obi, 'BASELINE', 'WAVE_A', 1)], club = config) =>
    needsEntryBaseline(club, week, ada, records);
  // Weeks 2 and 12 lie within a round, so no separate first assessment is needed then. The record
  // belongs to obi and does not count for ada.
  expect([2, 3, 11, 12, 14].map(week => needs(week))).toEqual([false, true, true, false, true]);
  expect(needs(5, [took(ada, 'BASELINE', 'WAVE_A', 4)])).toBe(false);
  // An end round in week 24 also serves as the start for week 27.
  expect(needs(27, [took(ada, 'ENDLINE', 'WAVE_A', 24)])).toBe(false);
  expect(needs(5, [], aClub().config)).toBe(false);
});

test.each([{ taken: 3 }, { taken: 2 }])(
  'after $taken rounds a device that lacks the results goes on as the one that holds them',
  ({ taken }) => {
    const child: Child = { ...ada, wave_form_sequence: ['WAVE_B', 'WAVE_C', 'WAVE_A'] };
    const rounds = [
      took(child, 'BASELINE', 'WAVE_B', 1),
      took(child, 'MIDLINE', 'WAVE_C', 12),
      took(child, 'ENDLINE', 'WAVE_A', 24),
    ]
      .slice(0, taken)
      .map(record => ({ ...record, assessed_on: saturdayOf(record.week_number) }));
    const next = (week: number, held: typeof rounds) => {
      // Nothing later than the week asked about may be known, neither in the records nor in the
      // latest round noted on the child.
      const known = rounds.filter(record => record.week_number <= week);
      const records = held.filter(record => known.includes(record));
      // The child carries the latest of the known rounds, even where the device does not hold that
      // record.
      const listed = withLatestWave(child, known);
      const { wave, form_id } = nextWaveFor(listed, [obi, listed], config, week, records) ?? {};
      return [wave, form_id, needsEntryBaseline(config, week, listed, records)];
    };
    const weeks = [2, 5, 11, 13, 14, 23, 25, 28];
    const withAll = weeks.map(week => next(week, rounds));
    // By week 13 WAVE_B and WAVE_C are used, which leaves WAVE_A. A device that knows only WAVE_C
    // must reach the same form from the order.
    expect(withAll[3]).toEqual(['MIDLINE', 'WAVE_A', false]);
    expect(withAll[6]![0]).toBe('BASELINE');
    // Tries a device with no records, then one with each single record.
    for (const held of [[], ...rounds.map(record => [record])]) {
      expect(weeks.map(week => next(week, held))).toEqual(withAll);
    }
  },
);

test('a sequence from elsewhere that is none of the three counts as not set', () => {
  const child: Child = { ...ada, wave_form_sequence: ['WAVE_C', 'WAVE_B', 'WAVE_A'] };
  // The stored order begins with WAVE_C, yet the child gets the first rotation as if nothing were
  // stored, and the flag asks for the new sequence to be saved.
  expect(nextWaveFor(child, [child], config, 1, [])).toEqual({
    wave: 'BASELINE',
    form_id: 'WAVE_A',
    sequence: ['WAVE_A', 'WAVE_B', 'WAVE_C'],
    sequence_is_new: true,
  });
});
