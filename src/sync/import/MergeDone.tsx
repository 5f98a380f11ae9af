import { useEffect, useMemo } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import { countText } from '../../base/figure-text.ts';
import { sum } from '../../base/sum.ts';
import { loadClub } from '../../data/load-club.ts';
import { AUTO_TEAM_STAMP } from '../../rules/club/classes/default-teams.ts';
import { adultsLike, usualSeatOf } from '../../rules/club/sessions/session-adults.ts';
import { wayToRun } from '../../rules/club/sessions/session-days.ts';
import { NOTHING_CAME_TEXT, STILL_ON_PHONE_TEXT } from '../../rules/devices/packs/pack-words.ts';
import { hasRunOnItsDay } from '../../rules/model/begun.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { seatLabel } from '../../rules/model/seats.ts';
import { isLiveTeam } from '../../rules/model/team.ts';
import type { SyncBundle } from '../../rules/sync/bundle/sync-bundle.ts';
import { isCanonicallyEqual } from '../../rules/sync/merge/canonical-json.ts';
import { incomingLists } from '../../rules/sync/merge/merge-lists.ts';
import { phonesBanner } from '../../shell/background/phones-banner.ts';
import { isKeptOffline, isTouchDevice } from '../../shell/device.ts';
import { loadIsFollowing } from '../../shell/phones/is-following.ts';
import { PhonesNeedList } from '../../shell/phones/PhonesNeedList.tsx';
import { Link } from '../../shell/routing/Link.tsx';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href, replaceRoute } from '../../shell/routing/router.ts';
import { mayOpenPath } from '../../shell/session/permissions.ts';
import { session } from '../../shell/session/session.ts';
import { sessionAnchors } from '../../shell/session-anchors.ts';
import { OfflineNote } from '../../shell/updates/OfflineNote.tsx';
import { useRecords } from '../../shell/use-records.ts';
import type { SyncPlan } from '../../store/sync-plan.ts';
import type { TableName } from '../../store/tables.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Loaded } from '../../ui/status/Loaded.tsx';
import { PageStep } from '../PageStep.tsx';
import { OutrunPlans } from '../preview/OutrunPlans.tsx';
import { unlistedText } from '../preview/unlisted-text.ts';
import { SameNames } from '../SameNames.tsx';
import { whenText } from '../when-text.ts';
import { chosenSource, leadsToClasses, leadsToReview } from './import-links.ts';
import { PacksLeft } from './PacksLeft.tsx';

export interface MergeDoneProps {
  bundle: SyncBundle;
  plan: SyncPlan;
  /** Also shown before the merge, but what they ask for can only be done now. */
  notices: readonly string[];
  /** How many children have results here, but are only on the device that added them. */
  unlisted: number;
  /** The merged pack is still on the connection helper. */
  isPackLeft: boolean;
  /** The device had no club before. */
  isFirst: boolean;
  onMore: () => void;
}

const RESULTS: readonly TableName[] = [
  'assessments',
  'diagnostics',
  'liveObservations',
  'quizAttempts',
];

/** The records by kind, for an adult who has sent so many children and reads another number. */
function savedText({ keep, fresh }: SyncPlan): string {
  const saves = [...keep, ...fresh];
  const tables = saves.map(({ table }) => table);
  const count = (table: TableName) => tables.filter(saved => saved === table).length;
  const clubs = count('cohorts');
  const away = saves.filter(({ table, put }) => table === 'students' && !put.active).length;
  const closed = saves.filter(({ table, put }) => table === 'teams' && !isLiveTeam(put)).length;
  const named = [
    [count('students') - away, 'child', 'children'],
    [away, 'paused or former child', 'paused or former children'],
    [count('teams') - closed, 'class', 'classes'],
    [closed, 'deleted class', 'deleted classes'],
    [count('classSessions'), 'session'],
    [count('assessments'), 'assessment'],
    [count('diagnostics'), 'skill check'],
    [count('liveObservations'), 'class note'],
    [count('quizAttempts'), 'quiz answer'],
  ] as const;
  const others = tables.length - clubs - sum(named.map(([number]) => number));
  const counts = [...named, [others, 'other record'] as const]
    .filter(([number]) => number > 0)
    .map(([number, one, more]) => countText(number, one, more));
  return [...counts, ...(clubs > 0 ? ['the club’s settings'] : [])].join(', ');
}

/** A phone that was in step before the tests has sent none, and what follows from the laptop's own looks like them. */
function hasNoResults({ keep, fresh }: SyncPlan, { kind }: SyncBundle): boolean {
  const isResult = ({ table }: { table: TableName }) => RESULTS.includes(table);
  return kind === 'RESULTS_SUMMARY' && ![...keep, ...fresh].some(isResult);
}

/** A session also comes for its plan or its queue alone. */
function hasCheckIn({ keep, fresh }: SyncPlan): boolean {
  return [...keep, ...fresh].some(({ table, put, planned_version }) => {
    if (table !== 'classSessions') return false;
    const before = (planned_version as ClassSession | undefined)?.attendance_records ?? [];
    return put.attendance_records.some(
      mark => !before.some(known => isCanonicallyEqual(known, mark)),
    );
  });
}

function noResultsText(plan: SyncPlan, { created_at }: SyncBundle): string {
  const from = `it is from ${whenText(created_at)}.`;
  return hasCheckIn(plan)
    ? `The check-in came with it, but no new results: ${from} ${STILL_ON_PHONE_TEXT}`
    : `No new results came with it: ${from} ${NOTHING_CAME_TEXT}`;
}

/** Nobody has made or sent these: they come with the first levels. */
function hasFirstClasses({ keep, fresh }: SyncPlan, bundle: SyncBundle): boolean {
  const sent = new Set(incomingLists(bundle).teams.map(({ team_id }) => team_id));
  return [...keep, ...fresh].some(
    ({ table, put }) =>
      table === 'teams' &&
      put.updated_by_device === AUTO_TEAM_STAMP.updated_by_device &&
      !sent.has(put.team_id),
  );
}

/** Phones mostly send in the middle of a session or at its end, and the adult goes on there. */
function wayToSession(): { label: string; href: string } | null {
  const { current } = sessionAnchors;
  if (!current) return null;
  const now = new Date();
  const today = localDate(now);
  const { class_session_id: id, session_date, ended_at } = current;
  // A phone is not told whether the laptop's session has begun.
  const toRun = leadsToReview() ? null : wayToRun(current, now, !isTouchDevice());
  if (toRun) return { label: toRun, href: href('/class', { session: id }) };
  const isReviewDue = session_date === today || (session_date < today && !ended_at);
  return (leadsToReview() || (isReviewDue && hasRunOnItsDay(current))) && mayOpenPath('/huddle')
    ? { label: 'Session review', href: href('/huddle', { session: id }) }
    : null;
}

/**
 * Two helpers whose lead teacher has left already: the phone that sent takes its results for sent, and this one those
 * that it merged for known elsewhere, so neither asks for them again.
 */
function ResultsToPassOn({ bundle, plan }: Pick<MergeDoneProps, 'bundle' | 'plan'>) {
  const mayBeNew =
    bundle.kind === 'RESULTS_SUMMARY' &&
    plan.keep.length + plan.fresh.length > 0 &&
    session.cohort?.created_by_device !== bundle.from_device;
  const isFollowing = useRecords(async () => mayBeNew && loadIsFollowing(), [mayBeNew]).value;
  if (!isFollowing) return null;
  return (
    <Alert tone="careful" data-testid="merge-pass-on">
      Were these results sent only to this device? Then the lead teacher’s device still needs them.
      Send them on from here: <Link href={href('/export')}>Data › Export</Link>, “Results”, “All
      weeks”
    </Alert>
  );
}

/** Adults get their children and tasks by their names, which each has typed in here anew. */
function OwnSeat({ sessions }: { sessions: readonly ClassSession[] }) {
  if (!session.teacher) return null;
  const { display_name: name } = session.teacher;
  const seat = usualSeatOf(name, sessions);
  const others = adultsLike(name, sessions);
  if (!seat && others.length === 0) return null;
  return (
    <p data-testid="merge-own-seat">
      {seat
        ? `${name} is ${seatLabel(seat)} in this club’s sessions: you see that adult’s children and tasks here. Are you another ${name}? Add your family name:`
        : `Are you ${others.join(' or ')} in this club’s sessions? If so, change your name and seat on this device to these, to see your children and tasks here:`}{' '}
      <Link href={href('/settings/teachers')}>Settings › Teachers</Link>
    </p>
  );
}

export function MergeDone(props: MergeDoneProps) {
  const { bundle, plan, notices, unlisted, isPackLeft, isFirst, onMore } = props;
  const isInClasses = hasFirstClasses(plan, bundle);
  const saved = countText(plan.keep.length + plan.fresh.length, 'record');
  const deleted = plan.deletes.length > 0 ? `, ${plan.deletes.length} deleted` : '';
  const isFromSync = chosenSource() === 'laptop' && session.can('assessment.run');
  // Whoever has just got their first list was at no session to go back to.
  const isNewHere = isFirst && bundle.kind !== 'FULL';
  // As a rule the club began on the laptop, which has its own results.
  const isFromLaptop = bundle.cohort?.created_by_device === bundle.from_device;
  const isOfOldPhone = isFirst && bundle.kind === 'FULL' && isTouchDevice() && !isFromLaptop;
  const toSession = isNewHere || isFromSync || leadsToClasses() ? null : wayToSession();
  // A phone that joins over a slow line is often put away before it has loaded the whole application.
  const isLoading = useMemo(() => isFirst && isTouchDevice() && !isKeptOffline(), []);
  const hasMore = !isPackLeft && phonesBanner.count > 0;
  const isOver = !hasMore && !leadsToClasses();
  // Unlocked again, the page would ask for what is merged already.
  useEffect(() => (isOver ? session.beforeLock(() => replaceRoute('/')) : undefined), [isOver]);
  const { cohort } = session;
  const club = useRecords(
    async () => cohort && loadClub(cohort.cohort_id, ['students', 'teams', 'classSessions']),
    [cohort],
  );
  return (
    <PageStep>
      <Card title="Merged" data-testid="merge-done">
        <Alert tone="good" role="status">
          <p>{`${saved} saved${deleted}.`}</p>
          <p data-testid="merge-saved">{savedText(plan)}</p>
          {isInClasses && (
            <p data-testid="merge-first-classes">
              The app made a class for each level that had none, and put every child who has a level
              in one.{' '}
              {leadsToClasses() || !session.can('teams.edit') ? (
                'Check them next.'
              ) : (
                <Link href={href('/groups')}>Check them next</Link>
              )}
            </p>
          )}
        </Alert>
        <OutrunPlans texts={notices} />
        {!hasMore && hasNoResults(plan, bundle) && (
          <Alert tone="careful" data-testid="merge-no-results">
            {noResultsText(plan, bundle)}
          </Alert>
        )}
        {!isFirst && <ResultsToPassOn bundle={bundle} plan={plan} />}
        {unlisted > 0 && (
          <Alert tone="careful" data-testid="merge-unlisted">
            {unlistedText(unlisted)} On the device that added them, open Data › Export and send the
            “Children's list”. Then import it here.
          </Alert>
        )}
        <Loaded records={club} what="the children’s list">
          {read =>
            read && (
              <>
                <SameNames students={read.students} />
                {isNewHere && <OwnSeat sessions={read.classSessions} />}
                {/* Where the classes come next, that page says so once they are right. */}
                {!isFirst && !leadsToClasses() && (
                  <PhonesNeedList club={{ ...read, sessions: read.classSessions }} />
                )}
              </>
            )
          }
        </Loaded>
        {isPackLeft && (
          <Alert tone="careful" data-testid="phone-pack-leftover">
            Merged, but the pack could not be removed from the helper. Discard it in From phones.
          </Alert>
        )}
        {hasMore && <PacksLeft onMore={onMore} />}
        {isFirst && session.can('settings.open') && (
          <p data-testid="merge-adults">
            PINs do not come with it. Does another adult use this device, too? Add them:{' '}
            <Link href={href('/settings/teachers')}>Settings › Teachers</Link>
          </p>
        )}
        {isFirst && (bundle.kind === 'FULL' || !isTouchDevice()) && (
          <Alert tone="careful" data-testid="merge-other-devices">
            {bundle.kind === 'FULL'
              ? 'Was a device lost?'
              : 'A children’s list has no results. Does the club go on with this laptop, or was a device lost?'}{' '}
            Import the newest backup of every device: each may have children, check-ins and results
            of its own. On each phone, make a new one first: Data › Export, “Everything (backup
            file)”.
          </Alert>
        )}
        {/* A merge takes the records for sent, and a phone's codes carry one week: nothing else would ask for them. */}
        {isOfOldPhone && (
          <p data-testid="merge-unsent">
            Is there a club laptop, too? It may lack what the old phone had not sent. Send that from
            here: <Link href={href('/export')}>Data › Export</Link>, “Results”, “All weeks”
          </p>
        )}
        {isFirst && bundle.kind === 'FULL' && mayOpenPath('/data/backup') && (
          <p data-testid="merge-backup">
            This device saves no backups yet. Start now:{' '}
            <Link href={href('/data/backup')}>Data › Backup</Link>
          </p>
        )}
        {leadsToClasses() && session.can('teams.edit') && (
          <FormActions>
            <LinkButton
              href={href('/groups')}
              variant={hasMore ? 'plain' : 'primary'}
              data-testid="merge-to-classes"
            >
              {isInClasses ? 'Next: Check the classes' : 'Next: Put children in classes'}
            </LinkButton>
            <Button data-testid="merge-another" onClick={onMore}>
              Merge another device
            </Button>
          </FormActions>
        )}
        <FormActions>
          {isFromSync && (
            <LinkButton href={href('/teacher/sync')} variant="primary" data-testid="merge-to-sync">
              Back to Sync
            </LinkButton>
          )}
          {toSession && (
            <LinkButton
              href={toSession.href}
              variant={hasMore ? 'plain' : 'primary'}
              data-testid="merge-to-session"
            >
              {toSession.label}
            </LinkButton>
          )}
          <LinkButton
            href={href('/')}
            variant={hasMore || leadsToClasses() || isFromSync || toSession ? 'plain' : 'primary'}
          >
            Go to Dashboard
          </LinkButton>
          <LinkButton href={href('/students')}>Children</LinkButton>
          <Button data-testid="import-more" onClick={onMore}>
            Import more
          </Button>
        </FormActions>
        {/* Its text changes by itself, which must not move the buttons. */}
        {isLoading && <OfflineNote what="the app" />}
      </Card>
    </PageStep>
  );
}
