/*
 * Shows the current step of a journey walk, with a body of its own for each kind of step. Each
 * body puts a `run` function into the action ref, so the screen around it can send one key press
 * without knowing which step is showing. The place within a step, such as the word, the blend
 * count or the mask, lives in the walk: the bodies read it as they render and call the walk to
 * change it. What a body keeps itself, such as a story press that is waiting, goes when the step
 * changes.
 */
import { useSignal } from '@preact/signals';
import type { Ref } from 'preact';
import { useImperativeHandle, useLayoutEffect, useMemo, useRef } from 'preact/hooks';
import { isOneOf } from '../../../base/fields.ts';
import { LETTER_STROKES } from '../../../content/media/letter-strokes.ts';
import { PhonicsWord } from '../../../media/audio/PhonicsWord.tsx';
import { playClip } from '../../../media/audio/playback.ts';
import type { StoryHandle } from '../../../media/sound-stories/player/StoryControls.tsx';
import { StrokeGuide } from '../../../media/widgets/StrokeGuide.tsx';
import type { ArmTapWord } from '../../../rules/course/lesson/lesson-script.ts';
import { phonemeAudioPath } from '../../../rules/course/words/phoneme-audio.ts';
import { PHONEMES } from '../../../rules/course/words/phonemes.ts';
import { STORY_SOUNDS } from '../../../rules/media/sound-stories/cue-timing.ts';
import { letterStrokesFor, writingGroups } from '../../../rules/media/writing/letter-rows.ts';
import { writingTiming } from '../../../rules/media/writing/writing-plan.ts';
import type { WritingRun } from '../../../rules/media/writing/writing-run.ts';
import type { JourneyStep } from '../../../rules/planning/journey/sound-journey.ts';
import { EVERY_PRESS_COUNTS } from '../../../ui/buttons/double-press.ts';
import { classNames } from '../../../ui/class-names.ts';
import { Icon } from '../../../ui/Icon.tsx';
import { StoryPicture } from '../../../ui/stories/StoryPicture.tsx';
import { useUnderCover } from '../../stage/under-cover.ts';
import { ArmTap, type ArmTapHandle } from '../pieces/ArmTap.tsx';
import look from '../pieces/look.module.css';
import { MaskButton, MaskDictation } from '../pieces/MaskDictation.tsx';
import { SignalCard, type SignalCardHandle } from '../pieces/SignalCard.tsx';
import { Speakable } from '../pieces/Speakable.tsx';
import { useStoryPlayer } from '../pieces/use-story-player.ts';
import { JourneyNotice } from './JourneyNotice.tsx';
import styles from './JourneyPanel.module.css';
import { lettersOf, type StepAction } from './journey-step.ts';
import type { JourneyWalk } from './journey-walk.ts';
import { SongStep } from './SongStep.tsx';

interface PanelProps {
  walk: JourneyWalk;
  /**
   * Filled by whichever body is mounted. The handles are made without a dependency list, so they
   * are set again after each render of the body and see its latest props.
   */
  action: Ref<StepAction>;
}

/** One step of a journey. It is made afresh for every step. */
export function JourneyPanel(props: PanelProps) {
  const { walk } = props;
  const { step } = walk.current;
  switch (step.kind) {
    case 'STORY':
      return <StoryStep {...props} />;
    case 'GESTURE':
      return <GestureStep {...props} />;
    case 'FIRST_SOUND':
      return <FirstSoundStep {...props} words={step.words} />;
    case 'BLEND':
      return <BlendStep {...props} count={step.words.length} />;
    case 'SEGMENT':
      // This step has two forms: words tapped on the arm while the walk has an arm word, and words
      // to build otherwise. The key on the word's place makes a new TapStep for each word, so
      // nothing the arm remembers is carried over to the next.
      return walk.armWord ? (
        <TapStep
          key={walk.place.value.word}
          {...props}
          word={walk.armWord}
          count={step.words.length}
        />
      ) : (
        <BuildStep {...props} count={step.build.length} />
      );
    case 'SONG':
      return <SongStep sound={walk.current.sound} action={props.action} />;
  }
}

function StoryStep({ walk, action }: PanelProps) {
  const { sound } = walk.current;
  const hasStory = isOneOf(STORY_SOUNDS, sound);
  const { Player, load } = useStoryPlayer();
  const story = useRef<StoryHandle>(null);
  /** Pressed before the story was there. */
  const isAwaited = useSignal(false);
  // Loading once per mount is enough, because the panel is made afresh for every step. A sound
  // without a story loads nothing and shows the notice.
  useLayoutEffect(() => {
    if (hasStory) void load();
  }, []);
  useImperativeHandle(action, () => ({
    run() {
      // A press toggles the story only once it is ready. An earlier press is kept in the flag,
      // which reaches the player as `autoplay`; pressing again while waiting leaves it set and
      // does not take the start back.
      if (story.current?.isReady()) story.current.toggle();
      else isAwaited.value = true;
    },
  }));
  useUnderCover(() => {
    // A cover also calls off a start that is still waiting, so a story that arrives later does not
    // begin by itself.
    isAwaited.value = false;
    if (!story.current?.isPlaying()) return;
    story.current.pause();
    // Handing back `play` lets the story go on when the cover is lifted. The early return above
    // hands back nothing, so a story that was already paused stays paused.
    return story.current.play;
  });
  return (
    <div class={styles.fill} data-testid="journey-story">
      {Player && <Player ref={story} sound={sound} inline autoplay={isAwaited.value} />}
      {!hasStory && (
        <JourneyNotice sound={sound} testid="journey-story-soon">
          Story for “{lettersOf(sound)}” coming.
        </JourneyNotice>
      )}
    </div>
  );
}

function GestureStep({ walk, action }: PanelProps) {
  const { sound } = walk.current;
  const card = useRef<SignalCardHandle>(null);
  // Run 0 is stamped with the time the step appeared; each press of the action then makes a new
  // run.
  const write = useSignal<WritingRun>({
    key: sound,
    run: 0,
    started_at_ms: Date.now(),
    stopped: false,
  });
  // Kept until the sound changes, since a press alters only the run and not the strokes. The plan
  // times the strokes of all groups as one sequence, while `groups` keeps them apart. A sound
  // without groups gets no stroke guide.
  const strokes = useMemo(() => {
    const groups = writingGroups([sound], PHONEMES, LETTER_STROKES).map(letters =>
      letterStrokesFor(letters, LETTER_STROKES),
    );
    return { groups, plan: writingTiming(groups.flat()) };
  }, [sound]);
  useImperativeHandle(action, () => ({
    run() {
      card.current?.play();
      // The signal needs a new object to tell its readers of a change. The higher run number sets
      // two presses apart even when both fall in the same millisecond.
      write.value = { ...write.value, run: write.value.run + 1, started_at_ms: Date.now() };
    },
  }));
  return (
    <div class={styles.fill} data-testid="journey-gesture">
      <SignalCard
        ref={card}
        card={sound}
        cue
        motion
        layout="row"
        writing={
          strokes.groups.length > 0 && (
            <StrokeGuide
              {...strokes}
              write={write.value}
              label={`How to write ${lettersOf(sound)}`}
            />
          )
        }
      />
    </div>
  );
}

/**
 * Taken from the step's own type, so that the words here follow any change made to it there.
 */
type FirstSoundWords = Extract<JourneyStep, { kind: 'FIRST_SOUND' }>['words'];

function FirstSoundStep({ walk, action, words }: PanelProps & { words: FirstSoundWords }) {
  // The pictures and the action all play the one sound of the step, not the word that was pressed.
  // For “mango” the card shows “m” in bold and “ango” plain.
  const run = () => void playClip(phonemeAudioPath(walk.current.sound));
  useImperativeHandle(action, () => ({ run }));
  return (
    <div class={styles.firstSound} data-testid="journey-first-sound">
      {words.map(({ word, picture }) => (
        <button key={word} type="button" class={look.panel} onClick={run}>
          <StoryPicture picture={picture} />
          <span>
            <b>{word.charAt(0)}</b>
            {word.slice(1)}
          </span>
        </button>
      ))}
    </div>
  );
}

function BlendStep({ walk, action, count }: PanelProps & { count: number }) {
  // A blend word must be there for as long as a BLEND step is current; the panel mounts this body
  // for no other kind.
  const shown = walk.blendWord!;
  // `blend` counts the sounds from 1, and 0 lights none. With three sounds, 2 marks the first as
  // done and lights the second; 4 is past the end, so all three are done and the word is shown as
  // whole.
  const { word, blend } = walk.place.value;
  useImperativeHandle(action, () => ({ run: () => walk.blendAround() }));
  const { phonemes } = shown;
  return (
    <div
      class={classNames(look.panel, styles.blend)}
      data-testid="journey-blend"
      data-word={shown.word.word}
      data-item={word}
      data-items={count}
    >
      <div class={styles.blendWord} data-whole={blend > phonemes.length ? '' : undefined}>
        <PhonicsWord word={shown.word} />
      </div>
      <div class={styles.blendSounds} {...EVERY_PRESS_COUNTS}>
        {phonemes.map((id, index) => (
          <button
            key={index}
            type="button"
            class={styles.sound}
            data-testid="journey-blend-sound"
            data-phoneme={id}
            data-lit={index + 1 === blend ? '' : undefined}
            data-done={index + 1 < blend ? '' : undefined}
            onClick={() => walk.pressSound(id)}
          >
            {shown.word.segments[index]?.text ?? lettersOf(id)}
          </button>
        ))}
      </div>
      {phonemes.length > 0 && (
        <button
          type="button"
          class={classNames(look.button, styles.play)}
          data-testid="journey-blend-play"
          onClick={() => walk.playBlend(shown)}
        >
          <Icon name="sound" />
          Blend
        </button>
      )}
    </div>
  );
}

function TapStep({ walk, action, word, count }: PanelProps & { word: ArmTapWord; count: number }) {
  const arm = useRef<ArmTapHandle>(null);
  const place = walk.place.value;
  // The action goes through the arm's own handle, so a key press takes the same way through
  // `onstep` as the arm's other steps and the walk hears of it.
  useImperativeHandle(action, () => ({ run: () => arm.current?.act('next') }));
  return (
    <div
      class={classNames(look.panel, styles.padded)}
      data-testid="journey-segment"
      data-word={word.word}
      data-item={place.word}
      data-items={count}
    >
      <ArmTap
        ref={arm}
        word={word}
        step={place.arm}
        onstep={(step, isReveal) => {
          // The arm does not own its step: it reports the new one, the walk stores it, and it
          // comes back as a prop. It is stored before the word is said, so the walk is already at
          // the new place when it speaks.
          walk.change({ arm: step });
          if (isReveal) walk.sayArmWord();
        }}
      />
      <WordDots item={place.word} count={count} />
    </div>
  );
}

function BuildStep({ walk, action, count }: PanelProps & { count: number }) {
  // The panel comes here only when the walk has no arm word in a SEGMENT step, and then there must
  // be a build word. This body has no key, so it stays mounted from one build word to the next and
  // takes what changes from the walk.
  const word = walk.buildWord!;
  const place = walk.place.value;
  useImperativeHandle(action, () => ({ run: () => walk.tapMask() }));
  return (
    <Speakable
      text={word.word}
      class={classNames(look.panel, styles.padded, styles.build)}
      data-testid="journey-build"
      data-word={word.word}
      data-item={place.word - count}
      data-items={count}
      data-revealed={place.revealed}
      onpress={() => walk.change({ heard: true })}
    >
      <h2>Listen and build</h2>
      <MaskDictation word={word} revealed={place.revealed} />
      <MaskButton
        revealed={place.revealed}
        ontoggle={() => walk.change({ revealed: !place.revealed })}
      />
      <WordDots item={place.word - count} count={count} />
    </Speakable>
  );
}

/** Words that are hidden look alike: only this tells that the next one has come. */
function WordDots({ item, count }: { item: number; count: number }) {
  // One word needs no dots. `item` counts from 0 and the label from 1: item 1 of 3 reads “Word 2
  // of 3” and marks the second dot.
  if (count < 2) return null;
  return (
    <span class={styles.dots} role="img" aria-label={`Word ${item + 1} of ${count}`}>
      {Array.from({ length: count }, (_, place) => (
        <span key={place} data-current={place === item ? '' : undefined} />
      ))}
    </span>
  );
}
