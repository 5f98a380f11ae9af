/*
 * Puts the roster page together once the club is known. Roster reads the records, builds one
 * OpenRoster from them and passes it to every part, so the filters, the list, the row menu and the
 * dialog meet in its signals and not in each other. The address is read on arrival, for a deleted
 * child or one to move up, and then cleaned. For a child opened by address the dialog may stand
 * alone, with the list held back.
 */
import { useSignal } from '@preact/signals';
import { useLayoutEffect, useMemo } from 'preact/hooks';
import type { Cohort } from '../../rules/model/club-config.ts';
import { picksOfPage } from '../../shell/frame/page-arrival.ts';
import { rewriteAddress, router } from '../../shell/routing/router.ts';
import { WithClub } from '../../shell/WithClub.tsx';
import { classNames } from '../../ui/class-names.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loaded } from '../../ui/status/Loaded.tsx';
import { Notice } from '../../ui/status/Notice.tsx';
import { ClassFilter } from './ClassFilter.tsx';
import { MoveUpDialog } from './MoveUpDialog.tsx';
import { newRosterFilter, OpenRoster } from './open-roster.ts';
import { RosterFilters } from './RosterFilters.tsx';
import { RosterList } from './RosterList.tsx';
import styles from './RosterPage.module.css';
import { RowMenu } from './RowMenu.tsx';
import { useRosterRecords } from './use-roster-records.ts';

export function RosterPage() {
  return (
    <WithClub title="All children" icon="students">
      {club => <Roster club={club} />}
    </WithClub>
  );
}

function Roster({ club }: { club: Cohort }) {
  const records = useRosterRecords(club.cohort_id);
  // Built once per mount: a new object would lose the open dialog and menu, and would redraw every
  // row, since `roster` is one of the props that RosterRow compares.
  const roster = useMemo(
    () => new OpenRoster(club, records, picksOfPage('roster', newRosterFilter)),
    [],
  );
  const wasDeleted = useSignal(false);
  const { query } = router;

  // A layout effect runs before the browser paints, so a linked child doesn't first flash the
  // list. The query has to be read before rewriteAddress.
  useLayoutEffect(() => {
    wasDeleted.value = query.get('deleted') === '1';
    roster.movingUpId.value = query.get('moveup');
    // Marks the child as coming from the address. A click on the chip in a row sets movingUpId
    // alone, and the list stays where it is.
    roster.linkedId.value = roster.movingUpId.value;
    // Taken out of the address, so that a reload or Back doesn't repeat the notice or the dialog.
    rewriteAddress('/students');
  }, [query]);

  const parts = Object.values(records);
  // Joins the separate reads into the one shape that Loaded takes. The value depends on the list
  // of children alone, so the page is usable while other records are still being read or have
  // failed; the failure is the first one found among all the parts.
  const all = {
    value: records.list.value,
    failure: parts.find(part => part.failure)?.failure ?? null,
    // Reads every part again, those that did not fail too.
    read: () => Promise.all(parts.map(part => part.read())),
  };
  return (
    <div class={classNames('page', styles.page)}>
      {!all.value && <PageHeader title="All children" underTabs />}
      {wasDeleted.value && (
        <Alert role="status">
          The child and their records were deleted from this device. Backup files from before still
          hold the child: save a new one, and delete the old ones.
        </Alert>
      )}
      <Loaded records={all} what={all.value ? 'everything' : 'the children'}>
        {() => (
          <>
            {!roster.isListHidden.value && <List roster={roster} />}
            <MoveUpDialog roster={roster} />
          </>
        )}
      </Loaded>
    </div>
  );
}

/**
 * RowMenu stands outside the table, once for all rows; a row tells it through roster.menuFor which
 * child it is for.
 */
function List({ roster }: { roster: OpenRoster }) {
  return (
    <>
      <ClassFilter roster={roster} />
      <RosterFilters roster={roster} />
      <Card class={styles.card} aria-labelledby="roster-title">
        <h1 id="roster-title" class={classNames('tab-title', styles.title)}>
          All children
        </h1>
        <News roster={roster} />
        <RosterList roster={roster} />
      </Card>
      <RowMenu roster={roster} />
    </>
  );
}

/** Stays in view: the child that it speaks of may be far down the list. */
function News({ roster: { saveError, notice } }: { roster: OpenRoster }) {
  // The frame is drawn without news as well, and only its class changes. Notice thus stays mounted
  // and gets null as its text.
  const isNews = saveError.value !== null || notice.value !== null;
  return (
    <div class={isNews ? styles.news : styles.noNews}>
      {saveError.value && <Alert tone="alert">Could not save: {saveError.value}</Alert>}
      <Notice
        tone="info"
        text={notice.value}
        onClose={() => {
          // Closing clears the shared signal, so the notice doesn't return when the list is drawn
          // again.
          notice.value = null;
        }}
        data-testid="roster-notice"
      />
    </div>
  );
}
