import { withField } from '../../../base/fields.ts';
import type { KnownWave, Student } from '../../model/student.ts';
import { resultTime } from '../notes/result-day.ts';
import type { Assessment } from '../placement/assessment-record.ts';
import { finishedAt } from '../placement/latest-results.ts';
import { WAVE_FORM_ROTATIONS, withFormSequence } from './form-rotation.ts';
import { isFinishedWave, waveRecordsOf } from './round-status.ts';

/** The very same child when it has had a later one. */
function withKnownWave(child: Student, wave: KnownWave | undefined): Student {
  if (!wave || wave.at <= (child.latest_wave?.at ?? '')) return child;
  return { ...child, latest_wave: wave };
}

/**
 * The child with its latest big assessment: one of these, or a later one that another device has told of, unless that
 * turned out to be another child's.
 */
export function withLatestWave(child: Student, own: readonly Assessment[]): Student {
  const at = child.latest_wave?.at;
  const isRemoved = own.some(record => record.status === 'ABANDONED' && timeOf(record) === at);
  const known = isRemoved ? withField(child, 'latest_wave', undefined) : child;
  const held = own.filter(isFinishedWave).map(record => {
    const { wave, form_id } = record.wave;
    return { at: timeOf(record), week_number: record.week_number, wave: { wave, form_id } };
  });
  return withBegunSequence(held.reduce(withKnownWave, known), own);
}

/**
 * A paper sheet, or a round before the club had rounds, begins the order of forms, too. A device that has only the
 * latest one would take another form for the first, and give this child and the next new one other forms.
 */
function withBegunSequence(child: Student, own: readonly Assessment[]): Student {
  const [first] = waveRecordsOf(child.student_id, own);
  if (first?.wave.wave !== 'BASELINE') return child;
  const { form_id } = first.wave;
  return withFormSequence(
    child,
    WAVE_FORM_ROTATIONS.find(rotation => rotation[0] === form_id),
  );
}

/** Two sheets of one day, both typed in later, keep two times: one of them may be another child's. */
function timeOf(record: Assessment): string {
  const { assessed_on } = record;
  return resultTime(assessed_on, assessed_on + finishedAt(record).slice(assessed_on.length));
}
