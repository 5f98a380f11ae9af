import { Card } from '../../ui/layout/Card.tsx';

/** Tells readers of the guides how the application's advice is meant. */
export function SuggestRule() {
  return (
    <Card title="The app suggests, you decide." data-testid="suggest-rule">
      <p>
        After a skill check the app suggests a next step from fixed offline rules: what to practise
        in class and at home. Nothing is used until a teacher presses <strong>Approve</strong> or
        changes it with <strong>Override</strong> and a short note.
      </p>
    </Card>
  );
}
