import { useSignal } from '@preact/signals';
import { countText } from '../../base/figure-text.ts';
import { loadUnexportedCount } from '../../data/club/club-records.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { BUNDLE_KIND_LABELS } from '../../rules/sync/bundle/sync-bundle.ts';
import { ImportClubFirst } from '../../shell/ImportClubFirst.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useRecords } from '../../shell/use-records.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { StatusPill } from '../../ui/status/StatusPill.tsx';
import { PageStep } from '../PageStep.tsx';
import pages from '../sync-pages.module.css';
import { CodesStep } from './CodesStep.tsx';
import styles from './Export.module.css';
import { OtherWaysOut } from './OtherWaysOut.tsx';
import { currentWeekOf, type PackDraft } from './PackFields.tsx';
import { SendCard } from './SendCard.tsx';
import { useSending } from './use-sending.ts';

const SENT_TEXTS = {
  file: 'The file is ready. On the other device, open Import and pick the file; it will ask for the transfer code.',
  qr: 'Done. The other device shows what it received before it merges.',
};

export function Export() {
  const club = session.cohort;
  return (
    <div class="page page-cards">
      <PageHeader title="Send to another device" />
      {club ? <SendSteps key={club.cohort_id} club={club} /> : <ImportClubFirst />}
    </div>
  );
}

function SendSteps({ club }: { club: Cohort }) {
  const draft = useSignal<PackDraft>({
    kind: router.query.get('kind') === 'full' ? 'FULL' : 'ROSTER',
    week: currentWeekOf(club),
  });
  const sending = useSending(club, 'export');
  const { step } = sending;
  const unexported = useRecords(loadUnexportedCount, [step.name]);

  function choose(next: PackDraft): void {
    draft.value = next;
    // A file that waits for its tap holds what was chosen before.
    sending.startOver();
  }

  return (
    <>
      <UnexportedLine count={unexported.value} />
      {step.name === 'choose' && (
        <div class={pages.columns}>
          <PageStep>
            <SendCard club={club} draft={draft.value} onDraft={choose} sending={sending} />
          </PageStep>
          <OtherWaysOut club={club} />
        </div>
      )}
      {step.name === 'qr' && (
        <CodesStep
          step={step}
          sending={sending}
          label={BUNDLE_KIND_LABELS[step.pack.kind]}
          hint="Hold this screen up to the other device's camera. It can scan the codes in any order."
          confirm="The other device has them all"
        />
      )}
      {step.name === 'done' && <Sent how={step.how} onMore={sending.startOver} />}
    </>
  );
}

function UnexportedLine({ count }: { count: number | undefined }) {
  return (
    <p class={styles.unexported}>
      {count !== undefined && (
        <StatusPill
          tone={count === 0 ? 'good' : 'careful'}
          data-testid="unexported-count"
          data-done={count === 0}
        >
          {count === 0
            ? 'Everything on this device has been exported.'
            : `${countText(count, 'record')} not exported yet.`}
        </StatusPill>
      )}
    </p>
  );
}

function Sent({ how, onMore }: { how: 'qr' | 'file'; onMore: () => void }) {
  return (
    <PageStep>
      <Card title="Sent" data-testid="export-done">
        <Alert tone="good" role="status">
          {SENT_TEXTS[how]}
        </Alert>
        <FormActions>
          <LinkButton href={href('/')} variant="primary">
            Go to Dashboard
          </LinkButton>
          <Button data-testid="export-more" onClick={onMore}>
            Send something else
          </Button>
        </FormActions>
      </Card>
    </PageStep>
  );
}
