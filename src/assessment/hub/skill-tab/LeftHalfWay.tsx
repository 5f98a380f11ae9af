import {
  hasSkillCheckBegun,
  type SkillCheck,
} from '../../../rules/assessment/skill/skill-check.ts';
import { openSkillCheckOn } from '../../../rules/assessment/skill/skill-check-choice.ts';
import type { Student } from '../../../rules/model/student.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { ChildName } from '../../../ui/ChildName.tsx';

interface LeftHalfWayProps {
  students: readonly Student[];
  diagnostics: readonly SkillCheck[];
  deviceId: string;
  today: string;
}

/** Checks that only this device can go on with: after some weeks they are gone. */
export function LeftHalfWay({ students, diagnostics, deviceId, today }: LeftHalfWayProps) {
  const left = students.filter(child => {
    const open = child.active && openSkillCheckOn(diagnostics, child, deviceId, today);
    return open && hasSkillCheckBegun(open);
  });
  if (left.length === 0 || !session.can('assessment.run')) return null;
  return (
    <p class="row" data-testid="left-half-way">
      Not finished yet:
      {left.map(child => (
        <Link
          key={child.student_id}
          class="tap-link"
          href={href('/student/assess', { id: child.student_id })}
        >
          <ChildName child={child} among={students} />
        </Link>
      ))}
    </p>
  );
}
