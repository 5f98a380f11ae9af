/*
 * Draws a tree on which the first `leaves` entries of a fixed list are gold. The list holds the
 * places, and its order is the order of turning gold. A ref remembers the lowest count seen since
 * the tree appeared, so that leaves gained after that can be told from those that were gold from
 * the start.
 */
import { useRef } from 'preact/hooks';
import { EXIT_TREE_LEAVES } from '../../../rules/lessons/messages/lesson-terms.ts';
import { palette } from '../../../rules/media/palette.ts';
import { classNames } from '../../../ui/class-names.ts';
import look from '../../frame/look.module.css';
import styles from './routines.module.css';

const TITLE = { text: 'Our tree today', needs_review: true } as const;

/** Place and turn of each leaf, in the order in which they turn gold. */
const LEAVES = [
  [82, 188, -32],
  [518, 188, 32],
  [128, 128, -28],
  [472, 128, 28],
  [192, 80, -18],
  [408, 80, 18],
  [262, 50, -6],
  [338, 50, 6],
  [178, 168, 14],
  [422, 168, -14],
  [250, 120, 8],
  [350, 120, -8],
] as const;

/**
 * Joined without a separator into one path, which works because each piece begins with its own
 * absolute `M`.
 */
const BRANCHES = [
  'M268 262Q170 250 92 190',
  'M332 262Q430 250 508 190',
  'M274 252Q200 210 134 132',
  'M326 252Q400 210 466 132',
  'M286 246Q262 150 198 84',
  'M314 246Q338 150 402 84',
  'M300 246V100Q296 72 268 54M300 100Q304 72 332 54',
].join('');

const TRUNK =
  'M206 440Q236 424 228 366 222 310 250 262 256 238 278 230H322Q344 238 350 262 378 310 372 366 364 424 394 440Q300 452 206 440Z';

/** A baobab whose leaves turn gold for what the class has done. */
export function ExitTree({ leaves }: { leaves: number }) {
  /** The leaves that have been gold ever since the tree appeared: they don't pop. */
  const steady = useRef(leaves);
  // From a start of 3, a count of 5 makes the leaves with index 3 and 4 fresh. If the count falls
  // to 2 the mark falls too, so a leaf that is lost and won again is fresh once more. It is a ref
  // because the change must not cause another render.
  steady.current = Math.min(steady.current, leaves);
  // Later shapes cover earlier ones, so the leaves come after the trunk. The turn sits on an outer
  // group and the classes on an inner one: a CSS transform replaces the `transform` attribute of
  // the same element, so a moving style would otherwise undo the turn. The label takes its total
  // from `EXIT_TREE_LEAVES`, which has to equal the length of the list.
  return (
    <div class={look.page} data-testid="exit-tree">
      <h1 class={look.title}>{TITLE.text}</h1>
      <svg
        class={styles.tree}
        viewBox="0 0 600 460"
        role="img"
        aria-label={`Our tree: ${leaves} of ${EXIT_TREE_LEAVES} leaves are gold`}
        stroke-linecap="round"
        stroke-linejoin="round"
      >
        <circle cx="300" cy="232" r="222" fill={palette.sky} opacity="0.55" />
        <ellipse cx="300" cy="440" rx="200" ry="16" fill={palette.grass} />
        <path d={BRANCHES} fill="none" stroke={palette.brown} stroke-width="17" />
        <path d={TRUNK} fill={palette.brown} />
        <path
          d="M272 290Q256 350 266 416M326 304Q342 356 334 408"
          fill="none"
          stroke={palette.soil}
          stroke-width="5"
        />
        {LEAVES.map(([x, y, turn], leaf) => (
          <g key={leaf} transform={`rotate(${turn} ${x} ${y})`}>
            <g
              class={classNames(
                styles.leaf,
                leaf < leaves && styles.gold,
                leaf < leaves && leaf >= steady.current && styles.fresh,
              )}
            >
              <path
                d={`M${x - 46} ${y}Q${x} ${y - 34} ${x + 46} ${y}Q${x} ${y + 34} ${x - 46} ${y}Z`}
              />
              {leaf < leaves && <path d={`M${x - 36} ${y}H${x + 36}`} stroke-width="2" />}
            </g>
          </g>
        ))}
      </svg>
    </div>
  );
}
