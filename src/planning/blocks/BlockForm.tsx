/*
 * Edits one block type through the editor it is given, with the name and description here and
 * further settings split over the part components. The current type flows down as a prop, and a
 * change comes back as a whole new type through the same edit function. Problems are worked out
 * from the type as it stands on the form, not from what is stored, so they appear and go while the
 * adult types. They are listed in the status bar below the fields.
 */
import { useLayoutEffect, useRef } from 'preact/hooks';
import { BLOCK_TYPE_TEXT_MAX } from '../../rules/course/plan/block-types/clean-block-type.ts';
import { renameType } from '../../rules/planning/block-editor/type-edits.ts';
import { blockTypeProblems } from '../../rules/planning/block-editor/type-problems.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { phaseLook } from '../builder/phase-look.ts';
import { AutosaveBar } from '../editors/AutosaveBar.tsx';
import { BasicsPart } from './BasicsPart.tsx';
import styles from './BlockForm.module.css';
import { DeleteBlockType } from './DeleteBlockType.tsx';
import { FormPart } from './FormPart.tsx';
import { RowPart } from './RowPart.tsx';
import { ScreenPart } from './ScreenPart.tsx';
import { SettingsPart } from './SettingsPart.tsx';
import type { BlockEditor } from './use-block-editor.ts';

interface BlockFormProps {
  editor: BlockEditor;
  clubId: string;
  /** A built-in type that the club has changed. */
  isEdited: boolean;
}

export function BlockForm({ editor, clubId, isEdited }: BlockFormProps) {
  // The parts spread this same type into their edits, so a change made in one part carries along
  // the current values of the others.
  const { type, edit } = editor;
  const problems = blockTypeProblems(type);
  // Points at the fieldset so that the effect below looks for the focused field inside this form
  // only, not elsewhere on the page.
  const form = useRef<HTMLFieldSetElement>(null);
  // On a small phone the list of problems would cover the field that is being typed in.
  useLayoutEffect(() => {
    // Runs after the list has been put in the page but before it is painted, so the field does not
    // visibly jump. "nearest" moves as little as needed, and not at all if the field is in full
    // view. The effect depends on the count: going from 0 problems to 1 scrolls, typing on with 1
    // does not.
    if (problems.length > 0)
      form.current?.querySelector(':focus')?.scrollIntoView({ block: 'nearest' });
  }, [problems.length]);
  // Disabling the fieldset disables the controls of all the parts inside it at once, including
  // copy, delete and reset. The status bar stands outside, so it is not affected. Problem texts
  // serve as keys and so must differ from one another.
  return (
    <Card
      class={styles.panel}
      aria-label={`${type.name} settings`}
      data-testid="block-edit"
      {...phaseLook(type.phase)}
    >
      <fieldset ref={form} disabled={!editor.mayEdit} class={styles.form}>
        <TextField
          label="Block name"
          value={type.name}
          maxLength={BLOCK_TYPE_TEXT_MAX.name}
          data-testid="block-name"
          onValue={name => edit(renameType(type, name))}
        />
        <div class="row">
          <Button size="small" data-testid="block-copy" onClick={editor.copy}>
            Copy as a new block type
          </Button>
          <DeleteBlockType editor={editor} clubId={clubId} />
        </div>
        <TextField
          label="About"
          igbo={false}
          rows={2}
          value={type.about}
          maxLength={BLOCK_TYPE_TEXT_MAX.about}
          placeholder="What happens in this block (for the teachers)"
          data-testid="block-about"
          onValue={about => edit({ ...type, about })}
        />
        <BasicsPart type={type} onEdit={edit} />
        <RowPart type={type} onEdit={edit} />
        <SettingsPart type={type} onEdit={edit} />
        <ScreenPart type={type} onEdit={edit} />
        {/* Last, because it comes with the first save: above the fields it would move them. */}
        {isEdited && (
          <FormPart>
            <p class="muted">
              You changed this block. Back to the app’s defaults puts it back the way the app first
              had it.
            </p>
            <div>
              <Button icon="undo" data-testid="block-reset" onClick={editor.reset}>
                Back to the app’s defaults
              </Button>
            </div>
          </FormPart>
        )}
      </fieldset>
      <AutosaveBar
        status={editor.status}
        failure="Could not save. Try again."
        testid="blocks-status"
      >
        {problems.length > 0 && (
          <Alert tone="careful" role="alert" data-testid="block-problems">
            {problems.map(problem => (
              <p key={problem}>{problem}</p>
            ))}
            <b>Not saved until this is fixed.</b>
          </Alert>
        )}
      </AutosaveBar>
    </Card>
  );
}
