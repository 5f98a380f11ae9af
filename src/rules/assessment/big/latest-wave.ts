import { withField } from '../../../base/fields.ts';
import type { KnownWave, Student } from '../../model/student.ts';
import { resultTime } from '../notes/result-day.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import { finishedAt, isRemovedResult } from '../placement/removed-results.ts';
import { WAVE_FORM_ROTATIONS, withFormSequence } from './form-rotation.ts';
import { isFinishedWave, waveRecordsOf } from './round-status.ts';

/** The very same child when it has had a later one. */
export function withKnownWave(child: Student, wave: KnownWave | undefined): Student {
  if (!wave || wave.at <= (child.latest_wave?.at ?? '')) return child;
  return { ...child, latest_wave: wave };
}

/**
 * The child with its latest big assessment: one of these, or a later one that another device has told of. Where that
 * was taken out, `copies` or its record may tell of the one before it.
 */
export function withLatestWave(
  child: Student,
  own: readonly Assessment[],
  copies: readonly Student[] = [],
): Student {
  const removed = own.filter(one => one.wave && isRemovedResult(one));
  const removedAt = removed.map(timeOf);
  const isRemoved = (wave: KnownWave | undefined) => wave && removedAt.includes(wave.at);
  const known = isRemoved(child.latest_wave) ? withField(child, 'latest_wave', undefined) : child;
  const told = [...copies, ...removed.map(record => record.child_before)]
    .map(copy => copy?.latest_wave)
    .filter(wave => !isRemoved(wave));
  const held = own.filter(isFinishedWave).map(record => {
    const { wave, form_id } = record.wave;
    return { at: timeOf(record), week_number: record.week_number, wave: { wave, form_id } };
  });
  return withBegunSequence([...told, ...held].reduce(withKnownWave, known), own);
}

/**
 * A paper sheet, or a round before the club had rounds, begins the order of forms, too. A device that has only the
 * latest one would take another form for the first, and give this child and the next new one other forms.
 */
function withBegunSequence(child: Student, own: readonly Assessment[]): Student {
  // Also one that is taken out: some devices have heard of that, and others not yet.
  const taken = own.map(one =>
    isRemovedResult(one) ? { ...one, status: 'COMPLETED' as const } : one,
  );
  const [first] = waveRecordsOf(child.student_id, taken);
  if (first?.wave.wave !== 'BASELINE') return child;
  const { form_id } = first.wave;
  return withFormSequence(
    child,
    WAVE_FORM_ROTATIONS.find(rotation => rotation[0] === form_id),
  );
}

/** Two sheets of one day, both typed in later, keep two times: one of them may be taken out. */
function timeOf(record: Assessment): string {
  const { assessed_on } = record;
  return resultTime(assessed_on, assessed_on + finishedAt(record).slice(assessed_on.length));
}
