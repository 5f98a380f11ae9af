/*
 * Draws the children that the filters leave as a table, or explains why there are none. The rows
 * shown are a slice that useGrowingCount sizes, so a long list need not be drawn at once.
 * RosterList reads the signals for each child and hands plain values to RosterRow, which lets a
 * row skip drawing when its values stay the same. NoRows picks its words from the same filters.
 */
import type { StatusFilter } from '../../rules/club/children/roster-status.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { EmptyState } from '../../ui/status/EmptyState.tsx';
import { useGrowingCount } from '../../ui/use-growing-count.ts';
import type { OpenRoster } from './open-roster.ts';
import styles from './RosterList.module.css';
import { RosterRow } from './RosterRow.tsx';

/**
 * Names the table for screen readers by the chosen status. The Record type makes a new status fail
 * to compile until it has a text here and in NOBODY.
 */
const TABLE_LABELS: Record<StatusFilter, string> = {
  ACTIVE: 'Children in the club',
  PAUSED: 'Paused children',
  ALUMNI: 'Alumni',
  ALL: 'All children on the list',
};

/**
 * Used when the status itself has no children, before any class is blamed for it.
 */
const NOBODY: Record<StatusFilter, string> = {
  ACTIVE: 'No children yet.',
  PAUSED: 'No paused children.',
  ALUMNI: 'No alumni.',
  ALL: 'No children yet.',
};

export function RosterList({ roster }: { roster: OpenRoster }) {
  const children = roster.shown.value;
  const { nameOf, infoOf, readingOf, presenceOf, marks } = roster;
  // One string for the three filters, so that it compares by value: typing “obi” changes its last
  // part and thereby the whole.
  const filters = [roster.status.value, roster.team.value, roster.search.value].join();
  // Stands above the early return, because a hook has to run on every render, with an empty list
  // too. The last argument is true while the sessions are still being read.
  const drawn = useGrowingCount(children.length, filters, !roster.sessions.value);
  if (children.length === 0) return <NoRows roster={roster} />;
  // aria-rowcount tells the full length, as the table may hold fewer rows than there are: 200
  // children give 201 with the header row, however many are drawn. The legend likewise looks for
  // marks among all the children shown by the filters, drawn or not.
  return (
    <>
      <div class={styles.frame}>
        <table
          class={styles.table}
          aria-label={TABLE_LABELS[roster.status.value]}
          aria-rowcount={children.length + 1}
          data-testid="roster-table"
        >
          <thead>
            <tr>
              <th scope="col">Child</th>
              <th scope="col">Class</th>
              <th scope="col" title="Entry cohort: the year and quarter the child joined">
                Entry
              </th>
              <th
                scope="col"
                title="Home ticked at check-in, out of the last 4 sessions the child was here"
              >
                Home
              </th>
              <th scope="col">Skill check</th>
              <th scope="col">Action</th>
            </tr>
          </thead>
          <tbody>
            {children.slice(0, drawn).map(child => (
              <RosterRow
                key={child.student_id}
                child={child}
                name={nameOf.value(child)}
                info={infoOf.value(child)}
                isNew={roster.isNew(child)}
                mark={marks.value.get(child.student_id)}
                reading={readingOf.value(child)}
                presence={presenceOf.value(child)}
                roster={roster}
              />
            ))}
          </tbody>
        </table>
      </div>
      <p class={styles.legend} data-testid="roster-legend">
        For teachers only. Home: how many of the child’s last 4 sessions here had Home ticked at
        check-in. Skill check: the latest skill check; under it, the latest placement.
        {children.some(child => marks.value.has(child.student_id)) &&
          ` “Move up?” and “Watch” are hints from each child’s latest placement; ${
            session.can('teams.edit') ? 'decide in Edit classes' : 'the lead teacher decides'
          }.`}
      </p>
    </>
  );
}

function NoRows({ roster }: { roster: OpenRoster }) {
  // Trimmed, so that a search of nothing but spaces counts as no search.
  const search = roster.search.value.trim();
  // Looks at `listed` and not at `shown`, which is known to be empty here. This separates a status
  // without children from a class without them.
  const isNobody = roster.listed.value.length === 0;
  // Asks whether the club has any children at all: with paused children only, the active list is
  // empty but nobody is invited to add a “first” child.
  const mayAdd = roster.children.value.length === 0 && session.can('roster.edit');
  return (
    <EmptyState
      icon={search ? 'search' : 'students'}
      title={noRowsText(roster, search, isNobody)}
      data-testid="roster-empty"
      actions={mayAdd && <LinkButton href={href('/students/new')}>Add the first child</LinkButton>}
    />
  );
}

/**
 * The order matters: a search explains the empty list best, then the status, then the class.
 * Searching “zzz” gives “No child matches “zzz”.” whatever status or class is chosen.
 */
function noRowsText(roster: OpenRoster, search: string, isNobody: boolean): string {
  if (search) return `No child matches “${search}”.`;
  if (isNobody) return NOBODY[roster.status.value];
  // The chosen class may no longer be among the choices; the text then falls back to “All
  // classes”.
  const chosen = roster.classChoices.value.find(({ value }) => value === roster.team.value);
  return `No children in ${chosen?.label ?? 'All classes'}.`;
}
