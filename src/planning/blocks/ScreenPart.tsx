/*
 * Renders the part of the form that says what the big screen shows while a block of this type
 * runs. The chosen kind goes through changeScreenKind and typed card text into a copy of the type;
 * both leave through onEdit, so the component holds no state of its own. A card kind adds a text
 * box with its rule, and WORDS adds a hint as long as screenWords finds nothing to show.
 */
import { CARD_TEXT_RULE } from '../../rules/course/plan/block-types/custom-cards.ts';
import {
  changeScreenKind,
  isCardScreen,
  screenWords,
} from '../../rules/planning/block-editor/type-edits.ts';
import { SelectField } from '../../ui/fields/SelectField.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import {
  appScreenLabel,
  FIELD_KIND_LABELS,
  optionsOf,
  SCREEN_KIND_LABELS,
} from './block-labels.ts';
import { FormPart } from './FormPart.tsx';
import type { TypeFormProps } from './use-block-editor.ts';

export function ScreenPart({ type, onEdit }: TypeFormProps) {
  // appScreenLabel gives null for an id without an app screen; that becomes an empty label.
  const APP = appScreenLabel(type) ?? '';
  // An empty label takes the APP option out of the list. With the id "break" it stays and reads
  // "The app’s own: the break screen".
  const options = optionsOf({ ...SCREEN_KIND_LABELS, APP }).filter(({ label }) => label !== '');
  return (
    <FormPart title="On the big screen">
      <SelectField
        label="Shows"
        value={type.screen}
        options={options}
        data-testid="screen-kind"
        onValue={screen => onEdit(changeScreenKind(type, screen))}
      />
      {isCardScreen(type.screen) && (
        <>
          <TextField
            label="Title and three lines"
            rows={4}
            value={type.screen_text ?? ''}
            data-testid="screen-text"
            onValue={screen_text => onEdit({ ...type, screen_text })}
          />
          <p class="muted small">{CARD_TEXT_RULE}</p>
        </>
      )}
      {type.screen === 'WORDS' && screenWords(type).length === 0 && (
        <p class="muted small" data-testid="screen-no-words">
          No words yet. Write them under “Starts as” in a setting of the kind “
          {FIELD_KIND_LABELS.SOUNDS}”.
        </p>
      )}
    </FormPart>
  );
}
