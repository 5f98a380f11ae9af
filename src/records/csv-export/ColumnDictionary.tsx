/*
 * Explains the columns of the exported files, one fold with a table for each file. The club's
 * config is turned into round weeks once, and these go with every description and meaning through
 * columnText. The texts themselves live in file-texts.ts, so a new file or column there appears
 * here by itself.
 */
import { type RoundWeeks, roundWeeksOf } from '../../rules/assessment/big/assessment-windows.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import { columnText } from '../../rules/records/csv/csv-file.ts';
import { SOUNDS_FILE_NAME } from '../../rules/records/csv/sounds-file.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { Fold } from '../../ui/layout/Fold.tsx';
import styles from './ColumnDictionary.module.css';
import { COLUMNS_BY_FILE, type ExportFileName, FILE_TEXTS } from './file-texts.ts';

/**
 * Object.keys is typed as plain strings, hence the cast. The order of the keys is the order of the
 * folds on the page.
 */
const FILE_NAMES = Object.keys(COLUMNS_BY_FILE) as ExportFileName[];

/**
 * The config may be left out, as the page does before a club has been imported.
 */
export function ColumnDictionary({ config }: { config?: ClubConfig }) {
  const weeks = roundWeeksOf(config);
  return (
    <Card title="What each column means">
      <p class="muted">
        The column names are our own; there is no official EMIS template yet. Empty cell = not done
        or not known.
      </p>
      {FILE_NAMES.map(name => (
        <FileColumns key={name} name={name} weeks={weeks} />
      ))}
    </Card>
  );
}

function FileColumns({ name, weeks }: { name: ExportFileName; weeks: RoundWeeks }) {
  const title = (
    <span class={styles.title}>
      <b>{name}</b> — {columnText(FILE_TEXTS[name].description, weeks)}
    </span>
  );
  // Only the sounds file gets a test id. Column names serve as row keys, so they must not repeat
  // within a file.
  return (
    <Fold title={title} data-testid={name === SOUNDS_FILE_NAME ? 'csv-columns-sounds' : undefined}>
      <table class={styles.columns} aria-label={`Columns in ${name}`}>
        <thead>
          <tr>
            <th scope="col">Column</th>
            <th scope="col">Meaning</th>
          </tr>
        </thead>
        <tbody>
          {COLUMNS_BY_FILE[name].map(({ column, meaning }) => (
            <tr key={column}>
              <th scope="row">
                <code>{column}</code>
              </th>
              <td>{columnText(meaning, weeks)}</td>
            </tr>
          ))}
        </tbody>
      </table>
    </Fold>
  );
}
