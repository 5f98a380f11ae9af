import type { ClubConfig } from '../../model/club-config.ts';
import { WAVE_FORMS, WAVES, type Wave, type WaveFormId } from '../../model/club-constants.ts';
import type { Student } from '../../model/student.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import { currentWave } from './assessment-windows.ts';
import {
  inCodeOrder,
  isWithoutStart,
  recordsOfCycle,
  waveHistories,
  waveRecordsOf,
  withWaveElsewhere,
} from './round-status.ts';

/** The orders in which a child meets the forms: the i-th starts with the i-th form. */
export const WAVE_FORM_ROTATIONS: readonly (readonly WaveFormId[])[] = [
  ['WAVE_A', 'WAVE_B', 'WAVE_C'],
  ['WAVE_B', 'WAVE_C', 'WAVE_A'],
  ['WAVE_C', 'WAVE_A', 'WAVE_B'],
];

export interface NextWave {
  wave: Wave;
  /** Null once the child has met every form in this cycle. */
  form_id: WaveFormId | null;
  sequence: WaveFormId[];
  /** The child's record lacks the sequence: store it before the run starts. */
  sequence_is_new: boolean;
}

/** The stored sequence may come from another device, so it is compared whole. */
export function isValidFormSequence(
  sequence: readonly string[] | null | undefined,
): sequence is WaveFormId[] {
  if (!Array.isArray(sequence)) return false;
  return WAVE_FORM_ROTATIONS.some(rotation => rotation.join() === sequence.join());
}

/** The child with the order in which it meets the forms. One that has begun is never replaced. */
export function withFormSequence(child: Student, sequence: readonly string[] | undefined): Student {
  if (isValidFormSequence(child.wave_form_sequence) || !isValidFormSequence(sequence)) return child;
  return { ...child, wave_form_sequence: [...sequence] };
}

/** The child's next big assessment, or null when none is due before the next round. */
export function nextWaveFor(
  child: Student,
  children: readonly Student[],
  config: ClubConfig,
  week: number,
  assessments: readonly Assessment[],
): NextWave | null {
  const history = withWaveElsewhere(child, waveRecordsOf(child.student_id, assessments));
  // Counted as a second start, the middle round of a child who skipped it would have no end to be compared with.
  const wave = isWithoutStart(config, week, history) ? 'BASELINE' : currentWave(config, week);
  if (!wave) return null;
  const rotation =
    formSequences(children, assessments).get(child.student_id) ?? WAVE_FORM_ROTATIONS[0]!;
  const used = recordsOfCycle(config, history, week).map(past => past.wave.form_id);
  return {
    wave,
    form_id: formsAfter(rotation, used.at(-1)).find(form => !used.includes(form)) ?? null,
    sequence: [...rotation],
    sequence_is_new: !isValidFormSequence(child.wave_form_sequence),
  };
}

/** A device may know only the latest form that the child has used: those before it in the order were used, too. */
function formsAfter(rotation: readonly WaveFormId[], last: WaveFormId | undefined): WaveFormId[] {
  const next = last ? rotation.indexOf(last) + 1 : 0;
  return [...rotation.slice(next), ...rotation.slice(0, next)];
}

type FormSequences = ReadonlyMap<string, readonly WaveFormId[]>;

/** A list of children who are due asks for each of them in turn, always with the same records. */
const sharedOut = new WeakMap<
  readonly Assessment[],
  { children: readonly Student[]; sequences: FormSequences }
>();

/** Spreads the children evenly over the rotations; a sequence once begun is kept. */
export function formSequences(
  children: readonly Student[],
  assessments: readonly Assessment[],
): FormSequences {
  const known = sharedOut.get(assessments);
  if (known?.children === children) return known.sequences;
  const sequences = shareOutForms(children, assessments);
  sharedOut.set(assessments, { children, sequences });
  return sequences;
}

function shareOutForms(
  children: readonly Student[],
  assessments: readonly Assessment[],
): FormSequences {
  const histories = waveHistories(assessments);
  const givenOut = WAVE_FORM_ROTATIONS.map(() => 0);
  const sequences = new Map<string, readonly WaveFormId[]>();
  for (const child of inCodeOrder(children)) {
    const begun = isValidFormSequence(child.wave_form_sequence)
      ? child.wave_form_sequence[0]
      : withWaveElsewhere(child, histories.get(child.student_id) ?? [])[0]?.wave.form_id;
    if (!begun && !child.active) continue;
    const rotation = begun ? WAVE_FORMS.indexOf(begun) : givenOut.indexOf(Math.min(...givenOut));
    givenOut[rotation]!++;
    sequences.set(child.student_id, WAVE_FORM_ROTATIONS[rotation]!);
  }
  return sequences;
}

/** For clubs without rounds: what follows the big assessments that one child has finished. */
export function nextWaveFromHistory(
  child: Student,
  assessments: readonly Assessment[],
): { wave: Wave; form_id: WaveFormId } {
  const history = withWaveElsewhere(child, waveRecordsOf(child.student_id, assessments));
  const used = history.map(past => past.wave.form_id);
  // Of those on other devices only the latest is known, but the child has done the rounds before it, too.
  const latest = history.at(-1)?.wave.wave;
  const done = Math.max(used.length, latest ? WAVES.indexOf(latest) + 1 : 0);
  return {
    wave: WAVES[Math.min(done, WAVES.length - 1)]!,
    form_id: WAVE_FORMS.find(form => !used.includes(form)) ?? WAVE_FORMS[done % WAVE_FORMS.length]!,
  };
}
