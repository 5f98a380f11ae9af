/*
 * Shows all classes side by side or a single one, as the route and the last tab decide.
 * `ClubClasses` reads the records and settles the tab; `OpenTab` turns the records into one
 * context and a model for each class, which the tabs and either view share. Picks go through
 * `openClass`, which only replaces the route: the new tab and session come back from the router on
 * the next render. The last tab is kept in a preference too, for a route that names no class.
 */
import { useEffect, useLayoutEffect, useMemo, useRef } from 'preact/hooks';
import { unplacedActiveChildren } from '../../rules/club/figures/classes-overview.ts';
import { classesContext, classModel } from '../../rules/club/overview/class-model.ts';
import {
  ALL_TAB,
  OVERVIEW_KEY,
  parseSessionPick,
  pickClassTab,
  pickedColumn,
} from '../../rules/club/overview/class-picks.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { enrollmentOf } from '../../rules/model/enrollment.ts';
import { sortLiveTeams } from '../../rules/model/team.ts';
import { PartOfRecords } from '../../shell/phones/PartOfRecords.tsx';
import { preference } from '../../shell/preference.ts';
import { replaceRoute, router } from '../../shell/routing/router.ts';
import { WithClub } from '../../shell/WithClub.tsx';
import { focusIfLost } from '../../ui/focus-if-lost.ts';
import { lazyPart } from '../../ui/lazy-part.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loaded } from '../../ui/status/Loaded.tsx';
import { Loading } from '../../ui/status/Loading.tsx';
import { AllClassesView } from './AllClassesView.tsx';
import styles from './Classes.module.css';
import { ClassTabs } from './ClassTabs.tsx';
import { SoundsByClass } from './sounds/SoundsByClass.tsx';
import { type ClassesPageRecords, useClassesRecords } from './use-classes-records.ts';

/**
 * Loaded apart from this page, with a waiting sign if a class is opened before its code has come.
 */
const ClassPage = lazyPart(async () => (await import('./class-page/ClassPage.tsx')).ClassPage, {
  waiting: <Loading />,
});

const lastTab = preference('qv-classes-tab', text => text);

/** Where adults follow their classes between club days: all side by side, or one of them. */
export function Classes() {
  return (
    <WithClub title="Classes" icon="students">
      {club => <ClubClasses club={club} />}
    </WithClub>
  );
}

function ClubClasses({ club }: { club: Cohort }) {
  const { records, readSession } = useClassesRecords(club);
  const teams = records.value?.data.teams;
  // Only at first that of any window: a class picked in another one must not change what is shown here.
  const ownTab = useRef(lastTab.read());
  // Until the teams are read no class can be checked, so all classes stand in. The route's class
  // is offered first, then the last one shown here.
  const tab = teams ? pickClassTab(router.query.get('class'), ownTab.current, teams) : ALL_TAB;
  useEffect(() => {
    if (!teams) return;
    // Kept up to date so that a later route without a class stays on the class now shown.
    ownTab.current = tab;
    lastTab.write(tab);
  }, [tab, teams]);

  return (
    <div class="page" data-testid="classes" data-tab={tab}>
      <h1 class="visually-hidden">Classes</h1>
      <PartOfRecords />
      <Loaded records={records} what="the club">
        {read => <OpenTab club={club} records={read} tab={tab} onCreated={readSession} />}
      </Loaded>
    </div>
  );
}

interface OpenTabProps {
  club: Cohort;
  records: ClassesPageRecords;
  tab: string;
  /**
   * Gets the id of the new session, so that it can be read on its own.
   */
  onCreated: (sessionId: string) => void;
}

function OpenTab({ club, records, tab, onCreated }: OpenTabProps) {
  const { data, sounds, soundsFailure } = records;
  // Built anew only when other records arrive. A change of tab or session keeps the context, and
  // with it the class models.
  const context = useMemo(() => classesContext(club, records.today, records), [records]);
  const classes = useMemo(
    () => sortLiveTeams(data.teams).map(team => classModel(context, team)),
    [context],
  );
  const unplaced = useMemo(() => unplacedActiveChildren(data.students, data.teams), [data]);
  // Undefined for the tab of all classes, which then shows the grid and the sounds.
  const selected = classes.find(({ team }) => team.team_id === tab);
  const pick = parseSessionPick(router.query.get('session'));
  // A session has a meaning only within a class, so without one there is no column.
  const column = selected ? pickedColumn(pick, context.split) : null;
  // The text changes with the class or the column, not when the same view gets fresh records; a
  // refresh thus never moves the page.
  const body = useArrival(`${tab} ${column?.key}`);
  // After the first picture, so that no tap has to wait for it.
  useEffect(() => void ClassPage.fetchCode(), []);

  // The key on `ClassPage` gives each class a page of its own, so no state is carried from one
  // class to the next; another session of the same class keeps the page.
  return (
    <>
      <ClassTabs
        tab={tab}
        classes={classes}
        activeChildren={data.students.filter(child => enrollmentOf(child) === 'ACTIVE').length}
        unplaced={unplaced.length}
        onPick={openClass}
      />
      {soundsFailure && (
        <Alert tone="alert" data-testid="classes-sounds-unread">
          Could not read the sounds and catch-up groups: {soundsFailure}
        </Alert>
      )}
      <div ref={body} tabIndex={-1} class={styles.body}>
        {selected ? (
          <ClassPage
            key={tab}
            club={club}
            context={context}
            model={selected}
            column={column}
            sounds={sounds}
            onPick={key => openClass(tab, key)}
            onCreated={onCreated}
          />
        ) : (
          <>
            {sounds && classes.length > 0 && (
              <SoundsByClass classes={classes} {...sounds} onopen={openClass} />
            )}
            <AllClassesView
              context={context}
              classes={classes}
              unplaced={unplaced}
              onOpen={openClass}
            />
          </>
        )}
      </div>
    </>
  );
}

/** Without a history entry: "Back" leaves the screen, however much was looked at in it. */
function openClass(tab: string, key = OVERVIEW_KEY): void {
  // The overview and the tab of all classes have no session in the route: `openClass('ALL', 'w3')`
  // drops "w3".
  const isSession = key !== OVERVIEW_KEY && tab !== ALL_TAB;
  replaceRoute('/classes', { class: tab, session: isSession ? key : undefined });
}

/** What was picked far down the page starts at its top, for the eye and for the keyboard. */
function useArrival(view: string) {
  const body = useRef<HTMLDivElement>(null);
  // Starts as the first view, so that opening the page neither scrolls nor takes the focus.
  const shown = useRef(view);
  // Runs before the new view is painted, so it is never seen at the old scroll position.
  useLayoutEffect(() => {
    if (shown.current === view) return;
    shown.current = view;
    // A wide window scrolls the main area, a narrow one the document.
    body.current?.closest('main')?.scrollTo({ top: 0 });
    window.scrollTo({ top: 0 });
    // The body has a `tabIndex` of -1 so that it can take the focus here without being a stop for
    // the Tab key.
    focusIfLost(body.current);
  }, [view]);
  return body;
}
