import { expect, test } from 'vitest';
import {
  aBigAssessment,
  anOpenBigAssessment,
} from '../../../testing/assessment/big-assessments.ts';
import { aChild, aClub } from '../../../testing/club/club.ts';
import { saturdayOf } from '../../../testing/club/club-weeks.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import type { Wave, WaveFormId } from '../../model/club-constants.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import type { AssessmentFormId } from '../placement/placement-bundle.ts';
import { assessmentsByCycle, DEFAULT_WAVE_WINDOWS } from './assessment-windows.ts';
import { formSequences, nextWaveFor, nextWaveFromHistory } from './form-rotation.ts';
import { withLatestWave } from './latest-wave.ts';
import { needsEntryBaseline, waveStatusLists } from './round-status.ts';

const config: ClubConfig = { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS };
const [ada, obi, uche, ngozi] = ['ada', 'obi', 'uche', 'ngozi'].map((student_id, i) =>
  aChild({ student_id, learner_code: `ZLM-00${i + 1}` }),
) as [Child, Child, Child, Child];
type Child = ReturnType<typeof aChild>;

function took(child: Child, wave: Wave, form_id: AssessmentFormId, week_number: number) {
  const { student_id } = child;
  const assessment_id = `${student_id}-${week_number}`;
  return aBigAssessment('L2', wave, { assessment_id, student_id, form_id, week_number });
}

test('new children are spread evenly over the three orders of forms', () => {
  const first = (children: Child[], records = [took(ngozi, 'BASELINE', 'WAVE_A', 1)]) =>
    [...formSequences(children, records)].map(([id, [form]]) => `${id} ${form}`);
  expect(first([uche, obi, ada])).toEqual(['ada WAVE_A', 'obi WAVE_B', 'uche WAVE_C']);
  const gone = aChild({ student_id: 'gone', learner_code: 'ZLM-000', active: false });
  const left = { ...ngozi, learner_code: 'ZLM-000', active: false };
  expect(first([gone, left, ada, obi])).toEqual(['ngozi WAVE_A', 'ada WAVE_B', 'obi WAVE_C']);
});

test('a child meets another form in each round, and the next cycle goes on from the last one', () => {
  const child: Child = { ...ada, wave_form_sequence: ['WAVE_B', 'WAVE_C', 'WAVE_A'] };
  const baseline = took(child, 'BASELINE', 'WAVE_B', 1);
  const next = (week: number) => nextWaveFor(child, [child, obi], config, week, [baseline]);
  expect(next(12)).toMatchObject({ wave: 'MIDLINE', form_id: 'WAVE_C', sequence_is_new: false });
  expect(next(14)).toBeNull();
  expect(next(36)).toMatchObject({ wave: 'BASELINE', form_id: 'WAVE_C' });

  const late = took(child, 'BASELINE', 'WAVE_B', 21);
  expect(nextWaveFor(child, [child], config, 25, [late])?.form_id).toBe('WAVE_C');
});

test('a form on which a stopped run began counts as read until the child has finished another', () => {
  const child: Child = { ...ada, wave_form_sequence: ['WAVE_A', 'WAVE_B', 'WAVE_C'] };
  const stopped = (form_id: WaveFormId, week_number: number, hasRead = true): Assessment => ({
    ...anOpenBigAssessment({ student_id: 'ada', form_id, assessment_id: `stopped-${form_id}` }),
    week_number,
    status: 'ABANDONED',
    verbal_assent_granted: hasRead,
  });
  const forms = (week: number, ...records: Assessment[]) => [
    nextWaveFor(child, [child, obi], config, week, records)?.form_id,
    nextWaveFromHistory(records, child, { config, week }).form_id,
  ];
  expect(forms(1, stopped('WAVE_A', 1, false))).toEqual(['WAVE_A', 'WAVE_A']);
  const first = stopped('WAVE_A', 1);
  expect(forms(1, first)).toEqual(['WAVE_B', 'WAVE_B']);
  const baseline = took(child, 'BASELINE', 'WAVE_B', 1);
  expect(forms(12, first, baseline)).toEqual(['WAVE_C', 'WAVE_A']);
  const middle = took(child, 'MIDLINE', 'WAVE_C', 12);
  expect(forms(24, first, baseline, middle)).toEqual(['WAVE_A', 'WAVE_A']);
  // All three are known by then: the start page has the one from longest ago.
  expect(forms(24, baseline, middle, stopped('WAVE_A', 24))).toEqual([null, 'WAVE_B']);
});

test('a form left open in one round is not the next round’s, but its own round goes on with it', () => {
  const child: Child = { ...ada, wave_form_sequence: ['WAVE_A', 'WAVE_B', 'WAVE_C'] };
  const baseline = took(child, 'BASELINE', 'WAVE_A', 1);
  const open = (hasRead: boolean): Assessment => ({
    ...anOpenBigAssessment({ student_id: 'ada', wave: 'MIDLINE', form_id: 'WAVE_B' }),
    week_number: 12,
    verbal_assent_granted: hasRead,
  });
  const form = (week: number, hasRead = true) =>
    nextWaveFor(child, [child], config, week, [baseline, open(hasRead)])?.form_id;
  expect([form(13), form(24), form(24, false)]).toEqual(['WAVE_B', 'WAVE_C', 'WAVE_B']);
});

test('a child whom the end round spared the next start round takes the middle round as such', () => {
  const child: Child = { ...ada, wave_form_sequence: ['WAVE_B', 'WAVE_C', 'WAVE_A'] };
  const end = took(child, 'ENDLINE', 'WAVE_A', 24);
  const middle = took(child, 'MIDLINE', 'WAVE_B', 36);
  const next = (week: number, ...records: Assessment[]) => {
    const { wave, form_id } = nextWaveFor(child, [child], config, week, [end, ...records]) ?? {};
    return [wave, form_id];
  };
  expect(next(36)).toEqual(['MIDLINE', 'WAVE_B']);
  expect(next(48, middle)).toEqual(['ENDLINE', 'WAVE_C']);
  // Until then the child is done, as To assess says.
  expect(next(30)).toEqual([undefined, undefined]);
});

test('a sequence from elsewhere that is none of the three counts as not set', () => {
  const child: Child = { ...ada, wave_form_sequence: ['WAVE_C', 'WAVE_B', 'WAVE_A'] };
  expect(nextWaveFor(child, [child], config, 1, [])).toEqual({
    wave: 'BASELINE',
    form_id: 'WAVE_A',
    sequence: ['WAVE_A', 'WAVE_B', 'WAVE_C'],
    sequence_is_new: true,
  });
});

test('a club without rounds goes from start to middle to end, each on a new form', () => {
  const records = [
    took(ada, 'BASELINE', 'WAVE_B', 1),
    took(ada, 'MIDLINE', 'WAVE_A', 9),
    took(ada, 'ENDLINE', 'WAVE_C', 20),
  ];
  const next = (week: number, count: number) =>
    nextWaveFromHistory(records.slice(0, count), {}, { config, week });
  expect([next(1, 0), next(9, 1), next(20, 2), next(24, 3)]).toEqual([
    { wave: 'BASELINE', form_id: 'WAVE_A' },
    { wave: 'MIDLINE', form_id: 'WAVE_A' },
    { wave: 'ENDLINE', form_id: 'WAVE_C' },
    { wave: 'ENDLINE', form_id: 'WAVE_A' },
  ]);
  // A half-year is compared with itself only.
  expect([1, 2, 3].map(count => next(36, count).wave)).toEqual([
    'BASELINE',
    'BASELINE',
    'BASELINE',
  ]);
  const autumn = [...records, took(ada, 'BASELINE', 'WAVE_A', 36)];
  expect(nextWaveFromHistory(autumn, {}, { config, week: 46 }).wave).toBe('MIDLINE');
});

test('without rounds, too, a device that has only the list knows what the child took elsewhere', () => {
  const known = (wave: Wave, form_id: WaveFormId, week_number = 9) => ({
    latest_wave: { at: '', week_number, wave: { wave, form_id } },
  });
  const next = (wave: Wave, form_id: WaveFormId, own: Assessment[] = []) =>
    nextWaveFromHistory(own, known(wave, form_id), { config, week: 12 });
  expect([
    next('BASELINE', 'WAVE_A'),
    next('MIDLINE', 'WAVE_B'),
    next('MIDLINE', 'WAVE_B', [took(ada, 'BASELINE', 'WAVE_A', 1)]),
    next('BASELINE', 'WAVE_C', [took(ada, 'BASELINE', 'WAVE_C', 9)]),
  ]).toEqual([
    { wave: 'MIDLINE', form_id: 'WAVE_B' },
    { wave: 'ENDLINE', form_id: 'WAVE_C' },
    { wave: 'ENDLINE', form_id: 'WAVE_C' },
    { wave: 'MIDLINE', form_id: 'WAVE_A' },
  ]);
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
  expect(lists).toEqual({
    wave: 'BASELINE',
    span: { from_week: 25, to_week: 26 },
    done: [ada],
    skipped: [obi],
    due: [uche],
  });
});

test('an End round made up in the first weeks of the next cycle still ends the one before', () => {
  const records = [took(ada, 'ENDLINE', 'WAVE_A', 25), took(obi, 'ENDLINE', 'WAVE_B', 47)];
  const due = (wave: Wave, week: number) =>
    waveStatusLists(wave, config, [ada, obi], records, week).due;
  expect(due('BASELINE', 26)).toEqual([obi]);
  expect(due('ENDLINE', 48)).toEqual([ada]);

  const inJuly = [took(ada, 'ENDLINE', 'WAVE_A', 28)];
  expect(nextWaveFromHistory(inJuly, ada, { config, week: 36 }).wave).toBe('BASELINE');
});

test.each([25, 26, 28, 32])(
  'an End round made up in week %i spares the Start, and the Middle has another form',
  week => {
    const child: Child = { ...ada, wave_form_sequence: ['WAVE_A', 'WAVE_B', 'WAVE_C'] };
    const end = took(child, 'ENDLINE', 'WAVE_A', week);
    const middle = took(child, 'MIDLINE', 'WAVE_B', 36);
    const next = (at: number, ...records: Assessment[]) =>
      nextWaveFor(child, [child], config, at, records);
    expect(waveStatusLists('BASELINE', config, [child], [end], 33).due).toEqual([]);
    expect(needsEntryBaseline(config, 33, child, [end])).toBe(false);
    expect(next(36, end)).toMatchObject({ wave: 'MIDLINE', form_id: 'WAVE_B' });
    expect(next(48, end, middle)).toMatchObject({ wave: 'ENDLINE', form_id: 'WAVE_C' });
  },
);

test('whom the last Saturday of a cycle left out makes up its End round first', () => {
  const begun = [took(ada, 'BASELINE', 'WAVE_A', 1), took(ada, 'MIDLINE', 'WAVE_B', 12)];
  const next = (week: number, records: Assessment[]) =>
    nextWaveFor(ada, [ada], config, week, records);
  expect(next(25, begun)).toMatchObject({ wave: 'ENDLINE', form_id: 'WAVE_C' });
  expect(nextWaveFromHistory(begun, ada, { config, week: 25 })).toEqual({
    wave: 'ENDLINE',
    form_id: 'WAVE_C',
  });
  // A club that plans no rounds goes from one to the next.
  const missedMiddle = begun.slice(0, 1);
  expect(next(25, missedMiddle)?.wave).toBe('ENDLINE');
  expect(nextWaveFromHistory(missedMiddle, ada, { config, week: 25 }).wave).toBe('BASELINE');
  expect(next(30, begun)).toMatchObject({ wave: 'BASELINE' });
  expect(next(26, [...begun, took(ada, 'ENDLINE', 'WAVE_C', 24)])?.wave).toBe('BASELINE');
  for (const week of [22, 24]) {
    const joined = [took(ada, 'BASELINE', 'WAVE_A', week)];
    expect(next(27, joined)).toBeNull();
    expect(nextWaveFromHistory(joined, ada, { config, week: 27 }).wave).toBe('BASELINE');
  }
});

test('a child who joins between the rounds gets a first big assessment', () => {
  const needs = (week: number, records = [took(obi, 'BASELINE', 'WAVE_A', 1)], club = config) =>
    needsEntryBaseline(club, week, ada, records);
  expect([2, 3, 11, 12, 14].map(week => needs(week))).toEqual([false, true, true, false, true]);
  expect(needs(5, [took(ada, 'BASELINE', 'WAVE_A', 4)])).toBe(false);
  expect(needs(27, [took(ada, 'ENDLINE', 'WAVE_A', 24)])).toBe(false);
  expect(needs(5, [], aClub().config)).toBe(false);
});

test.each([
  { taken: 3, inWeek25: 'BASELINE' },
  { taken: 2, inWeek25: 'ENDLINE' },
])(
  'after $taken rounds a device that lacks the results goes on as the one that holds them',
  ({ taken, inWeek25 }) => {
    const child: Child = { ...ada, wave_form_sequence: ['WAVE_B', 'WAVE_C', 'WAVE_A'] };
    const rounds = [
      took(child, 'BASELINE', 'WAVE_B', 1),
      took(child, 'MIDLINE', 'WAVE_C', 12),
      took(child, 'ENDLINE', 'WAVE_A', 24),
    ]
      .slice(0, taken)
      .map(record => ({ ...record, assessed_on: saturdayOf(record.week_number) }));
    const next = (week: number, held: typeof rounds) => {
      const known = rounds.filter(record => record.week_number <= week);
      const records = held.filter(record => known.includes(record));
      const listed = withLatestWave(child, known);
      const { wave, form_id } = nextWaveFor(listed, [obi, listed], config, week, records) ?? {};
      return [wave, form_id, needsEntryBaseline(config, week, listed, records)];
    };
    const weeks = [2, 5, 11, 13, 14, 23, 25, 28];
    const withAll = weeks.map(week => next(week, rounds));
    expect(withAll[3]).toEqual(['MIDLINE', 'WAVE_A', false]);
    expect(withAll[6]![0]).toBe(inWeek25);
    for (const held of [[], ...rounds.map(record => [record])]) {
      expect(weeks.map(week => next(week, held))).toEqual(withAll);
    }
  },
);

test('a club with short terms holds its own End round in the first weeks', () => {
  const [BASELINE, MIDLINE, ENDLINE] = [1, 4, 8].map(week => ({ from_week: week, to_week: week }));
  const wave_windows = { BASELINE, MIDLINE, ENDLINE } as ClubConfig['wave_windows'];
  const short: ClubConfig = { ...config, wave_windows };
  const ends = [took(ada, 'ENDLINE', 'WAVE_B', 8), took(ada, 'ENDLINE', 'WAVE_A', 32)];
  expect([...assessmentsByCycle(short, ends)]).toEqual(ends.map((end, i) => [i + 1, [end]]));
  expect([...assessmentsByCycle(config, ends).keys()]).toEqual([1]);
  // Months later a missed one isn't made up: the child begins anew with the others.
  const begun = [took(ada, 'BASELINE', 'WAVE_A', 1)];
  expect(nextWaveFor(ada, [ada], short, 25, begun)?.wave).toBe('BASELINE');
});
