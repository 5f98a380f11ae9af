/*
 * Renders the add buttons between two timeline rows and, once one is pressed, the menu that
 * inserts something there. Which menu is open lives in one signal shared by all gaps, as the gap's
 * name plus its kind. Opening a menu in one gap therefore closes the one in another, without the
 * gaps knowing of each other.
 */
import type { Signal } from '@preact/signals';
import { useRef } from 'preact/hooks';
import { planClassName } from '../../../rules/course/plan/classes/plan-classes.ts';
import type { ClassTimelineRow } from '../../../rules/course/plan/classes/timeline-rows.ts';
import { shortClassName } from '../../../rules/planning/builder/class-summaries.ts';
import { classOnlyInsertIndex, type RowGap } from '../../../rules/planning/schedule-builder.ts';
import { classNames } from '../../../ui/class-names.ts';
import { lazyPart } from '../../../ui/lazy-part.tsx';
import type { ClassView } from '../class-view.ts';
import styles from './AddGap.module.css';

const AddMenu = lazyPart(async () => (await import('./AddMenu.tsx')).AddMenu);

export interface OpenAddMenu {
  readonly gap: string;
  readonly kind: 'every' | 'only';
}

interface AddGapProps {
  view: ClassView;
  rows: readonly ClassTimelineRow[];
  gap: RowGap;
  name: string;
  /** One menu for all gaps. */
  menu: Signal<OpenAddMenu | null>;
}

/** The place between two rows, with the buttons that add something there. */
export function AddGap({ view, rows, gap, name, menu }: AddGapProps) {
  const buttons = useRef<HTMLDivElement>(null);
  // Null for each gap but the one named in the signal, so names must be unique within the list.
  const open = menu.value?.gap === name ? menu.value.kind : null;
  // Focus moves before the signal is cleared: the button is found by its expanded state, which is
  // gone after the next render.
  const close = () => {
    buttons.current
      ?.querySelector<HTMLElement>('[aria-expanded=true]')
      ?.focus({ preventScroll: true });
    menu.value = null;
  };
  const opener = (kind: OpenAddMenu['kind']) => ({
    'aria-expanded': open === kind,
    'data-testid': `add-${kind}`,
    onClick: () => {
      // Pressing the open kind again closes the menu; pressing the other kind swaps it in the same
      // gap.
      menu.value = open === kind ? null : { gap: name, kind };
    },
  });
  return (
    <div data-gap={name}>
      <div ref={buttons} class={classNames(styles.gap, !open && name !== 'end' && styles.shy)}>
        {gap.every_at !== null && (
          <button type="button" {...opener('every')}>
            + Every class
          </button>
        )}
        <button type="button" title={`${planClassName(view.cls)} only`} {...opener('only')}>
          + {shortClassName(view.cls)} only
        </button>
      </div>
      {open && (
        <AddMenu
          view={view}
          isOwn={open === 'only'}
          at={open === 'only' ? classOnlyInsertIndex(rows, gap.after) : gap.every_at!}
          after={gap.after}
          onClose={close}
        />
      )}
    </div>
  );
}
