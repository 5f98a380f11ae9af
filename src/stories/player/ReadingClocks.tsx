/*
 * Turns the start times kept in the reading into the two clocks of a lesson. Nothing is counted
 * down here: each drawing works out the time afresh from the start and reading.now, so a missed
 * tick costs no time.
 */
import {
  stageClock,
  stageClockText,
  stageDuration,
} from '../../rules/stories/reading/stage-clock.ts';
import { WHISPER_SEC } from '../../rules/stories/reading/story-reading.ts';
import type { OpenReading } from './open-reading.ts';
import styles from './ReadingClocks.module.css';

export function StageClockLine({ reading }: { reading: OpenReading }) {
  const { stage, stageStarts } = reading.state;
  const duration = stageDuration(reading.pack, stage);
  // A stage without a start time is passed as null, not as 0, which would be a real moment.
  const clock = stageClock(stageStarts[stage] ?? null, reading.now, duration);
  const isOver = clock.overSec > 0;
  // Rounded to two decimals: 180 seconds read as 3 minutes, 100 seconds as 1.67.
  const minutes = Math.round((duration / 60) * 100) / 100;
  return (
    <p class={styles.stage} data-testid="stage-clock" data-over={String(isOver)}>
      <b>{stageClockText(clock)}</b>{' '}
      {isOver
        ? 'over the suggested time — move on when the class is ready.'
        : `left of ${minutes} minutes (a guide only).`}
    </p>
  );
}

/**
 * Draws nothing until a whisper has been started. Once the time has run out the start is still
 * set, so the call back to the book stays on the page.
 */
export function WhisperClock({ reading }: { reading: OpenReading }) {
  const { whisperStart } = reading.state;
  if (whisperStart === null) return null;
  const { remainingSec } = stageClock(whisperStart, reading.now, WHISPER_SEC);
  return (
    <p class={styles.whisper} data-testid="whisper-clock" aria-live="polite">
      {remainingSec > 0 ? `${remainingSec} s` : "Time's up — back to the book."}
    </p>
  );
}
