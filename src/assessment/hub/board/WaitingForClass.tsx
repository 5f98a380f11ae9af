/*
 * Warns how many students still wait for a class, as worked out by `waitingForClass`, and shows
 * nothing when there are none. The number is counted anew from the given students and teams at
 * each render, so the alert goes once the last one has a class.
 */
import { childrenText } from '../../../base/figure-text.ts';
import { waitingForClass } from '../../../rules/club/classes/team-members.ts';
import type { Student } from '../../../rules/model/student.ts';
import type { Team } from '../../../rules/model/team.ts';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { Alert } from '../../../ui/status/Alert.tsx';

interface WaitingForClassProps {
  students: readonly Student[];
  teams: readonly Team[];
}

/** After the first day nobody joins a class by being placed: a newcomer would have no lesson to go to. */
export function WaitingForClass({ students, teams }: WaitingForClassProps) {
  const waiting = waitingForClass(students, teams);
  if (waiting.length === 0) return null;
  // Decides between two endings: with the right to edit teams the alert carries a link to the
  // classes, and without it a sentence tells who can choose.
  const mayChoose = session.can('teams.edit');
  return (
    <Alert
      tone="careful"
      data-testid="waiting-for-class"
      actions={mayChoose && <LinkButton href={href('/groups')}>Edit classes</LinkButton>}
    >
      Waiting for a class: {childrenText(waiting.length)}.
      {!mayChoose && ' A lead teacher or an admin chooses it.'}
    </Alert>
  );
}
