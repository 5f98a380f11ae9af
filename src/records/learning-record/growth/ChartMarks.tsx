/*
 * Draws the small SVG shapes for placements, skills, attendance and home ticks. Every mark is
 * placed by its centre, so a lane and the key can pass a point without knowing the shape. The
 * marks return bare SVG elements and need an svg around them.
 */
import type { PartStatus } from '../../../rules/assessment/skill/part-results.ts';
import type { AttendanceStatus } from '../../../rules/model/attendance-weeks.ts';
import styles from './ChartMarks.module.css';

// The marks of the lanes and of the key. Each is told from the others by its shape, not its colour.

interface Centre {
  x: number;
  y: number;
}

export function PlacementMark({ x, y, big }: Centre & { big?: boolean }) {
  return big ? (
    <rect x={x - 5} y={y - 5} width={10} height={10} class={styles.placement} />
  ) : (
    <circle cx={x} cy={y} r={5.5} class={styles.placement} />
  );
}

/**
 * DEVELOPING adds a closed half disc to the circle: the arc runs from the top down the left side.
 * Any status not named, null included, becomes a dash 8 wide, centred on x.
 */
export function SkillMark({ x, y, status }: Centre & { status: PartStatus | null }) {
  switch (status) {
    case 'MASTERED':
      return <circle cx={x} cy={y} r={5.5} class={styles.strong} />;
    case 'DEVELOPING':
      return (
        <g class={styles.developing}>
          <circle cx={x} cy={y} r={5} />
          <path d={`M${x} ${y - 5}a5 5 0 0 0 0 10z`} />
        </g>
      );
    case 'GAP':
      return <circle cx={x} cy={y} r={5} class={styles.gap} />;
    default:
      return <path d={`M${x - 4} ${y}h8`} class={styles.notDone} />;
  }
}

interface SessionMarkProps extends Centre {
  radius: number;
  status: AttendanceStatus | null;
  returnee?: boolean;
}

export function SessionMark({ x, y, radius, status, returnee }: SessionMarkProps) {
  if (status === null) return <circle cx={x} cy={y} r={1.4} class={styles.unmarked} />;
  // The circle is a little smaller than the one for here, but not below 1.6: radius 4 gives 3.4,
  // while radius 2 would give 1.4 and is held at 1.6.
  if (status === 'A') {
    return <circle cx={x} cy={y} r={Math.max(radius - 0.6, 1.6)} class={styles.away} />;
  }
  // Any status other than null and 'A' is drawn as here. The returnee ring is added on this path
  // alone, 3 outside the dot.
  return (
    <>
      <circle cx={x} cy={y} r={radius} class={styles.here} />
      {returnee && <circle cx={x} cy={y} r={radius + 3} class={styles.back} />}
    </>
  );
}

export function HomeMark({ x, y, radius }: Centre & { radius: number }) {
  const side = 2 * radius;
  return (
    <rect x={x - radius} y={y - radius} width={side} height={side} rx={1} class={styles.home} />
  );
}
