/*
 * Draws the club's dashboard from records that were already read. Two memoised calculations feed
 * it: the figures fill the tiles and charts, and the model fills the strip, the to-dos and the
 * class table. Rights and the state of following a laptop decide what the model may offer. Picking
 * a child in the to-dos sets a local signal, which opens the panel for that child until it is
 * closed.
 */
import { useSignal } from '@preact/signals';
import { useMemo } from 'preact/hooks';
import type { DashboardData } from '../../rules/dashboard/dashboard-data.ts';
import { dashboardFigures } from '../../rules/dashboard/dashboard-figures.ts';
import { dashboardModel } from '../../rules/dashboard/dashboard-model.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { phonesBanner } from '../../shell/background/phones-banner.ts';
import { PartOfRecords } from '../../shell/phones/PartOfRecords.tsx';
import { wayToNewerList } from '../../shell/phones/way-to-list.ts';
import { mayOpenPath } from '../../shell/session/permissions.ts';
import type { Permission } from '../../shell/session/roles.ts';
import { session } from '../../shell/session/session.ts';
import { Alert } from '../../ui/status/Alert.tsx';
import styles from './ClubAtAGlance.module.css';
import { DashClasses } from './DashClasses.tsx';
import { DashStrip } from './DashStrip.tsx';
import { DashTiles } from './DashTiles.tsx';
import { FirstSteps } from './FirstSteps.tsx';
import { OnDemand } from './OnDemand.tsx';
import { type ChildPick, PickedChild } from './PickedChild.tsx';
import { DashTodo } from './todo/DashTodo.tsx';
import type { DashboardRecords } from './use-dashboard-records.ts';
import { useExtras } from './use-extras.ts';

/**
 * Charts and music are imported dynamically and rendered for a club with an active child, so an
 * empty club does not ask for them.
 */
const loadCharts = () => import('./charts/DashCharts.tsx');
const loadMusic = () => import('../../media/audio/music/DashMusic.tsx');

/**
 * Shown in place of the part when its import fails; the rest of the dashboard stays usable.
 */
const NO_CHARTS = <Alert tone="careful">The charts could not load on this device.</Alert>;
const NO_MUSIC = <Alert tone="careful">The music could not load on this device.</Alert>;

/** Who may only read these pages can do nothing there that a to-do asks for. */
const TO_ACT_ON_PAGE: Readonly<Partial<Record<string, Permission>>> = {
  '/assessment': 'assessment.run',
  '/assessment/skill': 'assessment.run',
  '/huddle': 'promotion.approve',
};

interface ClubAtAGlanceProps {
  club: Cohort;
  today: string;
  data: DashboardData;
  records: DashboardRecords;
}

export function ClubAtAGlance({ club, today, data, records }: ClubAtAGlanceProps) {
  // Null until the extras are there, which the class table shows as sounds not ready yet.
  const extras = useExtras(club, data, today);
  // Who may not merge results gets a count of 0, so the model has no waiting packs to mention.
  const phonePacks = session.can('bundle.merge_results') ? phonesBanner.count : 0;
  const isFollowing = session.followsLaptop;
  // Depends on the club's updated_at instead of the club object, so a new object with the same
  // stamp does not bring a new calculation.
  const figures = useMemo(
    () => dashboardFigures({ data, cohort: club, today }),
    [data, club.updated_at],
  );
  // Extras and waiting packs are dependencies here but not above, so their arrival rebuilds the
  // to-dos and class rows and leaves the figures as they are.
  const model = useMemo(() => {
    const listFrom = isFollowing ? wayToNewerList() : null;
    // Tells whether this person can act on a page, not just open it. For '/huddle' both the path
    // and 'promotion.approve' must be allowed; a path that the table does not list needs the first
    // check alone.
    const can = (path: string) => {
      const toAct = TO_ACT_ON_PAGE[path];
      return mayOpenPath(path) && (!toAct || session.can(toAct));
    };
    return dashboardModel({ data, cohort: club, today, extras, can, phonePacks, listFrom });
  }, [data, club.updated_at, extras, phonePacks, isFollowing]);
  // Keeps the element along with the id, so the panel is told where the pick came from.
  const picked = useSignal<ChildPick | null>(null);
  // Counts active children, unlike isNew below: a club whose children are all inactive has no
  // charts or music, yet is not new.
  const hasChildren = data.students.some(child => child.active);
  const { next, strip } = model;
  // A device that follows the laptop is not treated as new even with no records, since they may
  // still come from there. One session or one child, active or not, also ends the first steps.
  const isNew = !isFollowing && data.students.length === 0 && data.sessions.length === 0;

  return (
    <div class={styles.dashboard} data-testid="dashboard">
      <PartOfRecords />
      {isNew && <FirstSteps />}
      {strip && next && (
        <DashStrip
          strip={strip}
          next={next}
          students={data.students}
          today={today}
          hasChildren={hasChildren}
          isFollowing={isFollowing}
        />
      )}
      {/* The to-dos come first: on a phone they would lie below a card for every class. */}
      <div class={styles.todo} data-testid="dash-todo-col">
        {data.backupFailure && (
          <Alert tone="alert">
            Could not read the backup settings, so backups may have stopped: {data.backupFailure}
          </Alert>
        )}
        {!isNew && (
          <DashTodo
            todos={model.todos}
            next={next}
            students={session.can('roster.view') ? data.students : null}
            onpick={(id, element) => {
              picked.value = { id, element };
            }}
            oncontact={records.markContacted}
            contactError={records.contactError}
          />
        )}
        {hasChildren && (
          <OnDemand load={loadMusic} failed={NO_MUSIC}>
            {({ DashMusic }) => <DashMusic />}
          </OnDemand>
        )}
      </div>
      <div class={styles.status} data-testid="dash-status">
        <DashTiles
          attendance={figures.attendance}
          placement={figures.placement}
          home={figures.home}
        />
        <DashClasses
          classes={model.classes}
          pack={model.pack}
          soundsReady={extras !== null}
          soundsFailure={extras?.failure}
        />
        {hasChildren && (
          <OnDemand load={loadCharts} failed={NO_CHARTS}>
            {({ DashCharts }) => (
              <DashCharts
                attendance={{ bars: figures.chart, gap: figures.gap }}
                levels={{
                  levels: figures.levels,
                  startLabel: figures.levelsStart,
                  bigAssessment: figures.bigAssessment,
                }}
              />
            )}
          </OnDemand>
        )}
      </div>
      {picked.value && (
        <PickedChild
          pick={picked.value}
          data={data}
          next={next}
          matrix={extras?.matrix}
          onsaved={records.showPlan}
          onclose={() => {
            picked.value = null;
          }}
        />
      )}
    </div>
  );
}
