import { isOneOf } from '../../../base/fields.ts';
import type { ClubConfig } from '../../model/club-config.ts';
import { WAVE_FORMS, WAVES, type Wave, type WaveFormId } from '../../model/club-constants.ts';
import type { KnownWave, Student } from '../../model/student.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import { readWithoutResult } from '../placement/used-forms.ts';
import { currentWave, cycleNoOf } from './assessment-windows.ts';
import { isLeftFromOtherRound } from './open-wave-run.ts';
import {
  hasEndToMakeUp,
  inCodeOrder,
  isFinishedWave,
  isSparedStart,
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
  const own = assessments.filter(({ student_id }) => student_id === child.student_id);
  const history = withWaveElsewhere(child, waveRecordsOf(child.student_id, own));
  const inCycle = recordsOfCycle(config, history, week);
  const round = currentWave(config, week);
  // Counted as a second start, the middle round of a spared child would have no end to be compared with.
  const isFirst = inCycle.length === 0 && !isSparedStart(config, week, history);
  const isMadeUp = isFirst && hasEndToMakeUp(config, week, history);
  const first = isMadeUp ? 'ENDLINE' : 'BASELINE';
  const wave = isFirst ? first : round;
  if (!wave) return null;
  const rotation =
    formSequences(children, assessments).get(child.student_id) ?? WAVE_FORM_ROTATIONS[0]!;
  // An End round made up in these weeks belongs to those before, but the child knows its form.
  const cycleNo = cycleNoOf(config, { week_number: week }) - (isMadeUp ? 1 : 0);
  const used = history
    .filter(({ week_number }) => cycleNoOf(config, { week_number }) === cycleNo)
    .map(past => past.wave.form_id);
  const taken = [...used, ...formsReadSince(history, own, { config, wave, week })];
  return {
    wave,
    form_id: formsAfter(rotation, history).find(form => !taken.includes(form)) ?? null,
    sequence: [...rotation],
    sequence_is_new: !isValidFormSequence(child.wave_form_sequence),
  };
}

/**
 * The order goes on from the child's last form, also into the next cycle: who joined late or missed a round would read
 * the same story again after a few weeks. A device that knows the latest one alone goes on in the same way.
 */
function formsAfter(
  rotation: readonly WaveFormId[],
  history: readonly Pick<KnownWave, 'wave'>[],
): WaveFormId[] {
  const last = history.at(-1)?.wave.form_id;
  const next = last ? rotation.indexOf(last) + 1 : 0;
  return [...rotation.slice(next), ...rotation.slice(0, next)];
}

/**
 * The forms of runs that were stopped as the child read, since its last big assessment. One left open in another round
 * is stopped when the next one begins.
 */
function formsReadSince(
  history: readonly Pick<KnownWave, 'week_number'>[],
  own: readonly Assessment[],
  { config, ...due }: { config: ClubConfig; wave: Wave; week: number },
): WaveFormId[] {
  const ended = own.map(run =>
    isLeftFromOtherRound(run, due, config) ? { ...run, status: 'ABANDONED' as const } : run,
  );
  const lastWeek = history.at(-1)?.week_number ?? Number.NEGATIVE_INFINITY;
  const since = readWithoutResult(ended).filter(({ week_number }) => week_number > lastWeek);
  return since.map(({ form_id }) => form_id).filter(form => isOneOf(WAVE_FORMS, form));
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

/**
 * For clubs without rounds: what follows the big assessments that one child has finished. Each half-year begins anew, as
 * its results are compared with each other only. Of those on other devices `child` knows the latest, but it has taken the
 * ones before it, too.
 */
export function nextWaveFromHistory(
  childAssessments: readonly Assessment[],
  child: Pick<Student, 'latest_wave'>,
  { config, week }: { readonly config: ClubConfig; readonly week: number },
): {
  wave: Wave;
  form_id: WaveFormId;
} {
  const finished = [...waveHistories(childAssessments).values()].flat();
  const { latest_wave: latest } = child;
  const isHere = childAssessments.some(
    record => isFinishedWave(record) && record.week_number === latest?.week_number,
  );
  const elsewhere = latest && !isHere ? [latest] : [];
  const known = [...finished, ...elsewhere].sort((a, b) => a.week_number - b.week_number);
  const used = known.map(({ wave }) => wave.form_id);
  let count = known.length;
  const countBefore = ({ wave }: KnownWave) => WAVES.indexOf(wave.wave);
  const afterGap = elsewhere.find(wave => countBefore(wave) > known.indexOf(wave));
  if (afterGap) {
    count += countBefore(afterGap) - known.indexOf(afterGap);
    used.unshift(...WAVE_FORMS.slice(0, WAVE_FORMS.indexOf(afterGap.wave.form_id)));
  }
  const last = recordsOfCycle(config, known, week).at(-1);
  const isBeforeEnd = known.at(-1)?.wave.wave === 'MIDLINE';
  const first = isBeforeEnd && hasEndToMakeUp(config, week, known) ? 'ENDLINE' : 'BASELINE';
  const wave = last ? (WAVES[WAVES.indexOf(last.wave.wave) + 1] ?? 'ENDLINE') : first;
  const readSince = formsReadSince(known, childAssessments, { config, wave, week });
  const taken = [...used, ...readSince];
  const [longestAgo] = [...WAVE_FORMS].sort((a, b) => taken.lastIndexOf(a) - taken.lastIndexOf(b));
  const isInTurn = readSince.length === 0 && WAVE_FORMS.every(form => used.includes(form));
  return {
    wave,
    form_id: isInTurn ? WAVE_FORMS[count % WAVE_FORMS.length]! : longestAgo!,
  };
}
