/*
 * Lays out the planned parts as tabs and decides which one the panel below shows, and in what
 * form. The open part gets its head and either the grid or the question view; another part gets
 * its result. The visit's signals for outline, viewed part and problem drive the drawing, and
 * picking a tab goes back to the visit through showPart. The panel is mounted anew when the shown
 * part changes or opens or closes, which moves focus and scroll position.
 */
import type { ComponentChildren } from 'preact';
import { useLayoutEffect, useRef } from 'preact/hooks';
import { partResult } from '../../../../rules/assessment/skill/part-results.ts';
import { isGridPart } from '../../../../rules/assessment/skill/part-rows.ts';
import { plannedParts } from '../../../../rules/assessment/skill/planned-parts.ts';
import type { SkillCheckForm } from '../../../../rules/assessment/skill/skill-check-bank.ts';
import type { SkillCheckPart } from '../../../../rules/assessment/skill/skill-enums.ts';
import { PART_LABELS, partState } from '../../../../rules/assessment/skill/skill-views.ts';
import { focusIfLost } from '../../../../ui/focus-if-lost.ts';
import { Tabs } from '../../../../ui/layout/Tabs.tsx';
import { Alert } from '../../../../ui/status/Alert.tsx';
import type { SkillCheckVisit } from '../skill-check-visit.ts';
import { PartHead } from './PartHead.tsx';
import { PartResult } from './PartResult.tsx';
import styles from './PartTabs.module.css';
import { SkillGridPart } from './SkillGridPart.tsx';
import { SkillQuestionPart } from './SkillQuestionPart.tsx';

interface PartTabsProps {
  run: SkillCheckVisit;
  form: SkillCheckForm;
  onChildView: () => void;
}

/** The parts of the check: one is open, the finished ones show how they went. */
export function PartTabs({ run, form, onChildView }: PartTabsProps) {
  const check = run.outline.value;
  const parts = plannedParts(check.planned_subtests);
  const open = check.run?.current ?? null;
  // The last in planned order that has a result, which need not be the one finished last.
  const lastDone = parts.findLast(part => partResult(check.subtests, part));
  // A tab the adult picked wins, then the open part, then the last finished one. The first part is
  // the fallback, so the planned list must not be empty.
  const shown = run.viewed.value ?? open ?? lastDone ?? parts[0]!;
  const problem = run.problem.value;
  const isAllDone = check.status === 'IN_PROGRESS' && !open;
  // With everything done and no tab picked, the closing sentence stands alone. Once a tab is
  // picked, that part's result appears above it.
  const hasResult = shown !== open && (!isAllDone || run.viewed.value !== null);
  return (
    <Tabs
      label="Parts"
      value={shown}
      onValue={run.showPart}
      tabs={parts.map(part => {
        const state = partState(check, part);
        return {
          value: part,
          label: `${PART_LABELS[part]}${state === 'DONE' ? ' ✓' : ''}`,
          testid: 'part-tab',
          data: { 'data-part': part, 'data-state': state },
        };
      })}
    >
      {problem && (
        <Alert tone="alert" data-testid="skill-error">
          {problem}
        </Alert>
      )}
      <PartPanel key={`${shown} ${shown === open}`} part={shown}>
        {shown === open && (
          <>
            <PartHead form={form} part={open} purpose={check.purpose} onChildView={onChildView} />
            {isGridPart(open) ? (
              <SkillGridPart run={run} form={form} part={open} />
            ) : (
              <SkillQuestionPart run={run} form={form} part={open} />
            )}
          </>
        )}
        {hasResult && <PartResult part={shown} result={partResult(check.subtests, shown)} />}
        {isAllDone && <p>All planned parts are done.</p>}
      </PartPanel>
    </Tabs>
  );
}

interface PartPanelProps {
  part: SkillCheckPart;
  children: ComponentChildren;
}

/** The keyboard goes on in a part that has just opened, for the button that led here is gone. */
function PartPanel({ part, children }: PartPanelProps) {
  const panel = useRef<HTMLDivElement>(null);
  // Runs once per mount. The key in PartTabs holds the part and whether it is open, so going from
  // "4A true" to "4A false" mounts a new panel and runs this again.
  useLayoutEffect(() => {
    const element = panel.current!;
    focusIfLost(element);
    // The frame's head stays in sight, and would hide what the part begins with.
    const hidden = Number.parseFloat(getComputedStyle(document.documentElement).scrollPaddingTop);
    // With a padding of 64, a top of 20 scrolls and a top of 80 stays put. A padding of "auto"
    // parses to NaN, the comparison is false and nothing scrolls.
    if (element.getBoundingClientRect().top < hidden) {
      element.scrollIntoView({ behavior: 'instant' });
    }
  }, []);
  // The tabIndex of -1 lets code focus the panel without making it a stop for the Tab key.
  return (
    <div ref={panel} class={styles.part} tabIndex={-1} data-testid="part-view" data-part={part}>
      {children}
    </div>
  );
}
