/*
 * Lays out classes as rows and sounds as columns, with a box button in each cell and two closing
 * columns for the Secure figure and the first sounds to teach again. The table holds no state: a
 * class button reports through `onOpen`, a box through `onSelect` with class id and sound.
 * `soundClass` marks where a group of sounds starts, for the header and the rows alike.
 */
import { groupedBy } from '../../../base/grouped-by.ts';
import type { SoundRow } from '../../../rules/assessment/sounds/sound-matrix.ts';
import {
  countOfText,
  isTeachAgainSound,
  teachAgainSounds,
} from '../../../rules/club/overview/class-sounds.ts';
import { moveFocusByKey } from '../../../ui/move-focus.ts';
import { classColors } from '../class-looks.ts';
import { TableFrame } from '../TableFrame.tsx';
import { SoundBox } from './SoundBox.tsx';
import { SoundChip } from './SoundChip.tsx';
import { SoundsClassButton } from './SoundsClassButton.tsx';
import styles from './SoundsTable.module.css';
import {
  boxText,
  type ClassWithSounds,
  classLine,
  isTaught,
  secureText,
  soundsHref,
} from './sound-texts.ts';

/**
 * The most sounds that the last column names for a class.
 */
const FIRST_SOUNDS = 3;

interface SoundsTableProps {
  /**
   * Sets the header columns. The cells of a row come from `view.sounds` instead, so both lists
   * must hold the same sounds in the same order.
   */
  sounds: readonly SoundRow[];
  rows: readonly ClassWithSounds[];
  onOpen: (classId: string) => void;
  onSelect: (classId: string, sound: string) => void;
}

/**
 * Each group heading spans as many columns as the group has sounds: groups 1, 1, 1, 2, 2 give
 * spans of 3 and 2. This fits only while the sounds of a group stand next to each other. The empty
 * cells at both ends of that row cover the class column and the two closing columns.
 */
export function SoundsTable({ sounds, rows, onOpen, onSelect }: SoundsTableProps) {
  return (
    <TableFrame>
      <table class={styles.table} data-testid="class-sounds-table">
        <thead>
          <tr>
            <td />
            {[...groupedBy(sounds, ({ group }) => group)].map(([group, { length }]) => (
              <th key={group} scope="colgroup" colSpan={length} class={styles.group}>
                <span>Group {group}</span>
              </th>
            ))}
            <td colSpan={2} />
          </tr>
          <tr>
            <th scope="col">Class</th>
            {sounds.map(({ sound }, i) => (
              <th
                key={sound}
                scope="col"
                class={soundClass(sounds, i)}
                data-testid="class-sounds-col"
              >
                {sound}
              </th>
            ))}
            <th scope="col" class={styles.figure}>
              Secure
            </th>
            <th scope="col" class={styles.figure}>
              Teach again first
            </th>
          </tr>
        </thead>
        <tbody>
          {rows.map(row => (
            <Row key={row.view.id} {...row} onOpen={onOpen} onSelect={onSelect} />
          ))}
        </tbody>
      </table>
    </TableFrame>
  );
}

function soundClass(sounds: readonly SoundRow[], i: number): string | undefined {
  // For the first sound `sounds[-1]` is undefined, so it counts as the start of a group. With
  // groups 1, 1, 2 the marks fall on positions 0 and 2.
  const startsGroup = sounds[i]!.group !== sounds[i - 1]?.group;
  return startsGroup ? `${styles.sound} ${styles.startsGroup}` : styles.sound;
}

/**
 * The two callbacks keep the types they have on the table, so a change there reaches the rows.
 */
type RowProps = ClassWithSounds & Pick<SoundsTableProps, 'onOpen' | 'onSelect'>;

/** The Tab key stops at the first of the forty boxes only; the arrow keys reach the others. */
function Row({ model, view, onOpen, onSelect }: RowProps) {
  const { id, sounds, children, secure } = view;
  // Without a percentage the cell shows a dash, and the count beneath it is left out too.
  const pct = secureText(view);
  // Key presses bubble up from the boxes, so one handler on the row serves them all. The label
  // sits on the button because the box inside is hidden from screen readers. A sound that is not
  // taught gets a null band, whatever band its cell holds, and so shows no number either.
  return (
    <tr
      style={classColors(model.team)}
      onKeyDown={moveFocusByKey}
      data-testid="class-sounds-row"
      data-class={id}
    >
      <th scope="row">
        <SoundsClassButton
          {...{ model, view, onOpen }}
          line={classLine({ model, view })}
          testid="class-sounds-class"
        />
      </th>
      {sounds.map((cell, i) => (
        <td key={cell.sound} class={soundClass(sounds, i)} data-testid="class-sounds-cell">
          <button
            type="button"
            tabIndex={i === 0 ? 0 : -1}
            aria-label={boxText(cell, children)}
            title={boxText(cell, children)}
            data-testid="class-sounds-open"
            data-sound={cell.sound}
            onClick={() => onSelect(id, cell.sound)}
          >
            <SoundBox
              band={cell.taught ? cell.band : null}
              needsWork={cell.needsWork}
              again={isTeachAgainSound(cell, children)}
            />
          </button>
        </td>
      ))}
      <td class={styles.figure}>
        <b data-testid="class-sounds-secure">{pct ?? '—'}</b>{' '}
        {secure && pct && (
          <small data-testid="class-sounds-secure-of">
            {countOfText(secure.secure, secure.checked)}
          </small>
        )}
      </td>
      <td class={styles.figure}>
        <FirstSounds model={model} view={view} />
      </td>
    </tr>
  );
}

function FirstSounds({ model, view }: ClassWithSounds) {
  // Keeps the order of `teachAgainSounds`, so that function decides which sounds come first.
  const first = teachAgainSounds(view).slice(0, FIRST_SOUNDS);
  if (first.length === 0) {
    // Used only for a class that has been taught sounds; for any other a dash stands here, even if
    // too few children were checked.
    const why = view.tooFew ? 'Too few checked' : 'None';
    return <small>{isTaught(view) ? why : '—'}</small>;
  }
  return (
    <span class={styles.chips}>
      {first.map(cell => (
        <SoundChip
          key={cell.sound}
          cell={cell}
          href={soundsHref(model)}
          data-testid="class-sounds-first"
        />
      ))}
    </span>
  );
}
