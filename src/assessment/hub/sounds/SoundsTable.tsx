/*
 * Draws a grid of sounds by children that stays quick to scroll with many children. The list of
 * children is turned into columns once, and both the head and the rows read from these. The head
 * is always drawn whole, while each row draws only the cells within the range that the scroll
 * position gives and fills the rest with wide empty cells. Cells are found by position, so the
 * children must come in the order of the matrix.
 */
import { Fragment } from 'preact';
import { useMemo, useRef } from 'preact/hooks';
import {
  SOUND_CELL_TEXT,
  type SoundCellState,
  type SoundMatrix,
  type SoundMatrixRow,
  type SoundRowOrder,
  sortSoundRows,
  soundRowNote,
} from '../../../rules/assessment/sounds/sound-matrix.ts';
import { namesAmong } from '../../../rules/model/child-names.ts';
import type { Student } from '../../../rules/model/student.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { ChildName } from '../../../ui/ChildName.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import styles from './SoundsTable.module.css';
import { COLUMN_PX, type ColumnRange, useColumnsInSight } from './use-columns-in-sight.ts';

interface Props {
  matrix: SoundMatrix;
  /** The children of the matrix, in its order. */
  shown: readonly Student[];
  /**
   * Group headings appear only in the JOLLY order; in another order the rows of a group need not
   * stand together.
   */
  order: SoundRowOrder;
}

/**
 * What the head and the rows both need of a child, worked out once per list and not once per cell.
 */
interface Column {
  id: string;
  child: Student;
  name: string;
  link: string;
}

export function SoundsTable({ matrix, shown, order }: Props) {
  const box = useRef<HTMLElement>(null);
  // The range is measured in columns of COLUMN_PX, and the table hands the same constant to its
  // styles. If the two differed, the drawn cells would drift away from the part in view.
  const inSight = useColumnsInSight(box, shown.length);
  const columns = useMemo(() => columnsOf(shown), [shown]);
  // Scrolling renders this component again, but the same head element comes back and Preact skips
  // it. The columns are enough as a dependency, since they change whenever the children do.
  const head = useMemo(() => <Head columns={columns} shown={shown} />, [columns]);
  // A heading is put before a row whose group differs from that of the row above. The first row
  // has none above it, so it gets one too. The heading spans the children and two more columns,
  // for the sound and the count: 30 children make 32.
  const rows = sortSoundRows(matrix.rows, order);
  return (
    <Card>
      <Key />
      <section
        ref={box}
        class={styles.box}
        aria-label="Sounds by child, scrolls"
        // biome-ignore lint/a11y/noNoninteractiveTabindex: what scrolls must be within reach of the keys.
        tabIndex={0}
        data-testid="sounds-table-wrap"
      >
        <table
          class={styles.table}
          style={{ '--column': `${COLUMN_PX}px`, '--children': columns.length }}
          aria-label="Sounds by child"
          data-testid="sounds-table"
        >
          {head}
          <tbody>
            {rows.map((row, index) => (
              <Fragment key={row.sound}>
                {order === 'JOLLY' && row.group !== rows[index - 1]?.group && (
                  <GroupRow group={row.group} rows={rows} span={columns.length + 2} />
                )}
                <SoundRow row={row} columns={columns} inSight={inSight} />
              </Fragment>
            ))}
          </tbody>
        </table>
      </section>
    </Card>
  );
}

/**
 * The naming function is made once from the whole list and then called for each child.
 */
function columnsOf(shown: readonly Student[]): Column[] {
  const nameOf = namesAmong(shown);
  return shown.map(child => {
    const id = child.student_id;
    return { id, child, name: nameOf(child), link: href('/student/record', { id }) };
  });
}

/**
 * The samples use the same data-state and mark as the cells, save that here NONE has a mark
 * element too. NONE also gets words of its own, as the key has to explain an empty cell.
 */
function Key() {
  const states: SoundCellState[] = ['SECURE', 'NEEDS_WORK', 'SEEN_ONCE', 'NONE'];
  return (
    <>
      <ul class={styles.key} data-testid="sounds-legend">
        {states.map(state => (
          <li key={state}>
            <span class={styles.sample} data-state={state}>
              <span class={styles.mark} />
            </span>
            {state === 'NONE' ? 'Empty = no result yet' : SOUND_CELL_TEXT[state]}
          </li>
        ))}
      </ul>
      <p class="muted small">
        Secure: the last two right. Needs work: the last one wrong. Seen once: right, but not two in
        a row yet. Children stay in list order; only the sounds can be sorted. Tap a cell to open
        that child's skills.
      </p>
    </>
  );
}

/**
 * All names stay in the document, even those whose cells are not drawn, so the Tab key can reach
 * each child. One focusin listener serves them all, because that event bubbles and focus does not.
 */
function Head({ columns, shown }: { columns: readonly Column[] } & Pick<Props, 'shown'>) {
  return (
    <thead onFocusIn={uncover}>
      <tr>
        <th scope="col" class={styles.sound}>
          Sound
        </th>
        {columns.map(({ id, child, name, link }) => (
          <th key={id} scope="col" class={styles.child}>
            <Link href={link} title={name}>
              <ChildName child={child} among={shown} oneLine />
            </Link>
          </th>
        ))}
        <th scope="col" class={styles.count}>
          <span class="visually-hidden">Needs work count</span>
        </th>
      </tr>
    </thead>
  );
}

/** The browser leaves a name that the Tab key has reached half under the fixed columns. */
function uncover(event: FocusEvent): void {
  const name = event.target as HTMLElement;
  // A name focused by a mouse click normally does not match, so the table does not move under the
  // pointer. With nearest it scrolls no further than needed.
  if (name.matches(':focus-visible')) name.scrollIntoView({ block: 'nearest', inline: 'nearest' });
}

/**
 * The heading lists the sounds of its group by filtering all rows, in the order in which they are
 * drawn.
 */
function GroupRow(props: { group: number; rows: readonly SoundMatrixRow[]; span: number }) {
  const sounds = props.rows.filter(row => row.group === props.group).map(row => row.sound);
  return (
    <tr class={styles.group} data-testid="sounds-group">
      <td colSpan={props.span}>
        <span>
          Group {props.group} · {sounds.join(' ')}
        </span>
      </td>
    </tr>
  );
}

/**
 * Each row must add up to the full number of columns, or the count at its end would slip out of
 * place. With 120 children and a range from 10 to 70, an empty cell spans 10, then come 60 real
 * cells, then an empty cell spans 50.
 */
function SoundRow(props: {
  row: SoundMatrixRow;
  columns: readonly Column[];
  inSight: ColumnRange;
}) {
  const { row, columns } = props;
  const { from, to } = props.inSight;
  // A count of 0 sets data-none on the last cell. For other counts the value is undefined, which
  // leaves the attribute out.
  const { sound, cells, needsWork } = row;
  return (
    <tr data-testid="sounds-row" data-sound={sound}>
      <th scope="row" class={styles.sound} title={soundRowNote(sound) ?? undefined}>
        {sound}
      </th>
      {from > 0 && <td colSpan={from} />}
      {columns.slice(from, to).map(({ id, name, link }, offset) => {
        // The offset counts from the start of the slice, so the range's start is added: with from
        // at 10, the third drawn cell is number 12 of the row.
        const state = cells[from + offset]!;
        const words = `${name}, sound ${sound}: ${SOUND_CELL_TEXT[state]}`;
        return (
          <td key={id} data-state={state} data-student={id}>
            {/* No stop for the Tab key: the child's name leads to the same page. */}
            {state !== 'NONE' && (
              <Link
                class={styles.mark}
                href={link}
                title={words}
                aria-label={words}
                tabIndex={-1}
              />
            )}
          </td>
        );
      })}
      {to < columns.length && <td colSpan={columns.length - to} />}
      <td
        class={styles.count}
        data-none={needsWork === 0 || undefined}
        data-testid="sounds-needs-work"
      >
        Needs work: {needsWork}
      </td>
    </tr>
  );
}
