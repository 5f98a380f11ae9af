import { isHomeOnPaper, isTouchDevice } from '../../shell/device.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { mayOpenPath } from '../../shell/session/permissions.ts';
import { Card } from '../../ui/layout/Card.tsx';

interface FirstStepsProps {
  hasChildren: boolean;
}

/** Until a club has had its first session made every figure is empty: this says how to begin. */
export function FirstSteps({ hasChildren }: FirstStepsProps) {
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
      {hasChildren && hasPhones && (
        <p data-testid="dash-phones">
          Another adult with a phone? Add them on this laptop, too, and the first session gives them
          children to test: <Link href={href('/settings/teachers')}>Settings › Teachers</Link>. Then
          send the club to the phone: <Link href={href('/export')}>Data › Export</Link>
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
