/*
 * Renders one setting of a block type as a table row: name, kind, choices, starting value, and the
 * buttons that move or delete it. Each control builds a changed field or a changed type with the
 * helpers from type-edits and hands the whole type to onEdit; the row keeps nothing itself. Name,
 * kind, choices and starting value go through editField, while moving and deleting work on the
 * type directly by index.
 */
import {
  type BlockField,
  FIELD_KINDS,
} from '../../rules/course/plan/block-types/block-type-record.ts';
import { BLOCK_TYPE_TEXT_MAX } from '../../rules/course/plan/block-types/clean-block-type.ts';
import {
  catalogueFormOf,
  changeFieldKind,
  deleteField,
  moveField,
  parseChoices,
  replaceField,
} from '../../rules/planning/block-editor/type-edits.ts';
import { IconButton } from '../../ui/buttons/IconButton.tsx';
import { SelectField } from '../../ui/fields/SelectField.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import { FIELD_KIND_LABELS, optionsOf } from './block-labels.ts';
import { ListField } from './ListField.tsx';
import styles from './SettingsTable.module.css';
import { StartingValue } from './StartingValue.tsx';
import type { TypeFormProps } from './use-block-editor.ts';

/**
 * Shown twice on a fixed row: as the tooltip of the disabled select and as a text below it, since
 * a tooltip alone is out of reach on a touch screen.
 */
const KIND_IS_FIXED = 'The app uses this setting; its kind is fixed.';

interface SettingRowProps extends TypeFormProps {
  /**
   * Has to be the entry of type.fields at the given index; replaceField gets that index together
   * with a field made from this one.
   */
  field: BlockField;
  /**
   * Zero-based place in type.fields. It also switches off the move buttons at the ends: "up" at 0,
   * "down" at 4 when there are 5 fields.
   */
  index: number;
}

export function SettingRow({ type, field, index, onEdit }: SettingRowProps) {
  // options may be missing on a field, so an empty list stands in and the joins below give an
  // empty text or a dash.
  const { id, label, kind, options = [], app } = field;
  // Puts a changed field back at its own index and reports the whole type, because onEdit takes no
  // partial changes.
  const editField = (edited: BlockField) => onEdit(replaceField(type, index, edited));
  // The same setting in the type's catalogue form. If it is there but has no value, the starting
  // value may be left open; if either the form or the setting is not found, isOptional becomes
  // false.
  const original = catalogueFormOf(type)?.fields.find(other => other.id === id);
  return (
    <tr data-testid="block-field" data-field={id}>
      <td class={styles.name}>
        <TextField
          label="Setting name"
          labelHidden
          igbo={false}
          value={label}
          maxLength={BLOCK_TYPE_TEXT_MAX.field}
          data-testid="field-label"
          onValue={next => editField({ ...field, label: next })}
        />
      </td>
      <td class={styles.kind} data-column="Kind">
        <SelectField
          label="Kind"
          labelHidden
          value={kind}
          options={optionsOf(FIELD_KIND_LABELS, app ? [kind] : FIELD_KINDS)}
          disabled={app}
          title={app && KIND_IS_FIXED}
          data-testid="field-kind"
          onValue={next => editField(changeFieldKind(field, next))}
        />
        {app && (
          <p class={styles.fixed} data-testid="field-fixed">
            {KIND_IS_FIXED}
          </p>
        )}
      </td>
      <td class={kind === 'CHOICE' ? styles.choices : styles.noChoices} data-column="Choices">
        {kind === 'CHOICE' && !app ? (
          <ListField
            label="Choices"
            labelHidden
            rows={2}
            value={options.join('\n')}
            data-testid="field-options"
            onValue={text => editField(parseChoices(field, text))}
          />
        ) : (
          <span class="muted">{options.join(' · ') || '—'}</span>
        )}
      </td>
      <td class={styles.value} data-column="Starts as">
        <StartingValue
          field={field}
          isOptional={original !== undefined && original.value === undefined}
          onEdit={editField}
        />
      </td>
      <td class={styles.actions}>
        <IconButton
          icon="up"
          label={`Move ${label} up`}
          disabled={index === 0}
          onClick={() => onEdit(moveField(type, index, -1))}
        />
        <IconButton
          icon="down"
          label={`Move ${label} down`}
          disabled={index === type.fields.length - 1}
          onClick={() => onEdit(moveField(type, index, 1))}
        />
        <IconButton
          icon="close"
          label={`Delete ${label}`}
          data-testid="field-delete"
          onClick={() => onEdit(deleteField(type, index))}
        />
      </td>
    </tr>
  );
}
