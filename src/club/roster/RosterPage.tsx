import { useSignal } from '@preact/signals';
import { useCallback, useEffect, useMemo } from 'preact/hooks';
import type { Cohort } from '../../rules/model/club-config.ts';
import { MessagePage } from '../../shell/routing/MessagePage.tsx';
import { rewriteAddress, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useAfterMerge } from '../../shell/windows/merges.ts';
import { useOnReturn } from '../../shell/windows/window-return.ts';
import { Alert } from '../../ui/Alert.tsx';
import { Card } from '../../ui/Card.tsx';
import { classNames } from '../../ui/class-names.ts';
import { Loading } from '../../ui/Loading.tsx';
import { Notice } from '../../ui/Notice.tsx';
import { PageHeader } from '../../ui/PageHeader.tsx';
import { ClassFilter } from './ClassFilter.tsx';
import { MoveUpDialog } from './MoveUpDialog.tsx';
import { OpenRoster } from './open-roster.ts';
import { RosterFilters } from './RosterFilters.tsx';
import { RosterList } from './RosterList.tsx';
import styles from './RosterPage.module.css';
import { RowMenu } from './RowMenu.tsx';

export function RosterPage() {
  const { cohort } = session;
  if (!cohort) {
    return (
      <MessagePage icon="students" title="All children">
        There is no club on this device yet.
      </MessagePage>
    );
  }
  return <Roster key={cohort.cohort_id} club={cohort} />;
}

function Roster({ club }: { club: Cohort }) {
  const roster = useMemo(() => new OpenRoster(club), []);
  const wasDeleted = useSignal(false);
  const { query } = router;

  useEffect(() => {
    wasDeleted.value = query.get('deleted') === '1';
    roster.movingUpId.value = query.get('moveup');
    // Said and opened once: to come back to this page later is no new deletion.
    rewriteAddress('/students');
  }, [query]);
  useEffect(() => void roster.read(), []);
  useAfterMerge(useCallback(() => void roster.read(), []));
  // Should the store be locked meanwhile, the list stays as shown.
  useOnReturn(useCallback(() => roster.readChildren().catch(() => undefined), []));

  const { value: readError } = roster.readError;
  if (!roster.children.value) {
    return (
      <div class="page">
        <PageHeader title="All children" underTabs />
        {readError ? (
          <Alert tone="alert">Could not read the children: {readError}</Alert>
        ) : (
          <Loading />
        )}
      </div>
    );
  }
  return (
    <div class={classNames('page', styles.page)}>
      {wasDeleted.value && (
        <Alert role="status">The child and their records were deleted from this device.</Alert>
      )}
      <ClassFilter roster={roster} />
      <RosterFilters roster={roster} />
      <Card class={styles.card} aria-labelledby="roster-title">
        <h1 id="roster-title" class={classNames('tab-title', styles.title)}>
          All children
        </h1>
        {readError && <Alert tone="alert">Could not read everything: {readError}</Alert>}
        <News roster={roster} />
        <RosterList roster={roster} />
      </Card>
      <RowMenu roster={roster} />
      <MoveUpDialog roster={roster} />
    </div>
  );
}

/** Stays in view: the child that it speaks of may be far down the list. */
function News({ roster: { saveError, notice } }: { roster: OpenRoster }) {
  const isNews = saveError.value !== null || notice.value !== null;
  return (
    <div class={isNews ? styles.news : styles.noNews}>
      {saveError.value && <Alert tone="alert">Could not save: {saveError.value}</Alert>}
      <Notice
        tone="info"
        text={notice.value}
        onClose={() => {
          notice.value = null;
        }}
        data-testid="roster-notice"
      />
    </div>
  );
}
