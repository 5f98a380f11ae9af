/*
 * Lets a teacher pick a step, a skill and a present child, then rate that child's answer. The page
 * owns the choice signal; each render works out the shown step, skill and child from it together
 * with the current steps, scene and attendance, so a derived value never goes stale. Chips and
 * child buttons write to the signal, which renders the panel again. A rating goes through the
 * shared scoring object, and a saved one clears the child, ready for the next.
 */
import { type Signal, useSignal } from '@preact/signals';
import { useRef } from 'preact/hooks';
import type { LessonModule } from '../../rules/course/plan/fixed-pacings.ts';
import { namesAmong } from '../../rules/model/child-names.ts';
import type { Student } from '../../rules/model/student.ts';
import {
  CALL_STEP_LABELS,
  type CallOnStep,
  type CallStep,
  openingStep,
  type SkillsForChild,
  skillForChild,
  spokenSkillLabel,
} from '../../rules/planning/companion/call-on-steps.ts';
import { Link } from '../../shell/routing/Link.tsx';
import { href } from '../../shell/routing/router.ts';
import { classNames } from '../../ui/class-names.ts';
import { Card } from '../../ui/layout/Card.tsx';
import styles from './CallOnPanel.module.css';
import { ChipRow } from './ChipRow.tsx';
import { NobodyPresent } from './NobodyPresent.tsx';
import { RatingButtons, type RatingButtonsProps } from './RatingButtons.tsx';
import { ScoreNews } from './ScoreNews.tsx';
import { NOTHING_SAVED, type ScorePanelProps } from './score-panel.ts';

/** What the teacher has tapped; step and skill follow the running block until then. */
interface CallOnChoice {
  /**
   * Null leaves the step to the running block. Tapping a step chip sets this and clears the skill,
   * which belonged to the former step.
   */
  readonly step: CallStep | null;
  readonly skillId: string | null;
  readonly childId: string | null;
}

/** Held by the page, so that it outlasts a look at the other tab. */
export function useCallOnChoice(): Signal<CallOnChoice> {
  // All null at the start: the scene decides the step, no child is pressed and the rating dock
  // stays hidden.
  return useSignal<CallOnChoice>({ step: null, skillId: null, childId: null });
}

interface CallOnPanelProps extends ScorePanelProps {
  choice: Signal<CallOnChoice>;
  steps: readonly CallOnStep[];
  scene: LessonModule | null;
  skillsFor(child: Student): SkillsForChild;
}

export function CallOnPanel(props: CallOnPanelProps) {
  const { sessionId, students, present, attempts, scoring } = props;
  const { choice, steps, scene, skillsFor } = props;
  const { step, skillId, childId } = choice.value;
  // The fallback also covers a tapped step that is no longer among the steps.
  const shown = steps.find(other => other.step === step) ?? openingStep(steps, scene);
  // Looked up among those present, so a chosen child who is no longer listed there loses the dock
  // although childId is still set.
  const child = present.find(({ student_id }) => student_id === childId);
  // Needs at least one skill in the shown step; with an empty list this read would throw.
  const first = shown.skills[0]!.skill_id;
  // It may be of another step. This one stays: other chips would push the next child from under the finger.
  const ofChild = child ? skillForChild(shown, skillsFor(child), step !== null) : first;
  // A tapped skill counts only while the shown step lists it. If the step was never tapped and the
  // scene moves on, a skill from the earlier block falls back to the child's own.
  const skill_id = shown.skills.find(skill => skill.skill_id === skillId)?.skill_id ?? ofChild;
  const nameOf = namesAmong(students);
  const scoresOf = (id: string) => attempts.filter(({ student_id }) => student_id === id).length;
  // With skills s1 and s2 and nothing tapped, a child whose own skill is s2 gets the note. It
  // stays away for s1, the step's default, and for s2 once the teacher has tapped it.
  const isFromOwnLesson = skill_id !== skillId && skill_id !== first;
  const context = child && `${nameOf(child)} · ${spokenSkillLabel(skill_id)}`;
  const chosenButton = useRef<HTMLButtonElement>(null);
  // Assigns a new object, since changing the old one in place would not notify the signal's
  // readers.
  const choose = (changes: Partial<CallOnChoice>) => {
    choice.value = { ...choice.value, ...changes };
  };

  // Child and skill are those of the render in which the rating was tapped, while choice.value is
  // read afresh after the wait. False means that nothing was saved.
  const rate: RatingButtonsProps['onRate'] = async (rating, tags) => {
    if (!child || !(await scoring.save(child, { skill_id, item: null, rating, tags })))
      return false;
    // On a slow phone the next child may have been tapped by now.
    if (choice.value.childId === child.student_id) {
      // Focus moves before the choice is cleared: clearing removes the dock with the rating
      // buttons, and the ref is set only on the pressed child's button.
      chosenButton.current?.focus({ preventScroll: true });
      // Step and skill stay as they are, so the next child can be asked the same.
      choose({ childId: null });
    }
    // True even if another child was tapped meanwhile, because the score itself was saved.
    return true;
  };

  return (
    <>
      <Card title="Call on a child" data-testid="call-on">
        <ChipRow
          label="Step"
          chips={steps.map(({ step }) => [step, CALL_STEP_LABELS[step]])}
          value={shown.step}
          testid="step-chip"
          onValue={next => choose({ step: next, skillId: null })}
        />
        <ChipRow
          label="Skill"
          chips={shown.skills.map(skill => [skill.skill_id, spokenSkillLabel(skill.skill_id)])}
          value={skill_id}
          testid="skill-chip"
          onValue={next => choose({ skillId: next })}
        />
        {present.length === 0 ? (
          <NobodyPresent {...props} />
        ) : (
          <fieldset class={styles.children}>
            <legend>Child</legend>
            {present.map(listedChild => {
              const id = listedChild.student_id;
              const scores = scoresOf(id);
              // A second tap on the pressed child sets childId back to null, which closes the dock
              // without a score.
              return (
                <button
                  key={id}
                  ref={id === childId ? chosenButton : undefined}
                  type="button"
                  class={styles.child}
                  aria-pressed={id === childId}
                  data-testid="call-child"
                  onClick={() => choose({ childId: id === childId ? null : id })}
                >
                  <b>{nameOf(listedChild)}</b>
                  {scores > 0 && (
                    <span role="img" aria-label={`${scores} scored today`} class={styles.scores}>
                      ✓ {scores} scored
                    </span>
                  )}
                </button>
              );
            })}
          </fieldset>
        )}
        {present.length > 0 && (
          <Link class="tap-link" href={href('/checkin', { id: sessionId })}>
            Late child? Check in
          </Link>
        )}
      </Card>
      <ScoreNews scoring={scoring} class={styles.foot}>
        {child && context && (
          <div class={styles.dock} data-testid="call-dock">
            <div class={styles.docked}>
              <span>
                <b>{context}</b>
                {isFromOwnLesson && (
                  <small class={classNames('muted', styles.own)} data-testid="own-lesson">
                    From this child’s own lesson
                  </small>
                )}
              </span>
            </div>
            <RatingButtons
              context={context}
              disabled={scoring.isBusy}
              onRate={rate}
              onNothingSaved={() => scoring.tell(NOTHING_SAVED)}
            />
          </div>
        )}
      </ScoreNews>
    </>
  );
}
