/*
 * Draws the live classes as sheets with their children, under a line that counts the children in
 * no class. The classes, children and names come from signals on `page`, so a change there redraws
 * the list, and nothing is stored from here. For an adult who may edit there are buttons, which
 * only tell `page.show` what to open: a class to edit or a child to move. The marks for moving up
 * are handed in and looked up by the child's id.
 */
import { childrenText, countText, listText } from '../../base/figure-text.ts';
import { teamMembers } from '../../rules/club/classes/team-members.ts';
import { MOVE_UP_MARK_TITLES, type MoveUpMarks } from '../../rules/club/move-up/move-up-marks.ts';
import { enrollmentOf } from '../../rules/model/enrollment.ts';
import { fullLevelName } from '../../rules/model/levels.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Team } from '../../rules/model/team.ts';
import { isMentor } from '../../rules/model/tiers.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { ChildName } from '../../ui/ChildName.tsx';
import { EmptyState } from '../../ui/status/EmptyState.tsx';
import { MentorMark } from '../../ui/teams/MentorMark.tsx';
import { TeamLogo } from '../../ui/teams/TeamLogo.tsx';
import styles from './ClassList.module.css';
import type { OpenClasses } from './open-classes.ts';

/**
 * A child missing from `moveUps` has no mark, and so gets no button.
 */
interface Props {
  page: OpenClasses;
  moveUps: MoveUpMarks;
}

export function ClassList({ page, moveUps }: Props) {
  // The line about children without a class is drawn even when this is empty, so it is seen that
  // children are waiting before the first class exists.
  const live = page.live.value;
  return (
    <>
      <ChildrenWithoutClass page={page} />
      {live.length === 0 ? (
        <EmptyState
          icon="classes"
          title="No classes yet. They are made by level when children have a level, or make one with New class."
          data-testid="teams-empty"
        />
      ) : (
        <div class={styles.classes}>
          {live.map(team => (
            <ClassSheet key={team.team_id} page={page} moveUps={moveUps} team={team} />
          ))}
        </div>
      )}
    </>
  );
}

function ChildrenWithoutClass({ page }: { page: OpenClasses }) {
  const n = page.withoutClass.value.length;
  if (n === 0) return null;
  // The advice helps only somebody who may edit and has a class to open. With 3 children waiting
  // and no live class, the sentence just ends after "yet".
  const canTick = page.mayEdit && page.live.value.length > 0;
  return (
    <p data-testid="team-none">
      {countText(n, 'child is', 'children are')} not in a class yet
      {canTick ? ': open a class and tick them.' : '.'}
    </p>
  );
}

function ClassSheet({ page, moveUps, team }: Props & { team: Team }) {
  const { students } = page.records.value;
  const members = teamMembers(team, students);
  // The plain call above gives the members who are listed and counted. With `false` those who are
  // not active come too, and the filter keeps only these. They are mentioned just when no member
  // is left: two active children and a paused one show nothing of the paused one, but the paused
  // one alone gives "Still in this class" in place of "No children yet."
  const away = teamMembers(team, students, false).filter(child => !child.active);
  return (
    <section
      class={styles.sheet}
      data-testid="team-card"
      data-team={team.team_id}
      data-level={team.level}
      data-track={team.level}
    >
      <header class={styles.head}>
        <TeamLogo logo={team.logo} size="2.75rem" />
        <div class={styles.words}>
          <h2 class={styles.name} data-testid="team-name">
            {team.name}
          </h2>
          <p class="muted">
            <span data-testid="team-level">{fullLevelName(team.level)}</span>
            {' · '}
            <span data-testid="team-count">{childrenText(members.length)}</span>
          </p>
        </div>
        {page.mayEdit && (
          <Button
            size="small"
            icon="edit"
            aria-label={`Edit ${team.name}`}
            onClick={() => page.show({ kind: 'edit', team })}
            data-testid="team-edit"
          >
            Edit class
          </Button>
        )}
      </header>
      {members.length === 0 ? (
        <p class="muted">
          {away.length === 0 ? 'No children yet.' : `Still in this class: ${awayText(away)}.`}
        </p>
      ) : (
        <ul class={styles.members}>
          {members.map(child => (
            <li key={child.student_id} data-testid="team-member" data-student={child.student_id}>
              <ChildName child={child} among={students} />
              {isMentor(child) && <MentorMark />}{' '}
              <MoveUpButton page={page} moveUps={moveUps} child={child} />
            </li>
          ))}
        </ul>
      )}
    </section>
  );
}

/** The list of children sends an adult here to decide. */
function MoveUpButton({ page, moveUps, child }: Props & { child: Student }) {
  // Without a mark or the right to edit there is nothing to decide, so nothing is drawn.
  const mark = moveUps.get(child.student_id);
  if (!mark || !page.mayEdit) return null;
  // Any mark but `ELIGIBLE` reads "Watch", which would hold for a newly added kind too. The same
  // word can stand beside many children, so the label for screen readers adds the name.
  const words = mark === 'ELIGIBLE' ? 'Move up?' : 'Watch';
  return (
    <Button
      size="small"
      title={MOVE_UP_MARK_TITLES[mark]}
      aria-label={`${words} ${page.names.value.get(child.student_id)}`}
      onClick={() => page.show({ kind: 'move', child })}
    >
      {words}
    </Button>
  );
}

/** Paused children keep the class from being deleted. */
function awayText(away: readonly Student[]): string {
  // Whoever is away and not an alumnus counts as paused, which is right only because the caller
  // passes no active child. Of three away with one alumnus, two are paused. A kind with none is
  // left out, and as the caller asks only when somebody is away, at least one part remains.
  const alumni = away.filter(child => enrollmentOf(child) === 'ALUMNI').length;
  const paused = away.length - alumni;
  return listText([
    ...(paused > 0 ? [countText(paused, 'paused child', 'paused children')] : []),
    ...(alumni > 0 ? [countText(alumni, 'alumnus', 'alumni')] : []),
  ]);
}
