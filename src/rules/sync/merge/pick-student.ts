import { withField } from '../../../base/fields.ts';
import { lastAssessedOn } from '../../assessment/placement/newest-result.ts';
import { ASSESSMENT_FLAGS } from '../../assessment/placement/placement-result.ts';
import { withFlagsOf } from '../../assessment/placement/student-after-run.ts';
import type { Student } from '../../model/student.ts';
import { type ChildPart, FIELDS_OF_PART, type FieldPart } from './child-edits.ts';
import { compareEdits, laterEdits } from './later-edits.ts';
import { compareStamps, compareTexts, compareTimes, pickNewer } from './pick-newer.ts';

/**
 * Each part of the child from the copy in which an adult changed it last. What the application works out moves no
 * stamp: it comes from the copy that knows more, and on a device that follows the laptop from the laptop's.
 */
export function pickStudent(local: Student, incoming: Student, isFollowing = false): Student {
  // Holds wherever nothing tells the two apart.
  const held = isFollowing ? incoming : pickNewer(local, incoming);
  const other = held === local ? incoming : local;
  const later = (part: ChildPart) => (compareEdits(other, held, part) > 0 ? other : held);

  const { consecutive_absences } = isFollowing ? incoming : local;
  let child: Student = { ...later('others'), consecutive_absences };
  child = withDerivedSince(child, held, isFollowing ? held : other);
  for (const part of Object.keys(FIELDS_OF_PART) as FieldPart[]) {
    child = withPartOf(later(part), part, child);
  }
  const isSeatWorkedOut = !isFollowing && compareEdits(other, held, 'current_group') === 0;
  if (isSeatWorkedOut && compareSeats(other, held) > 0) {
    child = withPartOf(other, 'current_group', child);
  }
  const isCodeNewer = compareTimes(other.learner_code_at, held.learner_code_at) > 0;
  child = withFields(isCodeNewer ? other : held, ['learner_code', 'learner_code_at'], child);
  child = withField(withLaterWatch(child, [held, other]), 'last_edits', laterEdits(held, other));
  const { updated_at, updated_by_device } = compareStamps(other, held) > 0 ? other : held;
  return { ...child, updated_at, updated_by_device };
}

/** Of two classes of one level each device takes the same, whatever else differs between the copies. */
function compareSeats(a: Student, b: Student): number {
  const [seatA, seatB] = [a, b].map(({ current_group, team_id }) => [current_group, team_id ?? '']);
  return compareTimes(a.group_assigned_at, b.group_assigned_at) || compareTexts(seatA, seatB);
}

type Fields = readonly (keyof Student)[];

function withFields(source: Student, fields: Fields, child: Student): Student {
  return fields.reduce((changed, field) => withField(changed, field, source[field]), child);
}

/** The child with another copy's name, or its status, or its level and class, and so on. */
export function withPartOf(source: Student, part: FieldPart, child: Student): Student {
  return withFields(source, FIELDS_OF_PART[part], child);
}

/** What follows from results, from the copy that knows of the later one: a children's list brings no results. */
function withDerivedSince(child: Student, held: Student, other: Student): Student {
  const knowing = (until: (copy: Student) => string) => (until(other) > until(held) ? other : held);
  // A sheet counts for its day, however late it was typed in.
  const assessed = knowing(copy => `${lastAssessedOn(copy) ?? ''} ${copy.last_assessed_at ?? ''}`);
  const flagged = withFlagsOf(assessed, [...ASSESSMENT_FLAGS, 'FLAG_ABSENT_CATCHUP'], {
    ...child,
    active_flags: held.active_flags,
  });
  const leveled = withFields(assessed, RESULT_FIELDS, flagged);
  const inRound = withFields(
    knowing(({ latest_wave }) => latest_wave?.at ?? ''),
    ['latest_wave'],
    leveled,
  );
  const checked = withFields(
    knowing(({ skill_checked_at }) => skill_checked_at ?? ''),
    ['skill_checked_at', 'skill_checked_form'],
    inRound,
  );
  return withFields(
    knowing(({ wave_form_sequence }) => (wave_form_sequence ? 'begun' : '')),
    ['wave_form_sequence'],
    checked,
  );
}

const RESULT_FIELDS: Fields = ['current_level', 'last_form_used', 'last_assessed_at', 'last_sheet'];

/** Whether the child waits for the lead teacher's yes, which adults and the mastery watch say. */
function withLaterWatch(child: Student, [a, b]: readonly [Student, Student]): Student {
  const order = compareTimes(watchedAt(a), watchedAt(b));
  if (order === 0) return child;
  const isLater = compareTimes(a.mastery_watch?.set_at, b.mastery_watch?.set_at) > 0;
  const watched = withField(child, 'mastery_watch', (isLater ? a : b).mastery_watch);
  return withFlagsOf(order > 0 ? a : b, ['FLAG_PROMOTION_WATCH'], watched);
}

/** When somebody last said whether the child waits for the lead teacher's yes. */
export function watchedAt({ last_edits, mastery_watch }: Student): string | undefined {
  const [edited, set] = [last_edits?.watch?.updated_at, mastery_watch?.set_at];
  return compareTimes(set, edited) > 0 ? set : edited;
}
