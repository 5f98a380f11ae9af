/*
 * Shows the result of the package check: files stored, one row for each item and a verdict. The
 * check is passed in, and nothing here starts or changes it. The card repeats its state in data
 * attributes, and a report stays visible while a new run is under way.
 */
import { Card } from '../../../ui/layout/Card.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { StatusPill, type Tone } from '../../../ui/status/StatusPill.tsx';
import type { CheckStatus } from './check-item.ts';
import styles from './OfflinePackageCard.module.css';
import { megabytesText, type PackageReport, verdictOf } from './package-report.ts';
import type { PackageCheck } from './use-package-check.ts';

/**
 * Partial on purpose of its type: 'NOT_BUILT' and 'NOTE' have no entry, so their pills get an
 * undefined tone and look neutral in meaning, neither good nor bad.
 */
const TONES: Readonly<Partial<Record<CheckStatus, Tone>>> = {
  OK: 'good',
  MISSING: 'alert',
  UNKNOWN: 'careful',
};

/**
 * A failure takes precedence over a report, even one from an earlier run. "Checking…" appears only
 * while there is neither. Without a report data-ok reads "false", so it has to be read together
 * with data-running.
 */
export function OfflinePackageCard({
  check: { report, isRunning, failure },
}: {
  check: PackageCheck;
}) {
  return (
    <Card
      title={
        <>
          Offline package integrity <span class={styles.local}>(100% local)</span>
        </>
      }
      class={styles.card}
      data-testid="asset-check"
      data-ok={String(report?.ok ?? false)}
      data-running={String(isRunning)}
    >
      {failure ? (
        <Alert tone="alert">{failure}</Alert>
      ) : report ? (
        <Report report={report} isRunning={isRunning} />
      ) : (
        <p role="status">Checking…</p>
      )}
    </Card>
  );
}

/**
 * During a second run the rows still show the old result; only the last line changes, so that an
 * old verdict isn't taken for the new one.
 */
function Report({ report, isRunning }: { report: PackageReport; isRunning: boolean }) {
  const { files, bytes, capBytes } = report;
  return (
    <>
      {report.installed ? (
        <p data-testid="asset-files">
          {files.cached} of {files.total} files stored on this device · {megabytesText(bytes)} of{' '}
          {megabytesText(capBytes)}
        </p>
      ) : (
        <Alert tone="careful" data-testid="asset-files">
          No offline package on this device yet: the app is running from a development server or was
          opened for the first time. Open it once more with the internet on, then check again.
        </Alert>
      )}
      <ul class={styles.items}>
        {report.items.map(({ id, status, label, summary, detail }) => (
          <li key={id} data-testid="asset-item" data-id={id} data-status={status}>
            <strong>{label}</strong>
            <StatusPill tone={TONES[status]} data-testid="asset-summary">
              {summary}
            </StatusPill>
            <p class="muted small">{detail}</p>
          </li>
        ))}
      </ul>
      <Alert
        role="status"
        tone={isRunning ? 'info' : report.ok ? 'good' : 'careful'}
        data-testid="asset-verdict"
      >
        {isRunning ? 'Checking again…' : verdictOf(report)}
      </Alert>
    </>
  );
}
