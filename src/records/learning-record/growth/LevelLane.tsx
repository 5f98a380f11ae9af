/*
 * Draws the child's level over time as steps, with the taught tiers as shaded bands behind them.
 * The corners are worked out once and go both to the bands and to the staircase, so a band's name
 * makes way for the very line that is drawn. Every x passes through the scale and every level's y
 * through one function, which keeps rules, names, marks and line in step.
 */
import { PLACEMENT_LEVELS, type PlacementLevel } from '../../../rules/model/club-constants.ts';
import { bandLabel, GUTTER } from '../../../rules/records/growth/chart-scale.ts';
import type { TierBand } from '../../../rules/records/growth/growth-chart.ts';
import { LEVEL_WORDS } from '../../../rules/records/growth/growth-source.ts';
import { PlacementMark } from './ChartMarks.tsx';
import styles from './GrowthChart.module.css';
import { Lane, type LaneProps, RowName } from './Lane.tsx';

/**
 * The y axis of an SVG grows downwards: index 0 lies at 112 and each next level 24 higher up, so
 * index 4 lies at 112 - 96 = 16.
 */
const heightOf = (level: PlacementLevel) => 112 - 24 * PLACEMENT_LEVELS.indexOf(level);
/** The longest name of a class level. */
const LABEL_WIDTH = 100;

/** The reading level as a staircase, over the tiers that the child was taught in. */
export function LevelLane(props: LaneProps) {
  const { chart, scale } = props;
  const today = scale.at(chart.axis.today_x);
  const points = levelPoints(props);
  return (
    <Lane
      {...props}
      id="level"
      title="Reading level"
      height={130}
      empty={chart.empty.placements && { text: 'No placement yet', y: 68 }}
      behind={chart.moves.map(band => (
        <Band
          key={`${band.x} ${band.tier}`}
          band={band}
          from={scale.at(band.x)}
          to={scale.at(band.x_end)}
          points={points}
        />
      ))}
    >
      {PLACEMENT_LEVELS.map(level => (
        <g key={level}>
          <path d={`M${GUTTER} ${heightOf(level) + 12}H${today}`} class={styles.rule} />
          <RowName y={heightOf(level)}>{LEVEL_WORDS[level]}</RowName>
        </g>
      ))}
      <Staircase {...props} points={points} />
    </Lane>
  );
}

interface LevelPoint {
  x: number;
  y: number;
  /**
   * Kept beside y so that the top level can be told without reading it back from a height.
   */
  level: PlacementLevel;
}

/** The corners of the staircase. */
function levelPoints({ chart: { placement_before: before, placements }, scale }: LaneProps) {
  // A level from before the chart becomes a corner at its start. Without either kind of placement
  // the list is empty and no staircase is drawn.
  const steps = [...(before ? [{ x: 0, level: before }] : []), ...placements];
  return steps.map(({ x, level }): LevelPoint => ({ x: scale.at(x), y: heightOf(level), level }));
}

interface BandProps {
  band: TierBand;
  /**
   * Already scaled, unlike the x and x_end inside the band.
   */
  from: number;
  to: number;
  points: readonly LevelPoint[];
}

/**
 * Each corner's level holds until the next corner, and the last one's without end. With a band
 * from 200, an L4 stretch from 250 to 320 overlaps the name's 200 to 300, so the name drops from
 * 18 to 119. A stretch that ends at 190 leaves it at the top.
 */
function Band({ band, from, to, points }: BandProps) {
  // The line of the highest level runs where the name stands as a rule.
  const isCrossed = points.some(
    ({ x, level }, i) =>
      level === 'L4' &&
      x < from + LABEL_WIDTH &&
      (points[i + 1]?.x ?? Number.POSITIVE_INFINITY) > from,
  );
  return (
    <g data-testid="growth-band" data-tier={band.tier} data-track={band.tier}>
      <rect x={from} y={4} width={to - from} height={120} class={styles.band} />
      <rect x={from} y={4} width={3} height={120} class={styles.bandEdge} />
      <text x={from + 8} y={isCrossed ? 119 : 18} class={styles.bandLabel}>
        {bandLabel(band, to - from)}
      </text>
    </g>
  );
}

function Staircase({ chart, scale, points }: LaneProps & { points: readonly LevelPoint[] }) {
  const last = points.at(-1);
  if (!last) return null;
  const today = scale.at(chart.axis.today_x);
  // Goes across at the old level first, then up or down at the new date: corners (60, 112) and
  // (120, 64) give “M60 112H120V64”. A single corner gives only a move, and the dashed line alone
  // is seen.
  const stairs = points.map(({ x, y }, i) => (i === 0 ? `M${x} ${y}` : `H${x}V${y}`));
  // Marks come from the placements in the chart only, so a level from before it has a line but no
  // mark. The “now” text stands above the line, except at L4, where there is little room left over
  // it.
  return (
    <>
      <path d={stairs.join('')} class={styles.stairs} />
      <path d={`M${last.x} ${last.y}H${today}`} class={styles.stairs} stroke-dasharray="4 4" />
      {chart.placements.map(({ assessment_id, x, level, big }) => (
        <g key={assessment_id} data-testid="growth-point" data-level={level}>
          <PlacementMark x={scale.at(x)} y={heightOf(level)} big={big} />
        </g>
      ))}
      <text
        x={today - 4}
        y={last.level === 'L4' ? last.y + 18 : last.y - 8}
        text-anchor="end"
        class={styles.now}
        data-testid="growth-now"
      >
        now {last.level}
      </text>
    </>
  );
}
