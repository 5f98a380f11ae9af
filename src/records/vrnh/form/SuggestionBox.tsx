/*
 * Shows a suggested answer with its basis, and a button that takes it while the item has no
 * answer. Once there is an answer, the box tells whether it equals the suggestion.
 */
import type { VrnhSuggestion } from '../../../rules/model/vrnh-form-record.ts';
import type { VrnhItem } from '../../../rules/records/vrnh/form-layout.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import styles from './VrnhForm.module.css';

interface SuggestionBoxProps {
  item: VrnhItem;
  suggestion: VrnhSuggestion;
  answer: string | undefined;
  onAnswer: (text: string) => void;
}

export function SuggestionBox({ item, suggestion, answer, onAnswer }: SuggestionBoxProps) {
  const { value, basis } = suggestion;
  // Choosing the suggested option by its radio counts as confirmed too. Without an answer this
  // gives "changed", so both uses below test for `undefined` first.
  const state = answer === value ? 'confirmed' : 'changed';

  // The button goes with its press: the keyboard goes on from the answer that it gave.
  const use = () => {
    onAnswer(value);
    // The radios must stand in the order of `item.options`. A value that is not among them gives
    // index -1, and nothing is focused.
    const radios = document.getElementsByName(`item-${item.no}`);
    radios[item.options.indexOf(value)]?.focus({ preventScroll: true });
  };

  return (
    <div
      class={styles.suggestion}
      data-testid={`suggestion-${item.no}`}
      data-state={answer === undefined ? undefined : state}
    >
      <p>
        <span class="muted">Suggested</span> <b>{value}</b>
      </p>
      <p class="muted small">Based on: {basis}</p>
      <div class={styles.decision}>
        {answer === undefined ? (
          <>
            <Button size="small" onClick={use}>
              Use suggestion
            </Button>{' '}
            <span class="small">or choose another answer below.</span>
          </>
        ) : (
          <b>{state === 'confirmed' ? '✓ Confirmed' : 'Changed by the assessor'}</b>
        )}
      </div>
    </div>
  );
}
