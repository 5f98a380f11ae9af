/*
 * Shows the classes as cards that filter the roster. The counts come from the roster's class
 * choices and the cards from its live classes, joined by team id. Picking a card writes its value
 * to the roster's team, the same value that decides which card is selected.
 */
import { childrenText } from '../../base/figure-text.ts';
import { sortLiveTeams } from '../../rules/model/team.ts';
import { showWhole } from '../../ui/show-whole.ts';
import { AllClassesCard } from '../../ui/teams/AllClassesCard.tsx';
import { ClassCard } from '../../ui/teams/ClassCard.tsx';
import styles from './ClassFilter.module.css';
import type { OpenRoster } from './open-roster.ts';

/** One card for each class, with how many of its children have the chosen status. */
export function ClassFilter({ roster }: { roster: OpenRoster }) {
  // Keyed by team id, with ALL and NONE as special keys. A class without an entry still gets a
  // card and counts as 0.
  const choices = new Map(roster.classChoices.value.map(({ value, n }) => [value, n]));
  const chosen = roster.team.value;
  // Returns the handler and does nothing yet, so it can be called while rendering.
  const pick = (value: string) => () => {
    roster.team.value = value;
  };
  const cardProps = (value: string) => ({
    count: childrenText(choices.get(value) ?? 0),
    countTestid: 'roster-class-n',
    selected: chosen === value,
    onpick: pick(value),
    pickAttrs: { 'data-testid': `roster-class-${value}` },
  });
  // The card for children without a class appears only if the roster offers that choice, whereas
  // the card for all classes is always there.
  return (
    <div
      role="group"
      aria-label="Filter by class"
      class={styles.cards}
      onFocusIn={showWhole}
      data-testid="roster-class-cards"
    >
      <AllClassesCard
        selected={chosen === 'ALL'}
        onpick={pick('ALL')}
        sub={childrenText(choices.get('ALL') ?? 0)}
        subTestid="roster-class-n"
        data-testid="roster-class-ALL"
      />
      {sortLiveTeams(roster.teams.value).map(team => (
        <ClassCard key={team.team_id} team={team} level={team.level} {...cardProps(team.team_id)} />
      ))}
      {choices.has('NONE') && (
        <ClassCard
          level={null}
          label="No class"
          labelTitle="Not in a class yet"
          {...cardProps('NONE')}
        />
      )}
    </div>
  );
}
