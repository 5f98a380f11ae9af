/*
 * Lays out the printed page of one adult for one lesson: a header, the red alert, the table of
 * rows and the foot. The texts come ready-made on the card, and the parts here decide which of
 * them appear. The rows can be handed in apart from the card, so that a session's other parts
 * stand in the same table as the lesson's screens.
 */
import { RED_ALERT_COLUMNS } from '../../rules/course/lesson/red-alert-lines.ts';
import type { ScriptRow } from '../../rules/course/run/adult-scripts.ts';
import type { TaskRow } from '../../rules/print/day-rows.ts';
import type { ScriptCard } from '../../rules/print/script-cards.ts';
import { KitSheet } from '../frame/KitSheet.tsx';
import styles from './ScriptSheet.module.css';
import { ScriptTable } from './ScriptTable.tsx';

interface ScriptSheetProps {
  card: ScriptCard;
  /** Those of the card, and what the adult does in the other parts of the session. */
  rows?: readonly (ScriptRow | TaskRow)[];
}

/** One adult's page for one lesson. */
export function ScriptSheet({ card, rows = card.rows }: ScriptSheetProps) {
  // The card's own rows stand in when the rows are undefined; an empty list is taken as it is and
  // leaves the table without rows.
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
          <h2>
            <span class={styles.adult}>{card.adult}</span> {card.role}
          </h2>
          <p>
            <b>
              {card.code} · {card.theme}
            </b>{' '}
            · <span data-testid="script-version">{card.version}</span> ·{' '}
            {card.verbatim ? 'Word for word' : 'Steps and key sentence'}
          </p>
        </header>
        <RedAlertBox card={card} />
        <ScriptTable rows={rows} />
        <Foot card={card} />
      </div>
    </KitSheet>
  );
}

/**
 * The two accent lines come and go together, as both are read from the one accent object. The
 * model_only line depends on its own text alone.
 */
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

function Foot({ card }: { card: ScriptCard }) {
  const { review, dictation, tricky, talk, grammar } = card;
  // The lead-in is added only to a reminder that has text; otherwise the words "Story questions:"
  // would be printed with nothing useful after them.
  const reminder = card.reminder && `Story questions: ${card.reminder}`;
  // The order of the names in the object is the order on paper, and a line without text is
  // skipped. Each name is also the key and the end of the test id, as in script-tricky, so
  // renaming a variable changes the test id.
  return (
    <footer class={styles.foot}>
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
        screen.
      </p>
    </footer>
  );
}
