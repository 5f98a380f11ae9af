import { loadClassPlace } from '../../../data/assessment/class-place.ts';
import type { Student } from '../../../rules/model/student.ts';
import {
  deviceInClub,
  followsAnotherDevice,
  otherDeviceName,
} from '../../../shell/phones/other-device.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { useRecords } from '../../../shell/use-records.ts';
import { nameInSight } from './child-looks-on.ts';

function useClassPlace(child: Student) {
  const place = useRecords(() => loadClassPlace(child), [child]).value;
  const { cohort } = session;
  if (!place || !cohort) return null;
  // No class chosen on a phone goes to the laptop with its results.
  return { ...place, isChosenElsewhere: followsAnotherDevice(deviceInClub(cohort, place)) };
}

/** For an adult who goes on without looking at the result. */
export function ClassPlaceButton({ child }: { child: Student }) {
  const place = useClassPlace(child);
  if (!place?.hasClasses || place.team || place.isChosenElsewhere) return null;
  if (!session.can('teams.edit')) return null;
  return <LinkButton href={href('/groups')}>Put {nameInSight(child)} in a class</LinkButton>;
}

/** A newcomer has a level now, but no list shows the child in a class until an adult has chosen one. */
export function ClassPlaceLine({ child }: { child: Student }) {
  const place = useClassPlace(child);
  if (!place?.hasClasses) return null;
  if (place.team) return <span data-testid="result-class">Class: {place.team.name}.</span>;
  const mayChoose = session.can('teams.edit');
  return (
    <span data-testid="result-class">
      Not in a class yet.{' '}
      {mayChoose && place.isChosenElsewhere ? (
        `Choose one on ${otherDeviceName()}.`
      ) : mayChoose ? (
        <>
          Next:{' '}
          <Link class="tap-link" href={href('/groups')}>
            put {child.display_name} in a class
          </Link>
        </>
      ) : (
        'A lead teacher or an admin chooses one.'
      )}
    </span>
  );
}
