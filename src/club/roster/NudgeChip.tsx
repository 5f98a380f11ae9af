/*
 * Shows a check suggested by class notes as a link to that check, with a button to close the
 * suggestion. Closing goes through roster.dismiss, so the chip keeps no state and goes when its
 * row gets new findings.
 */
import type { PatternNudge } from '../../rules/assessment/notes/nudges.ts';
import type { Student } from '../../rules/model/student.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { IconButton } from '../../ui/buttons/IconButton.tsx';
import type { OpenRoster } from './open-roster.ts';
import styles from './RosterRow.module.css';

interface Props {
  child: Student;
  name: string;
  nudge: PatternNudge;
  roster: OpenRoster;
}

/** A check that class notes suggest, until somebody does it or closes the suggestion. */
export function NudgeChip({ child, name, nudge, roster }: Props) {
  const id = child.student_id;
  // TYPE2 leads to the child's skill check, other kinds to a placement. The two addresses name the
  // child by different keys, `id` and `student`.
  const target =
    nudge.kind === 'TYPE2' ? href('/student/assess', { id }) : href('/assess', { student: id });
  // The child's name is in the label of the close button, since many rows may carry the same
  // suggestion and a screen reader would hear them alike.
  return (
    <span class={styles.nudge} data-testid="roster-nudge">
      <Link
        href={target}
        title={nudge.focus ? `Noted in class: ${nudge.focus}` : 'Strong progress noted in class'}
      >
        {nudge.label}
      </Link>
      <IconButton
        icon="close"
        label={`Dismiss “${nudge.label}” for ${name}`}
        data-testid="roster-nudge-dismiss"
        onClick={() => roster.dismiss(child, nudge)}
      />
    </span>
  );
}
