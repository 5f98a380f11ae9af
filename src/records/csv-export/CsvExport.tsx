/*
 * Shows the export steps for the session's cohort, with the column meanings below.
 */
import { ImportClubFirst } from '../../shell/ImportClubFirst.tsx';
import { PartOfRecords } from '../../shell/phones/PartOfRecords.tsx';
import { session } from '../../shell/session/session.ts';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { ColumnDictionary } from './ColumnDictionary.tsx';
import { ExportSteps } from './ExportSteps.tsx';

/** The club's records as spreadsheets, and what their columns mean. */
export function CsvExport() {
  // Without a cohort there is nothing to export, but the columns are still explained. The key
  // matters: ExportSteps creates its job and first dates once, so another cohort needs a fresh
  // mount.
  const { cohort } = session;
  return (
    <div class="page page-cards">
      <PageHeader title="Spreadsheet files (CSV)" />
      <PartOfRecords />
      {cohort ? (
        <>
          <ExportSteps key={cohort.cohort_id} club={cohort} />
          <ColumnDictionary config={cohort.config} />
        </>
      ) : (
        <>
          <ImportClubFirst />
          <ColumnDictionary />
        </>
      )}
    </div>
  );
}
