/*
 * Warns when the round ticked on a paper doesn't fit the child's other results. Two questions are
 * asked in turn: whether another round is due in the week of the sheet's date, and, if not,
 * whether the same round already has a result in another week of that cycle. The first doubt found
 * is shown as text, and without one nothing is drawn. It is advice only and holds up no saving.
 */
import {
  cycleDateLabel,
  hasWaveWindows,
} from '../../../rules/assessment/big/assessment-windows.ts';
import { nextWaveFor } from '../../../rules/assessment/big/form-rotation.ts';
import {
  recordsOfCycle,
  waveRecordsOf,
  withWaveElsewhere,
} from '../../../rules/assessment/big/round-status.ts';
import { WAVE_NAMES } from '../../../rules/assessment/big/wave-texts.ts';
import type { Wave } from '../../../rules/model/club-constants.ts';
import { weekNumberOf } from '../../../rules/model/club-weeks.ts';
import { Alert } from '../../../ui/status/Alert.tsx';
import type { PaperChild } from './open-paper.ts';

interface OtherRoundProps {
  paper: PaperChild;
  date: string;
  /** As ticked on the paper. */
  round: Wave;
}

/** With the wrong box ticked, a sheet would take the place of the child's result of an earlier round. */
export function OtherRound(props: OtherRoundProps) {
  const doubt = doubtAbout(props);
  return doubt ? (
    <Alert tone="careful" data-testid="wave-paper-round">
      {doubt}
    </Alert>
  ) : null;
}

/**
 * Gives the sentence to show, or null when nothing speaks against the ticked round.
 */
function doubtAbout({ paper, date, round }: OtherRoundProps): string | null {
  const { child, assessments, cohort } = paper;
  const { config, start_date } = cohort;
  if (!hasWaveWindows(config)) return null;
  const week = weekNumberOf(date, start_date);
  // Where no next round is found, the ticked one counts as due. The first warning then stays away
  // and the check for an earlier result still runs.
  const due = nextWaveFor(child, [child], config, week, assessments)?.wave ?? round;
  if (due !== round) {
    return `By the results on this device, ${child.display_name}’s check of ${cycleDateLabel(date)} is the ${WAVE_NAMES[due]}. Tick that, unless the date is wrong or an earlier sheet is still to be typed in.`;
  }
  const history = withWaveElsewhere(child, waveRecordsOf(child.student_id, assessments));
  // A result of the same week is left out, so a sheet for a week that already has this round
  // raises no doubt here. Of several matches the last in the list is named.
  const taken = recordsOfCycle(config, history, week).findLast(
    past => past.wave.wave === round && past.week_number !== week,
  );
  if (!taken) return null;
  // For a sheet of week 10, a result from week 4 gives the first wording, since the sheet is the
  // later one. A result from week 12 gives the second.
  const effect =
    taken.week_number < week
      ? 'this sheet would take its place'
      : 'this earlier sheet would not count beside it';
  return `${child.display_name} has a ${WAVE_NAMES[round]} of these 24 weeks already, and ${effect}. Check the date and the round on the paper.`;
}
