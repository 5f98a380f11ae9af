/*
 * Keeps the record of a big assessment in step with its run. A new record gets a fresh run state,
 * `chooseWave` may replace that state before the child is asked, and `applyWaveToRecord` then
 * takes over each later run. While the run is open, the record carries the state it resumes from;
 * at the end that state gives way to the finished result and, unless the child declined, a
 * `WaveResult`.
 */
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

/** Another round or form, as long as the child has not been asked yet. */
export function chooseWave(record: Assessment, wave: Wave, form_id: WaveFormId): Assessment {
  const before = record.wave_machine_state;
  // A record without a run state also ends here and comes back unchanged.
  if (before?.phase !== 'ASSENT') return record;
  const wave_machine_state = newWaveRunState(wave, form_id, before.gate.state_started_at);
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
  // A declined run has no letter or nonword result, which `waveResult` takes for granted.
  if (run.phase === 'ABORTED_NO_ASSENT') return ended;
  return { ...ended, wave: waveResult(run, content, context.config) };
}

function waveResult(
  run: WaveRunState,
  { form }: WaveRunContent,
  config: Pick<ClubConfig, 'rti_cutoffs'>,
): WaveResult {
  // The wrap-up opens only once passage, letters and nonwords have results, so none of them is
  // null in a finished run.
  const orf = run.orf!;
  // `comprehension` is still null when no question was due, as after a skipped passage; the empty
  // list then gives 0 asked and 0 correct.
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
