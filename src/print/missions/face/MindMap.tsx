/*
 * Draws a centre text with its branches around it, over an SVG whose lines run from the middle
 * towards the corners.
 */
import styles from './MindMap.module.css';

/** Where the first four branches stand, and where their lines end in a box of 100 by 100. */
const CORNERS = [
  { cell: '1 / 1', x: 18, y: 15 },
  { cell: '1 / 3', x: 82, y: 15 },
  { cell: '3 / 1', x: 18, y: 85 },
  { cell: '3 / 3', x: 82, y: 85 },
];

/**
 * Two branches get the two upper lines only. A fifth gets no line, and as `CORNERS[4]` is
 * undefined it has no fixed area, so the grid finds it a cell.
 */
export function MindMap({ centre, branches }: { centre: string; branches: readonly string[] }) {
  return (
    <div class={styles.map} data-testid="mission-mind-map">
      <svg viewBox="0 0 100 100" preserveAspectRatio="none" aria-hidden="true">
        {CORNERS.slice(0, branches.length).map(({ cell, x, y }) => (
          <line key={cell} x1="50" y1="50" x2={x} y2={y} />
        ))}
      </svg>
      <p class={styles.centre}>{centre}</p>
      {branches.map((branch, at) => (
        <p key={at} style={{ gridArea: CORNERS[at]?.cell }}>
          {branch}
        </p>
      ))}
    </div>
  );
}
