/*
 * Draws the line above the list: the status choice, the search box, the state of saving and, for
 * those who may edit the roster, the way to add a child. The fields hold nothing themselves; they
 * read and write signals of the shared OpenRoster, and RosterList follows those.
 */
import { STATUS_FILTER_LABELS, STATUS_FILTERS } from '../../rules/club/children/roster-status.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { SearchBox } from '../../ui/fields/SearchBox.tsx';
import { SelectField } from '../../ui/fields/SelectField.tsx';
import { SaveState } from '../../ui/status/SaveState.tsx';
import type { OpenRoster } from './open-roster.ts';
import styles from './RosterFilters.module.css';

export function RosterFilters({ roster }: { roster: OpenRoster }) {
  // Read once here for the option labels, one number per status, such as “Paused (1)”.
  const counts = roster.counts.value;
  return (
    <div class={styles.line}>
      <SelectField
        beside
        label="Status:"
        value={roster.status.value}
        onValue={status => {
          // RosterList takes its table label and its text for an empty list from this status too.
          roster.status.value = status;
        }}
        options={STATUS_FILTERS.map(value => ({
          value,
          label: `${STATUS_FILTER_LABELS[value]} (${counts[value]})`,
        }))}
        data-testid="roster-status"
      />
      <SearchBox
        class={styles.search}
        label="Search by name or code"
        value={roster.search.value}
        onValue={search => {
          // Kept as typed, spaces included; NoRows trims it for itself.
          roster.search.value = search;
        }}
        data-testid="roster-search"
      />
      <SaveState state={roster.saveState.value} data-testid="roster-save-state" />
      {session.can('roster.edit') && (
        <span class={styles.add}>
          <LinkButton variant="primary" href={href('/students/new')} data-testid="roster-add">
            + Add child
          </LinkButton>
        </span>
      )}
    </div>
  );
}
