/*
 * Lays out a placement item by item for teachers: sections, their lines, the items on each line,
 * and then the questions. itemByItem matches the record with its form, and the components here
 * only draw what it returns. When it returns nothing, one sentence takes the place of all the
 * lists.
 */
import type { Assessment } from '../../../rules/assessment/placement/assessment-record.ts';
import type { PlacementBundle } from '../../../rules/assessment/placement/placement-bundle.ts';
import { formOf } from '../../../rules/assessment/placement/placement-run.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import styles from './ItemByItemPanel.module.css';
import { type ItemSection, itemByItem, type ReadItem } from './item-by-item.ts';

interface ItemByItemPanelProps {
  /** A placement on one of the bundle's forms. */
  record: Assessment;
  bundle: PlacementBundle;
}

export function ItemByItemPanel({ record, bundle }: ItemByItemPanelProps) {
  // The form is looked up by the record's own form_id, so the words shown belong to the form that
  // this record names.
  const items = itemByItem(record, formOf(bundle, record.form_id));
  return (
    <Card title="Item by item · for teachers only" data-testid="result-items">
      {items ? (
        <>
          <p class="muted">
            / wrong · ⊘ self-corrected · [A] accent (counts as right) · — line skipped · faded: not
            read
          </p>
          {items.sections.map(section => (
            <Section key={section.part} {...section} />
          ))}
          {items.questions.length > 0 && (
            <section data-testid="items-questions">
              <h3>Questions</h3>
              <ul class={styles.questions}>
                {items.questions.map(({ q_id, prompt, is_correct, language }) => (
                  <li key={q_id}>
                    {prompt} <b>{is_correct ? 'Right' : 'Wrong'}</b> · {language}
                  </li>
                ))}
              </ul>
            </section>
          )}
        </>
      ) : (
        <p data-testid="items-none">
          This record came in from another device, which sends the scores but not each item.
        </p>
      )}
    </Card>
  );
}

/**
 * Lines and items are keyed by their position, because the same word can stand twice in one line.
 * That holds as long as the lists are not reordered while on screen.
 */
function Section({ part, title, note, lines }: ItemSection) {
  return (
    <section data-testid="items-section" data-subtask={part}>
      <h3>
        {title} <span class={styles.note}>{note}</span>
      </h3>
      {lines.map((items, line) => (
        <p key={line} class={styles.line}>
          {items.map((item, place) => (
            <Item key={place} {...item} />
          ))}
        </p>
      ))}
    </section>
  );
}

/**
 * An item without a `view` was not read: it gets the look 'unread', no symbol, no tags and the
 * hidden words 'not read'. The symbol is kept from screen readers because the hidden status says
 * it in words; the tags are left for them to read out.
 */
function Item({ token, view }: ReadItem) {
  return (
    <span class={styles.item} data-look={view?.look ?? 'unread'}>
      <span class="kid-text">{token}</span>
      {view?.symbol && (
        <span class={styles.symbol} aria-hidden="true">
          {view.symbol}
        </span>
      )}
      <span class="visually-hidden"> {view?.status ?? 'not read'} </span>
      {view && view.tags.length > 0 && <span class={styles.symbol}>{view.tags.join(' ')}</span>}
    </span>
  );
}
