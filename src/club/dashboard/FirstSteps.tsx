/*
 * Offers a single first step, which depends on whether the signed-in person may open the new-child
 * form. Those who may get a button to it; the others are led to the teacher settings.
 */
import { Link } from '../../shell/routing/Link.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { mayOpenPath } from '../../shell/session/permissions.ts';
import { Card } from '../../ui/layout/Card.tsx';

/** In a club without children and sessions there is nothing yet that a to-do could follow from. */
export function FirstSteps() {
  // Exactly one branch is drawn, so there is one way on, and tests can tell the role by its test
  // id.
  return (
    <Card title="Start with the children" data-testid="dash-first-steps">
      {mayOpenPath('/students/new') ? (
        <div class="row">
          <LinkButton
            variant="sun"
            icon="plus"
            href={href('/students/new')}
            data-testid="dash-add-child"
          >
            Add the first child
          </LinkButton>
        </div>
      ) : (
        <p data-testid="dash-add-teacher">
          A teacher adds them. Teachers are added under{' '}
          <Link href={href('/settings/teachers')}>Settings › Teachers</Link>.
        </p>
      )}
    </Card>
  );
}
