/*
 * Lays out classes against club days, once as a table and once as a list. Both are drawn from the
 * same rows, computed once per render, in which each class model carries its cells in the order of
 * the columns. A pick goes up through `onOpen`: a class alone from a row's heading or the list, a
 * class with a column key from a cell.
 */
import type { ComponentChildren } from 'preact';
import { childrenText } from '../../base/figure-text.ts';
import { ALL_BLOCKS_DONE } from '../../rules/club/classes/block-counts.ts';
import {
  type ClassesContext,
  type ClassModel,
  cellAt,
} from '../../rules/club/overview/class-model.ts';
import type { GridCell } from '../../rules/club/overview/grid-cell.ts';
import type { GridColumn } from '../../rules/club/overview/session-split.ts';
import { teamLabel } from '../../rules/model/team.ts';
import { classNames } from '../../ui/class-names.ts';
import { Dotted } from '../../ui/Dotted.tsx';
import { TeamBadge } from '../../ui/teams/TeamBadge.tsx';
import { ClassButton } from './ClassButton.tsx';
import styles from './ClassGrid.module.css';
import { classColors, factsLine, statusText } from './class-looks.ts';
import { NextMark } from './NextMark.tsx';
import shared from './shared.module.css';
import { TableFrame } from './TableFrame.tsx';

/**
 * The most columns the table shows at normal spacing: 9 stay roomy, a tenth makes it dense.
 */
const ROOMY_COLUMNS = 9;

interface ClassGridProps {
  context: ClassesContext;
  classes: readonly ClassModel[];
  columns: readonly GridColumn[];
  /**
   * Without `key` the class is opened as a whole, otherwise at the column with that key.
   */
  onOpen: (classId: string, key?: string) => void;
}

/** Each class on each club day; on a phone one line for each class instead. */
export function ClassGrid({ context, classes, columns, onOpen }: ClassGridProps) {
  // `cells[i]` belongs to `columns[i]`. `Row` and `summaryOf` look cells up by this index, so
  // neither list may be filtered or sorted alone.
  const rows = classes.map(model => ({
    model,
    cells: columns.map(column => cellAt(context, model, column)),
  }));
  // Both layouts are in the document at once, so each has its own test ids.
  return (
    <>
      <div class={shared.wideOnly}>
        <TableFrame startAt="th[data-next=true]">
          <table
            class={classNames(styles.grid, columns.length > ROOMY_COLUMNS && styles.dense)}
            data-testid="class-grid"
          >
            <thead>
              <tr>
                <th scope="col">Class</th>
                {columns.map(({ key, code, next }) => (
                  <th key={key} scope="col" data-testid="grid-col" data-key={key} data-next={next}>
                    {code} {next && <NextMark />}
                  </th>
                ))}
              </tr>
            </thead>
            <tbody>
              {rows.map(row => (
                <Row key={row.model.team.team_id} {...row} columns={columns} onOpen={onOpen} />
              ))}
            </tbody>
          </table>
        </TableFrame>
        <p class={shared.note}>
          Each cell: lesson · children here · class notes (✎) · blocks marked done (✓ all). * lesson
          changed for that level. Click a cell to open that class at that session.
        </p>
      </div>
      <ul class={shared.narrowList} data-testid="class-grid-list">
        {rows.map(({ model, cells }) => (
          <li key={model.team.team_id} style={classColors(model.team)}>
            <ClassButton data-testid="grid-list-class" onClick={() => onOpen(model.team.team_id)}>
              <TeamBadge team={model.team} withLevel />
              <small>
                <Dotted parts={summaryOf(model, columns, cells)} />
              </small>
            </ClassButton>
          </li>
        ))}
      </ul>
    </>
  );
}

interface RowProps extends Pick<ClassGridProps, 'columns' | 'onOpen'> {
  model: ClassModel;
  cells: readonly GridCell[];
}

/**
 * `rate` is compared with null because 0 is a real figure: it reads "0% here", while null leaves
 * the part out.
 */
function Row({ model: { team, roster, rate }, cells, columns, onOpen }: RowProps) {
  const { team_id, level } = team;
  return (
    <tr style={classColors(team)} data-testid="grid-row" data-class={team_id} data-level={level}>
      <th scope="row">
        <ClassButton
          title={teamLabel(team).title}
          data-testid="grid-class"
          onClick={() => onOpen(team_id)}
        >
          <TeamBadge team={team} withLevel />
          <small>{factsLine(childrenText(roster.length), rate !== null && `${rate}% here`)}</small>
        </ClassButton>
      </th>
      {columns.map((column, i) => (
        <td key={column.key}>
          <Cell cell={cells[i]!} column={column} onOpen={() => onOpen(team_id, column.key)} />
        </td>
      ))}
    </tr>
  );
}

function Cell({
  cell,
  column,
  onOpen,
}: {
  cell: GridCell;
  column: GridColumn;
  onOpen: () => void;
}) {
  const { lesson, changed, notes, blocks } = cell;
  // Attendance, notes and blocks are shown for a DONE column. Another column tells the state of
  // its session, or "Not created" if it has none.
  const isDone = column.kind === 'DONE';
  // With 2 of 3 here, one note and no blocks, a done cell reads "2/3 here 1✎". The dot comes in
  // only between notes and blocks when both are there.
  return (
    <button
      type="button"
      class={classNames(styles.cell, column.next && styles.next)}
      title={changed ?? undefined}
      data-testid="grid-cell"
      data-kind={column.kind}
      data-lesson={lesson}
      data-changed={changed !== null}
      onClick={onOpen}
    >
      <b>
        {lesson}
        {changed && <sup>*</sup>}
      </b>{' '}
      <span>{isDone ? hereText(cell) : column.session ? statusText(column) : 'Not created'}</span>{' '}
      {isDone && (notes > 0 || blocks) && (
        <span>
          {notes > 0 && `${notes}✎`}
          {notes > 0 && blocks && ' · '}
          <span class={classNames(blocks === ALL_BLOCKS_DONE && styles.complete)}>{blocks}</span>
        </span>
      )}
    </button>
  );
}

/** Nothing on a day for which the class had no children. */
function hereText({ here, of }: GridCell): string {
  // Null means that nobody was checked in, which is not the same as 0: that gives "0/3 here" for a
  // class of three.
  if (here === null) return 'no check-in';
  return of ? `${here}/${of} here` : '';
}

function summaryOf(
  { nowText }: ClassModel,
  columns: readonly GridColumn[],
  cells: readonly GridCell[],
): ComponentChildren[] {
  // The last done column by position, or -1 if there is none yet.
  const last = columns.findLastIndex(({ kind }) => kind === 'DONE');
  const next = columns.find(column => column.next);
  // The test for -1 keeps `hereText` from being called without a cell.
  const lastHere = last >= 0 && hereText(cells[last]!);
  // An empty attendance text stays empty here, so that no code is left standing before a bare
  // colon.
  const ofLast = lastHere && `${columns[last]!.code}: ${lastHere}`;
  // The second and third parts may be false or empty, when there is no attendance to tell or no
  // next column.
  return [`Now ${nowText}`, ofLast, next && `Next ${next.code}: ${statusText(next)}`];
}
