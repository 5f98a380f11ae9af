/*
 * Lays out the growth card: a summary, the month names, four lanes, the word today and the key.
 * The width of the axis column is measured and made into one scale, which the axis and all lanes
 * share, so one x means the same moment from top to bottom. A change of width therefore redraws
 * them together.
 */
import { useSignal } from '@preact/signals';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { chartScale, labelsWithRoom } from '../../../rules/records/growth/chart-scale.ts';
import { CHART_WEEKS, type GrowthChartModel } from '../../../rules/records/growth/growth-chart.ts';
import { growthSummary, spokenLanes } from '../../../rules/records/growth/growth-texts.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { ChartKey } from './ChartKey.tsx';
import { ChecksLane } from './ChecksLane.tsx';
import styles from './GrowthChart.module.css';
import { LevelLane } from './LevelLane.tsx';
import { HomeLane, SessionsLane } from './SessionLanes.tsx';

const MONTH_LABEL_WIDTH = 26;

interface GrowthChartProps {
  chart: GrowthChartModel;
  childId: string;
  childName: string;
}

export function GrowthChart({ chart, childId, childName }: GrowthChartProps) {
  const { column, width } = useMeasuredWidth();
  const { months, today_x, trimmed } = chart.axis;
  // The width is null on the first render, before anything could be measured, so chartScale has to
  // accept that.
  const scale = chartScale(chart.axis, width);
  const spoken = spokenLanes(chart, childName);
  // Month names that would run into each other are left out; the flags follow the order of months.
  const hasLabel = labelsWithRoom(
    months.map(({ x }) => scale.at(x)),
    MONTH_LABEL_WIDTH,
  );
  return (
    <Card title="Growth over time" data-testid="growth-timeline">
      <div>
        <p data-testid="growth-summary">{growthSummary(chart)}</p>
        {trimmed && <p class="muted small">Showing the last {CHART_WEEKS} weeks.</p>}
      </div>
      <div class={styles.place}>
        <div class={styles.lanes}>
          <div ref={column} class={styles.axis}>
            <svg width={scale.width} height={18} aria-hidden="true">
              {months.map(
                ({ x, label }, i) =>
                  hasLabel[i] && (
                    <text key={x} x={scale.at(x) + 3} y={13}>
                      {label}
                    </text>
                  ),
              )}
            </svg>
          </div>
          <LevelLane chart={chart} scale={scale} spoken={spoken.level} />
          <ChecksLane chart={chart} scale={scale} spoken={spoken.checks} childId={childId} />
          <SessionsLane chart={chart} scale={scale} spoken={spoken.sessions} />
          <HomeLane chart={chart} scale={scale} spoken={spoken.home} />
          <div class={styles.axis}>
            <svg width={scale.width} height={16} aria-hidden="true">
              <text x={scale.at(today_x)} y={12} text-anchor="end">
                today
              </text>
            </svg>
          </div>
        </div>
      </div>
      <ChartKey hasBig={chart.placements.some(({ big }) => big)} />
    </Card>
  );
}

/**
 * Gives the ref to put on the column together with its latest width, or null until there is one.
 */
function useMeasuredWidth() {
  const column = useRef<HTMLDivElement>(null);
  const width = useSignal<number | null>(null);
  useLayoutEffect(() => {
    const element = column.current!;
    // A hidden column reports 0, which falls through to the last known width: after 600, a reading
    // of 0 leaves 600. peek reads the signal without subscribing to it.
    const measure = () => {
      // A column that is hidden, as on paper, has no width to go by.
      width.value = element.clientWidth || width.peek();
    };
    // Measured at once in the layout effect, which runs before the browser paints; the observer
    // then follows later changes until unmount.
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(element);
    return () => observer.disconnect();
  }, []);
  // Reading value during render subscribes the component, so a new width draws it again.
  return { column, width: width.value };
}
