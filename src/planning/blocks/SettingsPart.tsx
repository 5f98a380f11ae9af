/*
 * Renders the settings of a block type as a table with one SettingRow for each field, then the
 * button that adds another. Rows and button report the edited type through the same onEdit, so the
 * table is drawn again from the new type and no copy of the fields is kept here. The one local
 * state is whether the menu of the add button is open.
 */
import { useSignal } from '@preact/signals';
import { useRef } from 'preact/hooks';
import { newId } from '../../base/ids.ts';
import { MAX_BLOCK_FIELDS } from '../../rules/course/plan/block-types/clean-block-type.ts';
import {
  addSetting,
  missingAppFields,
  putBackField,
} from '../../rules/planning/block-editor/type-edits.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { MenuList } from '../../ui/dialogs/MenuList.tsx';
import { FormPart } from './FormPart.tsx';
import { SettingRow } from './SettingRow.tsx';
import styles from './SettingsTable.module.css';
import type { TypeFormProps } from './use-block-editor.ts';

/**
 * Rows are keyed by field id but edit by index. The key lets a row keep its inputs and focus when
 * it moves, and the index is handed in afresh with each render, so the ids within a type have to
 * differ.
 */
export function SettingsPart({ type, onEdit }: TypeFormProps) {
  return (
    <FormPart title="Settings" hint="the same for every session that uses this block">
      <div class={styles.frame}>
        <table class={styles.table} aria-label="Settings" data-testid="block-fields">
          <thead>
            <tr>
              <th>Setting</th>
              <th>Kind</th>
              <th>Choices</th>
              <th>Starts as</th>
              <th>
                <span class="visually-hidden">Move or delete</span>
              </th>
            </tr>
          </thead>
          <tbody>
            {type.fields.map((field, index) => (
              <SettingRow key={field.id} type={type} field={field} index={index} onEdit={onEdit} />
            ))}
            {type.fields.length === 0 && <NoteRow text="No settings yet." />}
            <NoteRow text="Every block also has: teacher, big screen or away, minutes, comments, Mark done." />
          </tbody>
        </table>
      </div>
      <AddSetting type={type} onEdit={onEdit} />
    </FormPart>
  );
}

/**
 * A line of text across the whole table. The span of 5 has to match the five header cells above,
 * so a new column means a change here too.
 */
function NoteRow({ text }: { text: string }) {
  return (
    <tr>
      <td colSpan={5} class={styles.note}>
        {text}
      </td>
    </tr>
  );
}

/** Offers a built-in type's deleted settings back; without any it adds a new one at once. */
function AddSetting({ type, onEdit }: TypeFormProps) {
  // Becomes true just by a press while settings can be put back; without such settings the button
  // adds at once and opens no menu.
  const isOpen = useSignal(false);
  // The menu gets this ref to be placed beside the button.
  const button = useRef<HTMLButtonElement>(null);
  // newId runs at the press, not during render, so two settings added one after the other get
  // separate ids.
  const addNew = () => onEdit(addSetting(type, newId()));
  // Worked out anew from the type at each render: a setting that has been put back is no longer
  // missing and drops out of the menu.
  const putBack = missingAppFields(type).map(({ id, label }) => ({
    label: `Put back: ${label}`,
    testid: 'put-back',
    // Passes just the id; putBackField makes the field from the type and that id.
    onClick: () => onEdit(putBackField(type, id)),
  }));
  // Decides what a press does and which ARIA attributes the button has, so that it is announced as
  // a menu button just when it opens one. The limit on the number of fields disables it in both
  // cases.
  const hasMenu = putBack.length > 0;
  return (
    <div>
      <Button
        ref={button}
        disabled={type.fields.length >= MAX_BLOCK_FIELDS}
        aria-haspopup={hasMenu ? 'menu' : undefined}
        aria-expanded={hasMenu ? isOpen.value : undefined}
        data-testid="add-setting"
        onClick={hasMenu ? () => (isOpen.value = true) : addNew}
      >
        + Add a setting
      </Button>
      {isOpen.value && (
        <MenuList
          label="Add a setting"
          items={[
            ...putBack,
            { label: 'A new setting', testid: 'add-new-setting', onClick: addNew },
          ]}
          beside={button}
          data-testid="add-setting-menu"
          onClose={() => (isOpen.value = false)}
        />
      )}
    </div>
  );
}
