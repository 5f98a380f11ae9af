/*
 * Checks that three ways of choosing a child's next placement form agree after runs that left no
 * result: the form rule fed by lastFormsRead, the session's queue rows and the queue that
 * pickQueue builds. The cases vary the runs of one day, while the child's record names FORM_A as
 * last used. At the end a newer result is put on the record, which must then outweigh those runs.
 */
import { expect, test } from 'vitest';
import {
  anOpenPlacement,
  aPlacementRun,
  builtInPlacement,
  runPlacement,
} from '../../../testing/assessment/placement-runs.ts';
import { aChild, aClub, aSession } from '../../../testing/club/club.ts';
import type { PlacementFormId } from '../../model/club-constants.ts';
import { pickQueue } from '../big/reassessment-tiers.ts';
import { sessionQueueRows } from '../queue/session-queue.ts';
import {
  type Assessment,
  abandonAssessment,
  applyRunToRecord,
  removeResult,
} from './assessment-record.ts';
import { nextPlacementForm } from './placement-result.ts';
import { lastFormsRead } from './used-forms.ts';

const TODAY = '2026-02-07';
const at = (time: string) => `${TODAY}T${time}:00.000Z`;
/**
 * This result is three weeks older than TODAY, so runs started today pass the
 * later-than-last-result test in runsReadSince.
 */
const ada = aChild({ last_form_used: 'FORM_A', last_assessed_at: '2026-01-17T09:05:00.000Z' });

/** A placement of today that was stopped, after the child had begun to read or before. */
function stopped(form_id: PlacementFormId, time: string, hasRead = true): Assessment {
  const open = anOpenPlacement({ assessment_id: time, form_id, today: TODAY, now: at(time) });
  const bundle = builtInPlacement();
  // Without the assent event the run doesn't count as read, and the form in the child's record
  // still decides.
  const events = hasRead ? [{ type: 'ASSENT' as const, granted: true, at: at(time) }] : [];
  const run = runPlacement(bundle, open.machine_state!, events);
  const context = { current: ada, previousSession: null, config: aClub().config };
  return abandonAssessment(applyRunToRecord(open, run, bundle, context, at(time)), at('12:00'))!;
}

const takenOut = removeResult(aPlacementRun('L2', { form_id: 'FORM_B', started_at: at('09:00') }))!;

// The case with both forms lists the later run first on purpose: sorted by start, Form B at 09:00
// comes before Form A at 09:30, so A was read last and B is next.
test.each<[string, Assessment[], PlacementFormId]>([
  ['was never stopped', [], 'FORM_B'],
  ['was stopped as she read Form B', [stopped('FORM_B', '09:00')], 'FORM_A'],
  ['was stopped before she read', [stopped('FORM_B', '09:00', false)], 'FORM_B'],
  [
    'was stopped on both, on Form A last',
    [stopped('FORM_A', '09:30'), stopped('FORM_B', '09:00')],
    'FORM_B',
  ],
  ['turned out to be another child’s on Form B', [takenOut], 'FORM_A'],
])('after a placement that %s every list has the form she knows least', (_, runs, form) => {
  const records = { students: [ada], assessments: runs, chooseForm: nextPlacementForm };
  const input = { ...records, config: aClub().config, deviceLastForm: null };
  const session = aSession({ session_date: TODAY, week_number: 5 });
  const queued = { ...session, scheduled_assessment_queue: [ada.student_id] };
  const { queue } = pickQueue({ ...input, week: 5, sessionDate: TODAY });
  expect([
    nextPlacementForm(lastFormsRead(runs)(ada), null),
    sessionQueueRows({ ...input, session: queued })?.rows[0]?.form_id,
    queue[0]?.form_id,
  ]).toEqual([form, form, form]);
  // Once she has a result, her record tells the form again.
  const later = { ...ada, last_form_used: form, last_assessed_at: at('13:00') };
  // 13:00 is later than the starts at 09:00 and 09:30, so no run is left and last_form_used comes
  // back as it stands.
  expect(lastFormsRead(runs)(later)).toBe(form);
});
