import type { ComponentChildren } from 'preact';
import { type ChartScale, GUTTER } from '../../../rules/records/growth/chart-scale.ts';
import type { GrowthChartModel } from '../../../rules/records/growth/growth-chart.ts';
import type { LaneId } from '../../../rules/records/growth/growth-texts.ts';
import styles from './GrowthChart.module.css';

export interface LaneProps {
  chart: GrowthChartModel;
  scale: ChartScale;
  /** What screen readers say in place of the drawing. */
  spoken: string;
}

interface FrameProps extends LaneProps {
  id: LaneId;
  title: string;
  unit?: string;
  height: number;
  /** What an empty lane says, and at which height; false for a lane with something in it. */
  empty: { text: string; y: number } | false;
  /** An image hides its content from screen readers: a lane with links is a group. */
  hasLinks?: boolean;
  /** Drawn under the lines of the months. */
  behind?: ComponentChildren;
  children?: ComponentChildren;
}

/** A lane's title and its plot, with a line at every month and at today. */
export function Lane(props: FrameProps) {
  const { chart, scale, spoken, id, title, unit, height, empty, hasLinks, behind, children } =
    props;
  const upright = (x: number) => ({ x1: scale.at(x), x2: scale.at(x), y1: 0, y2: height });
  return (
    <>
      <h3 class={styles.title}>
        {title} {unit && <span class={styles.unit}>{unit}</span>}
      </h3>
      <div class={styles.plot}>
        <svg
          width={scale.width}
          height={height}
          role={hasLinks ? 'group' : 'img'}
          aria-label={spoken}
          data-testid="growth-lane"
          data-lane={id}
        >
          {behind}
          {chart.axis.months.map(({ x }) => (
            <line key={x} {...upright(x)} class={styles.month} />
          ))}
          <line {...upright(chart.axis.today_x)} class={styles.today} />
          {children}
          {empty && (
            <text x={GUTTER + 10} y={empty.y} class={styles.nothing}>
              {empty.text}
            </text>
          )}
        </svg>
      </div>
    </>
  );
}

/** Stands in the gutter, before its row. */
export function RowName({ y, children }: { y: number; children: string }) {
  return (
    <text x={GUTTER - 8} y={y + 4} text-anchor="end">
      {children}
    </text>
  );
}
