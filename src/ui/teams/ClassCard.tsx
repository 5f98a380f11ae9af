/*
 * Lays out a class card as a section with a head and free content below. The props are split in
 * steps: some go to `ClassCardHead`, some steer the card, and what remains lands on the section.
 * With `onpick` the head becomes a button and the ground of the card can be clicked as well.
 */
import type { ButtonHTMLAttributes, ComponentChildren, HTMLAttributes } from 'preact';
import { classNames } from '../class-names.ts';
import styles from './ClassCard.module.css';
import { ClassCardHead, type ClassCardHeadProps } from './ClassCardHead.tsx';
import { TRACK_EDGES, TRACK_TINTS } from './track-colors.ts';

/**
 * Leaves out what the card sets itself, and the head's names, since `role` and `label` mean
 * something else there than in HTML.
 */
type CardAttributes = Omit<
  HTMLAttributes<HTMLElement>,
  'class' | 'style' | 'onClick' | 'children' | keyof ClassCardHeadProps
>;

interface ClassCardProps extends ClassCardHeadProps, CardAttributes {
  selected?: boolean;
  /** With it the whole card can be picked. */
  onpick?: () => void;
  /** Further attributes of the pick button. */
  pickAttrs?: ButtonHTMLAttributes & { [data: `data-${string}`]: string | undefined };
  wide?: boolean;
  children?: ComponentChildren;
}

/** A class, a level, the mentors or the children without a class: for adults only. */
export function ClassCard(props: ClassCardProps) {
  const { level, team, label, labelTitle, mark, role, noLevel, count, badge, ...more } = props;
  // Whatever is not taken out here or in the next line ends up as an attribute of the section.
  const { nameTestid, levelTestid, countTestid, ...others } = more;
  const { selected = false, onpick, pickAttrs, wide, children, ...rest } = others;
  const colors = {
    '--edge': level ? TRACK_EDGES[level] : 'var(--line-strong)',
    '--tint': level ? TRACK_TINTS[level] : 'var(--sunk)',
  };
  const look = classNames(
    styles.card,
    wide && styles.wide,
    onpick && styles.pickable,
    selected && styles.selected,
  );
  const head = (
    <ClassCardHead
      {...{ level, team, label, labelTitle, mark, role, noLevel, count, badge }}
      {...{ nameTestid, levelTestid, countTestid }}
    />
  );
  if (!onpick) {
    return (
      <section {...rest} class={look} style={colors}>
        <div class={styles.head}>{head}</div>
        {children}
      </section>
    );
  }
  // A click on the head button calls `onpick` and then bubbles up to the section. The check stops
  // it there, so one click picks once, not twice.
  const pickUnlessControl = (event: Event) => {
    if (!isInControl(event.target)) onpick();
  };
  return (
    // biome-ignore lint/a11y: the button in the head is there for the keys.
    <section {...rest} class={look} style={colors} onClick={pickUnlessControl}>
      <button
        type="button"
        {...pickAttrs}
        class={styles.head}
        aria-pressed={selected}
        onClick={onpick}
      >
        {head}
      </button>
      {children}
    </section>
  );
}

/**
 * `closest` starts at the target itself, so both a button and an element inside it count.
 */
function isInControl(target: EventTarget | null): boolean {
  return target instanceof Element && target.closest('button, a, select, input') !== null;
}
