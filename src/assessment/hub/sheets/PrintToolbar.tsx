/*
 * Draws the bar above a print page, with one checkbox per form. The chosen forms live in a signal
 * owned by the page: the boxes read it and write it, and the page prints what it holds. With none
 * chosen the bar is disabled.
 */
import type { Signal } from '@preact/signals';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { CheckboxField } from '../../../ui/fields/CheckboxField.tsx';
import { PrintBar } from '../../../ui/print/PrintBar.tsx';
import styles from './PrintToolbar.module.css';

interface Props<Id extends string> {
  title: string;
  note: string;
  /** The forms offered. */
  ids: readonly Id[];
  /** The forms chosen, in the order of `ids`. */
  forms: Signal<readonly Id[]>;
  /**
   * Where this gives undefined, the id itself is shown.
   */
  labelOf: (id: Id) => string | undefined;
  /** A page that belongs with this one. */
  other?: { path: string; label: string };
}

export function PrintToolbar<Id extends string>(props: Props<Id>) {
  const { title, note, ids, forms, labelOf, other } = props;
  // Rebuilds the list from `ids`, so the order holds however the boxes are ticked: with ids A, B,
  // C and only C chosen, ticking A gives A, C. The signal notifies its readers because it gets a
  // new array; changing the old one in place would not do that.
  const tick = (changed: Id, isTicked: boolean) => {
    forms.value = ids.filter(id => (id === changed ? isTicked : forms.value.includes(id)));
  };
  return (
    <PrintBar
      title={title}
      note={note}
      underTabs={!other}
      disabled={forms.value.length === 0}
      actions={other && <LinkButton href={href(other.path)}>{other.label}</LinkButton>}
    >
      <fieldset>
        <legend class={styles.legend}>Forms to print</legend>
        <div class={styles.forms}>
          {ids.map(id => (
            <CheckboxField
              key={id}
              label={labelOf(id) ?? id}
              checked={forms.value.includes(id)}
              onValue={isTicked => tick(id, isTicked)}
            />
          ))}
        </div>
      </fieldset>
    </PrintBar>
  );
}
