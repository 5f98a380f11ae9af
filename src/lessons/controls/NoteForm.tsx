/*
 * Takes what the children say, checks it, sends it as GAME_NOTE and waits to see whether it was
 * taken. No answer comes for a single note: a count that rises above the one before the note means
 * yes, and silence for ANSWER_MS means no. The text stays in the field until then, so a refused
 * note can be changed instead of typed again. The signals sent and refusal together say where a
 * note stands: on its way, refused or done.
 */
import { useSignal } from '@preact/signals';
import { useEffect } from 'preact/hooks';
import { MIND_MAP_ZONE_NAMES } from '../../rules/course/games/class-games/game-cues.ts';
import {
  MIND_MAP_ZONES,
  type MindMapZone,
  NEXT_LINES_LIMIT,
  NOTE_MAX_CHARS,
} from '../../rules/course/games/class-games/game-notes.ts';
import { NOTE_REFUSALS, noteReader } from '../../rules/screen/lesson/note-words.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { SelectField, type SelectOption } from '../../ui/fields/SelectField.tsx';
import { TextField } from '../../ui/fields/TextField.tsx';
import styles from './Controls.module.css';
import type { ControlsProps } from './controls-props.ts';

interface NoteFormProps extends Omit<ControlsProps, 'status'> {
  mode: 'ZONES' | 'LINES';
  /** The notes that this round has so far. */
  count: number;
}

/** A phone's note goes by way of the laptop's network. */
const ANSWER_MS = 2000;

const PARTS: readonly SelectOption<MindMapZone | ''>[] = [
  { value: '', label: 'By length' },
  ...MIND_MAP_ZONES.map(zone => ({ value: zone, label: MIND_MAP_ZONE_NAMES[zone] })),
];

export function NoteForm({ mode, count, send, disabled = false }: NoteFormProps) {
  const typed = useSignal('');
  const part = useSignal<MindMapZone | ''>('');
  const isMap = mode === 'ZONES';
  /** The note on its way, and how many there were before it. */
  const sent = useSignal<{ text: string; after: number } | null>(null);
  const refusal = useSignal<string | null>(null);

  // The screen says nothing about a note that it does not take.
  useEffect(() => {
    if (!sent.value) return;
    const { text, after } = sent.value;
    // With 'goat' sent and 'goat hen' in the field by now, 'hen' is left. A field that no longer
    // starts with the sent text is not touched.
    if (count > after) {
      // Somebody quick has begun the next one behind it.
      if (typed.value.startsWith(text)) typed.value = typed.value.slice(text.length).trimStart();
      sent.value = null;
      refusal.value = null;
      return;
    }
    // The note stays in sent after the message, so a late answer still clears both the field and
    // the message.
    const timer = setTimeout(() => {
      refusal.value = NOTE_REFUSALS.UNANSWERED;
    }, ANSWER_MS);
    // A new count or another note ends the old wait, so its message can't appear afterwards.
    return () => clearTimeout(timer);
  }, [count, sent.value]);

  function type(value: string): void {
    typed.value = value;
    // Typing after a refusal gives the old note up. A count that rises later must not cut anything
    // from the new text.
    if (refusal.value) sent.value = null;
    refusal.value = null;
  }

  function add(event: Event): void {
    event.preventDefault();
    const text = typed.value.trim();
    // Keeps a second press from sending the same note twice. After a refusal, the same text may go
    // out again.
    const isOnItsWay = sent.value !== null && refusal.value === null;
    if (text === '' || isOnItsWay) return;
    refusal.value = noteReader([])(text) ? null : NOTE_REFUSALS.WORDS;
    if (refusal.value) return;
    // The field gets the trimmed text too: ' goat ' would not start with 'goat', and would stay
    // there after the answer.
    typed.value = text;
    send({ type: 'GAME_NOTE', text, ...(isMap && part.value && { zone: part.value }) });
    // This is the count of the current render, so it does not yet include the note, even when send
    // brings a new status at once.
    sent.value = { text, after: count };
  }

  return (
    <form class={styles.panel} onSubmit={add}>
      <div class={styles.noteFields}>
        <TextField
          label={isMap ? 'Add to the map' : 'Add a sentence'}
          placeholder="What the children say (no names)"
          maxLength={isMap ? NOTE_MAX_CHARS : NEXT_LINES_LIMIT.chars}
          class={styles.noteText}
          value={typed.value}
          error={refusal.value}
          onValue={type}
          disabled={disabled}
          data-testid="board-note"
        />
        {isMap && (
          <SelectField
            label="Part"
            options={PARTS}
            value={part.value}
            onValue={value => (part.value = value)}
            disabled={disabled}
            data-testid="board-zone"
          />
        )}
        <div class={styles.pair}>
          <Button type="submit" variant="primary" disabled={disabled}>
            Add
          </Button>
          <Button disabled={disabled || count === 0} onClick={() => send({ type: 'GAME_UNNOTE' })}>
            Undo
          </Button>
        </div>
      </div>
      <p class="muted" role="status">
        {count} on the big screen · not saved, no names
      </p>
    </form>
  );
}
