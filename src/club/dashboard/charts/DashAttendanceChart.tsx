/*
 * Draws attendance as an SVG with a bar for the children present and a line for the roll at each
 * session. `Picture` works out one scale for the whole chart and hands it to each `SessionBar`, so
 * bars and roll lines can be compared. The drawing is also read out as one sentence built by
 * `spoken`.
 */
import { useLayoutEffect, useRef } from 'preact/hooks';
import type { DashboardFigures } from '../../../rules/dashboard/dashboard-figures.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import chart from './chart.module.css';
import styles from './DashAttendanceChart.module.css';

/**
 * Units of the SVG's own `viewBox`, not screen pixels. The tallest bar reaches from 138 up to 138
 * − 120 = 18, which leaves room for its count above and the date below.
 */
const HEIGHT = 160;
const BASELINE = 138;
const TALLEST = 120;
const LEFT = 26;
const COLUMN = 64;
const BAR = 40;
const ROLL_OVERHANG = 6;

type Bar = DashboardFigures['chart'][number];

export interface DashAttendanceChartProps {
  bars: readonly Bar[];
  /** The sentence about Fridays and Saturdays. */
  gap: string | null;
}

export function DashAttendanceChart({ bars, gap }: DashAttendanceChartProps) {
  return (
    <Card title="Attendance" data-testid="dash-attendance-chart">
      <p class={chart.lede}>Children here at each session</p>
      {bars.length === 0 ? (
        <p data-testid="dash-attendance-empty">No classes yet.</p>
      ) : (
        <>
          <Picture bars={bars} />
          <ul class="legend" aria-hidden="true">
            <li>
              <i class={styles.hereKey} /> Here
            </li>
            <li>
              <i class={styles.rollKey} /> On the roll
            </li>
          </ul>
        </>
      )}
      {gap && <p data-testid="dash-friday-gap">{gap}</p>}
    </Card>
  );
}

function Picture({ bars }: { bars: readonly Bar[] }) {
  const width = LEFT + COLUMN * bars.length;
  // The 1 keeps `y` from dividing by zero when every roll is 0. A session still to come has a null
  // `present`, which counts as 0 here.
  const top = Math.max(1, ...bars.flatMap(({ roll, present }) => [roll, present ?? 0]));
  // SVG counts downwards, so larger values give smaller results. With a top of 12, a value of 9
  // lies at 138 − 90 = 48, and 0 lies on the baseline.
  const y = (value: number) => BASELINE - Math.round((TALLEST * value) / top);
  // The last bar that isn't a coming session gets the highlight; if there is none, no bar does.
  const newest = bars.findLast(bar => !bar.next);

  // A phone has no room for eight readable dates: the picture scrolls, and starts at the newest.
  const frame = useRef<HTMLElement>(null);
  // Runs once, before the first paint, so the picture doesn't jump and a later redraw leaves the
  // reader's scroll position alone.
  useLayoutEffect(() => frame.current?.scrollTo({ left: frame.current.scrollWidth }), []);

  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys scroll it.
    <section ref={frame} class={styles.frame} tabIndex={0} aria-label="Attendance chart">
      <svg
        class={styles.picture}
        style={{ '--units': width }}
        viewBox={`0 0 ${width} ${HEIGHT}`}
        role="img"
        aria-label={`Children here at each session: ${bars.map(spoken).join(', ')}.`}
        data-testid="dash-attendance-svg"
      >
        <line class={styles.axis} x1={22} x2={width} y1={BASELINE} y2={BASELINE} />
        {[0, top].map(tick => (
          <text key={tick} class={styles.tick} x={18} y={y(tick) + 4}>
            {tick}
          </text>
        ))}
        {bars.map((bar, index) => (
          <SessionBar
            key={bar.class_session_id}
            bar={bar}
            x={LEFT + COLUMN * index + (COLUMN - BAR) / 2}
            y={y}
            isNewest={bar === newest}
          />
        ))}
      </svg>
    </section>
  );
}

/**
 * A coming session has no count to read out, so it is named as the next one.
 */
function spoken({ label, next, present, roll }: Bar): string {
  return next ? `${label} next session` : `${label} ${present} of ${roll}`;
}

interface SessionBarProps {
  bar: Bar;
  x: number;
  y: (value: number) => number;
  isNewest: boolean;
}

/**
 * A null `present` draws no bar but the word "next"; a 0 still gets its count. The first column
 * starts at 26 + 12 = 38, so its bar runs to 78, its text is centred at 58 and its roll line spans
 * 32 to 84.
 */
function SessionBar({ bar: { next, present, roll, label }, x, y, isNewest }: SessionBarProps) {
  const middle = x + BAR / 2;
  return (
    <g data-testid="dash-attendance-bar" data-next={String(next)}>
      {present !== null && (
        <rect
          class={isNewest ? styles.newest : styles.bar}
          x={x}
          y={y(present)}
          width={BAR}
          height={BASELINE - y(present)}
          rx={3}
        />
      )}
      <line
        class={styles.roll}
        x1={x - ROLL_OVERHANG}
        x2={x + BAR + ROLL_OVERHANG}
        y1={y(roll)}
        y2={y(roll)}
      />
      {present === null ? (
        <text x={middle} y={BASELINE - 6}>
          next
        </text>
      ) : (
        <text class={styles.count} x={middle} y={y(present) - 4}>
          {present}
        </text>
      )}
      <text x={middle} y={BASELINE + 16}>
        {label}
      </text>
    </g>
  );
}
