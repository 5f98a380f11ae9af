/*
 * Edits the note on one wrong item: what the child said and why it went wrong. The fields live in
 * kept signals, and saving or removing goes through `visit.editMisread`. Meanwhile, a note that
 * isn't saved yet is laid in `visit.typedMisreads` as a ready event, so the visit can reach it
 * without this row. The stored note comes back in as `misread`, and one effect brings it into the
 * fields unless something else was typed.
 */
import { useLayoutEffect, useRef } from 'preact/hooks';
import type { MisreadItem } from '../../../rules/assessment/skill/misreads.ts';
import { MISREAD_ERROR_TYPES } from '../../../rules/assessment/skill/skill-enums.ts';
import {
  MISREAD_LABELS,
  PART_LABELS,
  type WrongItem,
} from '../../../rules/assessment/skill/skill-views.ts';
import { useKeptSignal } from '../../../shell/session/use-kept.ts';
import { Button } from '../../../ui/buttons/Button.tsx';
import { SelectField } from '../../../ui/fields/SelectField.tsx';
import { TextField } from '../../../ui/fields/TextField.tsx';
import { StatusPill } from '../../../ui/status/StatusPill.tsx';
import { useAction } from '../../../ui/use-action.ts';
import styles from './MisreadRow.module.css';
import type { MisreadEvent, SkillCheckVisit } from './skill-check-visit.ts';

interface MisreadRowProps {
  item: WrongItem;
  run: SkillCheckVisit;
}

/**
 * The empty value stands for no reason and is left out of the saved event.
 */
const REASONS = [
  { value: '', label: 'Reason…' },
  ...MISREAD_ERROR_TYPES.map(type => ({ value: type as string, label: MISREAD_LABELS[type] })),
];

export function MisreadRow({ item, run: visit }: MisreadRowProps) {
  const { subtest, part, item_index, text, misread } = item;
  const readAs = useKeptSignal(`said ${part} ${item_index}`, misread?.read_as ?? '');
  const reason = useKeptSignal<string>(`why ${part} ${item_index}`, misread?.error_type ?? '');
  // The stored note as the fields last knew it, needed to tell typing from an old value.
  const shown = useRef(misread);
  // Another window may have noted it since. What is typed here stays.
  useLayoutEffect(() => {
    const before = shown.current;
    shown.current = misread;
    // Both fields must still equal the note before. If “sip” was stored, “sap” is typed and “sit”
    // arrives, “sap” stays; an untouched “sip” turns into “sit”. The ref has moved on in either
    // case, so the next change is compared with “sit”.
    if (readAs.peek() !== (before?.read_as ?? '')) return;
    if (reason.peek() !== (before?.error_type ?? '')) return;
    readAs.value = misread?.read_as ?? '';
    reason.value = misread?.error_type ?? '';
  }, [misread]);
  const { run, isBusy, failure } = useAction();
  // Names the item for the event. `part` goes in only for 4A and 4B; elsewhere the subtest and the
  // index do.
  const place: MisreadItem = {
    subtest,
    ...((part === '4A' || part === '4B') && { part }),
    item_index,
  };
  const edit = (event: MisreadEvent) => run(null, () => visit.editMisread(event));
  const typed: MisreadEvent = {
    type: 'ADD_MISREAD',
    misread: {
      ...place,
      read_as: readAs.value,
      ...(reason.value && { error_type: reason.value }),
    },
  };
  const forgotten: MisreadEvent = { type: 'REMOVE_MISREAD', ...place };
  const said = readAs.value.trim();
  // Blanks around the words don't count as a change, so “sap ” is saved if “sap” is stored. An
  // empty row without a note counts as saved too.
  const isSaved = said === (misread?.read_as ?? '') && reason.value === (misread?.error_type ?? '');
  // Without a dependency list this runs after each render: the cleanup takes the old event out,
  // then the newest goes in. When the row is unmounted, its entry goes with it.
  useLayoutEffect(() => {
    const { typedMisreads } = visit;
    const key = `${part} ${item_index}`;
    // Unsaved and empty means that a stored note was cleared, so the waiting event is a removal.
    if (!isSaved) typedMisreads.set(key, said || reason.value ? typed : forgotten);
    return () => void typedMisreads.delete(key);
  });
  // The fields are emptied first, so that they agree with the missing note once the removal is
  // through.
  const remove = () => {
    readAs.value = '';
    reason.value = '';
    return edit(forgotten);
  };
  return (
    <div class={styles.row} data-testid="misread-row" data-part={part} data-index={item_index}>
      <p class={styles.item}>
        <span class="muted">{PART_LABELS[part]}</span> <b class="kid-text">{text}</b>{' '}
        {misread && isSaved && !isBusy && !failure && (
          <StatusPill tone="good" data-testid="misread-saved">
            Saved
          </StatusPill>
        )}
      </p>
      <TextField
        label={`Said instead of ${text}`}
        labelHidden
        igbo={false}
        placeholder="Said…"
        autocapitalize="none"
        maxLength={40}
        value={readAs.value}
        onValue={said => {
          readAs.value = said;
        }}
        error={failure}
      />
      <SelectField
        label={`Why for ${text}`}
        labelHidden
        value={reason.value}
        onValue={type => {
          reason.value = type;
        }}
        options={REASONS}
      />
      <div class={styles.ways}>
        <Button disabled={isBusy} onClick={() => void edit(typed)}>
          {misread ? 'Update' : 'Save'}
        </Button>
        {misread && (
          <Button variant="quiet" disabled={isBusy} onClick={() => void remove()}>
            Remove
          </Button>
        )}
      </div>
    </div>
  );
}
