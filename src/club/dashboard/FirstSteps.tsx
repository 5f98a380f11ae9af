import { isHomeOnPaper, isTouchDevice } from '../../shell/device.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { mayOpenPath } from '../../shell/session/permissions.ts';
import { Card } from '../../ui/layout/Card.tsx';

interface FirstStepsProps {
  hasChildren: boolean;
  /** The club week of the next club day. */
  week: number;
}

/** Until a club has had its first session made every figure is empty: this says how to begin. */
export function FirstSteps({ hasChildren, week }: FirstStepsProps) {
  const mayAdd = mayOpenPath('/students/new');
  // Without a hosted copy no phone can open the application.
  const hasPhones = !isTouchDevice() && !isHomeOnPaper() && mayOpenPath('/export');
  return (
    <Card
      title={hasChildren ? 'Next: the first session' : 'Start with the children'}
      data-testid="dash-first-steps"
    >
      <p>
        {mayAdd ? 'Add each child' : 'A teacher adds each child'} with the guardian’s consent form.
        Then create a session, check the children in, and place them in classes.
      </p>
      {!hasChildren && !mayAdd && (
        <p data-testid="dash-add-teacher">
          No teacher on this device yet? Add one under{' '}
          <Link href={href('/settings/teachers')}>Settings › Teachers</Link>.
        </p>
      )}
      {hasChildren && week > 1 && (
        <p data-testid="dash-late-start">
          By the start date, the next club day is already in week {week}. Is it the club’s first?
          Then an admin first corrects the start date under{' '}
          <Link href={href('/settings/cohort')}>Settings › Club</Link>, or the first assessments and
          lesson 1 are left out.
        </p>
      )}
      {hasChildren && hasPhones && (
        <p data-testid="dash-phones">
          Another adult with a phone? Send the club to it:{' '}
          <Link href={href('/export')}>Data › Export</Link>
        </p>
      )}
      <div class="row">
        {hasChildren && (
          <LinkButton
            variant="sun"
            href={href('/sessions/new')}
            data-testid="dash-create-first-session"
          >
            Create the first session
          </LinkButton>
        )}
        <LinkButton
          variant={hasChildren ? 'plain' : 'sun'}
          icon="plus"
          href={href('/students/new')}
          data-testid="dash-add-child"
        >
          {hasChildren ? 'Add another child' : 'Add the first child'}
        </LinkButton>
      </div>
    </Card>
  );
}
