/*
 * Draws two stacked bars, the levels at the start above the levels now, as one SVG with a legend
 * below. Both rows are measured on one shared scale, so their lengths can be compared. The same
 * totals also become a sentence for the SVG's label, because the legend is hidden from screen
 * readers and a narrow segment shows no number.
 */
import type { LevelsStartNow, LevelTotals } from '../../../rules/club/figures/club-figures.ts';
import { PLACEMENT_LEVELS } from '../../../rules/model/club-constants.ts';
import { LEVEL_LABELS } from '../../../rules/model/student.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import chart from './chart.module.css';
import styles from './DashLevelsChart.module.css';

const WIDTH = 530;
const ROW = 30;
const BAR = 22;
const LEFT = 70;
/**
 * A full bar ends at 70 + 420 = 490, which leaves 40 of the 530 units for the total written after
 * it.
 */
const LONGEST = 420;
/** A narrower segment has no room for its number. */
const NUMBER_WIDTH = 16;

export interface DashLevelsChartProps {
  levels: LevelsStartNow;
  startLabel: string;
  bigAssessment: string | null;
}

export function DashLevelsChart({ levels, startLabel, bigAssessment }: DashLevelsChartProps) {
  const { start, now } = levels;
  // The larger total fills the width: with 20 at the start and 40 now, the first row is 210 long
  // and the second 420. The floor of 1 prevents a division by zero when both totals are 0.
  const scale = Math.max(1, start.total, now.total);
  return (
    <Card title="Reading levels" class={styles.card} data-testid="dash-levels-chart">
      <p class={chart.lede}>Whole club, from Placement</p>
      <svg
        class={styles.picture}
        viewBox={`0 0 ${WIDTH} ${2 * ROW + 4}`}
        role="img"
        aria-label={`Reading levels, whole club. ${startLabel}: ${spoken(start)}. Now: ${spoken(now)}.`}
        data-testid="dash-levels-svg"
      >
        <LevelsRow when="start" name={startLabel} totals={start} y={2} scale={scale} />
        <LevelsRow when="now" name="Now" totals={now} y={ROW + 2} scale={scale} />
      </svg>
      <ul class="legend" aria-hidden="true">
        {PLACEMENT_LEVELS.map(level => (
          <li key={level}>
            <i class={styles.key} data-level={level} /> {LEVEL_LABELS[level]}
          </li>
        ))}
      </ul>
      {bigAssessment && <p data-testid="dash-big-assessment">{bigAssessment}</p>}
    </Card>
  );
}

/**
 * Empty levels are dropped for the drawing and the spoken text alike, and the rest keep the order
 * of `PLACEMENT_LEVELS`.
 */
const reachedLevels = (totals: LevelTotals) => PLACEMENT_LEVELS.filter(level => totals[level] > 0);

/**
 * With no level reached the join gives an empty string, and the fallback words take its place.
 */
function spoken(totals: LevelTotals): string {
  const counts = reachedLevels(totals).map(level => `${LEVEL_LABELS[level]} ${totals[level]}`);
  return counts.join(', ') || 'nobody placed';
}

interface LevelsRowProps {
  when: 'start' | 'now';
  name: string;
  totals: LevelTotals;
  y: number;
  /** The number of children that fills the width. */
  scale: number;
}

/**
 * The total is placed by `totals.total`, not by the end of the last segment, so the two meet only
 * while the level counts add up to that total.
 */
function LevelsRow({ when, name, totals, y, scale }: LevelsRowProps) {
  const widthOf = (children: number) => (LONGEST * children) / scale;
  const middle = y + BAR / 2;
  let before = 0;
  // `before` is a running sum, so the levels must be walked in order and x must be taken before
  // the sum grows. Counts 1 and 39 on a scale of 40 start at 70 and 80.5.
  const segments = reachedLevels(totals).map(level => {
    const x = LEFT + widthOf(before);
    before += totals[level];
    return { level, x, width: widthOf(totals[level]) };
  });
  return (
    <g data-testid="dash-levels-row" data-row={when} data-total={totals.total}>
      <text x={0} y={middle}>
        {name}
      </text>
      {segments.map(({ level, x, width }) => (
        <g key={level} class={styles.segment} data-level={level}>
          <rect x={x} y={y} width={width} height={BAR} rx={3} />
          {width >= NUMBER_WIDTH && (
            <text x={x + width / 2} y={middle}>
              {totals[level]}
            </text>
          )}
        </g>
      ))}
      <text x={LEFT + widthOf(totals.total) + 6} y={middle}>
        {totals.total}
      </text>
    </g>
  );
}
