/*
 * Prepares certificates for the active children of the club, plus any blank ones, and shows them
 * two to a sheet. Each render derives everything afresh: records and left-out ids give the
 * children, these with club name, date and blank count give the certificates, and those give the
 * sheets. What the adult typed or unticked lives in kept signals, apart from the records, so a new
 * read can change the roster without undoing it. If the children can't be read, blank certificates
 * can still be printed.
 */
import { formatDate, localDate } from '../../base/dates.ts';
import { countText } from '../../base/figure-text.ts';
import { loadKitChildren } from '../../data/print/kit-records.ts';
import { namesakeMark } from '../../rules/model/child-names.ts';
import type { Student } from '../../rules/model/student.ts';
import {
  buildCertificates,
  certificateSheets,
  MAX_BLANK_CERTIFICATES,
} from '../../rules/print/certificates.ts';
import { session } from '../../shell/session/session.ts';
import { useKeptSignal } from '../../shell/session/use-kept.ts';
import { useRecords } from '../../shell/use-records.ts';
import { NumberField } from '../../ui/fields/NumberField.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import { PrintBar } from '../../ui/print/PrintBar.tsx';
import { PrintPreview } from '../../ui/print/PrintPreview.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loading } from '../../ui/status/Loading.tsx';
import { TickBoxes } from '../frame/TickBoxes.tsx';
import toolbar from '../frame/toolbar.module.css';
import { CertificateSheet } from './CertificateSheet.tsx';

export function PrintCertificates() {
  const { cohort } = session;
  const records = useRecords(() => loadKitChildren(cohort), [cohort?.cohort_id]);
  // Null until somebody types: another window may rename the club while this page is open.
  const typedClub = useKeptSignal<string | null>('club', null);
  // Only null falls through to the club's name. An emptied field holds the empty text, which stays
  // as it is.
  const clubName = typedClub.value ?? cohort?.name ?? '';
  // Null is today, also after a lock that lasted a week.
  const typedDate = useKeptSignal<string | null>('date', null);
  // Worked out on each render until somebody types, so a page left open overnight doesn't hold on
  // to yesterday's date.
  const date = typedDate.value ?? formatDate(localDate());
  const blankCount = useKeptSignal<number | null>('blanks', 0);
  // Holds who is not ticked, so that the read after the print dialog resets no tick.
  const leftOut = useKeptSignal<ReadonlySet<string>>('left out', new Set());

  // A failed read is not loading: the alert and the summary have to show then.
  const isLoading = !records.value && !records.failure;
  // A failure empties the list even if an earlier read left a value, so no certificate is made
  // from records that can't be confirmed.
  const everyone = records.failure ? [] : (records.value ?? []);
  const roster = everyone.filter(child => child.active);
  // A child who joins later is in no left-out set and so starts ticked.
  const children = roster.filter(child => !leftOut.value.has(child.student_id));
  // Gets the inactive children as well, in everyone, though only the ticked ones are in children.
  // The blank count may be null while its field is empty.
  const certificates = buildCertificates({
    children,
    everyone,
    clubName,
    date,
    blankCount: blankCount.value,
  });
  const sheets = certificateSheets(certificates);
  // Turns the ticked ids into the left-out ones. With Ada, Ọbi and Uche on the roster and Ada and
  // Uche chosen, only Ọbi is stored. The set is rebuilt from the present roster, so a child who
  // has left it is forgotten at the next tick.
  const choose = (chosen: readonly string[]) => {
    leftOut.value = new Set(idsOf(roster).filter(id => !chosen.includes(id)));
  };

  // The order of the checks matters: a failure also leaves the roster empty, and would otherwise
  // read as a club without children. The same goes for a read that is still under way.
  const whoGetsOne = () => {
    if (!cohort) return null;
    if (records.failure) {
      return <Alert tone="alert">Could not load the children: {records.failure}</Alert>;
    }
    if (isLoading) return <Loading />;
    if (roster.length === 0) {
      return (
        <p>No children on the roster yet. Print blank certificates and write the names by hand.</p>
      );
    }
    // Hints are worked out against everyone, so an inactive child with the same name counts too,
    // though only the roster gets boxes.
    return (
      <TickBoxes
        legend="Who gets a certificate"
        options={roster.map(child => ({
          key: child.student_id,
          label: child.display_name,
          hint: namesakeMark(child, everyone) ?? undefined,
        }))}
        chosen={idsOf(children)}
        columnWidth="12rem"
        testid="cert-child"
        onValue={choose}
      />
    );
  };

  return (
    <div>
      <PrintBar
        title="Certificates"
        note="One certificate for each child for show and share day: what they did. Two to a sheet of A4. No ranks, no levels, no class names. Give each child their own certificate at their mat and say one thing they did; tell a child and their family about a new level on their own, not here. Draft wording, still to be checked."
        disabled={certificates.length === 0}
      >
        <div class={toolbar.fields}>
          <TextField
            label="Club name"
            class={toolbar.wide}
            value={clubName}
            maxLength={60}
            data-testid="cert-club"
            onValue={text => (typedClub.value = text)}
          />
          <TextField
            label="Date"
            value={date}
            maxLength={30}
            igbo={false}
            onValue={text => (typedDate.value = text)}
          />
          <NumberField
            label="Blank certificates"
            value={blankCount.value}
            min={0}
            max={MAX_BLANK_CERTIFICATES}
            onValue={count => (blankCount.value = count)}
          />
        </div>
        {whoGetsOne()}
        <p role="status" hidden={isLoading} data-testid="cert-summary">
          <b>
            {countText(certificates.length, 'certificate')} on {countText(sheets.length, 'sheet')}{' '}
            of A4.
          </b>
        </p>
      </PrintBar>
      {sheets.length > 0 && (
        <PrintPreview>
          {sheets.map((pair, index) => (
            <CertificateSheet key={index} number={index + 1} pair={pair} />
          ))}
        </PrintPreview>
      )}
    </div>
  );
}

/**
 * Declared after the component that uses it, which works because it is first called when the page
 * renders, after the module has loaded.
 */
const idsOf = (children: readonly Student[]) => children.map(child => child.student_id);
