/*
 * Reports what a merge has stored and offers the next place to go. The figures come from the plan
 * that was carried out, while the warnings about lost check-ins and the restore hint come from the
 * preview, which still describes the device before the merge. The route and the adult's rights
 * decide which links appear and which of them is the primary one.
 */
import { countText } from '../../base/figure-text.ts';
import { lostCheckIns } from '../../rules/sync/merge/lost-check-ins.ts';
import type { MergePreview } from '../../rules/sync/merge/merge-bundle.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import type { SyncPlan } from '../../store/sync-plan.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { PageStep } from '../PageStep.tsx';
import { chosenSource, leadsToClasses } from './import-links.ts';

interface Props {
  plan: SyncPlan;
  /** The merged pack is still on the connection helper. */
  isPackLeft: boolean;
  /** As it was before the merge. */
  preview: MergePreview;
  /**
   * Goes back to the source step; both "Merge another device" and "Import more" use it.
   */
  onMore: () => void;
}

export function MergeDone({ plan, isPackLeft, preview, onMore }: Props) {
  // Kept and fresh records both count as saved. With 2 kept, 1 fresh and 1 deleted the line reads
  // "3 records saved, 1 deleted."; without deletions that part is left out.
  const saved = countText(plan.keep.length + plan.fresh.length, 'record');
  const deleted = plan.deletes.length > 0 ? `, ${plan.deletes.length} deleted` : '';
  // Asks the preview, not the session, because after the merge the session has a club in either
  // case. A bundle that is not `FULL` does not count as a restore, even on an empty device.
  const isRestored = !preview.local.cohort && preview.bundle.kind === 'FULL';
  // An adult who came from the Sync tab gets the way back there as the primary button, and the
  // dashboard link steps down to plain.
  const isFromSync = chosenSource() === 'laptop' && session.can('assessment.run');
  return (
    <PageStep>
      <Card title="Merged" data-testid="merge-done">
        <Alert tone="good" role="status">{`${saved} saved${deleted}.`}</Alert>
        {lostCheckIns(preview).map(text => (
          <Alert key={text} tone="careful">
            {text}
          </Alert>
        ))}
        {isPackLeft && (
          <Alert tone="careful" data-testid="phone-pack-leftover">
            Merged, but the pack could not be removed from the helper. Discard it in From phones.
          </Alert>
        )}
        {isRestored && (
          // Profiles stay on their device, so the backup has none.
          <p data-testid="merge-add-adults">
            Add the other adults: <Link href={href('/settings/teachers')}>Settings › Teachers</Link>
          </p>
        )}
        {leadsToClasses() && session.can('teams.edit') && (
          <FormActions>
            <LinkButton href={href('/groups')} variant="primary">
              Next: Put children in classes
            </LinkButton>
            <Button onClick={onMore}>Merge another device</Button>
          </FormActions>
        )}
        <FormActions>
          {isFromSync && (
            <LinkButton href={href('/teacher/sync')} variant="primary">
              Back to Sync
            </LinkButton>
          )}
          <LinkButton
            href={href('/')}
            variant={leadsToClasses() || isFromSync ? 'plain' : 'primary'}
          >
            Go to Dashboard
          </LinkButton>
          <LinkButton href={href('/students')}>Children</LinkButton>
          <Button onClick={onMore}>Import more</Button>
        </FormActions>
      </Card>
    </PageStep>
  );
}
