/*
 * Shows the club's children by group, one column for each list that `groupNameLists` gives.
 * `OurGroups` reads students and teams once into a `PageRecords`, `groupsOf` turns them into lists
 * and band rows, and `GroupColumn` draws one list with its shapes and class names. After that
 * first read the list changes only when children are deleted or when somebody retries after a
 * failure. A new store entry therefore does not appear until the page is opened again.
 */
import { useEffect, useMemo } from 'preact/hooks';
import { loadClub } from '../../data/load-club.ts';
import { type BandRow, classesByBand } from '../../rules/club/classes/band-rows.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Team } from '../../rules/model/team.ts';
import type { Track } from '../../rules/model/tracks.ts';
import { type GroupNames, groupNameLists } from '../../rules/screen/group-names.ts';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { PageRecords } from '../../shell/use-records.ts';
import { onChildrenDeleted } from '../../shell/windows/club-changes.ts';
import { classNames } from '../../ui/class-names.ts';
import { BandMark } from '../../ui/teams/BandMark.tsx';
import { bandShapeName } from '../../ui/teams/band-names.ts';
import { ScreenClassLogo } from '../../ui/teams/ScreenClassLogo.tsx';
import { bandStyle } from '../../ui/teams/track-colors.ts';
import { FitText } from '../frame/FitText.tsx';
import look from '../frame/look.module.css';
import { ScreenNotice } from '../frame/ScreenNotice.tsx';
import { ScreenShell } from '../frame/ScreenShell.tsx';
import { LoadFailure, ScreenLoading } from '../frame/ScreenStatus.tsx';
import styles from './GroupsScreen.module.css';

/** With more names in any column, all are set in two. */
const ROOMY_NAMES = 10;

/**
 * `OurGroups` is mounted only with a club id, so its loader need not handle a missing one.
 */
export default function GroupsScreen() {
  const clubId = session.cohort?.cohort_id;
  return (
    <ScreenShell screen="groups" tag="Groups" exit={href('/groups')}>
      {clubId ? <OurGroups clubId={clubId} /> : <ScreenNotice title="No class yet" />}
    </ScreenShell>
  );
}

function OurGroups({ clubId }: { clubId: string }) {
  // Tied to the club id: another club gives new records, and the effects below then read and
  // listen for those.
  const records = useMemo(() => new PageRecords(() => loadGroups(clubId)), [clubId]);
  useEffect(() => void records.read(), [records]);
  // The list stays as it was shown, but for a child whose family took back its consent.
  useEffect(
    () =>
      onChildrenDeleted(deleted => {
        // Works on the records in memory and reads nothing from the store. Before the first read
        // has succeeded there is nothing to take away, and the value stays undefined.
        void records.change(async shown => shown && withoutChildren(shown, deleted));
      }),
    [records],
  );
  const { value, failure } = records;
  // Grouping runs again only when the records change, not at each drawing.
  const groups = useMemo(() => value && groupsOf(value), [value]);
  // One long column decides for the whole page: 10 names in the longest leave it roomy, 11 make
  // every column dense. While nothing is loaded this is undefined.
  const isDense = groups?.lists.some(({ names }) => names.length > ROOMY_NAMES);
  return (
    <div class={look.page}>
      <h1 class={look.heading}>Our groups</h1>
      {!groups && failure === null && <ScreenLoading />}
      {failure !== null && <LoadFailure message={failure} onRetry={records.read} />}
      {groups && (
        <FitText class={classNames(styles.room, isDense && styles.dense)}>
          <div
            class={styles.columns}
            data-testid="screen-groups"
            data-dense={isDense}
            // The arrow keys must reach the end of a list too long for the screen.
            tabIndex={isDense ? 0 : undefined}
          >
            {groups.lists.map(list => (
              <GroupColumn key={list.band ?? 'none'} list={list} bandRows={groups.bandRows} />
            ))}
          </div>
        </FitText>
      )}
    </div>
  );
}

interface GroupRecords {
  students: readonly Student[];
  teams: readonly Team[];
}

async function loadGroups(clubId: string): Promise<GroupRecords> {
  // Read apart so that they can fail apart: without students the load fails, while without teams
  // it goes on with an empty list and the columns merely lack class names.
  const [{ students }, { teams }] = await Promise.all([
    loadClub(clubId, ['students']),
    // The children stand under their shapes also without the classes' names.
    loadClub(clubId, ['teams']).catch(() => ({ teams: [] })),
  ]);
  return { students, teams };
}

const groupsOf = ({ students, teams }: GroupRecords) => ({
  lists: groupNameLists(students, teams),
  bandRows: classesByBand(teams),
});

/**
 * Builds a new object, which makes the memo above group the children again. Ids that are not in
 * the list change nothing.
 */
const withoutChildren = ({ students, teams }: GroupRecords, ids: readonly string[]) => ({
  students: students.filter(child => !ids.includes(child.student_id)),
  teams,
});

function GroupColumn({ list, bandRows }: { list: GroupNames; bandRows: readonly BandRow[] }) {
  const { band, names } = list;
  // The mixed group stands for two tracks, so its column gets both shapes and the classes of both.
  // A null band gives no track, hence no shape, no class and the words “Not in a group yet”.
  const tracks: Track[] = band === 'MIXED' ? ['INT', 'ADV'] : band ? [band] : [];
  const classes = bandRows.flatMap(row => (tracks.includes(row.band) ? row.classes : []));
  // A column takes its colour from its first track, so the mixed one looks like INT. Names and
  // classes are keyed by their place, because two children may share a name.
  return (
    <section
      class={styles.column}
      style={tracks[0] && bandStyle(tracks[0])}
      data-testid="screen-team"
      data-band={tracks.map(bandShapeName).join('-') || 'none'}
    >
      <h2 class={styles.head}>
        {tracks.length === 0 && <span class={look.muted}>Not in a group yet</span>}
        <span class={styles.shapes}>
          {tracks.map(track => (
            <BandMark key={track} band={track} label={bandShapeName(track)} />
          ))}
        </span>
        {classes.map(({ name, logo }, index) => (
          <span key={index} class={styles.className} data-testid="screen-team-class">
            <ScreenClassLogo logo={logo} size="1.1em" /> {name}
          </span>
        ))}
      </h2>
      <ul
        class={classNames(look.list, styles.names)}
        aria-label={band ? 'Children in this group' : 'Children not in a group yet'}
      >
        {names.map((name, index) => (
          <li key={index}>{name}</li>
        ))}
      </ul>
    </section>
  );
}
