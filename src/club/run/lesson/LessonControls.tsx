/*
 * Shows the state of the lesson screen and sends commands to it. Status comes in through
 * useLessonStatus, and commands go out through `send`; a press changes nothing here until a new
 * status arrives. The same pair is handed to the groups of controls, some of which render nothing
 * when the status gives them no work.
 */
import { ControlRow } from '../../../lessons/controls/ControlRow.tsx';
import type { ControlsProps } from '../../../lessons/controls/controls-props.ts';
import { GameControls } from '../../../lessons/controls/GameControls.tsx';
import { RestControls } from '../../../lessons/controls/RestControls.tsx';
import { StationControls } from '../../../lessons/controls/StationControls.tsx';
import { TierControls } from '../../../lessons/controls/TierControls.tsx';
import { useLessonStatus } from '../../../lessons/controls/use-lesson-status.ts';
import { WordToSay } from '../../../lessons/controls/WordToSay.tsx';
import { LESSON_MODULES } from '../../../rules/course/plan/fixed-pacings.ts';
import type { LessonStatus } from '../../../rules/lessons/messages/lesson-status.ts';
import {
  isLevelColumnsStep,
  LESSON_SCREEN_TEAMS,
  type LessonTeam,
  SCENE_KEYS,
  SCENE_LABELS,
} from '../../../rules/lessons/messages/lesson-terms.ts';
import { groupNameOf, levelNameOf } from '../../../rules/model/levels.ts';
import { postLessonMessage } from '../../../shell/windows/lesson-channel.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { ToggleChip } from '../../../ui/fields/ToggleChip.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { QuizControls } from './QuizControls.tsx';
import { ReadingControls } from './ReadingControls.tsx';
import { StepControls } from './StepControls.tsx';

/**
 * The Record type demands a name for each LessonTeam, so a new team does not compile until it is
 * named here. UGO takes the name of the group UGO_A, and ODUM that of the level INT.
 */
const TEAM_NAMES: Readonly<Record<LessonTeam, string>> = {
  UGO: groupNameOf('UGO_A').full,
  ODUM: levelNameOf('INT').full,
};

/** Steers the lesson screen in another window of this device, as the laptop's keys do. */
export function LessonControls({ sessionId: class_session_id }: { sessionId: string }) {
  // Without a status for this session the card asks the adult to open the lesson, and the chips
  // below are all unpressed.
  const status = useLessonStatus(class_session_id);
  // Each command carries the session id, so that the receiver can tell which session it is meant
  // for.
  const send: ControlsProps['send'] = cmd =>
    postLessonMessage({ kind: 'cmd', class_session_id, cmd });
  const controls = { status, send };
  // The lesson parts and phonics levels are drawn even without a status, and a press on them still
  // posts its command. TierControls is held back here until a step with level columns is shown;
  // the other groups get the status as it is, missing or not.
  return (
    <Card title="Big-screen lesson controls" data-testid="lesson-controls">
      <p role="status" data-testid="lesson-controls-status">
        {status ? (
          <StatusLine status={status} />
        ) : (
          'Open the lesson on the big screen first. These buttons work like the keys on the laptop.'
        )}
      </p>
      <ControlRow label="Lesson part">
        {LESSON_MODULES.map(scene => (
          <ToggleChip
            key={scene}
            pressed={status?.scene === scene}
            data-testid={`lesson-controls-scene-${SCENE_KEYS[scene]}`}
            onValue={() => send({ type: 'SCENE', scene })}
          >
            {SCENE_KEYS[scene]} · {SCENE_LABELS[scene]}
          </ToggleChip>
        ))}
        <Button onClick={() => send({ type: 'FOLLOW' })}>Follow the timeline</Button>
      </ControlRow>
      <StepControls {...controls} />
      <ReadingControls {...controls} />
      {status && isLevelColumnsStep(status.step_kind) && <TierControls {...controls} />}
      <RestControls {...controls} />
      <StationControls {...controls} />
      <GameControls {...controls} />
      <QuizControls {...controls} />
      <ControlRow label="Phonics level">
        {LESSON_SCREEN_TEAMS.map(team => (
          <ToggleChip
            key={team}
            pressed={status?.team === team}
            data-testid={`lesson-controls-team-${team}`}
            onValue={() => send({ type: 'TEAM', team })}
          >
            Phonics for {TEAM_NAMES[team]}
          </ToggleChip>
        ))}
      </ControlRow>
    </Card>
  );
}

/**
 * `step` counts from 0, so step 1 with 4 steps reads “step 2 of 4”. Dark and following are
 * mentioned when they are on, but dots and hearts when they are off.
 */
function StatusLine({ status }: { status: LessonStatus }) {
  const { scene, step, steps, dark, show_scaffolds, follow } = status;
  return (
    <>
      On the big screen: <b>{SCENE_LABELS[scene]}</b>, step {step + 1} of {steps}
      {dark && ' · dark'}
      {!show_scaffolds && ' · dots and hearts hidden'}
      {follow && ' · following the timeline'}
      <WordToSay status={status} />
    </>
  );
}
