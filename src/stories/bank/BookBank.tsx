/*
 * Puts the book bank page together and loads what it shows. WithClub supplies the club, useRecords
 * loads the records for it, and Loaded passes the data to Sections, which makes a single bank
 * object from it. The cards share that object, so they work with the same data and the same busy
 * state, and a failure is shown once above them all.
 */
import { useMemo } from 'preact/hooks';
import { type BookBankData, loadBookBank } from '../../data/stories/book-bank.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { loanOverview } from '../../rules/stories/bank/book-loans.ts';
import { session } from '../../shell/session/session.ts';
import { type PageRecords, useRecords } from '../../shell/use-records.ts';
import { WithClub } from '../../shell/WithClub.tsx';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { Loaded } from '../../ui/status/Loaded.tsx';
import { FocusedFailure } from '../FocusedFailure.tsx';
import { useWeekSlots } from '../this-week.ts';
import { BankBooks } from './BankBooks.tsx';
import { BankChecksCard } from './BankChecksCard.tsx';
import styles from './BookBank.module.css';
import { LendCard } from './LendCard.tsx';
import { LoansOut, LoansReturned } from './LoanLists.tsx';
import { useBank } from './use-bank.ts';

/** Lends the club's paper books and takes them back. */
export function BookBank() {
  return (
    <WithClub title="Book bank" icon="book">
      {club => <ClubBank club={club} />}
    </WithClub>
  );
}

/**
 * The loader reads session.cohort each time it runs, so a reload works with the club as it is by
 * then; the club passed in is the fallback when the session has none.
 */
function ClubBank({ club }: { club: Cohort }) {
  // A merge may bring new approvals along with loans.
  const records = useRecords(() => loadBookBank(session.cohort ?? club), [club.cohort_id]);
  return (
    <div class={`page ${styles.bank}`}>
      <PageHeader
        title="Book bank"
        lede="Lend and take back the levelled books at the end of class. Only teachers see this page: children's names and who still has a book never go on the big screen."
      />
      <Loaded records={records} what="the book bank">
        {data => <Sections club={club} records={records} data={data} />}
      </Loaded>
    </div>
  );
}

interface SectionsProps {
  club: Cohort;
  records: PageRecords<BookBankData>;
  data: BookBankData;
}

/**
 * The hooks here need the loaded data and may not be called conditionally, so they sit in a
 * component that is rendered once the data is there.
 */
function Sections({ club, records, data }: SectionsProps) {
  const bank = useBank(club.cohort_id, records, data);
  const slots = useWeekSlots(club, bank.today);
  const overview = useMemo(() => loanOverview(data.loans, bank.today), [data.loans]);
  return (
    <>
      {bank.failure && <FocusedFailure text={bank.failure} />}
      <BankChecksCard bank={bank} />
      <LendCard bank={bank} slots={slots} />
      <LoansOut bank={bank} overview={overview} />
      <LoansReturned bank={bank} entries={overview.returned} />
      <BankBooks bank={bank} />
    </>
  );
}
