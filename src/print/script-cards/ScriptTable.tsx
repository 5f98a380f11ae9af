/*
 * Draws the table of what one adult does, for lesson cards and task sheets alike. ScriptTable
 * sorts the rows into two kinds: Row draws a screen of the lesson with its notes, OtherPart a
 * plain part of the session. Both fill the same four columns and leave the last to Things.
 */
import { MUST_DO_LABELS, type ScriptRow } from '../../rules/course/run/adult-scripts.ts';
import type { TaskRow } from '../../rules/print/day-rows.ts';
import styles from './ScriptSheet.module.css';

/** What one adult does, part by part. */
export function ScriptTable({ rows }: { rows: readonly (ScriptRow | TaskRow)[] }) {
  // A row with a screen_id is a ScriptRow, so a TaskRow must not gain a field of that name. Screen
  // ids and the minutes of the other parts serve as keys and must differ within one table.
  return (
    <table class={styles.table}>
      <thead>
        <tr>
          <th class={styles.minutes}>Min</th>
          <th class={styles.screen}>Screen</th>
          <th>What you do</th>
          <th class={styles.bring}>Bring</th>
        </tr>
      </thead>
      <tbody>
        {rows.map(row =>
          'screen_id' in row ? (
            <Row key={row.screen_id} row={row} />
          ) : (
            <OtherPart key={row.minutes} row={row} />
          ),
        )}
      </tbody>
    </table>
  );
}

function Row({ row }: { row: ScriptRow }) {
  return (
    <tr data-testid="script-row" data-screen={row.screen_id}>
      <td>{row.minutes}</td>
      <td>
        <b>{row.screen_id}</b>
        <p>{row.name}</p>
      </td>
      <td>
        <p>{row.doing}</p>
        {row.signal.map(text => (
          <p key={text} class={styles.note} data-testid="script-signal">
            {text}
          </p>
        ))}
        <ListNote label="Quick cards first:" lines={row.quick} testid="script-quick" />
        <ListNote label="Then the word chain:" lines={row.chain} testid="script-chain" />
        {row.must.map(key => (
          <b key={key} class={styles.must} data-testid="script-must">
            Must: {MUST_DO_LABELS[key]}
          </b>
        ))}
      </td>
      <Things things={row.bring} />
    </tr>
  );
}

/**
 * A TaskRow lists nothing to bring, so the empty list puts a dash in the last column.
 */
function OtherPart({ row: { minutes, name, doing } }: { row: TaskRow }) {
  return (
    <tr data-testid="script-part">
      <td>{minutes}</td>
      <td>{name}</td>
      <td>{doing}</td>
      <Things things={[]} />
    </tr>
  );
}

/**
 * Returns the whole cell, so it belongs straight inside a table row. The texts are their own keys
 * and should not repeat within one list.
 */
function Things({ things }: { things: readonly string[] }) {
  return (
    <td class={styles.things}>
      {things.length === 0 ? '—' : things.map(text => <p key={text}>{text}</p>)}
    </td>
  );
}

function ListNote(props: { label: string; lines: readonly string[]; testid: string }) {
  // Without this an empty list would leave its label standing alone.
  if (props.lines.length === 0) return null;
  return (
    <div class={styles.note} data-testid={props.testid}>
      <b>{props.label}</b>
      {props.lines.map(line => (
        <p key={line}>{line}</p>
      ))}
    </div>
  );
}
