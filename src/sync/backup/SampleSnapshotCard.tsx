/*
 * Lets a demo device keep its present data as the sample that is loaded later. The time of the
 * last snapshot steers the card: it is read on mount, and while there is one the card shows it,
 * words the save button as a replacement and offers to forget it. Saving and forgetting both go
 * through that record's change, so the card follows the outcome without a reload.
 */
import {
  forgetSampleSnapshot,
  saveSampleSnapshot,
  snapshotSavedAt,
} from '../../data/sync/backup/sample-snapshot.ts';
import { useRecords } from '../../shell/use-records.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Fold } from '../../ui/layout/Fold.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { useAction } from '../../ui/use-action.ts';

export function SampleSnapshotCard() {
  const savedAt = useRecords(snapshotSavedAt, []);
  const action = useAction();

  const save = () =>
    savedAt.change(() =>
      saveSampleSnapshot().catch(error => {
        // The new error does not carry the original one, so the console is the place where the
        // real cause can be found.
        console.error('Could not save the snapshot', error);
        throw new Error('Could not save the snapshot.');
      }),
    );
  // Resolving to null tells the record that there is no snapshot now, which removes the saved line
  // and this button.
  const forget = () => savedAt.change(() => forgetSampleSnapshot().then(() => null));

  return (
    <Card title="Keep this data as the sample" data-testid="sample-snapshot">
      <Fold title="Demo only">
        <p>
          Saves everything on this device (children, sessions, plans, assessments, teachers) as a
          snapshot on this device only. Load sample data then brings back this snapshot instead of
          the built-in sample. Saving again replaces it.
        </p>
        {savedAt.value && (
          <p data-testid="snapshot-saved">
            Snapshot saved {new Date(savedAt.value).toLocaleString()}.
          </p>
        )}
        {action.failure && <Alert tone="alert">{action.failure}</Alert>}
        <FormActions>
          <Button
            data-testid="snapshot-save"
            disabled={action.isBusy}
            onClick={() => action.run(null, save)}
          >
            {savedAt.value ? 'Replace snapshot' : 'Save as sample data'}
          </Button>
          {savedAt.value && (
            <Button
              data-testid="snapshot-forget"
              onClick={() => action.run('forget the snapshot', forget)}
            >
              Forget snapshot
            </Button>
          )}
        </FormActions>
      </Fold>
    </Card>
  );
}
