import { loadClassPlace } from '../../../data/assessment/class-place.ts';
import type { Student } from '../../../rules/model/student.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { useRecords } from '../../../shell/use-records.ts';

/** A newcomer has a level now, but no list shows the child in a class until an adult has chosen one. */
export function ClassPlaceLine({ child }: { child: Student }) {
  const place = useRecords(() => loadClassPlace(child), [child]).value;
  if (!place?.hasClasses) return null;
  if (place.team) return <span data-testid="result-class">Class: {place.team.name}.</span>;
  return (
    <span data-testid="result-class">
      Not in a class yet.{' '}
      {session.can('teams.edit') ? (
        <>
          Next:{' '}
          <Link class="tap-link" href={href('/groups')}>
            put {child.display_name} in a class
          </Link>
        </>
      ) : (
        'The lead teacher chooses one.'
      )}
    </span>
  );
}
