import styles from './PageBlobs.module.css';

/** Left and top in per cent of the page, width in pixels, tone. */
const SHAPES = [
  [22, 30, 190, 0],
  [52, 22, 120, 1],
  [48, 30, 160, 3],
  [80, 24, 200, 1],
  [34, 50, 110, 2],
  [56, 52, 180, 3],
  [46, 48, 210, 1],
  [70, 50, 120, 2],
  [20, 72, 170, 3],
  [54, 70, 150, 1],
  [44, 78, 110, 2],
  [74, 68, 190, 0],
] as const;

/** A hint of watercolour behind the page. */
export function PageBlobs() {
  return (
    <div class={styles.blobs} aria-hidden="true" data-testid="page-blobs">
      {SHAPES.map(([left, top, width, tone]) => (
        <i
          key={`${left} ${top}`}
          style={{ left: `${left}%`, top: `${top}%`, width: `${width}px` }}
          data-tone={tone}
        />
      ))}
    </div>
  );
}
