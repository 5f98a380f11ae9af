/*
 * Renders the skill check guide as two columns of cards. The wording comes from the constants in
 * `guide-texts.ts`, so a change of text or figures belongs there and not in the markup. `Entries`
 * lays out both the five steps and the parts, while `Comparison` builds the table; neither holds
 * state.
 */
import { SuggestRule } from '../../../shell/frame/SuggestRule.tsx';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import styles from './GuideSkillCheck.module.css';
import {
  COMPARISON,
  type Entry,
  FIVE_STEPS,
  MEMORISATION,
  PARTS,
  PRIVATE,
  RUNNING,
} from './guide-texts.ts';

/** Skill checks on one page. It reads no records, and so opens on a locked device too. */
export function GuideSkillCheck() {
  return (
    <div class={styles.columns} data-testid="guide-skill-check">
      <div class="page">
        <Card>
          <h1>Skill check SOP</h1>
          <Comparison />
        </Card>
        <Card title="Five steps">
          <Entries entries={FIVE_STEPS} testid="sc-loop" />
        </Card>
        <Card title="Running a skill check">
          <ol class={styles.lines} data-testid="sc-steps">
            {RUNNING.map(step => (
              <li key={step}>{step}</li>
            ))}
          </ol>
          <Alert tone="careful">{MEMORISATION}</Alert>
        </Card>
      </div>
      <div class="page">
        <Card title="The parts">
          <Entries entries={PARTS} testid="sc-parts" />
        </Card>
        <Card title="Private">
          <ul class={styles.lines}>
            {PRIVATE.map(line => (
              <li key={line}>{line}</li>
            ))}
          </ul>
          <Link class="tap-link" href={href('/guide')}>
            Print 1-page SOP
          </Link>
        </Card>
        <SuggestRule />
      </div>
    </div>
  );
}

/**
 * Each entry of `COMPARISON` becomes one table row, with `what` as its row header. `what` is also
 * the key, so two rows must not share it. The empty first cell in the head stands above those row
 * headers.
 */
function Comparison() {
  return (
    <table class={styles.table} aria-label="Placement or skill check" data-testid="sc-types">
      <thead>
        <tr>
          <td />
          <th scope="col">Placement</th>
          <th scope="col">Skill check</th>
        </tr>
      </thead>
      <tbody>
        {COMPARISON.map(({ what, placement, skill }) => (
          <tr key={what}>
            <th scope="row">{what}</th>
            <td>{placement}</td>
            <td>{skill}</td>
          </tr>
        ))}
      </tbody>
    </table>
  );
}

/**
 * The visible `tag` is also the key of its item, so tags must be unique within one list, though
 * two lists may both start at 1. The numbering a reader relies on is the tag, which can be "4A"
 * where a plain list counter could not.
 */
function Entries({ entries, testid }: { entries: readonly Entry[]; testid: string }) {
  return (
    <ol class={styles.entries} data-testid={testid}>
      {entries.map(({ tag, name, line }) => (
        <li key={tag}>
          <span class={styles.tag}>{tag}</span>{' '}
          <div>
            <b>{name}</b> <p>{line}</p>
          </div>
        </li>
      ))}
    </ol>
  );
}
