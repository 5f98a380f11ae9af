/*
 * Shows one card, either a sound or a word, as `flashcardItem` decides from the `card` text. A
 * sound becomes a button that plays its recording, with an optional action clip and cue beside its
 * letters; a word is plain fitted text that cannot be pressed. A parent can play the sound through
 * the ref as well, and both ways share one `useClip`, whose latest result ends up in the data
 * attributes.
 */
import { type ComponentChildren, Fragment, type Ref } from 'preact';
import { useImperativeHandle } from 'preact/hooks';
import { actionClipUrl } from '../../../content/media/shipped-clips.ts';
import { PhonicsWord } from '../../../media/audio/PhonicsWord.tsx';
import { motionSettings } from '../../../media/motion-settings.ts';
import { flashcardItem, wordsAsButtons } from '../../../rules/course/board/screen-steppers.ts';
import { phonemeAudioPath } from '../../../rules/course/words/phoneme-audio.ts';
import { PHONEMES } from '../../../rules/course/words/phonemes.ts';
import { classNames } from '../../../ui/class-names.ts';
import { FitText } from '../../frame/FitText.tsx';
import styles from './SignalCard.module.css';
import { SilentClip } from './SilentClip.tsx';
import { useClip } from './use-clip.ts';

export interface SignalCardHandle {
  play(): void;
}

interface SignalCardProps {
  /** The id of a sound, or a word. */
  card: string;
  /**
   * Adds the cue text of a sound; it has no effect on a word.
   */
  cue?: boolean;
  /**
   * Reaches only the printed letters of a sound, so it changes nothing for a word or when
   * `writing` takes their place.
   */
  marks?: boolean;
  layout?: 'column' | 'row';
  /** Shows the sound's action clip. */
  motion?: boolean;
  /** A guide that writes the letters, in place of the printed ones. */
  writing?: ComponentChildren;
  ref?: Ref<SignalCardHandle>;
}

/** A sound or a word on a card that fills its place. */
export function SignalCard(props: SignalCardProps) {
  const { card, cue = false, marks = true, layout = 'column', motion = false, writing } = props;
  const item = flashcardItem(card, PHONEMES);
  // Null for a word: the checks below use it to leave out the button, the clip and the cue.
  const sound = item.kind === 'SOUND' ? item : null;
  const { clip, ui } = motionSettings.plan;
  // Needs a sound, a caller that asks for motion, and a setting other than `off`. With `still` the
  // address is kept, and the clip shows without playing.
  const video = sound && motion && clip !== 'off' ? actionClipUrl(sound.phoneme) : null;
  const { played, play } = useClip();
  // Does nothing on a word, so a parent may call `play` without knowing which kind of card is
  // shown.
  const playSound = () => {
    if (sound) void play(sound.phoneme, phonemeAudioPath(sound.phoneme));
  };
  // Renewed only when the card changes, which is enough: the sound follows from `card`, and an
  // older `play` still works because it keeps its count and result in a ref and a signal.
  useImperativeHandle(props.ref ?? null, () => ({ play: playSound }), [card]);

  // The clip is keyed by the motion setting, so going from still to moving mounts a new video.
  // Autoplay takes effect as a video loads, and one already loaded might not follow the change.
  return (
    <div
      class={classNames(styles.card, styles[layout], ui && styles.animated)}
      data-testid="wc-card"
      data-card={card}
      data-kind={item.kind}
      data-played={played?.sound}
      data-phoneme={played?.name}
    >
      <div class={styles.faces}>
        {sound ? (
          <button
            type="button"
            class={styles.face}
            data-testid="wc-letter"
            aria-label={`Sound ${item.text}`}
            onClick={playSound}
          >
            {writing ? (
              <span class={styles.stroke} data-testid="wc-stroke">
                {writing}
              </span>
            ) : (
              <FitText as="span" of={card} class={styles.letters}>
                {wordsAsButtons(item.text).map((word, index) => (
                  <Fragment key={index}>
                    {index > 0 && ' '}
                    <PhonicsWord word={word} marks={marks} variant="sentence" />
                  </Fragment>
                ))}
              </FitText>
            )}
          </button>
        ) : (
          <div class={styles.face} data-testid="wc-letter">
            <FitText of={card} class={styles.word}>
              {item.text}
            </FitText>
          </div>
        )}
        {video && (
          <SilentClip
            key={clip}
            src={video}
            still={clip === 'still'}
            loop
            class={styles.video}
            data-testid="wc-motion"
          />
        )}
      </div>
      {cue && sound && (
        <FitText of={card} class={styles.cue}>
          <p data-testid="wc-cue">{sound.cue}</p>
        </FitText>
      )}
    </div>
  );
}
