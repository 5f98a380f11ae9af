/*
 * Warns about each child who is marked 'A' in this one session although `attempts` holds a score
 * for them, and hands the child's id to `onCorrect` when the button is pressed.
 */
import { attendanceOfWeek } from '../../rules/model/attendance-weeks.ts';
import { namesAmong } from '../../rules/model/child-names.ts';
import type { ClassSession } from '../../rules/model/class-session.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import type { ScorePanelProps } from './score-panel.ts';

type Props = Pick<ScorePanelProps, 'students' | 'attempts' | 'onCorrect'> & {
  session: ClassSession;
};

/** After the wrong one of two namesakes was checked in: the lists below no longer have that child. */
export function ScoredThoughAbsent({ session, students, attempts, onCorrect }: Props) {
  const marks = attendanceOfWeek([session]);
  // A set, so that a child with three scores still gets one alert.
  const scored = new Set(attempts.map(({ student_id }) => student_id));
  const nameOf = namesAmong(students);
  // A child without any mark gives undefined here, which is not 'A', so a session with no
  // attendance yet shows nothing.
  return students
    .filter(({ student_id: id }) => scored.has(id) && marks.get(id) === 'A')
    .map(child => (
      <Alert
        key={child.student_id}
        tone="careful"
        data-testid="scored-though-absent"
        actions={
          <Button size="small" onClick={() => onCorrect(child.student_id)}>
            Change a score
          </Button>
        }
      >
        {nameOf(child)} is marked absent, but has scores of this session.
      </Alert>
    ));
}
