/*
 * Draws the picture for a folding step as one SVG with a fixed coordinate space. The step's id
 * picks a drawing, which is placed inside the shared frame together with the arrowhead that the
 * arrows refer to. The drawings are plain shapes with set coordinates, so their numbers depend on
 * each other and on the 760 by 360 view.
 */
import type { ComponentType } from 'preact';
import type { FoldStep } from '../../../rules/screen/club/fold-steps.ts';
import styles from './FoldPicture.module.css';

/**
 * The record type asks for a drawing for every step id, so a new step does not compile until it
 * has one. The components stand further down, which works because function declarations are
 * hoisted.
 */
const DRAWINGS: Readonly<Record<FoldStep['id'], ComponentType>> = {
  HALF_LONG: HalfLong,
  EIGHT_BOXES: EightBoxes,
  HALF_SHORT: HalfShort,
  CUT_MIDDLE: CutMiddle,
  MAKE_BOOK: MakeBook,
};

/** One step of folding: old folds are faint, what is to be done now is strong. */
export function FoldPicture({ step }: { step: FoldStep }) {
  const Drawing = DRAWINGS[step.id];
  // The marker must be in the page for `Arrow` to have a tip, because arrows find it by its id.
  // `orient="auto"` turns the tip along the end of the path, so one shape serves all directions.
  // The step's text is the picture's name for screen readers.
  return (
    <svg
      class={styles.picture}
      viewBox="0 0 760 360"
      role="img"
      aria-label={step.text}
      data-testid="fold-picture"
      data-mark={step.mark}
    >
      <marker
        id="fold-arrowhead"
        viewBox="0 0 10 10"
        refX={4}
        refY={5}
        markerWidth={3.6}
        markerHeight={3.6}
        orient="auto"
      >
        <path class={styles.arrowhead} d="M0 0 L10 5 L0 10 Z" />
      </marker>
      <Drawing />
    </svg>
  );
}

/**
 * The flat sheet spans x 200 to 560 and y 70 to 325. The fold lines of the drawings that use it
 * are reckoned from these edges and must move with them.
 */
function Sheet() {
  return <rect class={styles.paper} x={200} y={70} width={360} height={255} />;
}

function Arrow({ d }: { d: string }) {
  return <path class={styles.arrow} d={d} marker-end="url(#fold-arrowhead)" />;
}

/**
 * The fold lies at half the height: 70 + 255 / 2 = 197.5. The arrow bends round the right side
 * from the top half down to the bottom one.
 */
function HalfLong() {
  return (
    <>
      <Sheet />
      <path class={styles.now} d="M200 197.5 H560" />
      <Arrow d="M588 82 C660 140 660 255 588 313" />
    </>
  );
}

/**
 * The width of 360 in four parts gives 90 each, hence folds at 290, 380 and 470. With the earlier
 * fold across, that makes two rows of four boxes.
 */
function EightBoxes() {
  return (
    <>
      <Sheet />
      <path class={styles.old} d="M200 197.5 H560" />
      <path class={styles.now} d="M290 70 V325 M380 70 V325 M470 70 V325" />
    </>
  );
}

/**
 * The middle fold at 380 is the one to be done now, so it is left out of the faint lines. It runs
 * 18 past the sheet at both ends to stand out from them.
 */
function HalfShort() {
  return (
    <>
      <Sheet />
      <path class={styles.old} d="M200 197.5 H560 M290 70 V325 M470 70 V325" />
      <path class={styles.now} d="M380 52 V343" />
      <Arrow d="M220 60 Q380 -10 540 60" />
    </>
  );
}

/**
 * The folded sheet is 191 wide from 290, so its middle is 385.5, and half its height of 270 from
 * 45 is 180. The cut runs from the folded edge on the left to that point and ends in the stop
 * mark, painted after it to lie on top. The scissors are moved as a group, their tips at 194 + 86
 * = 280, just short of the edge.
 */
function CutMiddle() {
  return (
    <>
      <path class={styles.behind} d="M290 45 L491 55 V325 L290 315 Z" />
      <rect class={styles.paper} x={290} y={45} width={191} height={270} data-testid="fold-sheet" />
      <path class={styles.old} d="M385.5 45 V315" />
      <path class={styles.edge} d="M290 45 V315" data-testid="fold-edge" />
      <path class={styles.cut} d="M296 180 H385.5" data-testid="fold-cut" />
      <circle class={styles.stop} cx={385.5} cy={180} r={13} data-testid="fold-stop" />
      <g class={styles.scissors} transform="translate(194 180)" data-testid="fold-scissors">
        <path d="M-6 17 L86 -23 Q60 4 2 24 Z M-6 -17 L86 23 Q60 -4 2 -24 Z" />
        <ellipse cx={-22} cy={28} rx={21} ry={14} transform="rotate(-24 -22 28)" />
        <ellipse cx={-22} cy={-28} rx={21} ry={14} transform="rotate(24 -22 -28)" />
      </g>
      <g class={styles.edgeWords}>
        <text x={220} y={95}>
          FOLDED
        </text>
        <text x={220} y={127}>
          EDGE
        </text>
      </g>
      <g class={styles.stopWords}>
        <text x={395.5} y={158}>
          STOP
        </text>
        <text x={395.5} y={224}>
          Do not
        </text>
        <text x={395.5} y={252}>
          cut
        </text>
      </g>
      <text x={505} y={190}>
        OPEN
      </text>
    </>
  );
}

/**
 * The strip on the left has folds 85 apart, and the slit opens as a diamond between the outer two.
 * The middle fold starts at 192, the diamond's lower corner, so that it does not cross the hole.
 * Two arrows push the ends together, and a third leads to the finished book, whose back page is
 * drawn first and peeps out behind the cover.
 */
function MakeBook() {
  return (
    <>
      <rect class={styles.paper} x={70} y={150} width={340} height={120} />
      <path class={styles.old} d="M155 150 V270 M240 192 V270 M325 150 V270" />
      <path class={styles.slit} d="M155 150 L240 108 L325 150 L240 192 Z" data-testid="fold-slit" />
      <Arrow d="M14 210 H52" />
      <Arrow d="M466 210 H428" />
      <g class={styles.then}>
        <Arrow d="M492 210 H560" />
      </g>
      <rect class={styles.behind} x={604} y={96} width={120} height={170} />
      <rect class={styles.paper} x={594} y={104} width={120} height={170} />
      <rect class={styles.sky} x={608} y={120} width={92} height={72} />
      <circle fill="var(--sun)" cx={678} cy={141} r={12} />
      <path fill="var(--b1)" d="M608 192 V176 Q630 150 654 174 Q678 162 700 180 V192 Z" />
      <path class={styles.name} d="M608 236 H700" />
      <text x={700} y={264} text-anchor="end">
        1
      </text>
    </>
  );
}
