/*
 * Names the class a child is in or says that it has none yet, and shows nothing until that is
 * loaded or when there are no classes.
 */
import { loadClassPlace } from '../../../data/assessment/class-place.ts';
import type { Student } from '../../../rules/model/student.ts';
import { useRecords } from '../../../shell/use-records.ts';

/** Which class a newcomer has joined with its first level. */
export function ClassPlaceLine({ child }: { child: Student }) {
  const place = useRecords(() => loadClassPlace(child), [child]).value;
  if (!place?.hasClasses) return null;
  return (
    <span data-testid="result-class">
      {place.team ? `Class: ${place.team.name}.` : 'Not in a class yet.'}
    </span>
  );
}
