/*
 * Shows the row of controls for a story and passes each press on to the story handle. Commands go
 * out through the handle, and what the row shows comes back through the signals of the playback,
 * so a button never sets its own sign. While there is no playback, the position and length read as
 * 0 and all but the close button are disabled.
 */
import { type ReadonlySignal, useComputed } from '@preact/signals';
import { minutesSecondsText } from '../../../base/figure-text.ts';
import { EVERY_PRESS_COUNTS } from '../../../ui/buttons/double-press.ts';
import styles from './SoundStory.module.css';
import type { StoryPlayback } from './story-playback.ts';

/** Until the story is ready, none of these does anything. */
export interface StoryHandle {
  seek(seconds: number): void;
  seekBy(seconds: number): void;
  play(): void;
  pause(): void;
  toggle(): void;
  isPlaying(): boolean;
  /**
   * False again after a failure, when the playback is taken away.
   */
  isReady(): boolean;
}

interface StoryControlsProps {
  playback: ReadonlySignal<StoryPlayback | null>;
  story: StoryHandle;
  closable: boolean;
  onclose?: () => void;
}

/**
 * The button labels spell out the 5 themselves, so they must change together with this number.
 */
const JUMP_SEC = 5;

/** Drawn, because an old laptop has no font for these characters and would show boxes. */
const SIGNS: Readonly<Record<string, string>> = {
  '⏪': 'M11 6v12l-8-6ZM21 6v12l-8-6Z',
  '⏩': 'M13 6v12l8-6ZM3 6v12l8-6Z',
  '▶': 'M7 4.5v15L20 12Z',
  '⏸': 'M6.5 5h3v14h-3ZM14.5 5h3v14h-3Z',
  '↻': 'M18 7A8 8 0 1 0 19.5 15A8 8 0 1 1 18 7M20 4v5h-5Z',
  '✕': 'M6 6l12 12M18 6 6 18',
};

// Every control gives the focus back after use: Space and the arrows belong to the big screen.
export function StoryControls({ playback, story, closable, onclose }: StoryControlsProps) {
  const disabled = !playback.value;
  const length = playback.value?.timing.length ?? 0;
  // Bound as signals, so that the row is not rendered again as the story runs.
  const tenths = useComputed(() => playback.value?.tenths.value ?? 0);
  // Follows the whole seconds and not the exact position, so the text changes at most once a
  // second while the story runs.
  const time = useComputed(() => timeText(playback.value?.wholeSeconds.value ?? 0));
  // The end is only asked about when the story stands still. In a story of 28 seconds, a pause at
  // 10 shows ▶ and the stop at 28 shows ↻, where play starts again from 0.
  const [sign, name] = playback.value?.isPlaying.value
    ? ['⏸', 'Pause']
    : playback.value?.isAtEnd.value
      ? ['↻', 'Play again']
      : ['▶', 'Play'];

  // What is in `more` comes after `disabled` and wins over it, which keeps the close button usable
  // before the story is ready. The text is split at its spaces, and these are kept: '⏪ 5' gives
  // '⏪', ' ' and '5', of which only the first has a drawing.
  const button = (id: string, label: string, text: string, press?: () => void, more = {}) => (
    <button
      type="button"
      data-testid={id}
      aria-label={label}
      disabled={disabled}
      {...more}
      onClick={event => {
        event.currentTarget.blur();
        press?.();
      }}
    >
      {text.split(/( )/).map(part => (SIGNS[part] ? <Sign key={part} sign={part} /> : part))}
    </button>
  );
  // The playback keeps the target within the story: 5 seconds back from 3 lands on 0.
  const jump = (id: string, label: string, text: string, seconds: number) =>
    button(id, label, text, () => story.seekBy(seconds), EVERY_PRESS_COUNTS);

  return (
    <div class={styles.controls} data-testid="story-controls">
      {jump('story-back', 'Back 5 seconds', '⏪ 5', -JUMP_SEC)}
      {button('story-play', name, sign, story.toggle)}
      {jump('story-fwd', 'Forward 5 seconds', '5 ⏩', JUMP_SEC)}
      <span class={styles.slider}>
        <input
          type="range"
          data-testid="story-seek"
          aria-label="Story position"
          min={0}
          max={length}
          step={0.1}
          value={tenths}
          disabled={disabled}
          onInput={event => story.seek(event.currentTarget.valueAsNumber)}
          onChange={event => event.currentTarget.blur()}
        />
      </span>
      <span class={styles.time} data-testid="story-time">
        {time} of {timeText(length)}
      </span>
      {closable && button('story-close', 'Close the story', '✕', onclose, { disabled: false })}
    </div>
  );
}

/**
 * The character stays in the markup as a description, while the path is what is seen.
 */
function Sign({ sign }: { sign: string }) {
  return (
    <svg viewBox="0 0 24 24" aria-hidden="true">
      <desc>{sign}</desc>
      <path d={SIGNS[sign]} />
    </svg>
  );
}

function timeText(seconds: number): string {
  return minutesSecondsText(Math.floor(seconds));
}
