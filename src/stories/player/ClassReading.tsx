/*
 * Draws the lesson around one story: a header, three numbered steps, the panel of the current
 * stage and the buttons at the foot. The stage is not held here but in the reading that
 * useOpenReading hands out. A press sends a STAGE event to it, and the changed state comes back as
 * a new drawing. Because just one panel is mounted at a time, what a panel sets up for itself,
 * such as the arrow keys of ViewPanel, ends when the class leaves that stage.
 */
import { useRef } from 'preact/hooks';
import {
  nextStage,
  previousStage,
  STAGE_LABELS,
  STORY_STAGES,
  type StoryStage,
} from '../../rules/stories/reading/story-stages.ts';
import type { OpenedStory } from '../../rules/stories/story-entry.ts';
import { LinkButton } from '../../shell/routing/LinkButton.tsx';
import { href } from '../../shell/routing/router.ts';
import { useAwakeScreen } from '../../shell/use-awake-screen.ts';
import { openBigScreen } from '../../shell/windows/big-screen-window.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import styles from './ClassReading.module.css';
import { useOpenReading } from './open-reading.ts';
import { PreviewPanel } from './PreviewPanel.tsx';
import { QuestionsPanel } from './QuestionsPanel.tsx';
import { ReadableLine } from './ReadableLine.tsx';
import { StageClockLine } from './ReadingClocks.tsx';
import { ViewPanel } from './ViewPanel.tsx';

/** An approved story in its three stages. */
export function ClassReading({ story }: { story: OpenedStory }) {
  const { pack } = story;
  // Reading the state while drawing ties this component to its signal, so a stage chosen on the
  // big screen redraws it just as a press here does.
  const reading = useOpenReading(pack);
  const { stage } = reading.state;
  const steps = useRef<HTMLElement>(null);
  // The neighbours decide what the foot offers: in VIEW they are PREVIEW and REVIEW, so both
  // buttons appear. Without one before there is no way back, and without one after "Finish" leads
  // to the list of stories.
  const [before, after] = [previousStage(stage), nextStage(stage)];
  useAwakeScreen(true);

  /** From the foot of one stage to the head of the next, with the eye and with the keyboard. */
  function goOn(to: StoryStage) {
    // The step buttons stay mounted in every stage, so the target can take the focus before the
    // new panel is drawn. The selector writes the stage without quotes, which works while stage
    // names are plain CSS identifiers.
    reading.send({ type: 'STAGE', stage: to });
    steps.current?.querySelector<HTMLElement>(`[data-stage=${to}]`)?.focus();
    // Once the stage is drawn: the page has its new height only then.
    requestAnimationFrame(() => steps.current?.scrollIntoView({ block: 'start' }));
  }

  return (
    <>
      <PageHeader
        title={<span class="kid-text">{pack.title}</span>}
        lede={<ReadableLine story={story} />}
        actions={
          <Button
            icon="screen"
            onClick={() => openBigScreen('/screen/story', { id: pack.story_id })}
          >
            Open on big screen
          </Button>
        }
      />
      <div class={styles.stage}>
        <div class={styles.bar}>
          <nav ref={steps} class={styles.steps} aria-label="Reading steps">
            {STORY_STAGES.map((step, index) => (
              <button
                key={step}
                type="button"
                class={styles.step}
                aria-current={step === stage ? 'step' : undefined}
                data-testid="stage-step"
                data-stage={step}
                onClick={() => reading.send({ type: 'STAGE', stage: step })}
              >
                <span class={styles.number}>{index + 1}</span> {STAGE_LABELS[step]}
              </button>
            ))}
          </nav>
          <StageClockLine reading={reading} />
        </div>
        {stage === 'PREVIEW' && <PreviewPanel story={story} />}
        {stage === 'VIEW' && <ViewPanel story={story} reading={reading} />}
        {stage === 'REVIEW' && <QuestionsPanel questions={pack.review_stage.questions} />}
        <div class={styles.foot}>
          {before && (
            <Button data-testid="stage-back" onClick={() => goOn(before)}>
              ← {STAGE_LABELS[before]}
            </Button>
          )}
          {after ? (
            <Button variant="primary" data-testid="stage-next" onClick={() => goOn(after)}>
              Next: {STAGE_LABELS[after]} →
            </Button>
          ) : (
            <LinkButton variant="primary" href={href('/stories')}>
              Finish
            </LinkButton>
          )}
        </div>
      </div>
    </>
  );
}
