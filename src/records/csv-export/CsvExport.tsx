import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { NO_CLUB } from '../../shell/WithClub.tsx';
import { Alert } from '../../ui/Alert.tsx';
import { PageHeader } from '../../ui/PageHeader.tsx';
import { ColumnDictionary } from './ColumnDictionary.tsx';
import { ExportSteps } from './ExportSteps.tsx';

/** The club's records as spreadsheets, and what their columns mean. */
export function CsvExport() {
  const { cohort } = session;
  return (
    <div class="page">
      <PageHeader title="Spreadsheet files (CSV)" />
      {cohort ? (
        <ExportSteps key={cohort.cohort_id} club={cohort} />
      ) : (
        <Alert>
          <p>
            {NO_CLUB} <a href={href('/import')}>Import the children's list</a> first.
          </p>
        </Alert>
      )}
      <ColumnDictionary />
    </div>
  );
}
