/*
 * Shows the Big assessment cards of the ticked forms, ready to print. The toolbar writes the
 * chosen ids to a signal, and the page filters the bundle's forms by them and turns each into
 * cards. The card's kind picks its type. If the bundle is not ok, an alert stands between the
 * toolbar and an empty preview.
 */
import { useSignal } from '@preact/signals';
import { waveBundle } from '../../../content/assessment/big-forms.ts';
import {
  type WaveCardKind,
  waveCards,
  waveCardTitle,
} from '../../../rules/assessment/big/wave-cards.ts';
import { formLabel } from '../../../rules/assessment/placement/placement-cards.ts';
import { WAVE_FORMS, type WaveFormId } from '../../../rules/model/club-constants.ts';
import { PrintPreview } from '../../../ui/print/PrintPreview.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { PrintToolbar } from './PrintToolbar.tsx';
import { type CardType, FIVE_LETTERS, FIVE_WORDS, StimulusCard } from './StimulusCard.tsx';

/**
 * The column counts of the two grids are fixed here, while WaveSheet takes its count from the
 * form's `row_length`; they need to agree for card and record sheet to line up.
 */
const TYPES: Record<WaveCardKind, CardType> = {
  PARAGRAPH: { points: 25, lineHeight: 2.2, wordGapEm: 0.32 },
  PASSAGE: { points: 24, lineHeight: 2, wordGapEm: 0.32 },
  WORDS: FIVE_WORDS,
  NONWORDS: FIVE_WORDS,
  LETTERS: FIVE_LETTERS,
  LETTER_GRID: { points: 44, lineHeight: 1.75, columns: 10 },
  NONWORD_GRID: { points: 40, lineHeight: 1.55, columns: 5 },
};

export function PrintWaveCards() {
  const chosen = useSignal<readonly WaveFormId[]>(WAVE_FORMS);
  const forms = waveBundle.ok ? waveBundle.bundle.forms : [];
  // Filtering keeps the order of the bundle, so ticking changes which cards print, not their
  // sequence.
  const cards = forms.filter(form => chosen.value.includes(form.form_id)).flatMap(waveCards);
  return (
    <div>
      <PrintToolbar
        title="Big assessment cards"
        note="The child reads from these in the Baseline, Midline and Endline checks. Print one set of each form on A4 (landscape), laminate, and reuse. One card per page."
        ids={WAVE_FORMS}
        forms={chosen}
        labelOf={formLabel}
      />
      {!waveBundle.ok && <Alert tone="alert">The big assessment forms did not load.</Alert>}
      <PrintPreview>
        {cards.map(card => (
          <StimulusCard
            key={waveCardTitle(card)}
            tag={waveCardTitle(card)}
            holds={card.kind}
            type={TYPES[card.kind]}
            lines={card.lines}
            practice={card.practice}
            data-form={card.form_id}
            data-kind={card.kind}
          />
        ))}
      </PrintPreview>
    </div>
  );
}
