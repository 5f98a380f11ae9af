/*
 * Lets a user choose dates, see the report for them, and print or save it. The chosen range feeds
 * a hook that returns the latest report, an error and whether a new one is being made. The report
 * in sight can therefore be older than the dates in the fields, so both exports stay disabled
 * until it has caught up. Each export writes a log entry with the dates of the report itself.
 */
import { useSignal } from '@preact/signals';
import { CSV_MIME } from '../../base/csv-text.ts';
import { localDate } from '../../base/dates.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { type DateRange, isRangeInverted } from '../../rules/records/date-range.ts';
import { summaryReportCsv, summaryReportFileName } from '../../rules/records/report/report-csv.ts';
import { PartOfRecords } from '../../shell/phones/PartOfRecords.tsx';
import { BackLink } from '../../shell/routing/BackLink.tsx';
import { href, markPlace } from '../../shell/routing/router.ts';
import { writeAudit } from '../../shell/session/write-audit.ts';
import { WithClub } from '../../shell/WithClub.tsx';
import { Button } from '../../ui/buttons/Button.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { saveBlob } from '../../ui/save-blob.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loading } from '../../ui/status/Loading.tsx';
import { DateRangeFields } from '../DateRangeFields.tsx';
import { ReportSheet } from './ReportSheet.tsx';
import { useSummaryReport } from './use-summary-report.ts';

const TITLE = 'Summary report';

/** The club in numbers, for people outside it. */
export function Report() {
  return (
    <WithClub title={TITLE} icon="data" way={{ path: '/export', label: '← Export' }}>
      {club => <ClubReport club={club} />}
    </WithClub>
  );
}

function ClubReport({ club }: { club: Cohort }) {
  // A club without a start date begins with an open “From”.
  const range = useSignal<DateRange>({ from: club.start_date || null, to: localDate() });
  const { report, error, isMaking } = useSummaryReport(club, range.value);
  const isInverted = isRangeInverted(range.value);
  // An upside-down range hides the sheet at once, even if the hook still holds a report from
  // before.
  const shown = isInverted ? null : report;
  // The one in sight may still be that of the dates before.
  const isReady = shown !== null && !isMaking;

  // The log entry comes first: if writing it fails, nothing is printed. The dates are taken from
  // the report before the wait, so the entry names what was in sight at the click.
  async function printReport(): Promise<void> {
    if (!shown) return;
    const { from, to } = shown;
    // Marked before the wait, because print() takes whatever page is open: a user who has moved on
    // in the meantime must not get another page printed.
    const isStillHere = markPlace();
    await writeAudit('REPORT_EXPORT', club.cohort_id, { how: 'print', from, to });
    if (isStillHere()) print();
  }

  // The file is made from the report in sight and saved straight away; unlike printing, it doesn't
  // wait for the log.
  function saveReport(): void {
    if (!shown) return;
    const { from, to } = shown;
    saveBlob(new File([summaryReportCsv(shown)], summaryReportFileName(shown), { type: CSV_MIME }));
    void writeAudit('REPORT_EXPORT', club.cohort_id, { how: 'file', from, to });
  }

  return (
    <div class="page page-cards">
      <BackLink href={href('/export')}>Export</BackLink>
      <PageHeader title={TITLE} />
      <PartOfRecords />
      <Card class="no-print">
        <DateRangeFields name="report" range={range} />
        <p class="muted">
          Numbers only: no names, no codes. A cell with 1 or 2 children shows “{'<3'}”, so nobody
          can be picked out. Data on this device only.
        </p>
        <div class="row">
          <Button variant="primary" icon="print" disabled={!isReady} onClick={printReport}>
            Print
          </Button>
          <Button icon="save" disabled={!isReady} onClick={saveReport}>
            Save as a file (CSV)
          </Button>
          {isMaking && !isInverted && <Loading />}
        </div>
      </Card>
      {error && (
        <Alert tone="alert" class="no-print">
          Could not make the report: {error}
        </Alert>
      )}
      {shown && <ReportSheet clubName={club.name} report={shown} />}
    </div>
  );
}
