/*
 * Draws a row of cards, one for all classes together and one for each class, and reports the
 * picked one by its tab id. The selected card comes from `tab` alone; nothing about the choice is
 * kept here. The row scrolls a card into view when the tab changes or when focus enters the card.
 */
import { useLayoutEffect, useRef } from 'preact/hooks';
import { childrenText, countText } from '../../base/figure-text.ts';
import type { ClassModel } from '../../rules/club/overview/class-model.ts';
import { ALL_TAB } from '../../rules/club/overview/class-picks.ts';
import { teamLabel } from '../../rules/model/team.ts';
import { AllClassesCard } from '../../ui/teams/AllClassesCard.tsx';
import { ClassCard } from '../../ui/teams/ClassCard.tsx';
import styles from './ClassTabs.module.css';
import { factsLine } from './class-looks.ts';

interface ClassTabsProps {
  tab: string;
  classes: readonly ClassModel[];
  activeChildren: number;
  /** How many of these are in no class. */
  unplaced: number;
  /**
   * Gets `ALL_TAB` or the `team_id` of a class.
   */
  onPick: (tab: string) => void;
}

export function ClassTabs({ tab, classes, activeChildren, unplaced, onPick }: ClassTabsProps) {
  const row = useRef<HTMLDivElement>(null);
  // Depends on `tab` alone, so that fresh figures on the cards don't pull back a row that somebody
  // has swiped along. The pressed button is looked up after the cards are updated; if none is
  // pressed, `showWhole` gets null and does nothing.
  useLayoutEffect(() => showWhole(row.current!.querySelector('[aria-pressed=true]')), [tab]);
  return (
    <div
      ref={row}
      role="group"
      aria-label="Class"
      class={styles.tabs}
      onFocusIn={({ target }) => showWhole(target)}
      data-testid="class-tabs"
    >
      <AllClassesCard
        selected={tab === ALL_TAB}
        onpick={() => onPick(ALL_TAB)}
        sub={factsLine(
          countText(classes.length, 'class', 'classes'),
          childrenText(activeChildren),
          classes.length > 0 && unplaced > 0 && `${unplaced} in no class`,
        )}
        subTestid="class-tab-sub"
        data-testid="class-tab-all"
      />
      {classes.map(({ team, roster, follow, nowText }) => (
        <ClassCard
          key={team.team_id}
          team={team}
          level={team.level}
          badge={{
            n: follow.open.length,
            tone: 'warn',
            title: 'Open follow-ups',
            testid: 'class-tab-open',
          }}
          selected={tab === team.team_id}
          onpick={() => onPick(team.team_id)}
          pickAttrs={{
            title: teamLabel(team).title,
            'data-testid': 'class-tab',
            'data-class': team.team_id,
            'data-level': team.level,
          }}
          data-testid="class-tab-card"
        >
          <p class={styles.facts}>
            <span data-testid="class-tab-kids">{childrenText(roster.length)}</span> ·{' '}
            <span data-testid="class-tab-now">Now {nowText}</span>
          </p>
        </ClassCard>
      ))}
    </div>
  );
}

/** In a row to swipe through, a card may be out of sight when it is chosen or reached by key. */
function showWhole(part: EventTarget | null): void {
  // Takes null from a lookup that found nothing, and event targets that are no elements.
  if (!(part instanceof Element)) return;
  // What has the focus is a button inside the card, so its whole section is brought into view;
  // without a section the part itself is.
  const card = part.closest('section') ?? part;
  // "nearest" moves as little as possible, and not at all if the card is already in full view.
  card.scrollIntoView({ block: 'nearest', inline: 'nearest' });
}
