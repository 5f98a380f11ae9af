/*
 * Shows the assessed children who are not in a class yet, with the class each would go to, and
 * places them all with one press. The suggestions come from the page object; the panel itself
 * keeps only the classes picked by hand. Placing goes through page.run, and the panel draws
 * nothing once no suggestion is left. Who may not edit sees the plan without its controls.
 */
import { useSignal } from '@preact/signals';
import { countText } from '../../base/figure-text.ts';
import { placeChildren } from '../../data/club/store-classes.ts';
import type { PlacementSuggestion } from '../../rules/club/classes/team-placement.ts';
import { PLACEMENT_LEVELS } from '../../rules/model/club-constants.ts';
import { fullLevelName } from '../../rules/model/levels.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { SelectField } from '../../ui/fields/SelectField.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { TeamBadge } from '../../ui/teams/TeamBadge.tsx';
import type { OpenClasses } from './open-classes.ts';
import styles from './PlacementPanel.module.css';

/** After the placements of week 1: assessed children go into classes of their level. */
export function PlacementPanel({ page }: { page: OpenClasses }) {
  // From a child's id to the id of the class picked for that child.
  const chosen = useSignal<ReadonlyMap<string, string>>(new Map());
  const suggestions = page.suggestions.value;
  const n = suggestions.length;
  // Has to stay below useSignal: hooks must run in the same order on each render, and an earlier
  // return would skip one.
  if (n === 0) return null;

  async function place(): Promise<void> {
    // Each suggested child gets an entry, with null where nobody picked a class. With two children
    // listed and a class picked for one, the map holds one class id and one null, and the null
    // leaves the choice to placeChildren.
    const choices = suggestions.map(
      ({ student_id }) => [student_id, chosen.value.get(student_id) ?? null] as const,
    );
    await page.run(() => placeChildren(page.club.cohort_id, new Map(choices)));
    // After an error the picks stay, so the user can press again without choosing anew.
    if (!page.error.value) chosen.value = new Map();
  }

  return (
    <Card
      title={page.week <= 1 ? 'Week 1 placement' : 'Children waiting for a class'}
      data-testid="placement-panel"
    >
      <LevelCheck page={page} />
      <p>
        {countText(n, 'assessed child is', 'assessed children are')} not in a class yet. They go to
        a class at the level their assessment suggests:
      </p>
      <ul class={styles.plan} data-testid="placement-plan">
        {suggestions.map(suggestion => (
          <PlacementRow
            key={suggestion.student_id}
            page={page}
            suggestion={suggestion}
            chosen={chosen.value.get(suggestion.student_id)}
            onChoose={team_id => {
              // Copied into a new Map, because a change inside the old one would not tell the
              // signal's readers.
              chosen.value = new Map(chosen.value).set(suggestion.student_id, team_id);
            }}
          />
        ))}
      </ul>
      {page.mayEdit ? (
        <Button variant="primary" disabled={page.isBusy.value} onClick={() => void place()}>
          Put them in classes
        </Button>
      ) : (
        <p class="muted">The lead teacher can place them.</p>
      )}
    </Card>
  );
}

/** Shows at a glance that no assessed child fell through. */
function LevelCheck({ page }: { page: OpenClasses }) {
  // The verdict comes ready from page.counts; nothing is added up here, and the sum below is only
  // written out.
  const { total, by_level, passed, unleveled } = page.counts.value;
  // A week of 0 or less still reads 'Week 1', in step with the title of the card; 3 reads 'Week
  // 3'.
  const week = `Week ${Math.max(1, page.week)}`;
  // Goes through all placement levels in their listed order, so one child at L2 appears as 'L2 1'
  // between its neighbours.
  const sum = PLACEMENT_LEVELS.map(level => `${level} ${by_level[level]}`).join(' + ');
  return (
    <>
      <p data-testid="parity" data-passed={String(passed)}>
        {week} check: {total} assessed = {sum}{' '}
        <b class={passed ? styles.good : styles.bad}>
          {passed ? '✓ adds up' : '✗ does not add up'}
        </b>
      </p>
      {unleveled.length > 0 && (
        <div>
          No level on:
          <ul data-testid="parity-unleveled">
            {unleveled.map(({ student_id }) => (
              <li key={student_id}>{page.names.value.get(student_id) ?? 'Unknown child'}</li>
            ))}
          </ul>
        </div>
      )}
    </>
  );
}

interface RowProps {
  page: OpenClasses;
  suggestion: PlacementSuggestion;
  /**
   * Undefined until a class is picked by hand; the select then shows the first option.
   */
  chosen: string | undefined;
  onChoose: (teamId: string) => void;
}

function PlacementRow({ page, suggestion, chosen, onChoose }: RowProps) {
  const { student_id, level, options } = suggestion;
  const name = page.names.value.get(student_id) ?? '';
  // No option means a new class at that level. A single option is shown as a badge, since there is
  // nothing to choose. With two or more, an editor gets a select, while a reader sees the first
  // one as a badge.
  const [first] = options;
  return (
    <li class={styles.row} data-testid="placement-row" data-student={student_id} data-level={level}>
      <b>{name}</b>
      <span class="muted">→ {fullLevelName(level)}:</span>
      {!first && <span>a new class, {fullLevelName(level)}</span>}
      {first && (options.length === 1 || !page.mayEdit) && <TeamBadge team={first} />}
      {first && options.length > 1 && page.mayEdit && (
        <SelectField
          label={`Class for ${name}`}
          labelHidden
          value={chosen ?? first.team_id}
          onValue={onChoose}
          options={options.map(team => ({ value: team.team_id, label: team.name }))}
        />
      )}
    </li>
  );
}
