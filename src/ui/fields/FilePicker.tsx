/*
 * Wraps a visually hidden file input, with a label drawn as its button and a status line that
 * tells the outcome. A change turns the chosen files into words, keeps them in a signal and then
 * passes the event on to the owner.
 */
import { useSignal } from '@preact/signals';
import type { TargetedEvent } from 'preact';
import { countText } from '../../base/figure-text.ts';
import { buttonClass } from '../buttons/button-look.ts';
import { classNames } from '../class-names.ts';
import styles from './FilePicker.module.css';

export interface FilePickerProps {
  /** The id of the file input. */
  id: string;
  accept?: string;
  multiple?: boolean;
  /** Chooses a whole folder; each file then keeps its path inside it. */
  directory?: boolean;
  disabled?: boolean;
  /** What the button says. */
  button?: string;
  testid?: string;
  onchange: (event: TargetedEvent<HTMLInputElement>) => void;
}

/** Chooses files and says which ones were chosen. */
export function FilePicker(props: FilePickerProps) {
  const { id, accept, multiple = false, directory = false, disabled = false, testid } = props;
  const nothing = directory ? 'No folder chosen' : 'No file chosen';
  const choice = useSignal(nothing);
  return (
    <div class={styles.picker}>
      <input
        type="file"
        id={id}
        class={classNames('visually-hidden', styles.input)}
        accept={accept}
        multiple={multiple}
        {...{ webkitdirectory: directory }}
        disabled={disabled}
        data-testid={testid}
        onChange={event => {
          // The words are made before the owner's handler runs, so they stay right even if the
          // handler clears the input. An empty choice gives null and brings back the wording for
          // nothing chosen.
          choice.value = choiceText([...(event.currentTarget.files ?? [])], directory) ?? nothing;
          props.onchange(event);
        }}
      />
      <label for={id} class={buttonClass({ class: styles.button })}>
        {props.button ?? buttonText(directory, multiple)}
      </label>
      <span role="status">{choice.value}</span>
    </div>
  );
}

function buttonText(directory: boolean, multiple: boolean): string {
  // A folder goes before multiple, so with both set the button still speaks of one folder.
  if (directory) return 'Choose folder';
  return multiple ? 'Choose files' : 'Choose file';
}

function choiceText(files: readonly File[], directory: boolean): string | null {
  const [first] = files;
  if (!first) return null;
  if (directory) {
    // The path starts with the chosen folder: notes/week/a.txt gives notes. Without a path only
    // the count is shown.
    const folder = first.webkitRelativePath.split('/')[0];
    const count = countText(files.length, 'file');
    return folder ? `${folder} · ${count}` : count;
  }
  return files.length === 1 ? first.name : `${files.length} files`;
}
