import { type ClubConfig, normalizeName } from '../../model/club-config.ts';
import type { Wave, WaveFormId } from '../../model/club-constants.ts';
import {
  type Assessment,
  copyRunToRecord,
  finishAssessment,
  type NewAssessmentInput,
  newAssessmentRecord,
  type RunContext,
} from '../placement/assessment-record.ts';
import { cycleNoOf } from './assessment-windows.ts';
import { readingProfile } from './reading-profile.ts';
import { comprehensionOf } from './wave-phases.ts';
import { newWaveRunState } from './wave-run.ts';
import type { WaveResult, WaveRunContent, WaveRunState } from './wave-state.ts';

export interface NewWaveInput extends NewAssessmentInput {
  wave: Wave;
  form_id: WaveFormId;
}

export function newWaveRecord(input: NewWaveInput): Assessment {
  const { wave, form_id, now } = input;
  return {
    ...newAssessmentRecord(input),
    wave_machine_state: newWaveRunState(wave, form_id, now),
  };
}

/** A run without its state was started on another device. */
export function isResumableWave(record: Assessment): boolean {
  return record.status === 'IN_PROGRESS' && record.wave_machine_state !== undefined;
}

/** The run to go on with: the last one begun, should several have been left open. */
export function latestOpenWaveRecord(childAssessments: readonly Assessment[]): Assessment | null {
  let latest: Assessment | null = null;
  for (const record of childAssessments.filter(isResumableWave)) {
    if (!latest || record.started_at > latest.started_at) latest = record;
  }
  return latest;
}

/** Whether the child has read everything and only the adult's notes are missing. */
export function isWaveRead({ wave_machine_state: run }: Assessment): boolean {
  return run?.phase === 'WRAP_UP';
}

/** Whether a run was left open on an earlier day, and for another round than the one due today. */
export function isLeftFromOtherRound(
  record: Assessment,
  due: { wave: Wave; week: number; today: string },
  config: ClubConfig,
): boolean {
  const run = record.wave_machine_state;
  // What was read to the end is a result: it is saved before the next round begins.
  if (!run || isWaveRead(record) || record.assessed_on === due.today) return false;
  return (
    run.wave !== due.wave ||
    cycleNoOf(config, record) !== cycleNoOf(config, { week_number: due.week })
  );
}

/** Another round or form, as long as the child has not been asked yet. */
export function chooseWave(record: Assessment, wave: Wave, form_id: WaveFormId): Assessment {
  if (record.wave_machine_state?.phase !== 'ASSENT') return record;
  const wave_machine_state = newWaveRunState(wave, form_id, record.started_at);
  return { ...record, form_id, wave_machine_state };
}

/** The record after each step of its run; the last step finishes it. */
export function applyWaveToRecord(
  record: Assessment,
  run: WaveRunState,
  content: WaveRunContent,
  context: RunContext,
  at: string,
): Assessment {
  const copied = copyRunToRecord(record, run.gate, content.gate);
  const { machine_state: _, wave_machine_state: __, ...rest } = copied;
  if (run.phase !== 'DONE' && run.phase !== 'ABORTED_NO_ASSENT') {
    // The gate may have ended while the timed parts are still to come.
    return { ...rest, status: 'IN_PROGRESS', computed_result: null, wave_machine_state: run };
  }
  const ended = finishAssessment(rest, run.gate, content.gate, context, at, run.l1_flags);
  if (run.phase === 'ABORTED_NO_ASSENT') return ended;
  return { ...ended, wave: waveResult(run, content, context.config) };
}

function waveResult(
  run: WaveRunState,
  { form }: WaveRunContent,
  config: Pick<ClubConfig, 'rti_cutoffs'>,
): WaveResult {
  const orf = run.orf!;
  const comprehension = run.comprehension ?? comprehensionOf(form, []);
  return {
    wave: run.wave,
    form_id: run.form_id,
    letter: run.letter!,
    nonword: run.nonword!,
    orf,
    comprehension,
    rti_profile: readingProfile(orf, form.orf.tokens.length, comprehension, config.rti_cutoffs),
    l1_flags: [...run.l1_flags],
    note: normalizeName(run.note),
  };
}
