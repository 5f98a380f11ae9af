/*
 * Shows what the chosen lesson brings to a block: its sounds, its story, its questions, or a
 * sentence on why there is nothing to show. The kind of the preview selects the one body that is
 * rendered under a common heading. The sounds body also plays clips: its buttons and its status
 * line share a single audition object that lives as long as the component is mounted. Stories and
 * questions are plain display.
 */
import { useMemo } from 'preact/hooks';
import type { LessonRef } from '../../../rules/course/plan/lessons/block-lessons.ts';
import type { QuestionDeck } from '../../../rules/course/story/story-questions.ts';
import { storyName } from '../../../rules/course/story/story-sequence.ts';
import { type Band, shortLevelName } from '../../../rules/model/levels.ts';
import type { ClubTier } from '../../../rules/model/tiers.ts';
import { lessonCodeOf } from '../../../rules/planning/builder/lesson-choices.ts';
import type {
  LessonPreview as Preview,
  SoundsPreview,
} from '../../../rules/planning/builder/lesson-preview.ts';
import { StoryPicture } from '../../../ui/stories/StoryPicture.tsx';
import { AuditionLine } from '../../audition/AuditionLine.tsx';
import { createAudition } from '../../audition/audition.ts';
import { RecordingsLegend, SoundButton } from '../../audition/SoundButton.tsx';
import styles from './RowDetails.module.css';

/**
 * A null level and a null lesson are independent of each other: the first changes what the heading
 * names, the second means that there is no lesson to name.
 */
interface LessonPreviewProps {
  preview: Preview;
  /** The lesson that it is taken from. */
  of: LessonRef | null;
  /** Null for a block that all classes share. */
  level: ClubTier | null;
  /** A template has no lessons at all. */
  isOfSession: boolean;
}

/**
 * Typed over Band, so a new band without a symbol fails the type check.
 */
const BAND_SYMBOLS: Readonly<Record<Band, string>> = { B1: '●', B2: '■', INT: '▲', ADV: '◆' };

/**
 * With a level the heading shows the lesson code for it; a block shared by the classes has none,
 * so it shows the story name instead.
 */
export function LessonPreview({ preview, of, level, isOfSession }: LessonPreviewProps) {
  // May end up null or false, which Preact renders as nothing. A shared sounds block therefore has
  // a bare heading.
  const story = of && preview.kind !== 'SOUNDS' && storyName(of.pack, of.lesson);
  // The "(from …)" note appears only when the story belongs to another lesson than the block's
  // own. If the block is on lesson 5 and preview.from is 4, the name for lesson 4 is added; if
  // both are 5, the title stands alone.
  return (
    <section class={styles.part} data-testid="lesson-preview" data-kind={preview.kind}>
      <h4>
        Lesson preview <span class="muted">{level ? lessonCodeOf(of, level) : story}</span>
      </h4>
      {preview.kind === 'NO_LESSON' && (
        <p class="muted">
          {isOfSession
            ? 'No lesson chosen for this block. Pick one in its Lesson list.'
            : 'This plan is not tied to a lesson. Open it from a session to hear its sounds and see its story.'}
        </p>
      )}
      {preview.kind === 'NO_STORY' && <p class="muted">This lesson has no picture book.</p>}
      {preview.kind === 'SOUNDS' && <Sounds preview={preview} />}
      {preview.kind === 'STORY' && (
        <>
          <p>
            “{preview.title}”{' '}
            {of && preview.from !== of.lesson && `(from ${storyName(of.pack, preview.from)})`}
          </p>
          <div class={styles.pages}>
            {preview.pages.map(({ picture }, i) => (
              <figure key={i}>
                <StoryPicture picture={picture} />
                <figcaption class="muted small">p{i + 1}</figcaption>
              </figure>
            ))}
          </div>
        </>
      )}
      {preview.kind === 'QA' && <Questions deck={preview} />}
    </section>
  );
}

/**
 * Expects the tracks that the sounds are meant for, even when the list of sounds is empty, because
 * the sentence for that case names them.
 */
function Sounds({ preview }: { preview: SoundsPreview }) {
  const { tracks, alert, sounds, pairs, model_pairs, chain, pages } = preview;
  // The empty dependency list keeps one audition across renders. A new one per render would part
  // the buttons from whatever the line below them is following.
  const audition = useMemo(createAudition, []);
  const names = tracks.map(shortLevelName);
  // Used for both lists of pairs. An empty list yields false, so its heading disappears too. The
  // words ship and sheep give the clipKey "pair:ship/sheep" and the label "ship vs sheep"; the
  // left/right text is also the list key, so a pair should occur once per list.
  const pairRow = (title: string, list: SoundsPreview['pairs']) =>
    list.length > 0 && (
      <>
        <h5>{title}</h5>
        <div class="row">
          {list.map(pair => (
            <SoundButton
              key={`${pair.left}/${pair.right}`}
              clipKey={`pair:${pair.left}/${pair.right}`}
              label={`${pair.left} vs ${pair.right}`}
              recorded={pair.recorded}
              testid="preview-pair"
              onclick={() => audition.pair(pair)}
            />
          ))}
        </div>
      </>
    );
  // The legend is needed as soon as one clip among the sounds and both pair lists is unrecorded.
  // The word chain and the pages have no clips and don't count for it.
  return (
    <>
      {alert && (
        <p class={styles.alert}>
          <b>ENE & Igbo alert:</b> {alert.screen}
        </p>
      )}
      <h5>New sounds · {names.join(' and ')}</h5>
      {sounds.length === 0 && (
        <p class="muted">No new sounds for {names.join(' or ')} this lesson.</p>
      )}
      <div class="row">
        {sounds.map(sound => (
          <SoundButton
            key={sound.id}
            clipKey={`sound:${sound.id}`}
            label={sound.label}
            recorded={sound.recorded}
            testid="preview-sound"
            onclick={() => audition.sound(sound)}
          />
        ))}
      </div>
      {pairRow('Sound pairs', pairs)}
      {pairRow('Show only, do not correct', model_pairs)}
      {[...sounds, ...pairs, ...model_pairs].some(clip => !clip.recorded) && <RecordingsLegend />}
      <AuditionLine audition={audition} />
      {chain && (
        <>
          <h5>Word chain ({shortLevelName(chain.track)})</h5>
          <p class={styles.words}>{chain.words.join(' → ')}</p>
        </>
      )}
      {pages.length > 0 && (
        <>
          <h5>Big screen pages · how to teach each</h5>
          <ol class={styles.steps}>
            {pages.map(({ sound, no, name, how }) => (
              <li key={`${sound}-${no}`}>
                <b>
                  {sound} · {no} {name}
                </b>{' '}
                {how}
              </li>
            ))}
          </ol>
        </>
      )}
    </>
  );
}

/**
 * The preview itself is passed as the deck, as a QA preview has the deck's fields. No cards means
 * that the plan has switched the questions off, not that data is still loading.
 */
function Questions({ deck }: { deck: QuestionDeck }) {
  // The Igbo text is marked with lang="ig" so that browsers and screen readers don't treat it as
  // English. It is left out where a question has none.
  return (
    <>
      <p>After “{deck.story_title}”</p>
      {deck.cards.length === 0 && <p class="muted">All three questions are off in this plan.</p>}
      {deck.cards.map(({ id, band, kind, question, igbo }) => (
        <div key={id} class={styles.question} data-track={band}>
          <b>
            {BAND_SYMBOLS[band]} {shortLevelName(band)} · {kind}
          </b>
          <p>{question}</p>
          {igbo && (
            <p lang="ig" class="muted small">
              {igbo}
            </p>
          )}
        </div>
      ))}
    </>
  );
}
