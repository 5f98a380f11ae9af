/*
 * Renders the control for the value that a setting starts with, picked by the kind of the field. A
 * setting that each block keeps for itself gets a plain text instead, before the kind is looked
 * at. The stored value may be a boolean, a text, a number or a list, so it is first narrowed to
 * the shape that a control needs; each change goes through set, which gives onEdit a whole new
 * field.
 */
import { clamp } from '../../base/clamp.ts';
import { withField } from '../../base/fields.ts';
import type {
  BlockField,
  SettingValue,
} from '../../rules/course/plan/block-types/block-type-record.ts';
import { TEXT_SETTING_MAX } from '../../rules/course/plan/block-types/setting-values.ts';
import { parseSounds } from '../../rules/planning/block-editor/type-edits.ts';
import { CheckboxField } from '../../ui/fields/CheckboxField.tsx';
import { NumberField } from '../../ui/fields/NumberField.tsx';
import { SelectField } from '../../ui/fields/SelectField.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import {
  isSetByPlan,
  SET_WHEN_PLANNED,
  SEVERAL_OPTIONS,
  UNSET_VALUE_LABELS,
} from './block-labels.ts';
import { ListField } from './ListField.tsx';
import styles from './SettingsTable.module.css';

interface StartingValueProps {
  field: BlockField;
  /** A choice that may be left open: the plan or the lesson decides then. */
  isOptional: boolean;
  /**
   * Receives the whole field with its new value, not the value alone; SettingRow then puts it into
   * the type.
   */
  onEdit: (edited: BlockField) => void;
}

/**
 * Used for the control's own limit and again when a typed number is taken over, so both must stay
 * the same.
 */
const NUMBER_MAX = 99;

export function StartingValue({ field, isOptional, onEdit }: StartingValueProps) {
  const { kind, value, options = [] } = field;
  // A value of another shape, or none, shows as an empty text rather than breaking the control.
  const text = typeof value === 'string' ? value : '';
  // In the same way, anything but a list counts as an empty list.
  const list: readonly string[] = Array.isArray(value) ? value : [];
  // Looked up by the id of the setting, not by its kind; undefined for ids without a fixed set of
  // things to leave out.
  const several = SEVERAL_OPTIONS[field.id];
  // undefined means that the setting has no starting value; the empty choice below uses this.
  const set = (next: SettingValue | undefined) => onEdit(withField(field, 'value', next));
  const control = { label: 'Starts as', labelHidden: true, 'data-testid': 'field-value' };

  // Has to come before the switch: such a setting may be of a kind that would otherwise get an
  // editable control.
  if (isSetByPlan(field)) return <span class="muted">{SET_WHEN_PLANNED}</span>;
  switch (kind) {
    case 'TOGGLE':
      // A missing value counts as off, since just the value true ticks the box.
      return (
        <CheckboxField
          label={value === true ? 'On' : 'Off'}
          aria-label={`Starts as ${value === true ? 'On' : 'Off'}`}
          checked={value === true}
          data-testid="field-value"
          onValue={set}
        />
      );
    case 'CHOICE': {
      // The options follow what is typed as choices, one a line, so one may stand there twice; the
      // Set keeps the first. With ["A", "A", "B"] and isOptional the list is "", "A", "B", and the
      // empty one shows as a dash.
      const choices = [...(isOptional ? [''] : []), ...new Set(options)];
      return (
        <SelectField
          {...control}
          value={text}
          options={choices.map(choice => ({ value: choice, label: choice || '—' }))}
          onValue={choice => set(choice || undefined)}
        />
      );
    }
    case 'TEXT':
      return (
        <TextField
          {...control}
          igbo={false}
          value={text}
          maxLength={TEXT_SETTING_MAX}
          onValue={set}
        />
      );
    case 'NUMBER':
      // What is typed is rounded, then held between 0 and 99: 12.6 becomes 13, 150 becomes 99, -3
      // becomes 0. An emptied field counts as 0.
      return (
        <NumberField
          {...control}
          min={0}
          max={NUMBER_MAX}
          value={typeof value === 'number' ? value : 0}
          onValue={typed => set(clamp(Math.round(typed ?? 0), 0, NUMBER_MAX))}
        />
      );
    case 'SOUNDS':
      // The list is shown with spaces between its items and goes back through parseSounds, so it
      // is stored as a list and not as the typed text.
      return (
        <ListField
          {...control}
          placeholder="s a t ship"
          value={list.join(' ')}
          onValue={typed => set(parseSounds(typed))}
        />
      );
    default:
      // Reached by the kinds without a control of their own. Unless the id has known options, a
      // fixed text says where the value comes from.
      if (!several) return <span class="muted">{UNSET_VALUE_LABELS[kind]}</span>;
      // A ticked box means that its code is in the list. Each change takes the code out first and
      // adds it at the end if ticked, so it can't stand there twice: from ["a", "b"], unticking a
      // gives ["b"], and ticking it again gives ["b", "a"].
      return (
        <fieldset aria-label="Starts as" class={styles.several} data-testid="field-several">
          {several.map(({ value: code, label }) => (
            <CheckboxField
              key={code}
              label={label}
              checked={list.includes(code)}
              data-testid={`field-several-${code}`}
              onValue={isOn =>
                set([...list.filter(other => other !== code), ...(isOn ? [code] : [])])
              }
            />
          ))}
        </fieldset>
      );
  }
}
