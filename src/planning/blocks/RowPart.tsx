/*
 * Edits the main setting of a block type: its kind, its label, its choices and the value it starts
 * with. The kind decides which fields appear, and an app setting narrows them further. Edits build
 * a new main setting inside a copy of the type, except a change of kind, which goes through
 * changeMainKind with the whole type. Nothing is kept here but the text of choices being typed,
 * which ListField holds until the field is left.
 */
import type { MainControl } from '../../rules/course/plan/block-types/block-type-record.ts';
import { BLOCK_TYPE_TEXT_MAX } from '../../rules/course/plan/block-types/clean-block-type.ts';
import {
  changeMainKind,
  movedMainLabel,
  parseChoices,
} from '../../rules/planning/block-editor/type-edits.ts';
import { SelectField } from '../../ui/fields/SelectField.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { MAIN_KIND_LABELS, optionsOf } from './block-labels.ts';
import { FieldGrid, FormPart } from './FormPart.tsx';
import { ListField } from './ListField.tsx';
import type { TypeFormProps } from './use-block-editor.ts';

/** The one setting on a block's row in a plan. */
export function RowPart({ type, onEdit }: TypeFormProps) {
  const { main } = type;
  // With app set, choices are listed as plain text and a text setting offers no start value.
  // Missing options count as an empty list, so the joins and the length check below need no guard.
  const { kind, options = [], app } = main;
  // The fields below take text, so a value of another type, or none, shows as empty.
  const value = typeof main.value === 'string' ? main.value : '';
  const moved = movedMainLabel(type);
  // Replaces the main setting as a whole, so callers must spread the current one to keep what they
  // do not change.
  const editMain = (edited: MainControl) => onEdit({ ...type, main: edited });
  // The choices go out as one line each and come back through parseChoices when ListField hands
  // them on. "Starts as" offers repeated choices once, in order of first appearance: Slow, Fast,
  // Slow gives Slow and Fast. It is left out while there are no choices.
  return (
    <FormPart title="On the row" hint="the one setting you see without opening the block">
      <FieldGrid>
        <SelectField
          label="Shows"
          value={kind}
          options={optionsOf(MAIN_KIND_LABELS)}
          data-testid="main-kind"
          onValue={next => onEdit(changeMainKind(type, next))}
        />
        {kind !== 'NONE' && (
          <TextField
            label="Label"
            igbo={false}
            value={main.label}
            maxLength={BLOCK_TYPE_TEXT_MAX.main_label}
            data-testid="main-label"
            onValue={label => editMain({ ...main, label })}
          />
        )}
        {kind === 'CHOICE' && !app && (
          <ListField
            label="Choices (one per line)"
            rows={3}
            value={options.join('\n')}
            data-testid="main-options"
            onValue={text => editMain(parseChoices(main, text))}
          />
        )}
        {kind === 'CHOICE' && app && (
          <div>
            <b>Choices</b>
            <p class="muted">{options.join(' · ') || 'Change with the lesson'}</p>
          </div>
        )}
        {kind === 'CHOICE' && options.length > 0 && (
          <SelectField
            label="Starts as"
            value={value}
            options={[...new Set(options)].map(option => ({ value: option, label: option }))}
            data-testid="main-value"
            onValue={next => editMain({ ...main, value: next })}
          />
        )}
        {/* The title of a custom card is typed for each card; its type keeps none. */}
        {kind === 'TEXT' && !app && (
          <TextField
            label="Starts as"
            igbo={false}
            value={value}
            maxLength={BLOCK_TYPE_TEXT_MAX.main_text}
            data-testid="main-value"
            onValue={next => editMain({ ...main, value: next })}
          />
        )}
      </FieldGrid>
      {moved && (
        <Alert data-testid="main-moved">
          The row shows something else, so {moved} is not asked for in Schedule Builder; the block
          uses its usual setting.
        </Alert>
      )}
    </FormPart>
  );
}
