/*
 * Draws the open day in one of three states: rest once the cap is reached, a cheer when no gate is
 * left, or else the gate player. Rest is asked first, so it wins even while gates remain. A
 * finished gate and the wish to repeat go to `practice`, which puts a new `day` in place of the
 * old one. The player's key joins the plan's raw text and the date, so another plan or a new day
 * starts a fresh player.
 */
import { Button } from '../../ui/buttons/Button.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Cheer } from '../family/Cheer.tsx';
import { GatePlayer } from '../player/GatePlayer.tsx';
import type { DayPractice, OpenDay } from './day-practice.ts';
import { GoalBox } from './GoalBox.tsx';

const HOME_REST_LINE = {
  ig: 'Ị mere nke ọma taa! Zuru anya gị ike, lọghachi echi!',
  needs_review: true,
} as const;

/** Today's goal, and under it the gates or what follows them. */
export function Practice({ practice, day }: { practice: DayPractice; day: OpenDay }) {
  // Reading the signal while rendering subscribes this component, so a save that fails later still
  // brings up the alert.
  const failure = practice.saveFailure.value;
  // Stays null while no save has failed. The gate player gets the same text because the alert
  // above it moves its card.
  const notice = failure && `Could not save: ${failure}`;
  return (
    <>
      <GoalBox plan={day.plan} cap={day.cap} minutes={practice.minutes} />
      {notice && (
        <Alert tone="alert" data-testid="home-save-error">
          {notice}
        </Alert>
      )}
      {practice.isResting.value ? (
        <Cheer title="Great job today!" isCalm testid="home-rest">
          <p class="kid-text">Rest your eyes and come back tomorrow!</p>
          <p lang="ig" class="muted">
            {HOME_REST_LINE.ig}
          </p>
        </Cheer>
      ) : day.gate === null ? (
        <Cheer title="Well done!" testid="home-all-done">
          <p class="kid-text">You finished today’s practice.</p>
          <Button size="large" icon="refresh" onClick={() => practice.practiseAgain()}>
            Practise again
          </Button>
        </Cheer>
      ) : (
        <GatePlayer
          key={`${day.plan.raw} ${day.date}`}
          session={day.session}
          finished={day.finished}
          gateIndex={day.gate}
          notice={notice}
          onGateDone={gate => practice.finishGate(gate)}
        />
      )}
    </>
  );
}
