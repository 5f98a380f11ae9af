/*
 * Leads through fetching the backups of other devices and merging them one by one. The server's
 * settings come first: without them a form is shown, and saving it reads them again, which opens
 * the steps. From there the hook holds the current step, and the page draws that step and passes
 * the user's choice back. A failure is shown beneath whichever step is current, so the user does
 * not lose their place.
 */
import { useSignal } from '@preact/signals';
import { getCloudConfig } from '../../data/sync/cloud/cloud-settings.ts';
import type { DownloadProgress } from '../../data/sync/cloud/download-others.ts';
import type { CloudConfig } from '../../rules/sync/cloud/cloud-config.ts';
import { type CloudTally, kbText, tallyText } from '../../rules/sync/cloud/cloud-words.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useRecords } from '../../shell/use-records.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loaded } from '../../ui/status/Loaded.tsx';
import { ProgressBar } from '../../ui/status/ProgressBar.tsx';
import { PageStep } from '../PageStep.tsx';
import { MergePreviewView } from '../preview/MergePreviewView.tsx';
import styles from '../sync-pages.module.css';
import { whenText } from '../when-text.ts';
import { CloudRequestForm } from './CloudRequestForm.tsx';
import { CloudSettingsForm } from './CloudSettingsForm.tsx';
import { useCloudGet } from './use-cloud-get.ts';

/** Brings the work of the club's other devices onto this one, through the sync server. */
export function CloudGet() {
  // Null means that no server has been set yet; a failed read is left to the Loaded wrapper and
  // does not show the form.
  const settings = useRecords(getCloudConfig, []);
  return (
    <div class="page page-cards">
      <PageHeader title="Get other devices' backups" />
      <Loaded records={settings} what="the online backup's settings">
        {config =>
          config ? (
            <Steps config={config} />
          ) : (
            <Card>
              <p>First tell this device where the backup server is.</p>
              <CloudSettingsForm config={null} onSaved={settings.read} />
            </Card>
          )
        }
      </Loaded>
    </div>
  );
}

function Steps({ config }: { config: CloudConfig }) {
  // The step is a union told apart by its name, and fields such as progress, preview or tally
  // exist only after that name has been checked.
  const { step, isBusy, failure, get, merge, skip, startOver } = useCloudGet();
  // Kept here, outside the keyed part below, so the typed code is still there when the form comes
  // back after a failure or for another try.
  const code = useSignal('');
  // Previews are keyed by their index, so going from backup 0 to backup 1 builds a new view and
  // the choices made for the first do not carry over. While fetching, the key stays the same, so
  // progress updates the card in place. The index counts from 0, so the text adds 1: index 0 of
  // three bundles reads "Backup 1 of 3".
  return (
    <PageStep key={step.name === 'preview' ? step.index : step.name}>
      <div class={styles.stack}>
        {step.name === 'start' && (
          <CloudRequestForm
            server={config.server}
            code={code}
            hasFailed={failure !== null}
            onGet={() => get(config, code.value)}
          />
        )}
        {step.name === 'fetching' && <Fetching progress={step.progress} />}
        {step.name === 'none' && <NothingFound onAnotherCode={startOver} />}
        {step.name === 'preview' && (
          <>
            <p data-testid="cloud-preview-info">
              Backup {step.index + 1} of {step.run.bundles.length}, made{' '}
              {whenText(step.preview.bundle.created_at)}.
            </p>
            <MergePreviewView
              bundle={step.preview.bundle}
              preview={step.preview}
              canMergeResults={session.can('bundle.merge_results')}
              busy={isBusy}
              onApply={choices => merge(step, choices)}
              onCancel={() => skip(step)}
            />
          </>
        )}
        {step.name === 'done' && <Done tally={step.tally} />}
        {failure && <Alert tone="alert">{failure}</Alert>}
      </div>
    </PageStep>
  );
}

/**
 * Progress is null while the server is still being asked what there is; the bar appears once a
 * download has begun. A size of 0 is replaced by 1 as the maximum, so the bar is not given an
 * empty range.
 */
function Fetching({ progress }: { progress: DownloadProgress | null }) {
  return (
    <Card>
      <p role="status">
        {progress
          ? `Downloading backup ${progress.index} of ${progress.count}… ${kbText(progress.received)} of ${kbText(progress.size)}`
          : 'Looking for new backups…'}
      </p>
      {progress && (
        <ProgressBar label="Downloading" value={progress.received} max={progress.size || 1} />
      )}
    </Card>
  );
}

/**
 * The same empty result means two things. With a club on the device it is ordinary: nothing new
 * has come in. Without one, the code itself may be wrong, so that case alone offers to enter
 * another.
 */
function NothingFound({ onAnotherCode }: { onAnotherCode: () => void }) {
  return (
    <Card data-testid="cloud-none">
      <p role="status">
        {session.cohort
          ? 'No new backups from other devices since the last time.'
          : 'No backups were found for this transfer code. Check the code with the lead teacher, then try again.'}
      </p>
      <FormActions>
        <LinkButton href={href('/')}>Go to Dashboard</LinkButton>
        {!session.cohort && (
          <Button variant="primary" onClick={onAnotherCode}>
            Try another code
          </Button>
        )}
      </FormActions>
    </Card>
  );
}

/**
 * Finishing without a single merge, for example when the previews were skipped, is not presented
 * as a success: a count of 0 gets the neutral tone and 1 or more the good one.
 */
function Done({ tally }: { tally: CloudTally }) {
  return (
    <Card title="Done" data-testid="cloud-done">
      <Alert tone={tally.merged > 0 ? 'good' : 'info'} role="status">
        {tallyText(tally)}
      </Alert>
      <FormActions>
        <LinkButton href={href('/')} variant="primary">
          Go to Dashboard
        </LinkButton>
        <LinkButton href={href('/students')}>Children</LinkButton>
      </FormActions>
    </Card>
  );
}
