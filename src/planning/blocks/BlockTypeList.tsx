/*
 * Lists the block types to choose from, then a button for a new one, then the deleted ones with a
 * way to restore them. Selecting, creating and restoring are all handed to the shared editor,
 * whose current type decides which button is marked. Whether a type is marked as changed is read
 * from the club's config instead, so that mark follows what the config holds and not the edit
 * under way.
 */
import { countText } from '../../base/figure-text.ts';
import type { BlockType } from '../../rules/course/plan/block-types/block-type-record.ts';
import {
  isBuiltinEdited,
  type TypesConfig,
} from '../../rules/course/plan/block-types/block-types.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { phaseLook } from '../builder/phase-look.ts';
import { TypeButton, TypeList } from '../editors/TypeList.tsx';
import styles from './BlockTypeList.module.css';
import { MAIN_KIND_LABELS } from './block-labels.ts';
import type { BlockEditor } from './use-block-editor.ts';

export function BlockTypeList({ editor, config }: { editor: BlockEditor; config: TypesConfig }) {
  // Without the right to edit, creating and restoring are disabled, but selecting stays possible
  // so that the types can still be looked at.
  const { listed, removed, mayEdit } = editor;
  return (
    <div class={styles.side}>
      <TypeList label="Block types" current={editor.type.id}>
        {listed.map(type => (
          <TypeButton
            key={type.id}
            name={type.name}
            summary={summaryOf(type)}
            isCurrent={type.id === editor.type.id}
            isChanged={isBuiltinEdited(config, type.id)}
            changedTestid="block-type-changed"
            data-testid="block-type"
            data-type={type.id}
            {...phaseLook(type.phase)}
            onClick={() => editor.select(type.id)}
          />
        ))}
      </TypeList>
      <div class={styles.side}>
        <Button disabled={!mayEdit} data-testid="new-block-type" onClick={editor.create}>
          + New block type
        </Button>
        {removed.length > 0 && <h2 class={styles.heading}>Deleted</h2>}
        {removed.map(({ id, name }) => (
          <p key={id} class={styles.deleted} data-testid="deleted-type" data-type={id}>
            <span>{name}</span>
            <Button
              size="small"
              aria-label={`Restore ${name}`}
              disabled={!mayEdit}
              data-testid="restore-type"
              onClick={() => editor.restore(id)}
            >
              Restore
            </Button>
          </p>
        ))}
      </div>
    </div>
  );
}

function summaryOf({ main, fields }: BlockType): string {
  // The label typed for the row comes first, and the name of its kind stands in when the label is
  // empty. A type whose main kind is NONE and that has two fields reads "No row setting", followed
  // by a count of 2.
  const onRow = main.kind === 'NONE' ? 'No row setting' : main.label || MAIN_KIND_LABELS[main.kind];
  return `${onRow} · ${countText(fields.length, 'setting')}`;
}
