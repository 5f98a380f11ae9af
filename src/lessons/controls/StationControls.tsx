/*
 * Steers the station clock and, while a lit screen shows the exit tree, its leaves. The clock does
 * not run here: presses go out as STATIONS or LEAF commands, and the captions, limits and status
 * line are worked out from the status that comes back. The station buttons are drawn at any step
 * of the lesson, so the rotation can be steered while something else is on the screen.
 */
import {
  INITIAL_STATIONS,
  STATION_COUNT,
  STATION_MINUTES,
  type StationClockAction,
} from '../../rules/lessons/clocks/station-clock.ts';
import type { StationsStatus } from '../../rules/lessons/messages/lesson-status.ts';
import { EXIT_TREE_LEAVES } from '../../rules/lessons/messages/lesson-terms.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { EVERY_PRESS_COUNTS } from '../../ui/buttons/double-press.ts';
import { ToggleChip } from '../../ui/fields/ToggleChip.tsx';
import { ControlRow } from './ControlRow.tsx';
import styles from './Controls.module.css';
import type { ControlsProps } from './controls-props.ts';

/**
 * Has no word for DONE, because stationsLine deals with that state before it looks here.
 */
const CLOCK_WORDS = { READY: 'not started', RUNNING: 'running', PAUSED: 'paused' };

/**
 * DONE needs a caption as well: the button is disabled then, but it is still drawn.
 */
const GO_CAPTIONS = {
  READY: 'Start the station clock',
  RUNNING: 'Pause the station clock',
  PAUSED: 'Go on',
  DONE: 'Start the station clock',
};

/** The rotation through the three stations, and the exit tree. */
export function StationControls({ status, send, disabled = false }: ControlsProps) {
  // Before the first status the buttons work from the initial clock, while the status line says
  // that it is waiting.
  const { clock, minutes } = status?.stations ?? INITIAL_STATIONS;
  // Gives the clock buttons their shared props. An action is useless when it could change nothing:
  // GO and NEXT after the end, SHORTER at the fewest minutes and LONGER at the most. RESET is
  // never useless, so it stays as the way out of DONE. The test id comes from the action, so
  // SHORTER gives 'station-shorter'.
  const clockButton = (action: StationClockAction, isUseless = false) => ({
    disabled: disabled || isUseless,
    onClick: () => send({ type: 'STATIONS', action }),
    'data-testid': `station-${action.toLowerCase()}`,
  });
  return (
    <div class={styles.panel} data-testid="station-controls">
      <p role="status" data-testid="station-controls-status">
        Stations: {status ? stationsLine(status.stations) : 'waiting for the big screen'}
      </p>
      <ControlRow label="Station rotation">
        <ToggleChip
          pressed={status?.step_kind === 'STATIONS'}
          disabled={disabled}
          onValue={() => send({ type: 'STATIONS', action: 'SHOW' })}
        >
          Show the station board
        </ToggleChip>
        <Button variant="primary" class={styles.main} {...clockButton('GO', clock === 'DONE')}>
          {GO_CAPTIONS[clock]} (Space)
        </Button>
        <Button {...clockButton('NEXT', clock === 'DONE')}>Move now (N)</Button>
        <Button {...clockButton('RESET')}>Start again (R)</Button>
        <div class={styles.pair} {...EVERY_PRESS_COUNTS}>
          <Button
            aria-label="One minute less per station"
            {...clockButton('SHORTER', minutes <= STATION_MINUTES.min)}
          >
            −1 min
          </Button>
          <Button
            aria-label="One minute more per station"
            {...clockButton('LONGER', minutes >= STATION_MINUTES.max)}
          >
            +1 min
          </Button>
        </div>
      </ControlRow>
      {status?.step_kind === 'EXIT_TREE' && !status.dark && (
        <>
          <p>
            Exit tree: {status.exit_leaves} of {EXIT_TREE_LEAVES} leaves (whole class, not saved)
          </p>
          <ControlRow label="Exit tree">
            <Button
              {...EVERY_PRESS_COUNTS}
              disabled={disabled}
              onClick={() => send({ type: 'LEAF', delta: 1 })}
            >
              One more leaf (Space)
            </Button>
            <Button
              {...EVERY_PRESS_COUNTS}
              disabled={disabled}
              onClick={() => send({ type: 'LEAF', delta: -1 })}
            >
              One leaf less (−)
            </Button>
          </ControlRow>
        </>
      )}
    </div>
  );
}

/**
 * Puts the state of the rotation into one line, such as 'station 2 of 3, paused · 10 minutes
 * each'.
 */
function stationsLine({ rotation, clock, minutes }: StationsStatus): string {
  // The rotation counts from 0, so 1 is shown as station 2. After the end there is no station to
  // name.
  const place =
    clock === 'DONE'
      ? 'all stations done'
      : `station ${rotation + 1} of ${STATION_COUNT}, ${CLOCK_WORDS[clock]}`;
  return `${place} · ${minutes} minutes each`;
}
