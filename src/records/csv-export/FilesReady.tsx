/*
 * Shows the finished files, each with its row count and a button to save it. On a touch device
 * that can share them, one more button hands over all of them together. The order comes along with
 * the files, so the summary and the warning about names describe what was made and not what is
 * ticked now.
 */
import { countText } from '../../base/figure-text.ts';
import { isTouchDevice } from '../../shell/device.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { saveBlob } from '../../ui/save-blob.ts';
import { openShareSheet } from '../../ui/share-file.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import { useAction } from '../../ui/use-action.ts';
import styles from './CsvExport.module.css';
import { type ExportedFile, type ExportOrder, orderText } from './export-job.ts';
import { FILE_TEXTS } from './file-texts.ts';

interface Props {
  order: ExportOrder;
  /**
   * Each entry pairs the table, used for the name and row count, with the File that is saved or
   * shared.
   */
  files: readonly ExportedFile[];
  /**
   * Leads back to the choices; the files shown here are not kept by the job after that.
   */
  onAgain: () => void;
}

export function FilesReady({ order, files, onAgain }: Props) {
  // Sharing goes through run, so a failure ends up as text in the alert below the buttons.
  const { run, failure } = useAction();
  // The share sheet takes plain File objects, without their tables.
  const all = files.map(({ file }) => file);
  // The browser is asked about these very files, as it may share text but not files. Where
  // canShare doesn't exist the result is undefined and the button stays away; saving one by one
  // still works.
  const canShare = isTouchDevice() && navigator.canShare?.({ files: all });
  return (
    <Card title="Files ready" data-testid="csv-ready">
      <p role="status">{orderText(order)}</p>
      <ul class={styles.files}>
        {files.map(({ table, file }) => (
          <li key={table.name} data-testid="csv-file" data-name={table.name}>
            <span>
              <b>{table.name}</b>{' '}
              <span class="muted">
                {countText(table.rows.length, ...FILE_TEXTS[table.name].rows)}
              </span>
            </span>{' '}
            <Button icon="save" onClick={() => saveBlob(file)}>
              Save {table.name}
            </Button>
          </li>
        ))}
      </ul>
      {canShare && (
        <div>
          <Button variant="primary" icon="share" onClick={() => run('share', () => shareAll(all))}>
            Share all files…
          </Button>
        </div>
      )}
      {failure && <Alert tone="alert">{failure}</Alert>}
      {order.include_names && (
        <Alert tone="careful">
          These files have children's names. Share them only with people who need them.
        </Alert>
      )}
      <div class="row">
        <Button data-testid="csv-again" onClick={onAgain}>
          Make different files
        </Button>
        <LinkButton variant="quiet" href={href('/export')}>
          Back to Send
        </LinkButton>
      </div>
    </Card>
  );
}

/**
 * Waits for the share sheet, so that a rejection reaches the action that called it, and drops any
 * result.
 */
async function shareAll(files: File[]): Promise<void> {
  await openShareSheet(files, 'Lumbrel CSV files');
}
