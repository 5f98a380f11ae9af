/*
 * Turns the suggested next action of a child into one small button or link in its roster row. The
 * suggestion is first checked against what the signed-in adult may do, and then its kind decides
 * where it leads. Moving up opens the dialog on this page through a roster signal; the other kinds
 * go to another address.
 */
import { type NextAction, VIEW_PROFILE } from '../../rules/club/children/next-action.ts';
import type { Student } from '../../rules/model/student.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import type { OpenRoster } from './open-roster.ts';

interface Props {
  child: Student;
  action: NextAction;
  roster: OpenRoster;
}

/**
 * Kinds that lead to an assessment. MOVE_UP is not among them: SendButton in the dialog asks for
 * its own permission.
 */
const FOR_ASSESSORS: readonly NextAction['kind'][] = ['REVIEW_PLAN', 'PLACEMENT', 'SKILL_CHECK'];

/** The one thing to do next for a child. Not every adult may assess. */
export function NextActionChip({ child, action: suggested, roster }: Props) {
  const id = child.student_id;
  const isAllowed = !FOR_ASSESSORS.includes(suggested.kind) || session.can('assessment.run');
  // An adult without assessment.run who would get SKILL_CHECK sees the profile link instead, so
  // the cell is not left empty.
  const action = isAllowed ? suggested : VIEW_PROFILE;
  // data-kind tells the action really offered, after the permission check, and not the one
  // suggested.
  const look = { size: 'small', 'data-testid': 'roster-action', 'data-kind': action.kind } as const;
  switch (action.kind) {
    case 'MOVE_UP':
      return (
        <Button
          {...look}
          variant="next"
          onClick={() => {
            // Sets movingUpId but not linkedId, which Roster fills from the address.
            roster.movingUpId.value = id;
          }}
        >
          {action.label}
        </Button>
      );
    case 'REVIEW_PLAN': {
      const target = href('/student/assess', { id, diag: action.diagnostic_id });
      return (
        <LinkButton {...look} variant="primary" href={target}>
          {action.label}
        </LinkButton>
      );
    }
    // This address names the child `student`, where the others here use `id`.
    case 'PLACEMENT':
      return (
        <LinkButton {...look} href={href('/assess', { student: id })}>
          {action.label}
        </LinkButton>
      );
    case 'SKILL_CHECK':
      return (
        <LinkButton {...look} href={href('/student/assess', { id })}>
          {action.label}
        </LinkButton>
      );
    case 'PROFILE':
      return (
        <LinkButton {...look} variant="quiet" href={href('/student', { id })}>
          {action.label}
        </LinkButton>
      );
  }
}
