import { useCallback, useEffect, useMemo, useRef } from 'preact/hooks';
import type { Cohort } from '../../rules/model/club-config.ts';
import { MessagePage } from '../../shell/routing/MessagePage.tsx';
import { router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useAfterMerge } from '../../shell/windows/merges.ts';
import { useOnReturn } from '../../shell/windows/window-return.ts';
import { Alert } from '../../ui/Alert.tsx';
import { Button } from '../../ui/Button.tsx';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import { Loading } from '../../ui/Loading.tsx';
import { Notice } from '../../ui/Notice.tsx';
import { PageHeader } from '../../ui/PageHeader.tsx';
import { ClassEditor } from './ClassEditor.tsx';
import { ClassList } from './ClassList.tsx';
import { MovePanel } from './MovePanel.tsx';
import { OpenClasses } from './open-classes.ts';
import { PlacementPanel } from './PlacementPanel.tsx';

export function Groups() {
  const { cohort } = session;
  if (!cohort) {
    return (
      <MessagePage icon="classes" title="Edit classes">
        There is no club on this device yet.
      </MessagePage>
    );
  }
  return <ClassesOfClub key={cohort.cohort_id} club={cohort} />;
}

function ClassesOfClub({ club }: { club: Cohort }) {
  const page = useMemo(() => new OpenClasses(club), []);
  const asked = useRef(router.query.get('student')).current;
  const read = useCallback(() => void page.load(), []);

  useEffect(() => {
    void page.load().then(problem => {
      page.error.value = problem;
      const child = page.childById.value.get(asked ?? '');
      if (page.mayEdit && child?.active) page.show({ kind: 'move', child });
    });
  }, []);
  useAfterMerge(read);
  useOnReturn(read);

  const mode = page.mode.value;
  const isLoaded = page.isLoaded.value;
  const place = useRef<HTMLDivElement>(null);
  useEffect(() => focusIfLost(place.current), [mode.kind]);
  const canStart = isLoaded && page.mayEdit && mode.kind !== 'edit';
  return (
    <div ref={place} class="page" tabIndex={-1}>
      <PageHeader
        title="Edit classes"
        underTabs
        actions={
          canStart && (
            <Button
              variant="primary"
              icon="plus"
              onClick={() => page.show({ kind: 'edit', team: null })}
              data-testid="team-new"
            >
              New class
            </Button>
          )
        }
      />
      <Notice text={page.notice.value} data-testid="groups-notice" />
      {/* The editor and the move panel say it beside their buttons. */}
      {page.error.value && mode.kind === 'list' && <Alert tone="alert">{page.error.value}</Alert>}
      {!isLoaded && !page.error.value && <Loading />}
      {isLoaded && !page.mayEdit && (
        <Alert data-testid="teams-read-only">Only the lead teacher can change classes.</Alert>
      )}
      {mode.kind === 'edit' && (
        <ClassEditor key={mode.team?.team_id ?? 'new'} page={page} team={mode.team} />
      )}
      {mode.kind === 'move' && (
        <div data-testid="move-panel">
          <MovePanel key={mode.child.student_id} page={page} child={mode.child} />
        </div>
      )}
      {isLoaded && mode.kind !== 'edit' && (
        <>
          <PlacementPanel page={page} />
          <ClassList page={page} />
        </>
      )}
    </div>
  );
}
