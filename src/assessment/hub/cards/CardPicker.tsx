/*
 * Lets the adult choose an assessment and then one of its forms before the cards are shown. It
 * keeps no choice of its own: each press is reported to the parent, and step 2 appears when the
 * parent passes a set back as `chosen`. Pressing a form is the last step, with no further
 * confirmation here.
 */
import { useEffect, useRef } from 'preact/hooks';
import {
  CARD_KIND_LABELS,
  type CardForm,
  type CardSet,
} from '../../../rules/assessment/cards/card-sets.ts';
import { BackLink } from '../../../shell/routing/BackLink.tsx';
import { href } from '../../../shell/routing/router.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { focusIfLost } from '../../../ui/focus-if-lost.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { PageHeader } from '../../../ui/layout/PageHeader.tsx';
import styles from './CardPicker.module.css';

interface Props {
  sets: readonly CardSet[];
  /**
   * Null until a set is chosen, which hides step 2. It must be one of the objects in `sets`, not a
   * copy: the pressed button is found by identity, so an equal copy would open step 2 with no
   * button marked.
   */
  chosen: CardSet | null;
  onSet: (set: CardSet) => void;
  onForm: (form: CardForm) => void;
}

export function CardPicker({ sets, chosen, onSet, onForm }: Props) {
  const page = useRef<HTMLElement>(null);
  // Once, on mount, because this page also takes the place of the cards when the adult comes back,
  // and the button that had the focus is then gone. `tabIndex={-1}` lets `main` take the focus
  // from code without becoming a stop for the Tab key.
  useEffect(() => focusIfLost(page.current), []);
  return (
    <main ref={page} tabIndex={-1} class={`page ${styles.picker}`} data-testid="cards-pick">
      <PageHeader
        title="Card screen"
        lede="Show the assessment cards on this screen for the child. Mark on your own phone as usual. The two devices are not connected: change the card here yourself."
      />
      <Card title="1. Which assessment?">
        <div class={styles.choices}>
          {sets.map(set => (
            <Button
              key={set.kind}
              size="large"
              variant={set === chosen ? 'primary' : 'plain'}
              aria-pressed={set === chosen}
              data-testid="cards-kind"
              data-kind={set.kind}
              onClick={() => onSet(set)}
            >
              {CARD_KIND_LABELS[set.kind]}
            </Button>
          ))}
        </div>
      </Card>
      {chosen && (
        <Card
          title="2. Which form?"
          actions={<span class="muted">Use the same form as on your phone.</span>}
        >
          <div class={styles.choices}>
            {chosen.forms.map(form => (
              <Button
                key={form.id}
                size="large"
                data-testid="cards-form"
                data-form={form.id}
                onClick={() => onForm(form)}
              >
                {form.label}
              </Button>
            ))}
          </div>
          <p class="muted small" data-testid="cards-version">
            Cards: {chosen.version}. Check the other device shows the same.
          </p>
        </Card>
      )}
      <KeysHelp />
      <p>
        <BackLink href={href('/')}>Back to the app</BackLink>
      </p>
    </main>
  );
}

/**
 * Only tells of the keys; nothing here listens for them, so a change to the keys of the card view
 * needs a change of these words. `1`–`7` fits the longest forms, while a placement form has five
 * cards.
 */
function KeysHelp() {
  return (
    <Card title="Changing cards" tone="sunk">
      <ul class={styles.keys}>
        <li>
          <kbd>←</kbd> <kbd>→</kbd> or <kbd>Page Up</kbd> <kbd>Page Down</kbd>: previous, next card.
        </li>
        <li>
          <kbd>1</kbd>–<kbd>7</kbd>: jump to that card.
        </li>
        <li>
          <kbd>B</kbd>: blank screen.
        </li>
        <li>
          <kbd>Esc</kbd>: back here. On a touch screen, use the buttons at the bottom.
        </li>
      </ul>
    </Card>
  );
}
