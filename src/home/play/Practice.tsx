import { homeStore } from '../../data/home/home-store.ts';
import type { HomePlan } from '../../rules/home/home-payload.ts';
import { isEarlierPractice } from '../../rules/home/phone-plans.ts';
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

interface PracticeProps {
  practice: DayPractice;
  day: OpenDay;
  /** All that the phone keeps. */
  plans: readonly HomePlan[];
}

/** Today's goal, and under it the gates or what follows them. */
export function Practice({ practice, day, plans }: PracticeProps) {
  const unkept = homeStore.unkept.value;
  const failure = practice.saveFailure.value;
  const notice = unkept
    ? `This ${unkept.isFull ? 'phone is too full to' : 'browser can’t'} keep the practice. Next time, open the teacher’s link again.`
    : failure && `Could not save: ${failure}`;
  return (
    <>
      <GoalBox plan={day.plan} cap={day.cap} minutes={practice.minutes} />
      {notice && (
        <Alert tone={unkept ? 'careful' : 'alert'} data-testid="home-save-error">
          {notice}
        </Alert>
      )}
      {!notice && isEarlierPractice(day.plan, plans, day.date) && (
        <Alert tone="careful" data-testid="home-earlier">
          This practice is from an earlier week. For the newest, open the teacher’s latest message.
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
          <Button
            size="large"
            icon="refresh"
            data-testid="home-again"
            onClick={() => practice.practiseAgain()}
          >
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
