/*
 * Shows the placement cards of the ticked forms, ready to print. The toolbar and the page share
 * one signal of form ids: the toolbar writes it, the page filters the bundle's forms by it and
 * turns each form left into cards. A card's subtask then picks its print size and layout.
 */
import { useSignal } from '@preact/signals';
import { placementBundle } from '../../../content/assessment/placement.ts';
import type { PlacementSubtask } from '../../../rules/assessment/marks/marks.ts';
import {
  FORM_LABELS,
  formCards,
  formCardTitle,
  formLabel,
  SUBTASK_LABELS,
} from '../../../rules/assessment/placement/placement-cards.ts';
import { PLACEMENT_FORMS } from '../../../rules/model/club-constants.ts';
import { PrintPreview } from '../../../ui/print/PrintPreview.tsx';
import { PrintToolbar } from './PrintToolbar.tsx';
import { type CardType, FIVE_LETTERS, FIVE_WORDS, StimulusCard } from './StimulusCard.tsx';

/**
 * The Record type makes a subtask without an entry a type error. The two running texts name no
 * columns, so StimulusCard lets their words follow each other.
 */
const TYPES: Record<PlacementSubtask, CardType> = {
  PARAGRAPH: { points: 28, lineHeight: 2.3, wordGapEm: 0.45 },
  STORY: { points: 22, lineHeight: 2.1, wordGapEm: 0.45 },
  REAL_WORD: FIVE_WORDS,
  NONWORD: FIVE_WORDS,
  LETTER: FIVE_LETTERS,
};

export function PlacementCardsPage() {
  const chosen = useSignal<readonly string[]>(PLACEMENT_FORMS);
  // A bundle that is not ok counts as no forms: the toolbar still shows, with no cards below it.
  const forms = placementBundle.ok ? placementBundle.bundle.forms : [];
  const cards = forms.filter(form => chosen.value.includes(form.form_id)).flatMap(formCards);
  return (
    <div>
      <PrintToolbar
        title="Placement cards"
        note="The child reads from these. Print once on A4 (landscape), laminate, and reuse. One card per page."
        ids={PLACEMENT_FORMS}
        forms={chosen}
        labelOf={formLabel}
      />
      <PrintPreview>
        {cards.map(card => (
          <StimulusCard
            key={formCardTitle(card)}
            tag={formCardTitle(card)}
            name={`${FORM_LABELS[card.form_id]} ${SUBTASK_LABELS[card.subtask]}`}
            holds={card.subtask}
            type={TYPES[card.subtask]}
            lines={card.lines}
            practice={card.practice}
            practiceLabel="Practice"
            data-form={card.form_id}
            data-subtask={card.subtask}
          />
        ))}
      </PrintPreview>
    </div>
  );
}
