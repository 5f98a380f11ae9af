/*
 * Puts together the page for editing classes: it waits for a club, loads its classes and sessions,
 * and shares them with the panels through one OpenClasses object. The mode signal decides what is
 * open: the list, the move panel above it, or the editor in place of both. Panels change the mode
 * with page.show, and the error and the notice are read back from the same object. A child named
 * in the address can open the move panel once the records are there.
 */
import { useEffect, useLayoutEffect, useMemo, useRef } from 'preact/hooks';
import { loadClubClasses } from '../../data/club/club-classes.ts';
import { loadClub } from '../../data/load-club.ts';
import { type MoveUpMarks, rosterMoveUpMarks } from '../../rules/club/move-up/move-up-marks.ts';
import { wayToRun } from '../../rules/club/sessions/session-days.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { isTouchDevice } from '../../shell/device.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href, router } from '../../shell/routing/router.ts';
import { useKeptSignal } from '../../shell/session/use-kept.ts';
import { useRecords } from '../../shell/use-records.ts';
import { WithClub } from '../../shell/WithClub.tsx';
import { Button } from '../../ui/buttons/Button.tsx';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loaded } from '../../ui/status/Loaded.tsx';
import { Notice } from '../../ui/status/Notice.tsx';
import { ClassEditor } from './ClassEditor.tsx';
import { ClassList } from './ClassList.tsx';
import { MovePanel } from './MovePanel.tsx';
import { type ClassesMode, OpenClasses } from './open-classes.ts';
import { PlacementPanel } from './PlacementPanel.tsx';

export function Groups() {
  return (
    <WithClub title="Edit classes" icon="classes">
      {club => <ClassesOfClub club={club} />}
    </WithClub>
  );
}

function ClassesOfClub({ club }: { club: Cohort }) {
  const records = useRecords(async () => {
    // The two reads run side by side, and if either fails the whole load fails.
    const [classes, { classSessions }] = await Promise.all([
      loadClubClasses(club.cohort_id),
      loadClub(club.cohort_id, ['classSessions']),
    ]);
    // One reading of the clock for all sessions, so they are judged at the same moment.
    const now = new Date();
    // A phone is not told whether the laptop's session has begun.
    const mayBegin = !isTouchDevice();
    // flatMap filters as well: a session without a label gives an empty list and drops out.
    const ways = classSessions.flatMap(session => {
      const label = wayToRun(session, now, mayBegin);
      return label ? { label, id: session.class_session_id } : [];
    });
    // toRun takes the first session whose label is something other than 'Run the session', and
    // else the first of all. If the second of two sessions has another label, it wins; with no
    // session left, toRun is undefined and no link is drawn. The test depends on the exact words
    // that wayToRun returns.
    return {
      ...classes,
      moveUps: rosterMoveUpMarks(classes.students, classes.assessments, classSessions),
      toRun: ways.find(({ label }) => label !== 'Run the session') ?? ways[0],
    };
  }, []);
  // A kept signal may start with something other than the list; the layout effect below allows for
  // that.
  const mode = useKeptSignal<ClassesMode>('mode', { kind: 'list' });
  // One page object for as long as records stays the same, so what it holds outlives a redraw.
  const page = useMemo(() => new OpenClasses(club, records, mode), [records]);
  // The ref holds the value of the first render, so a later change of the address opens nothing.
  const asked = useRef(router.query.get('student')).current;
  const isLoaded = records.value !== undefined;

  // Runs when loading ends and before the browser paints, so the list does not flash up ahead of
  // the move panel.
  useLayoutEffect(() => {
    const child = isLoaded ? page.childById.value.get(asked ?? '') : undefined;
    // After a lock another panel may be open.
    const isNew = mode.peek().kind === 'list';
    // A paused or unknown child, or a user who may not edit, leaves the list as it is.
    if (isNew && page.mayEdit && child?.active) page.show({ kind: 'move', child });
  }, [isLoaded]);

  const { kind } = mode.value;
  const place = useRef<HTMLDivElement>(null);
  // A change of panel can remove the button that had the focus. The wrapper is handed over as the
  // place for it, and tabIndex -1 lets it take the focus.
  useEffect(() => focusIfLost(place.current), [kind]);
  // New class stays on offer beside the move panel, but not while the editor is open.
  const canStart = isLoaded && page.mayEdit && kind !== 'edit';
  const toRun = records.value?.toRun;
  return (
    <div ref={place} class="page" tabIndex={-1}>
      <PageHeader
        title="Edit classes"
        underTabs
        lede={
          toRun && (
            <Link
              class="tap-link"
              href={href('/class', { session: toRun.id })}
              data-testid="groups-back-to-run"
            >
              {toRun.label}
            </Link>
          )
        }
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
      <Loaded records={records} what="the classes">
        {({ moveUps }) => <Classes page={page} moveUps={moveUps} />}
      </Loaded>
    </div>
  );
}

function Classes({ page, moveUps }: { page: OpenClasses; moveUps: MoveUpMarks }) {
  const mode = page.mode.value;
  if (mode.kind === 'edit') {
    // The key gives each class an editor of its own: going from one class to another, or to 'new',
    // mounts it afresh.
    return <ClassEditor key={mode.team?.team_id ?? 'new'} page={page} team={mode.team} />;
  }
  // As last read: another window may have moved the child since the panel opened.
  const moved =
    mode.kind === 'move' && (page.childById.value.get(mode.child.student_id) ?? mode.child);
  return (
    <>
      {/* The move panel says it beside its buttons. */}
      {page.error.value && !moved && <Alert tone="alert">{page.error.value}</Alert>}
      {!page.mayEdit && (
        <Alert data-testid="teams-read-only">Only the lead teacher can change classes.</Alert>
      )}
      {moved && (
        <div data-testid="move-panel">
          <MovePanel key={moved.student_id} page={page} child={moved} />
        </div>
      )}
      <PlacementPanel page={page} />
      <ClassList page={page} moveUps={moveUps} />
    </>
  );
}
