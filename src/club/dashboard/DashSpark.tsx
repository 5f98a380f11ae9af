/*
 * Draws a row of numbers as SVG bars, scaled to the largest of them.
 */
import styles from './DashSpark.module.css';

const HEIGHT = 30;
const TALLEST = 28;
const STUB = 2;
const BAR = 14;
const GAP = 6;

/** A few small bars, the newest marked. The tile's words say what matters of them. */
export function DashSpark({ values, testid }: { values: readonly number[]; testid: string }) {
  if (values.length === 0) return null;
  const top = Math.max(1, ...values);
  const width = values.length * (BAR + GAP) - GAP;
  return (
    <svg class={styles.spark} width={width} height={HEIGHT} aria-hidden="true" data-testid={testid}>
      {values.map((value, index) => {
        // For 0, 2 and 4 the heights are 2, 14 and 28 in a width of 54. The floor of 1 on top
        // avoids dividing by zero.
        const height = Math.max(STUB, Math.round((TALLEST * value) / top));
        const x = index * (BAR + GAP);
        return <rect key={index} x={x} y={HEIGHT - height} width={BAR} height={height} rx={2} />;
      })}
    </svg>
  );
}
