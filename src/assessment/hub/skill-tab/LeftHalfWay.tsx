/*
 * Shows a line of links to checks that were begun and not finished, one link per child.
 * `begunSkillChecks` picks the checks and returns them by student id; this component narrows them
 * to active children and hides the line from anyone who may not run assessments.
 */
import { skillCheckBank } from '../../../content/assessment/skill-check-bank.ts';
import type { SkillCheck } from '../../../rules/assessment/skill/skill-check.ts';
import { begunSkillChecks } from '../../../rules/assessment/skill/skill-check-choice.ts';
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
  const begun = begunSkillChecks(students, diagnostics, skillCheckBank, deviceId, today);
  // Filtering `students` keeps their order and drops inactive children even if they have a begun
  // check. Each child left is in `begun`, so the link below finds its check id.
  const left = students.filter(child => child.active && begun.has(child.student_id));
  if (left.length === 0 || !session.can('assessment.run')) return null;
  return (
    <p class="row" data-testid="left-half-way">
      Not finished yet:
      {left.map(child => (
        <Link
          key={child.student_id}
          class="tap-link"
          href={href('/student/assess', {
            id: child.student_id,
            diag: begun.get(child.student_id)?.id,
          })}
        >
          <ChildName child={child} among={students} />
        </Link>
      ))}
    </p>
  );
}
