/*
 * Turns six scripted skill checks into full records, dated on the Saturdays of weeks 3 and 4.
 * Scores are not written by hand: a row lists right and wrong answers, its parts are scored one
 * after the other, and the outcome is computed from those results and the form. The class notes
 * must be made before, since two of the checks store the id of the note that asked for them.
 */
import { skillCheckBank } from '../../../content/assessment/skill-check-bank.ts';
import type { LiveObservation } from '../../../rules/assessment/notes/observations.ts';
import type { Misread } from '../../../rules/assessment/skill/misreads.ts';
import {
  partResult,
  type SkillCheckSubtests,
  withPartResult,
} from '../../../rules/assessment/skill/part-results.ts';
import type { SkillCheck } from '../../../rules/assessment/skill/skill-check.ts';
import { skillCheckFormOf } from '../../../rules/assessment/skill/skill-check-bank.ts';
import { computeSkillCheck } from '../../../rules/assessment/skill/skill-check-outcome.ts';
import type { SkillCheckPart, Subtest } from '../../../rules/assessment/skill/skill-enums.ts';
import { type PartToScore, scorePart } from '../../../rules/assessment/skill/skill-scoring.ts';
import type { Seat } from '../../../rules/model/club-constants.ts';
import { type DemoSetting, type DemoWeek, onSaturday, recordOfChild } from './demo-setting.ts';

type PartRow = readonly [
  part: SkillCheckPart,
  responses: PartToScore['responses'],
  seconds: number,
  more?: Pick<PartToScore, 'self_corrections' | 'used_igbo_bridge'>,
];

interface CheckRow extends Pick<SkillCheck, 'form_id' | 'purpose' | 'misreads'> {
  child: number;
  seat: Seat;
  week: DemoWeek;
  clock: string;
  /** The number of the class note that asked for the check, from 1. */
  note?: number;
  readsFamiliarText?: boolean;
  /**
   * Scored in this order. A part gets the 4B result only if 4B stands earlier, as it does before
   * subtest5_understand in the rows that have both.
   */
  parts: readonly PartRow[];
}

/**
 * Indexes count from 0. Each misread names an index that is also listed as wrong in its part, such
 * as 11 and 12 in the blending of child 13, so the two have to be changed together. The order of
 * the rows decides the ids.
 */
const CHECKS: readonly CheckRow[] = [
  {
    child: 13,
    form_id: 'A',
    purpose: 'TRIGGERED',
    note: 4,
    seat: 'T2',
    week: 4,
    clock: '10:31:00',
    readsFamiliarText: true,
    parts: [
      ['subtest1_letters', responseList(26, [0, 12], 24), 60],
      ['subtest2_sounds', responseList(25, [8, 12], 22), 60],
      ['subtest3_blend', responseList(15, [6, 8, 9, 10, 11, 12, 14]), 60],
      ['4A', responseList(12, [6, 9]), 41],
      ['4B', responseList(45, [11, 22, 31]), 60, { self_corrections: 1 }],
      ['subtest5_understand', responseList(6, [4]), 95],
    ],
    misreads: [
      misread('subtest3_blend', 11, 'tip', 'TH_TO_T_D'),
      misread('subtest3_blend', 12, 'bep', 'V_TO_F_B'),
    ],
  },
  {
    child: 2,
    form_id: 'B',
    purpose: 'ON_DEMAND',
    seat: 'T1',
    week: 4,
    clock: '10:22:00',
    parts: [
      ['subtest1_letters', responseList(26, [2], 25), 60],
      ['subtest2_sounds', responseList(25, [6, 10, 11, 13, 15], 16), 60],
      ['subtest3_blend', responseList(15, [3, 11, 12]), 60],
      ['4A', responseList(12, [2, 5, 8, 10]), 52],
      ['4B', responseList(44, [3, 9, 14, 20, 27], 33), 60],
      ['subtest5_understand', responseList(6, [5]), 110, { used_igbo_bridge: true }],
    ],
    misreads: [
      misread('subtest2_sounds', 6, 't', 'TH_TO_T_D'),
      misread('subtest3_blend', 12, 'fot', 'V_TO_F_B'),
    ],
  },
  {
    child: 11,
    form_id: 'C',
    purpose: 'TRIGGERED',
    note: 5,
    seat: 'T3',
    week: 4,
    clock: '10:48:00',
    parts: [
      ['subtest2_sounds', responseList(25, []), 50],
      ['subtest3_blend', responseList(15, [11]), 55],
      ['4A', responseList(12, []), 30],
      ['4B', responseList(42, [20]), 48],
      ['subtest5_understand', responseList(6, [1, 3, 4, 5]), 120],
      ['subtest6_grammar', responseList(11, [8, 9, 10]), 150],
    ],
    misreads: [misread('subtest6_grammar', 9, 'ngozi')],
  },
  {
    child: 3,
    form_id: 'D',
    purpose: 'MOVE_UP_CHECK',
    seat: 'T1',
    week: 4,
    clock: '10:55:00',
    readsFamiliarText: true,
    parts: [['subtest3_blend', responseList(10, [2, 7]), 30]],
  },
  {
    child: 6,
    form_id: 'A',
    purpose: 'ON_DEMAND',
    seat: 'T1',
    week: 3,
    clock: '10:20:00',
    parts: [
      ['subtest1_letters', responseList(26, [1], 25), 60],
      ['subtest2_sounds', responseList(25, [17, 19], 23), 60],
      ['subtest3_blend', responseList(15, [6, 7, 9, 11, 13]), 60],
    ],
    misreads: [misread('subtest3_blend', 11, 'tip', 'TH_TO_T_D')],
  },
  {
    child: 10,
    form_id: 'B',
    purpose: 'ON_DEMAND',
    seat: 'T2',
    week: 3,
    clock: '10:34:00',
    parts: [
      ['subtest1_letters', responseList(26, [1], 25), 60],
      ['subtest2_sounds', responseList(25, [17, 19], 23), 60],
      ['subtest3_blend', responseList(15, [7, 8, 11, 14]), 60],
    ],
    misreads: [misread('subtest3_blend', 11, 'dog', 'TH_TO_T_D')],
  },
];

export function demoSkillChecks(
  setting: DemoSetting,
  notes: readonly LiveObservation[],
): SkillCheck[] {
  return CHECKS.map(row => {
    const { child, week, form_id, purpose, note, misreads } = row;
    const subtests = scoredParts(row);
    // One object goes both into the record and into the computing of the outcome, so the two rest
    // on the same answers. `misreads` is left out altogether where a row has none, as for child 3.
    const read = { purpose, subtests, ...(misreads && { misreads }) };
    // Notes are numbered from 1, so note 4 is `notes[3]`, the one about child 13. The planned
    // parts are read off the scored ones, which fits the status COMPLETED.
    return {
      ...recordOfChild(setting, child, onSaturday(setting, week, row.clock)),
      ...read,
      ...(note !== undefined && { trigger_observation_id: notes[note - 1]!.id }),
      session_id: setting.saturday[week].class_session_id,
      week_number: week,
      assessed_on: setting.saturday[week].session_date,
      assessor_teacher_id: setting.teachers[row.seat],
      device_id: setting.device_id,
      form_id,
      planned_subtests: Object.keys(subtests) as Subtest[],
      status: 'COMPLETED',
      computed: computeSkillCheck(skillCheckFormOf(skillCheckBank, form_id), read, {
        reads_familiar_text: row.readsFamiliarText ?? false,
      }),
    };
  });
}

function scoredParts({ parts, purpose }: CheckRow): SkillCheckSubtests {
  let subtests: SkillCheckSubtests = {};
  for (const [part, responses, elapsed_sec, more] of parts) {
    // Looked up again for every part, because the step before may have been the one that added 4B.
    const passage = partResult(subtests, '4B');
    // A row's extras are spread last; for 4B of child 13 they add one self-correction.
    const result = scorePart({
      part,
      purpose,
      responses,
      elapsed_sec,
      early_stop: false,
      passage,
      ...more,
    });
    // Carries the new part on to the next turn of the loop, where the lookup of 4B can find it.
    subtests = withPartResult(subtests, part, result);
  }
  return subtests;
}

/** Right, but for the indexes in `wrong`; the child did not get beyond `attempted` items. */
function responseList(count: number, wrong: readonly number[], attempted = count) {
  // The limit is tested first, so an index in `wrong` at or past `attempted` would give null, not
  // false. With 26 items, 0 and 12 wrong and 24 attempted, the list has 22 true, 2 false and 2
  // null.
  return Array.from({ length: count }, (_, i) => (i < attempted ? !wrong.includes(i) : null));
}

function misread(
  subtest: Subtest,
  item_index: number,
  read_as: string,
  error_type?: Misread['error_type'],
): Misread {
  // Without an error type the key is left out, not set to undefined, as in the grammar misread of
  // child 11.
  return { subtest, item_index, read_as, ...(error_type && { error_type }) };
}
