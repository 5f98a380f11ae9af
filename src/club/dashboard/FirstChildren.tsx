/*
 * Shows a club without children its first steps, worded for whoever is signed in. The button to
 * the new-child form appears only if that person may open it.
 */
import { href } from '../../shell/routing/router.ts';
import { mayOpenPath } from '../../shell/session/permissions.ts';
import { LinkButton } from '../../ui/buttons/LinkButton.tsx';
import { Card } from '../../ui/layout/Card.tsx';

/** Until a club has children every figure is empty: this says where to begin. */
export function FirstChildren() {
  // Asked once for both uses, so the wording and the button can't disagree.
  const mayAdd = mayOpenPath('/students/new');
  return (
    <Card title="Start with the children" data-testid="dash-first-children">
      <p>
        {mayAdd ? 'Add each child' : 'A teacher adds each child'} with the guardian’s consent form.
        Then create a session, check the children in, and place them in classes.
      </p>
      {mayAdd && (
        <LinkButton
          variant="sun"
          icon="plus"
          href={href('/students/new')}
          data-testid="dash-add-child"
        >
          Add the first child
        </LinkButton>
      )}
    </Card>
  );
}
