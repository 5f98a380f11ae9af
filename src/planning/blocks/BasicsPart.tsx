/*
 * Renders the form section for a block type's colour, place, scope, usual teacher and lengths. It
 * keeps no state of its own: the fields read from the given type and hand a whole edited copy to
 * onEdit, so a new value shows once the caller passes the changed type back in. The scope warning
 * is worked out again at each render and only informs; it holds back no edit made here.
 */
import { scopeWarning } from '../../rules/planning/block-editor/type-problems.ts';
import { NumberField } from '../../ui/fields/NumberField.tsx';
import { SelectField } from '../../ui/fields/SelectField.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import styles from './BasicsPart.module.css';
import {
  COLOUR_LABELS,
  optionsOf,
  PLACE_LABELS,
  SCOPE_LABELS,
  TEACHER_LABELS,
} from './block-labels.ts';
import { FieldGrid, FormPart } from './FormPart.tsx';
import type { TypeFormProps } from './use-block-editor.ts';

export function BasicsPart({ type, onEdit }: TypeFormProps) {
  const warning = scopeWarning(type);
  // Builds the number fields for all three lengths, so they share the range 1 to 90. An emptied
  // field is kept in the type as NaN, and NaN is turned back into null for display, so the field
  // stays empty while it is being retyped. Clearing Minutes therefore gives minutes: NaN, which
  // BlockPreview prints as "?".
  const minutes = (label: string, key: 'minutes' | 'min' | 'max') => (
    <NumberField
      label={label}
      min={1}
      max={90}
      value={Number.isNaN(type[key]) ? null : type[key]}
      data-testid={`block-${key}`}
      onValue={value => onEdit({ ...type, [key]: value ?? Number.NaN })}
    />
  );
  // Colour and teacher may be unset: null becomes the empty choice for the select, and the empty
  // choice is stored as null again.
  return (
    <FormPart title="Basics">
      <FieldGrid>
        <SelectField
          label="Colour"
          value={type.phase ?? ''}
          options={optionsOf(COLOUR_LABELS)}
          data-testid="block-colour"
          onValue={phase => onEdit({ ...type, phase: phase || null })}
        />
        <SelectField
          label="Where"
          value={type.place}
          options={optionsOf(PLACE_LABELS)}
          disabled={type.screen === 'NONE'}
          data-testid="block-place"
          onValue={place => onEdit({ ...type, place })}
        />
        <SelectField
          label="Who does it"
          value={type.scope}
          options={optionsOf(SCOPE_LABELS)}
          data-testid="block-scope"
          onValue={scope => onEdit({ ...type, scope })}
        />
        <SelectField
          label="Usual teacher"
          value={type.who ?? ''}
          options={optionsOf(TEACHER_LABELS)}
          data-testid="block-who"
          onValue={who => onEdit({ ...type, who: who || null })}
        />
      </FieldGrid>
      <div class={styles.minutes}>
        {minutes('Minutes', 'minutes')}
        <fieldset aria-label="Shortest – longest" class={styles.minutes}>
          {minutes('Shortest', 'min')}
          {minutes('Longest', 'max')}
        </fieldset>
      </div>
      {warning && (
        <Alert tone="careful" data-testid="block-scope-warning">
          {warning}
        </Alert>
      )}
    </FormPart>
  );
}
