/*
 * Builds the whole control panel for a running lesson out of cards, all fed by one set of
 * controls. Status comes down from the caller, and each press goes back up through send as one or
 * more commands. Buttons are lit from the reported status and not from the press itself, so they
 * change only once a new status arrives. The same disabled flag reaches every card.
 */
import type { ControlsProps } from '../../../lessons/controls/controls-props.ts';
import { GameControls } from '../../../lessons/controls/GameControls.tsx';
import { RestControls } from '../../../lessons/controls/RestControls.tsx';
import { StationControls } from '../../../lessons/controls/StationControls.tsx';
import { TierControls } from '../../../lessons/controls/TierControls.tsx';
import { STORY_STAGE_NAMES } from '../../../rules/course/lesson/screen-calls.ts';
import type { TimelineAction } from '../../../rules/lessons/messages/lesson-command.ts';
import { SCENE_BUTTONS, SCENE_LABELS } from '../../../rules/lessons/messages/lesson-terms.ts';
import { STORY_STAGES } from '../../../rules/stories/reading/story-stages.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { CommandButton } from './CommandButton.tsx';
import styles from './LessonRemotePanel.module.css';
import { QuizList } from './QuizList.tsx';
import { ScreenAndSong } from './ScreenAndSong.tsx';
import { StepPad } from './StepPad.tsx';

/**
 * The order here is the order on the phone. Each action also makes a test id: EXTEND_1 becomes
 * "timeline-extend-1". The replace call changes only the first underscore, which is enough for
 * these names.
 */
const TIMELINE_BUTTONS: readonly (readonly [TimelineAction, string])[] = [
  ['START', 'Start'],
  ['PAUSE', 'Pause'],
  ['RESUME', 'Resume'],
  ['SKIP', 'Next part'],
  ['EXTEND_1', '+1 minute'],
  ['EXTEND_5', '+5 minutes'],
];

/**
 * The caller gives connected in place of disabled, because the panel works out the latter itself.
 */
interface LessonRemotePanelProps extends Omit<ControlsProps, 'disabled'> {
  connected: boolean;
  sessionId: string | null;
}

/**
 * The story card exists only while the status has a reading stage; the other cards stay in place,
 * so the layout does not jump between steps. The session goes to QuizList alone, which needs it to
 * find the quiz saved on this phone.
 */
export function LessonRemotePanel({ status, connected, sessionId, send }: LessonRemotePanelProps) {
  // A live link is not enough: until the first status arrives, the buttons would act on a lesson
  // the phone knows nothing about. So connected with a null status is still disabled, and so is a
  // known status on a lost link.
  const controls = { status, send, disabled: !connected || !status };
  return (
    <section class={styles.panel} aria-label="Big-screen remote" data-testid="remote-panel">
      <StepPad {...controls} />
      <LessonParts {...controls} />
      <Card>
        <ScreenAndSong {...controls} />
        <RestControls {...controls} />
      </Card>
      {status?.pvr && <StoryStages {...controls} />}
      <Card title="Level columns">
        <TierControls {...controls} />
      </Card>
      <Card title="Stations">
        <StationControls {...controls} />
      </Card>
      <Card title="Class game">
        <GameControls {...controls} />
      </Card>
      <Card title="Quiz">
        <QuizList {...controls} sessionId={sessionId} />
        <AnimalFriend {...controls} />
      </Card>
      <RunTheSession {...controls} />
    </section>
  );
}

function LessonParts(controls: ControlsProps) {
  // The number on a button and in its test id is the index plus one, so the first scene is
  // "scene-1". Reordering SCENE_BUTTONS therefore renumbers both. Comparing follow with true gives
  // a plain false while the status is null.
  const { status } = controls;
  return (
    <Card title="Lesson part">
      <div role="group" aria-label="Lesson part" class={styles.pairs}>
        {SCENE_BUTTONS.map((scene, index) => (
          <CommandButton
            key={scene}
            controls={controls}
            id={`scene-${index + 1}`}
            command={{ type: 'SCENE', scene }}
            pressed={status?.scene === scene}
          >
            {`${index + 1} · ${SCENE_LABELS[scene]}`}
          </CommandButton>
        ))}
        <CommandButton
          controls={controls}
          id="follow"
          command={{ type: 'FOLLOW' }}
          pressed={status?.follow === true}
        >
          Follow the timeline
        </CommandButton>
      </div>
    </Card>
  );
}

function StoryStages(controls: ControlsProps) {
  // Mounted only while a stage is set, so normally one of these is lit. The test id is the stage
  // in lower case: VIEW gives "story-view".
  return (
    <Card title="Story">
      <div role="group" aria-label="Story stage" class={styles.threes}>
        {STORY_STAGES.map(stage => (
          <CommandButton
            key={stage}
            controls={controls}
            id={`story-${stage.toLowerCase()}`}
            command={{ type: 'PVR', stage }}
            pressed={controls.status?.pvr === stage}
          >
            {STORY_STAGE_NAMES[stage]}
          </CommandButton>
        ))}
      </div>
    </Card>
  );
}

function AnimalFriend(controls: ControlsProps) {
  // Both buttons work only at a quiz step. A null status also fails the comparison, and
  // CommandButton adds the panel's own disabled flag, so neither condition can switch the other
  // off. The command carries just the kind of feedback, with no child and no score.
  const shared = { controls, disabled: controls.status?.step_kind !== 'QUIZ' };
  return (
    <>
      <div role="group" aria-label="Animal friend" class={styles.pairs}>
        <CommandButton {...shared} id="cheer" command={{ type: 'FEEDBACK', feedback: 'CELEBRATE' }}>
          Right: Dez cheers
        </CommandButton>
        <CommandButton
          {...shared}
          id="help"
          command={{ type: 'FEEDBACK', feedback: 'ENCOURAGE_RETRY' }}
        >
          Try again: Dez helps
        </CommandButton>
      </div>
      <p class="muted">
        The big screen only shows Dez cheering or helping. Score the child in "Scores": it stays on
        this phone.
      </p>
    </>
  );
}

function RunTheSession(controls: ControlsProps) {
  // These buttons have no pressed look and no condition of their own. While the panel is enabled
  // all of them can be pressed, whatever the timeline is doing, and the receiver has to decide
  // what a Resume without a pause means.
  return (
    <Card title="Run the session">
      <div role="group" aria-label="Run the session" class={styles.threes}>
        {TIMELINE_BUTTONS.map(([action, words]) => (
          <CommandButton
            key={action}
            controls={controls}
            id={`timeline-${action.toLowerCase().replace('_', '-')}`}
            command={{ type: 'TIMELINE', action }}
          >
            {words}
          </CommandButton>
        ))}
      </div>
    </Card>
  );
}
