import type { NextAction } from '../../rules/club/children/next-action.ts';
import type { Student } from '../../rules/model/student.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import type { OpenRoster } from './open-roster.ts';

interface Props {
  child: Student;
  action: NextAction;
  roster: OpenRoster;
}

/** The one thing to do next for a child. */
export function NextActionChip({ child, action, roster }: Props) {
  const id = child.student_id;
  const look = { size: 'small', 'data-testid': 'roster-action', 'data-kind': action.kind } as const;
  switch (action.kind) {
    case 'MOVE_UP':
      return (
        <Button
          {...look}
          variant="sun"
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
