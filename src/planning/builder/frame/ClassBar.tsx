/*
 * Draws a scrolling row of cards, one for all classes and one for each summary, to choose whose
 * plan is shown. The choice is not kept here: a press calls onPick with the class key, or null for
 * all classes, and selected comes in from the parent. The same key finds the class's team.
 */
import { useLayoutEffect, useRef } from 'preact/hooks';
import { childrenText } from '../../../base/figure-text.ts';
import {
  PLAN_CLASS_NAMES,
  type PlanClass,
} from '../../../rules/course/plan/classes/plan-classes.ts';
import { fullLevelName } from '../../../rules/model/levels.ts';
import type { Team } from '../../../rules/model/team.ts';
import type { ClassSummary } from '../../../rules/planning/builder/class-summaries.ts';
import { lessonCodeOf } from '../../../rules/planning/builder/lesson-choices.ts';
import { AllClassesCard } from '../../../ui/teams/AllClassesCard.tsx';
import { ClassCard } from '../../../ui/teams/ClassCard.tsx';
import { showFocused } from '../show-focused.ts';
import styles from './ClassBar.module.css';

interface ClassBarProps {
  summaries: readonly ClassSummary[];
  teams: readonly Team[];
  /** Null for all classes. */
  selected: PlanClass | null;
  onPick: (key: string | null) => void;
}

/**
 * Spread over the card in place of the full level name, for classes of the MENTOR level.
 */
const MENTORS = { label: 'Mentors', labelTitle: PLAN_CLASS_NAMES.MENTOR, role: 'Book Circle ·' };

export function ClassBar({ summaries, teams, selected, onPick }: ClassBarProps) {
  const bar = useRef<HTMLElement>(null);
  // Where the bar is wider than the page, the remembered class is in sight.
  useLayoutEffect(() => {
    // Runs before the first paint, so no jump is seen, and only once. Some card must be pressed by
    // then, so selected has to be null or the key of one of the summaries.
    const card = bar.current!.querySelector<HTMLElement>('[aria-pressed=true]')!;
    // Brings the card's middle to the bar's middle: a card 100 wide at 500 in a bar 360 wide gives
    // 500 − 130 = 370. Beyond either end the browser stops at the edge.
    bar.current!.scrollLeft = card.offsetLeft - (bar.current!.clientWidth - card.offsetWidth) / 2;
  }, []);

  return (
    <nav
      ref={bar}
      aria-label="Classes"
      class={styles.bar}
      data-testid="class-bar"
      onFocusIn={showFocused}
    >
      <AllClassesCard
        data-testid="plan-class-all"
        selected={!selected}
        onpick={() => onPick(null)}
      />
      {summaries.map(({ cls: { key, level }, kids, problems, lessons, sounds }) => {
        const codes = lessons.map(ref => lessonCodeOf(ref, level)).join(' · ');
        return (
          <ClassCard
            key={key}
            level={level}
            team={teams.find(({ team_id }) => team_id === key)}
            {...(level === 'MENTOR' ? MENTORS : { label: fullLevelName(level) })}
            count={childrenText(kids)}
            badge={{ n: problems, tone: 'warn', title: `${problems} to check` }}
            selected={key === selected?.key}
            onpick={() => onPick(key)}
            pickAttrs={{ 'data-testid': 'plan-class', 'data-key': key }}
          >
            {codes && (
              <p class={styles.lines}>
                <b title={codes}>{codes}</b> {sounds && <span title={sounds}>{sounds}</span>}
              </p>
            )}
          </ClassCard>
        );
      })}
    </nav>
  );
}
