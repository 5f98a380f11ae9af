/*
 * Offers two toggles, one for the eye rest and one for the class call, and a reminder once the
 * screen has been on long enough. Both toggles send the same command at each press; the screen
 * decides what it means, and the captions follow its status.
 */
import { ATTENTION_CALL } from '../../rules/course/games/class-games/game-cues.ts';
import { EYE_REST_MS, SCREEN_TIME_REMIND_SEC } from '../../rules/lessons/clocks/screen-time.ts';
import type { RitualOverlay } from '../../rules/lessons/messages/lesson-terms.ts';
import { ToggleChip } from '../../ui/fields/ToggleChip.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { ControlRow } from './ControlRow.tsx';
import styles from './Controls.module.css';
import type { ControlsProps } from './controls-props.ts';

/** The eye rest, and the call that makes the class quiet. */
export function RestControls({ status, send, disabled = false }: ControlsProps) {
  // Before the first status these defaults mean no rest, no call and no screen time, so both
  // toggles can be used and no reminder shows.
  const isResting = status?.eye_rest ?? false;
  const overlay = status?.overlay ?? null;
  // The reminder rounds down to whole minutes: 1139 seconds still read as 18.
  const seconds = status?.screen_sec ?? 0;
  return (
    <div class={styles.panel} data-testid="rest-controls">
      <ControlRow label="Eye rest and class call">
        <ToggleChip
          pressed={isResting}
          disabled={disabled}
          onValue={() => send({ type: 'EYE_REST' })}
          data-testid="rest-eye"
        >
          {isResting ? 'End the eye rest' : `Eye rest, ${EYE_REST_MS / 1000} s`} (Z)
        </ToggleChip>
        <ToggleChip
          pressed={overlay !== null}
          disabled={disabled}
          onValue={() => send({ type: 'RITUAL' })}
          data-testid="rest-ritual"
        >
          <span>{callCaption(overlay)} (I)</span>
        </ToggleChip>
      </ControlRow>
      {!isResting && seconds >= SCREEN_TIME_REMIND_SEC && (
        <Alert tone="careful" role="status" data-testid="rest-due">
          The screen has been on for {Math.floor(seconds / 60)} minutes. Time for an eye rest (Z).
        </Alert>
      )}
    </div>
  );
}

/** Names what the next press brings. */
function callCaption(shown: RitualOverlay | null) {
  // The captions go round in a circle: null offers the call, CHAKPII the answer, and WAA the end,
  // which leads back to null.
  if (shown === 'WAA') return 'Close the call';
  const next = shown === null ? ATTENTION_CALL.CHAKPII : ATTENTION_CALL.WAA;
  // Only the called word is marked as Igbo, so that a screen reader can change its voice for it.
  return (
    <>
      {shown === null ? 'Call' : 'Answer'}: <span lang="ig">{next.igbo}</span>
    </>
  );
}
