/*
 * Takes the signal, the optional tags and the optional words of a note. The signal comes first:
 * until one is chosen, neither tags nor the note field show. Its value and the lesson's context
 * decide which tags are offered, and every press goes up as a partial edit of the draft, so no
 * state is kept here.
 */
import { useLayoutEffect, useRef } from 'preact/hooks';
import { tagLabel } from '../../../rules/assessment/notes/observation-tags.ts';
import { NOTE_MAX, SIGNAL_LABELS } from '../../../rules/assessment/notes/observations.ts';
import { suggestTags, type TagContext } from '../../../rules/assessment/notes/tag-suggestions.ts';
import { SIGNAL_TYPES } from '../../../rules/assessment/skill/skill-enums.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { NEIGHBOURS_COUNT } from '../../../ui/buttons/double-press.ts';
import { TextField } from '../../../ui/fields/TextField.tsx';
import { ToggleChip } from '../../../ui/fields/ToggleChip.tsx';
import { NoteStep } from './NoteStep.tsx';
import { type DraftProps, toggled } from './note-draft.ts';
import styles from './steps.module.css';

export function SeenStep({ context, draft, onEdit }: DraftProps & { context: TagContext }) {
  const { signal: chosen, tags } = draft;
  // The chips shown are these suggestions followed by the picked tags, each once: with a and b
  // offered, and b and c picked, the row is a, b, c. Without the set, b would appear twice under
  // the same key. Pressing another signal empties the tags, as they were picked for the former
  // one; pressing the same signal again keeps both it and them.
  const offered = chosen ? suggestTags(chosen, context).map(({ id }) => id) : [];
  return (
    <NoteStep number={2} title="What you saw">
      <div class={styles.three}>
        {SIGNAL_TYPES.map(signal => (
          <ToggleChip
            key={signal}
            pressed={signal === chosen}
            data-testid="signal"
            data-signal={signal}
            onValue={() => onEdit({ signal, tags: signal === chosen ? tags : [] })}
          >
            {SIGNAL_LABELS[signal]}
          </ToggleChip>
        ))}
      </div>
      {chosen && (
        <>
          <fieldset key={chosen} class={styles.group} data-testid="tags">
            <legend class={styles.small}>Tags (optional)</legend>
            <div class={styles.tags} {...NEIGHBOURS_COUNT}>
              {/* A picked tag stays in sight when the clock moves on to a block that offers others. */}
              {[...new Set([...offered, ...tags])].map(id => (
                <ToggleChip
                  key={id}
                  pressed={tags.includes(id)}
                  data-testid="tag"
                  data-tag={id}
                  onValue={() => onEdit({ tags: toggled(tags, id) })}
                >
                  {tagLabel(id)}
                </ToggleChip>
              ))}
            </div>
          </fieldset>
          <OwnWords draft={draft} onEdit={onEdit} />
        </>
      )}
    </NoteStep>
  );
}

/**
 * The note has three states: null shows the button, an empty string shows an open field with
 * nothing in it, and any other text shows the field filled.
 */
function OwnWords({ draft: { note }, onEdit }: DraftProps) {
  const field = useRef<HTMLInputElement & HTMLTextAreaElement>(null);
  // Runs on mount and when the field opens or closes, not at each letter, so emptying the field
  // while typing does not scroll the page. Text already written when the step mounts leaves the
  // focus where it is.
  useLayoutEffect(() => {
    if (note !== '') return;
    field.current?.focus();
    // The focus alone brings only its first line into sight.
    field.current?.scrollIntoView({ block: 'nearest' });
  }, [note === null]);
  if (note === null) {
    return (
      <Button
        variant="quiet"
        icon="edit"
        data-testid="add-note"
        onClick={() => onEdit({ note: '' })}
      >
        Add a note
      </Button>
    );
  }
  // Spreading the text counts code points, so a simple emoji adds one to the count shown and not
  // two.
  return (
    <TextField
      ref={field}
      label="Note (optional)"
      rows={2}
      maxLength={NOTE_MAX}
      hint={`${[...note].length}/${NOTE_MAX}`}
      value={note}
      data-testid="note"
      onValue={typed => onEdit({ note: typed })}
    />
  );
}
