import { RED_ALERT_COLUMNS } from '../../rules/course/lesson/red-alert-lines.ts';
import { MUST_DO_LABELS, type ScriptRow } from '../../rules/course/run/adult-scripts.ts';
import type { ClassLine } from '../../rules/print/class-lines.ts';
import type { ScriptCard } from '../../rules/print/script-cards.ts';
import type { TaskRow } from '../../rules/print/task-cards.ts';
import { KitSheet } from '../frame/KitSheet.tsx';
import { ClassLines, classesNote } from './ClassLines.tsx';
import styles from './ScriptSheet.module.css';

interface ScriptSheetProps {
  card: ScriptCard;
  /** Those of the card, and what the adult does in the other parts of the session. */
  rows?: readonly (ScriptRow | TaskRow)[];
  /** Whose card it is, and for which day. */
  owner?: string | null;
  /** Which levels have no children yet. */
  emptyLevels?: string | null;
  classes?: readonly ClassLine[];
}

/** One adult's page for one lesson. */
export function ScriptSheet(props: ScriptSheetProps) {
  const { card, rows = card.rows, owner, emptyLevels, classes = [] } = props;
  return (
    <KitSheet
      kind="club-script"
      label={`Script card ${card.code} ${card.adult}`}
      points={10}
      data-testid="script-card"
      data-adult={card.adult}
      data-lesson={card.lesson_id}
    >
      <div class={styles.card}>
        <header class={styles.header}>
          <div class={styles.head}>
            <h2>
              <span class={styles.adult}>{card.adult}</span> {card.role}
            </h2>
            {owner && <p data-testid="script-owner">{owner}</p>}
          </div>
          <p>
            <b>
              {card.code} · {card.theme}
            </b>{' '}
            · <span data-testid="script-version">{card.version}</span> ·{' '}
            {card.verbatim ? 'Word for word' : 'Steps and key sentence'}
          </p>
        </header>
        <RedAlertBox card={card} />
        {emptyLevels && <p data-testid="script-levels">{emptyLevels}</p>}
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
        <Foot card={card} classes={classes} />
      </div>
    </KitSheet>
  );
}

function RedAlertBox({ card: { red_alert, accent, model_only } }: { card: ScriptCard }) {
  return (
    <div class={styles.alert}>
      <p>
        <b>Red alert:</b> {red_alert}
      </p>
      {accent && (
        <>
          <p data-testid="script-let-go">
            <b>{RED_ALERT_COLUMNS.let_go}:</b> {accent.let_go}
          </p>
          <p data-testid="script-watch">
            <b>{RED_ALERT_COLUMNS.watch}:</b> {accent.watch}
          </p>
        </>
      )}
      {model_only && <p>{model_only}</p>}
    </div>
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

function Things({ things }: { things: readonly string[] }) {
  return (
    <td class={styles.things}>
      {things.length === 0 ? '—' : things.map(text => <p key={text}>{text}</p>)}
    </td>
  );
}

function ListNote(props: { label: string; lines: readonly string[]; testid: string }) {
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

function Foot({ card, classes }: Required<Pick<ScriptSheetProps, 'card' | 'classes'>>) {
  const { review, dictation, tricky, talk, grammar } = card;
  const reminder = card.reminder && `Story questions: ${card.reminder}`;
  return (
    <footer class={styles.foot}>
      <ClassLines classes={classes} />
      {Object.entries({ review, dictation, tricky, reminder, talk, grammar }).map(
        ([name, text]) =>
          text && (
            <p key={name} data-testid={`script-${name}`}>
              {text}
            </p>
          ),
      )}
      <p>
        Must = do it every lesson. Minutes are a plan, not a timer. Keep this card off the big
        screen.{classesNote(classes)}
      </p>
    </footer>
  );
}
