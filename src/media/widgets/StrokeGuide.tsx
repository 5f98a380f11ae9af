/*
 * Draws letters as SVG strokes and lets a pen write them in step with the wall clock. The plan
 * gives a stroke its share of one play, and the run gives the moment of the start, so windows with
 * the same plan and run show the same point of the writing. useIsMoving turns both into one flag,
 * which picks the animated Ink or the still core for the strokes and is handed out through the
 * moving signal.
 */
import { type Signal, useSignal } from '@preact/signals';
import { useLayoutEffect, useMemo, useRef } from 'preact/hooks';
import { letterLine } from '../../rules/media/writing/letter-rows.ts';
import {
  GUIDE_LINES,
  type LetterStroke,
  strokeStart,
} from '../../rules/media/writing/stroke-path.ts';
import { WRITING_PLAYS, type WritingPlan } from '../../rules/media/writing/writing-plan.ts';
import { isWritingPlaying, type WritingRun } from '../../rules/media/writing/writing-run.ts';
import styles from './StrokeGuide.module.css';

interface StrokeGuideProps {
  /** The letters of each sound. */
  groups: readonly (readonly LetterStroke[])[];
  /** Of all those letters, in their order. */
  plan: WritingPlan;
  write: WritingRun;
  label: string;
  /** Set by the guide: whether the pen is moving. */
  moving?: Signal<boolean>;
}

const MARGIN = 22;
/** A timer may fire a moment early. */
const AFTER_END_MS = 30;

/** Writes letters between the lines of an exercise book, three times, and then shows them as models. */
export function StrokeGuide({ groups, plan, write, label, moving }: StrokeGuideProps) {
  const isMoving = useIsMoving(write, plan);
  useLayoutEffect(() => {
    if (moving) moving.value = isMoving;
  }, [isMoving, moving]);
  // For the letters of sh and t, x comes out as 0, 40 and 106, and MARGIN moves them to 22, 62 and
  // 128.
  const { letters, width } = letterLine(groups, { letter: 6, group: 30 });

  return (
    <figure
      class={styles.guide}
      data-testid="stroke-guide"
      data-state={isMoving ? 'moving' : 'still'}
      data-run={write.run}
    >
      <svg viewBox={`0 -9 ${width + 2 * MARGIN} 108`} role="img" aria-label={label}>
        {Object.entries(GUIDE_LINES).map(([name, y]) => (
          <path
            key={name}
            class={styles.rule}
            data-line={name}
            d={`M0 ${y} H${width + 2 * MARGIN}`}
          />
        ))}
        {letters.map(({ row, x }, letter) => (
          <g key={letter} data-letter={row.letter} transform={`translate(${MARGIN + x} 0)`}>
            {/* Layer by layer, so that crossing strokes merge. */}
            {row.strokes.map(d => (
              <path key={d} class={isMoving ? styles.ghost : styles.model} d={d} />
            ))}
            {row.strokes.map((d, stroke) =>
              isMoving ? (
                <Ink
                  key={`${write.run} ${d}`}
                  d={d}
                  letter={letter}
                  stroke={stroke}
                  plan={plan}
                  write={write}
                />
              ) : (
                <path key={`core ${d}`} class={styles.core} d={d} />
              ),
            )}
            {row.strokes.map((d, stroke) => (
              <StartMarker
                key={`start ${d}`}
                d={d}
                number={row.strokes.length > 1 ? stroke + 1 : null}
              />
            ))}
          </g>
        ))}
      </svg>
    </figure>
  );
}

function useIsMoving(write: WritingRun, plan: WritingPlan): boolean {
  const mayMove = useMemo(() => !matchMedia('(prefers-reduced-motion: reduce)').matches, []);
  const wakes = useSignal(0);
  // A memo cannot see the clock move on, so waking is counted instead: a new count makes both the
  // memo and the timer effect below run again.
  const reasons = [write.run, write.started_at_ms, write.stopped, plan.total_ms, wakes.value];
  const isMoving = useMemo(() => mayMove && isWritingPlaying(write, plan, Date.now()), reasons);
  useLayoutEffect(() => {
    if (!isMoving) return;
    // At 5 s into a run, the timer is set for the rest of the plays plus 30 ms. Should the run
    // still count as playing when it fires, the new count sets another timer.
    const left_ms = write.started_at_ms + plan.total_ms - Date.now();
    const timer = setTimeout(() => wakes.value++, left_ms + AFTER_END_MS);
    return () => clearTimeout(timer);
  }, reasons);
  return isMoving;
}

interface InkProps extends Pick<StrokeGuideProps, 'plan' | 'write'> {
  d: string;
  letter: number;
  stroke: number;
}

function Ink({ d, letter, stroke, plan, write }: InkProps) {
  const ink = useRef<SVGPathElement>(null);
  // A letter is counted across the groups, a stroke within its letter. The shares are fractions of
  // one play; a stroke that the plan lacks would be drawn over the whole play.
  const { from = 0, to = 1 } =
    plan.strokes.find(each => each.letter === letter && each.stroke === stroke) ?? {};
  useLayoutEffect(() => {
    // Also transparent while it waits: the round end of an empty dash would show as a dot.
    const hidden = { strokeDashoffset: 1, opacity: 0 };
    const whole = { strokeDashoffset: 0, opacity: 1 };
    // With from 0.2 and to 0.3, the stroke is hidden up to 0.2, visible at 0.202, complete at 0.3
    // and stays so until the play ends. The cap at to keeps the offsets in ascending order for a
    // stroke shorter than 0.002, as animate() rejects offsets that go down.
    const animation = ink.current!.animate(
      [
        { ...hidden, offset: 0 },
        { ...hidden, offset: from },
        { strokeDashoffset: 0.99, opacity: 1, offset: Math.min(from + 0.002, to) },
        { ...whole, offset: to },
        { ...whole, offset: 1 },
      ],
      { duration: plan.play_ms, iterations: WRITING_PLAYS, fill: 'forwards' },
    );
    // A window that opens late joins the others where they are.
    animation.currentTime = Math.max(0, Date.now() - write.started_at_ms);
    return () => animation.cancel();
  }, [from, to, plan.play_ms, write.started_at_ms]);
  return <path ref={ink} class={styles.ink} d={d} pathLength={1} />;
}

/**
 * The arrow turns with the angle of the start while the number stays upright, as only the path is
 * rotated. Numbers count from 1, and a letter of one stroke gets none.
 */
function StartMarker({ d, number }: { d: string; number: number | null }) {
  const { x, y, angle } = strokeStart(d);
  return (
    <g class={styles.start} transform={`translate(${x} ${y})`}>
      <circle r={4.6} />
      <path d="M-2.4 0 H2.4 M0.4 -2 L2.4 0 L0.4 2" transform={`rotate(${angle})`} />
      {number && (
        <text x={-6.5} y={-4.5}>
          {number}
        </text>
      )}
    </g>
  );
}
