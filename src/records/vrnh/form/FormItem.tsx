/*
 * Draws one item of the form and reports each answer as text through onAnswer, keeping nothing
 * itself. An item with options becomes a choice, as a menu for the age and as radio buttons
 * otherwise, and one without becomes a text or date field. A suggestion is only shown beside the
 * options: it does not count as the answer until onAnswer is called.
 */
import { localDate } from '../../../base/dates.ts';
import type { VrnhSuggestion } from '../../../rules/model/vrnh-form-record.ts';
import { type VrnhItem, vrnhItemLabel } from '../../../rules/records/vrnh/form-layout.ts';
import { RadioGroup } from '../../../ui/fields/RadioGroup.tsx';
import { SelectField } from '../../../ui/fields/SelectField.tsx';
import { TextField } from '../../../ui/fields/TextField.tsx';
import { AFTER_TODAY } from './open-form.ts';
import { SuggestionBox } from './SuggestionBox.tsx';
import styles from './VrnhForm.module.css';

interface FormItemProps {
  item: VrnhItem;
  /**
   * Undefined until the item is answered.
   */
  answer: string | undefined;
  suggestion: VrnhSuggestion | undefined;
  /** The options that another form of the child has taken. */
  started: readonly string[];
  isMissing: boolean;
  disabled: boolean;
  onAnswer: (text: string) => void;
}

/**
 * The data-item attribute is how the list of missing items in the action bar finds its way here.
 * The one for a missing answer is left out when false, so that its mere presence can be styled.
 */
export function FormItem(props: FormItemProps) {
  const { item, isMissing } = props;
  return (
    <div class={styles.item} data-item={item.no} data-missing={isMissing || undefined}>
      {item.options.length > 0 ? <Choice {...props} /> : <Writing {...props} />}
    </div>
  );
}

function Writing({ item, answer = '', disabled, onAnswer }: FormItemProps) {
  // Dates compare as text, year first, so "2026-01-18" is after "2026-01-17" and gets the error,
  // while today itself is allowed. A field that is disabled shows no error, as nothing could be
  // done about it there.
  const lastDay = localDate();
  const isDate = item.kind === 'date';
  return (
    <TextField
      id={`item-${item.no}`}
      label={vrnhItemLabel(item)}
      {...(isDate && { type: 'date', max: lastDay })}
      error={isDate && !disabled && answer > lastDay && AFTER_TODAY}
      rows={item.kind === 'long' ? 3 : 1}
      igbo={false}
      disabled={disabled}
      value={answer}
      onValue={onAnswer}
    />
  );
}

function Choice({ item, answer, suggestion, started, disabled, onAnswer }: FormItemProps) {
  const label = vrnhItemLabel(item);
  // An age is chosen from a menu, in which "Choose" is disabled: once an age is given it can be
  // changed but not taken back. A suggestion is not shown for this kind.
  if (item.kind === 'age') {
    return (
      <fieldset>
        <legend class={styles.legend}>{label}</legend>
        <SelectField
          id={`item-${item.no}`}
          label="Age"
          labelHidden
          class={styles.age}
          disabled={disabled}
          value={answer ?? ''}
          onValue={onAnswer}
          options={[
            { value: '', label: 'Choose', disabled: true },
            ...item.options.map(age => ({ value: age, label: age })),
          ]}
        />
      </fieldset>
    );
  }
  // The suggested option is marked only if its text equals the suggestion exactly, and the mark
  // stays when another is chosen. Options taken by another form of the child remain in sight,
  // disabled and with the reason.
  return (
    <RadioGroup
      name={`item-${item.no}`}
      label={label}
      disabled={disabled}
      value={answer ?? null}
      onValue={onAnswer}
      options={item.options.map(option => ({
        value: option,
        label: option === suggestion?.value ? <mark title="Suggested">{option}</mark> : option,
        ...(started.includes(option) && {
          disabled: true,
          hint: 'Already started in another form.',
        }),
      }))}
    >
      {suggestion && (
        <SuggestionBox item={item} suggestion={suggestion} answer={answer} onAnswer={onAnswer} />
      )}
    </RadioGroup>
  );
}
