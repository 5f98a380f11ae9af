import type { ComponentChildren } from 'preact';
import { useMemo } from 'preact/hooks';
import { localDate } from '../../../base/dates.ts';
import { type AssessTabData, loadTabData } from '../../../data/assessment/tab-data.ts';
import type { ClubTable } from '../../../data/load-club.ts';
import type { AssessmentKind } from '../../../rules/assessment/hub/how-to.ts';
import type { Cohort } from '../../../rules/model/club-config.ts';
import { type PageRecords, useRecords } from '../../../shell/use-records.ts';
import { WithClub } from '../../../shell/WithClub.tsx';
import { PageHeader } from '../../../ui/layout/PageHeader.tsx';
import { Loaded } from '../../../ui/status/Loaded.tsx';

/** What a tab is drawn from, once the club is read. */
export interface OpenTab<T extends ClubTable> {
  club: Cohort;
  today: string;
  data: AssessTabData<T>;
  records: PageRecords<AssessTabData<T>>;
}

interface TabFrameProps<T extends ClubTable> {
  kind: AssessmentKind;
  title: string;
  /** What the tab shows beside children and classes. */
  tables: readonly T[];
  children: (tab: OpenTab<T>) => ComponentChildren;
}

const TO_IMPORT = { path: '/import', label: "Import the children's list" };

/** Reads the club for one of the three tabs, and says so when there is none or it can't be read. */
export function TabFrame<T extends ClubTable>(props: TabFrameProps<T>) {
  return (
    <div class="page" data-testid={`${props.kind}-tab`}>
      <WithClub title={props.title} icon="assess" way={TO_IMPORT}>
        {club => <ClubTab {...props} club={club} />}
      </WithClub>
    </div>
  );
}

function ClubTab<T extends ClubTable>(props: TabFrameProps<T> & { club: Cohort }) {
  const { club, title, tables, children } = props;
  const today = useMemo(localDate, []);
  const records = useRecords(() => loadTabData(club, today, tables), []);
  return (
    <>
      {!records.value && <PageHeader title={title} underTabs />}
      <Loaded records={records} what="the club">
        {data => children({ club, today, data, records })}
      </Loaded>
    </>
  );
}
