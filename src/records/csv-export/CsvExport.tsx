import { wouldLackResults } from '../../data/records/csv-files.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { PARTIAL_FILES } from '../../rules/records/report/report-texts.ts';
import { ImportClubFirst } from '../../shell/ImportClubFirst.tsx';
import { session } from '../../shell/session/session.ts';
import { useRecords } from '../../shell/use-records.ts';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loading } from '../../ui/status/Loading.tsx';
import { ColumnDictionary } from './ColumnDictionary.tsx';
import { ExportSteps } from './ExportSteps.tsx';

/** The club's records as spreadsheets, and what their columns mean. */
export function CsvExport() {
  const { cohort } = session;
  return (
    <div class="page page-cards">
      <PageHeader title="Spreadsheet files (CSV)" />
      {cohort ? (
        <FilesOfClub key={cohort.cohort_id} club={cohort} />
      ) : (
        <>
          <ImportClubFirst />
          <ColumnDictionary />
        </>
      )}
    </div>
  );
}

function FilesOfClub({ club }: { club: Cohort }) {
  const { value: isPartial, failure } = useRecords(() => wouldLackResults(club), []);
  // A record that can't be read is told by the export that it stops.
  if (isPartial === undefined && !failure) return <Loading />;
  return (
    <>
      {isPartial && <Alert tone="careful">{PARTIAL_FILES}</Alert>}
      <ExportSteps club={club} />
      <ColumnDictionary config={club.config} />
    </>
  );
}
