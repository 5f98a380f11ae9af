/*
 * Draws one child's drawer from the lists of the whole club. A memoised summary narrows these to
 * the child and yields a model and flags, which the sections and the plan part then show. The
 * drawer keeps no copy of its data: a decided plan goes up through onsaved and shows here once the
 * parent passes new plans. The links close the drawer as they navigate, and after it has gone the
 * focus moves to the element that the caller names.
 */
import { useLayoutEffect, useMemo, useRef } from 'preact/hooks';
import type { Assessment } from '../../rules/assessment/placement/assessment-record.ts';
import { type NextStepPlan, pendingPlanOf } from '../../rules/assessment/skill/next-step-plans.ts';
import type { SkillCheck } from '../../rules/assessment/skill/skill-check.ts';
import { type SoundMatrix, studentColumn } from '../../rules/assessment/sounds/sound-matrix.ts';
import { childDrawerModel } from '../../rules/club/children/child-drawer.ts';
import { drawerFlags } from '../../rules/club/children/drawer-flags.ts';
import { skillCheckChip } from '../../rules/club/children/skill-check-chip.ts';
import { latestPromotionDecisions } from '../../rules/club/move-up/promotions.ts';
import { sessionReturnees } from '../../rules/course/buddies/returnees.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import type { Student } from '../../rules/model/student.ts';
import type { Team } from '../../rules/model/team.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { ChildName } from '../../ui/ChildName.tsx';
import { Dialog } from '../../ui/dialogs/Dialog.tsx';
import { DrawerPlan } from './DrawerPlan.tsx';
import { Labels, PlacementSection, SkillSection, SoundsSection } from './DrawerSections.tsx';
import styles from './PupilDrawer.module.css';

/** The lists are the whole club's. */
export interface PupilDrawerProps {
  student: Student;
  /**
   * Used only to tell the child's name apart from the others'; the summary does not depend on it.
   */
  students: readonly Student[];
  teams: readonly Team[];
  /** The next session that has not ended. */
  next: ClassSession | null;
  /**
   * Read twice: for who returns in the next session, and for the child's latest promotion
   * decision.
   */
  sessions: readonly ClassSession[];
  placements: readonly Assessment[];
  diagnostics: readonly SkillCheck[];
  plans: readonly NextStepPlan[];
  /** Undefined while it is being read; null when that failed. */
  matrix: SoundMatrix | null | undefined;
  /**
   * The parent has to put this plan into `plans`; until then the flag and the card show the old
   * state.
   */
  onsaved: (plan: NextStepPlan) => void;
  /**
   * The parent must stop drawing the drawer in answer, since it has no open state of its own.
   */
  onclose: () => void;
  /** Asked when the drawer is gone: the child's row, or the list's heading when that is gone too. */
  focusAfter?: () => HTMLElement | null;
}

/** One child on one screen, over the list that it was picked from. Open while it is drawn. */
export function PupilDrawer(props: PupilDrawerProps) {
  const { student, teams, next, sessions, placements, diagnostics, plans, matrix, onclose } = props;
  const id = student.student_id;
  // The dependencies name each prop that summaryOf reads. They are compared by identity, so a list
  // changed in place would leave the old summary standing, and a new prop read there has to be
  // added here.
  const { flags, model } = useMemo(
    () => summaryOf(props),
    [student, teams, next, sessions, placements, diagnostics, plans, matrix],
  );
  useFocusAfter(props.focusAfter);

  // A level without a placement result counts as placed too, so such a child is not offered "Place
  // now". Nor is a child who is not active.
  const isPlaced = model.placement !== null || model.levelAlone !== null;
  const links = (
    <>
      {!isPlaced && student.active && (
        <LinkButton href={href('/assess', { student: id })} onClick={onclose}>
          Place now →
        </LinkButton>
      )}
      <LinkButton
        href={href('/student/record', { id })}
        onClick={onclose}
        data-testid="drawer-record"
      >
        Learning record →
      </LinkButton>
      <LinkButton
        href={href('/student/assess', { id, diag: model.skill?.id })}
        onClick={onclose}
        data-testid="drawer-skill-link"
      >
        {model.skill ? 'Skill check →' : 'Run a skill check →'}
      </LinkButton>
    </>
  );
  return (
    <Dialog
      docked
      class={styles.drawer}
      title={
        <span data-testid="drawer-name">
          <ChildName child={student} among={props.students} />
        </span>
      }
      actions={links}
      onClose={onclose}
      closeTestid="drawer-close"
      data-testid="pupil-drawer"
      data-student={id}
    >
      <Labels model={model} flags={flags} />
      <PlacementSection model={model} />
      <SkillSection model={model} />
      <SoundsSection model={model} isUnread={matrix === null} />
      <DrawerPlan
        key={id}
        student={student}
        plan={model.plan}
        plans={props.plans.filter(({ student_id }) => student_id === id)}
        onSaved={props.onsaved}
      />
    </Dialog>
  );
}

/**
 * The model is built first because the ready flag is read from its placement; without a placement
 * it is false.
 */
function summaryOf(props: PupilDrawerProps) {
  const { student, teams, next, sessions, placements, diagnostics, plans, matrix } = props;
  const id = student.student_id;
  // An unread and a failed matrix both end up as null here, which is why the drawer passes the
  // failure to the sounds section separately.
  const sounds = matrix ? studentColumn(matrix, id) : null;
  const model = childDrawerModel({
    student,
    teams,
    placements,
    diagnostics,
    plans,
    decision: latestPromotionDecisions(sessions).get(id),
    sounds,
  });
  return {
    model,
    flags: drawerFlags({
      returnee: next !== null && sessionReturnees(next, sessions).includes(id),
      pending: pendingPlanOf(plans, id) !== null,
      ready: model.placement?.ready ?? false,
      memo: skillCheckChip(diagnostics, id).tone === 'alert',
    }),
  };
}

/** The browser gives the focus back only to what had it, and a decided plan takes that row away. */
function useFocusAfter(find: PupilDrawerProps['focusAfter']): void {
  // The cleanup below belongs to the first render. Going through a ref that each render updates
  // lets it call the latest function instead of the one passed at mount.
  const latest = useRef(find);
  latest.current = find;
  // Behind a modal dialog nothing can take the focus: wait until it has closed.
  useLayoutEffect(() => () => queueMicrotask(() => latest.current?.()?.focus()), []);
}
