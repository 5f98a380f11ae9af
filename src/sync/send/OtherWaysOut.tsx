/*
 * Offers the ways out that end with a person reading, each card depending on the rights of the
 * session. It keeps no state and makes no file itself: it links to other pages and hands the
 * club's id to the child picker.
 */
import type { Cohort } from '../../rules/model/club-config.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import styles from '../sync-pages.module.css';
import { OneChildRecords } from './OneChildRecords.tsx';

/** Files for people, not for the club's devices; each for the adults who may make it. */
export function OtherWaysOut({ club }: { club: Cohort }) {
  // One of the two rights is enough for the first card, while the child picker asks for its own.
  // With none of the three the stack stays empty.
  return (
    <div class={styles.stack}>
      {(session.can('export.csv') || session.can('report.view')) && (
        <Card title="Spreadsheets and report">
          <FormActions>
            <LinkButton href={href('/export/csv')} data-testid="export-csv">
              Make spreadsheet files
            </LinkButton>
            <LinkButton href={href('/report')} data-testid="export-report">
              Open the summary report
            </LinkButton>
          </FormActions>
        </Card>
      )}
      {session.can('student.export_records') && <OneChildRecords clubId={club.cohort_id} />}
    </div>
  );
}
