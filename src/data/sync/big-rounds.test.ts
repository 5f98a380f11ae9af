/*
 * Checks that a phone knows which big assessment a child is due for, though it was sent just the
 * children's list. The tests store or take out results on one in-memory device, pass bundles on
 * with `send`, and then ask the receiving device through `dueOn`. Results travel to the laptop as
 * RESULTS_SUMMARY and news of them goes on to the phone as ROSTER, so the order of the sends
 * matters: a phone learns of a change only from a list sent after it.
 */
import { expect, test, vi } from 'vitest';
import {
  currentWave,
  DEFAULT_WAVE_WINDOWS,
} from '../../rules/assessment/big/assessment-windows.ts';
import { nextWaveFor } from '../../rules/assessment/big/form-rotation.ts';
import { needsEntryBaseline, waveStatusLists } from '../../rules/assessment/big/round-status.ts';
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import type { Store } from '../../store/store.ts';
import { aBigAssessment } from '../../testing/assessment/big-assessments.ts';
import { aPlacementRun } from '../../testing/assessment/placement-runs.ts';
import { aChild, aClub } from '../../testing/club/club.ts';
import { saturdayOf } from '../../testing/club/club-weeks.ts';
import { damageRow } from '../../testing/damage.ts';
import { deviceWith } from '../../testing/sync/stored-club.ts';
import { send } from '../../testing/sync/two-devices.ts';
import { storeAssessment, takeOutResult } from '../assessment/child-assessments.ts';
import { buildBundle } from './bundles.ts';

/**
 * The wave windows are set here so that the week numbers in the tests fall inside or between known
 * rounds.
 */
const config = { ...aClub().config, wave_windows: DEFAULT_WAVE_WINDOWS };

/**
 * Moves a record to the Saturday of a week, with all its times at 10:00 UTC. The id comes from the
 * week alone, so two records for the same week would share one id unless the caller changes it, as
 * the paper sheet test does.
 */
function inWeek(week_number: number, record: Assessment): Assessment {
  const assessed_on = saturdayOf(week_number);
  const time = `${assessed_on}T10:00:00.000Z`;
  const assessment_id = `week-${week_number}`;
  return {
    ...record,
    assessment_id,
    week_number,
    assessed_on,
    entered_at: time,
    completed_at: time,
  };
}

/** The round and form that the child is due for. */
async function dueOn(store: Store, week: number): Promise<string | null> {
  // Looks at the first child but counts a round as due when anyone is on its due list, so the
  // answer is exact just for a device with one child. Between rounds there is no wave, and the
  // question becomes whether the child still lacks a starting assessment.
  const [children, assessments] = [await store.students.list(), await store.assessments.list()];
  const [child, round] = [children[0]!, currentWave(config, week)];
  const isDue = round
    ? waveStatusLists(round, config, children, assessments, week).due.length > 0
    : needsEntryBaseline(config, week, child, assessments);
  // When nothing is due, `next` is false and the answer is null. Otherwise it reads like 'BASELINE
  // WAVE_A'.
  const next = isDue && nextWaveFor(child, children, config, week, assessments);
  return next ? `${next.wave} ${next.form_id}` : null;
}

test('a phone with only the children’s list knows which big assessments other devices have held', async () => {
  const records = { students: [aChild()] };
  const laptop = await deviceWith(records);
  const [phone, other] = [await deviceWith(records), await deviceWith(records)];

  await storeAssessment(inWeek(1, aPlacementRun('L1')), laptop);
  await send('ROSTER', laptop, phone);
  // A placement alone does not count as the baseline, so the child is still due in week 2.
  expect(await dueOn(phone, 2)).toBe('BASELINE WAVE_A');

  const start = inWeek(2, aBigAssessment('L1', 'BASELINE', { form_id: 'WAVE_B' }));
  await storeAssessment(start, other);
  await send('RESULTS_SUMMARY', other, laptop);
  await send('ROSTER', laptop, phone);
  // The phone never met the device that held the baseline. It learned of it through the laptop,
  // which had the result first and then sent its list.
  expect([await dueOn(phone, 2), await dueOn(phone, 5)]).toEqual([null, null]);

  // Its own newer placement says nothing about the rounds.
  await storeAssessment(inWeek(8, aPlacementRun('L2')), phone);
  // Week 9 lies between rounds, and the baseline is still known to be done. In week 12 the midline
  // follows with WAVE_C, the form after the WAVE_B used in week 2.
  expect([await dueOn(phone, 9), await dueOn(phone, 12)]).toEqual([null, 'MIDLINE WAVE_C']);

  // Taking the result out must travel as well: in week 9, where the phone just answered null, the
  // baseline falls due again.
  await takeOutResult(start, laptop);
  await send('ROSTER', laptop, phone);
  expect(await dueOn(phone, 9)).toBe('BASELINE WAVE_B');
});

test('after three rounds on paper, laptop and phone give each child the same next form', async () => {
  // The second child has no results, so the comparison covers a child with a history and one
  // without.
  const records = { students: [aChild(), aChild({ student_id: 'new', learner_code: 'ZLM-002' })] };
  const [laptop, phone] = [await deviceWith(records), await deviceWith(records)];
  const sheets = [
    inWeek(1, aBigAssessment('L1', 'BASELINE', { form_id: 'WAVE_A' })),
    inWeek(12, aBigAssessment('L1', 'MIDLINE', { form_id: 'WAVE_B' })),
    inWeek(24, aBigAssessment('L1', 'ENDLINE', { form_id: 'WAVE_C' })),
  ];
  for (const sheet of sheets) await storeAssessment(sheet, laptop);
  await send('ROSTER', laptop, phone);
  for (const device of [laptop, phone]) {
    const [children, held] = [await device.students.list(), await device.assessments.list()];
    // Week 25 comes after all three sheets. The child who has used WAVE_A, WAVE_B and WAVE_C
    // starts again at WAVE_A, while the one with no results gets WAVE_B. Laptop and phone must
    // agree on both, although just the laptop stored the sheets.
    const next = children.map(child => nextWaveFor(child, children, config, 25, held)?.form_id);
    expect(next).toEqual(['WAVE_A', 'WAVE_B']);
  }
});

test('a big assessment that is taken out leaves a phone the one before it', async () => {
  const records = { students: [aChild()] };
  const [laptop, phone] = [await deviceWith(records), await deviceWith(records)];
  const middle = inWeek(12, aBigAssessment('L1', 'MIDLINE', { form_id: 'WAVE_B' }));
  await storeAssessment(inWeek(1, aBigAssessment('L1')), laptop);
  await storeAssessment(middle, laptop);
  await send('ROSTER', laptop, phone);
  await takeOutResult(middle, laptop);
  await send('ROSTER', laptop, phone);
  // With the midline gone, the week 1 result is the latest again, so the phone must ask for the
  // midline anew and not treat the child as never assessed.
  expect(await dueOn(phone, 13)).toBe('MIDLINE WAVE_B');

  const [listed] = await phone.students.list();
  // Built from the child as the phone now holds it, after two lists from the laptop, and not from
  // a fresh test child.
  const own = inWeek(13, aBigAssessment('L1', 'MIDLINE', { form_id: 'WAVE_B' }, listed));
  await storeAssessment(own, phone);
  expect(await dueOn(phone, 13)).toBeNull();
  await takeOutResult(own, phone);
  await send('ROSTER', laptop, phone);
  // Taking out the phone's own result brings back what the laptop's list says: the baseline is
  // held and the midline is open.
  expect(await dueOn(phone, 13)).toBe('MIDLINE WAVE_B');
});

test('a paper sheet that was typed in wrongly, and then again, leaves a phone the second one', async () => {
  const records = { students: [aChild()] };
  const [laptop, phone] = [await deviceWith(records), await deviceWith(records)];
  // The hour goes into the time as it is, so it must have two digits. Each sheet gets its own id,
  // because `inWeek` would give both 'week-1'.
  const typedAt = (assessment_id: string, hour: number): Assessment => {
    const time = `2026-02-01T${hour}:00:00.000Z`;
    const sheet = inWeek(1, aBigAssessment('L1'));
    return { ...sheet, source: 'PAPER', assessment_id, entered_at: time, completed_at: time };
  };
  const wrong = typedAt('wrong', 18);
  await storeAssessment(wrong, laptop);
  await send('ROSTER', laptop, phone);
  await takeOutResult(wrong, laptop);
  // The right sheet is entered at 17:00, an hour before the wrong one at 18:00. A phone that
  // simply kept the later time would hold on to the sheet that was taken out.
  await storeAssessment(typedAt('right', 17), laptop);
  await send('ROSTER', laptop, phone);
  expect(await dueOn(phone, 5)).toBeNull();
});

test('a big assessment from before children told of it reaches a phone with the next list', async () => {
  const start = inWeek(1, aBigAssessment('L1'));
  // The result is put on the laptop as a stored record, without `storeAssessment`. `buildBundle`
  // calls `tellBigAssessments` before it reads the children for a ROSTER, which gives such older
  // results their way to the phone.
  const laptop = await deviceWith({ students: [aChild()], assessments: [start] });
  const phone = await deviceWith({ students: [aChild()] });
  await send('ROSTER', laptop, phone);
  expect([await dueOn(phone, 5), await dueOn(phone, 12)]).toEqual([null, 'MIDLINE WAVE_B']);
});

test('a damaged result keeps no children’s list from the phones', async () => {
  const laptop = await deviceWith({ students: [aChild()], assessments: [aBigAssessment('L1')] });
  // The list needs the results just to tell of big assessments, so one unreadable row must not
  // stop the children from being sent.
  await damageRow(laptop, 'assessments');
  vi.spyOn(console, 'error').mockReturnValue();
  const { students } = await buildBundle(aClub(), 'ROSTER', null, laptop);
  expect(students).toHaveLength(1);
});
