import { useSignal } from '@preact/signals';
import { MIND_MAP_ZONE_NAMES } from '../../rules/course/games/class-games/game-cues.ts';
import {
  MIND_MAP_ZONES,
  type MindMapZone,
  NEXT_LINES_LIMIT,
  NOTE_MAX_CHARS,
} from '../../rules/course/games/class-games/game-notes.ts';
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

const PARTS: readonly SelectOption<MindMapZone | ''>[] = [
  { value: '', label: 'By length' },
  ...MIND_MAP_ZONES.map(zone => ({ value: zone, label: MIND_MAP_ZONE_NAMES[zone] })),
];

export function NoteForm({ mode, count, send, disabled = false }: NoteFormProps) {
  const typed = useSignal('');
  const part = useSignal<MindMapZone | ''>('');
  const isMap = mode === 'ZONES';

  function add(event: Event): void {
    event.preventDefault();
    const text = typed.value.trim();
    if (text === '') return;
    send({ type: 'GAME_NOTE', text, ...(isMap && part.value && { zone: part.value }) });
    typed.value = '';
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
          onValue={value => (typed.value = value)}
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
          <Button type="submit" variant="primary" disabled={disabled} data-testid="board-add">
            Add
          </Button>
          <Button
            disabled={disabled || count === 0}
            onClick={() => send({ type: 'GAME_UNNOTE' })}
            data-testid="board-undo"
          >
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
