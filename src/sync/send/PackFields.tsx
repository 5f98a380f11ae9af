/*
 * Draws the fields that say what to send and, for results, which week. It keeps no choice of its
 * own: each change goes up through onDraft as a copy of the draft with one field replaced, and
 * comes back as a new prop. The weeks on offer run from the current one back to the first, so
 * currentWeekOf gives both the starting value for a draft and the length of the list.
 */
import { useId } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import { cycleDateLabel } from '../../rules/assessment/big/assessment-windows.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { mondayOfWeek, weekNumberOf } from '../../rules/model/club-weeks.ts';
import { BUNDLE_KINDS, type BundleKind } from '../../rules/sync/bundle/sync-bundle.ts';
import { isTouchDevice } from '../../shell/device.ts';
import { RadioGroup } from '../../ui/fields/RadioGroup.tsx';
import { SelectField } from '../../ui/fields/SelectField.tsx';
import { Fold } from '../../ui/layout/Fold.tsx';

/** The week stays chosen while another kind is looked at; 0 stands for all weeks. */
export interface PackDraft {
  readonly kind: BundleKind;
  readonly week: number;
}

const KINDS: Readonly<Record<BundleKind, { label: string; hint: string }>> = {
  ROSTER: { label: "Children's list", hint: 'Names, levels and settings. Laptop to phones.' },
  RESULTS_SUMMARY: {
    label: 'Results',
    hint: 'Assessments and attendance. Phones to the lead teacher.',
  },
  FULL: {
    label: 'Everything (backup file)',
    hint: 'Every record with every tap. Save one after every session.',
  },
};

export function currentWeekOf(club: Cohort): number {
  // A week number below 1 is raised to 1. The list then has at least one week, and 0 stays free
  // for all weeks.
  return Math.max(1, weekNumberOf(localDate(), club.start_date));
}

interface Props {
  club: Cohort;
  draft: PackDraft;
  disabled: boolean;
  onDraft: (draft: PackDraft) => void;
}

/** What to send. Results go from phones to the laptop, so on a laptop they are folded away. */
export function PackFields({ club, draft, disabled, onDraft }: Props) {
  // On a laptop two radio groups are drawn, and both get this one name and the same draft.kind, so
  // they act as one choice.
  const name = useId();
  // Also opens the fold on a laptop, so a draft that starts on results does not hide its own
  // marked radio.
  const isResults = draft.kind === 'RESULTS_SUMMARY';
  const radios = (kinds: readonly BundleKind[]) => (
    <RadioGroup
      label="What to send"
      labelHidden
      name={name}
      disabled={disabled}
      value={draft.kind}
      onValue={kind => onDraft({ ...draft, kind })}
      options={kinds.map(value => ({ value, label: KINDS[value].label }))}
    />
  );
  return (
    <>
      {isTouchDevice() ? (
        radios(BUNDLE_KINDS)
      ) : (
        <>
          {radios(['ROSTER', 'FULL'])}
          <Fold title="Less used" data-testid="export-less" open={isResults}>
            {radios(['RESULTS_SUMMARY'])}
          </Fold>
        </>
      )}
      <p class="muted" data-testid="export-kind-hint">
        {KINDS[draft.kind].hint}
      </p>
      {isResults && (
        <SelectField
          id="export-week"
          data-testid="export-week"
          label="Which week"
          disabled={disabled}
          value={String(draft.week)}
          onValue={week => onDraft({ ...draft, week: Number(week) })}
          options={weekOptions(club)}
        />
      )}
    </>
  );
}

function weekOptions(club: Cohort) {
  const current = currentWeekOf(club);
  // Counts back from the newest week: with current 3, back runs 0, 1, 2 and gives the values 3, 2,
  // 1, the first marked as this week.
  const weeks = Array.from({ length: current }, (_, back) => {
    const monday = cycleDateLabel(mondayOfWeek(current - back, club.start_date));
    const label = `Week of ${monday}${back === 0 ? ' (this week)' : ''}`;
    return { value: String(current - back), label };
  });
  // The values are strings for the select, and onValue turns them back with Number, so this entry
  // puts 0 in the draft.
  return [...weeks, { value: '0', label: 'All weeks' }];
}
