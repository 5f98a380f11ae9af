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

/** The one thing to do next for a child. Skill checks and their plans are not for every adult. */
export function NextActionChip({ child, action: suggested, roster }: Props) {
  const id = child.student_id;
  const isOfCheck = suggested.kind === 'REVIEW_PLAN' || suggested.kind === 'SKILL_CHECK';
  const action = isOfCheck && !session.can('assessment.run') ? VIEW_PROFILE : suggested;
  const look = { size: 'small', 'data-testid': 'roster-action', 'data-kind': action.kind } as const;
  switch (action.kind) {
    case 'MOVE_UP':
    case 'HOLD':
      return (
        <Button
          {...look}
          variant={action.kind === 'HOLD' ? 'plain' : 'next'}
          onClick={() => {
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
