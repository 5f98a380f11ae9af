/*
 * Draws words that differ by one sound side by side, both for showing the answer and as a
 * listening quiz. The drill state is read through the shared trap rules, which yield the asked
 * word and a verdict per column; a click on a word only reports its index. While a word is being
 * asked, the heading changes, a listen box stands between the first two columns, and the columns
 * lose their word buttons. Sounds and words are played straight from here, without passing through
 * the state.
 */
import { Fragment } from 'preact';
import { RECORDED_WORDS } from '../../../content/media/shipped-clips.ts';
import { playClip } from '../../../media/audio/playback.ts';
import { Mascot } from '../../../media/mascots/Mascot.tsx';
import { HandIcon } from '../../../media/widgets/HandIcon.tsx';
import { TrapVerdict } from '../../../media/widgets/TrapVerdict.tsx';
import { phonemeOf } from '../../../rules/course/words/phonemes.ts';
import { type PairTrap, wordAudioPath } from '../../../rules/course/words/trap-drills.ts';
import {
  canQuiz,
  quizPrompt,
  type TrapState,
  trapMarks,
} from '../../../rules/course/words/trap-state.ts';
import { classNames } from '../../../ui/class-names.ts';
import { dotsClass, Igbo } from '../../frame/Igbo.tsx';
import look from '../../frame/look.module.css';
import { EarPicture } from '../EarPicture.tsx';
import { LessonWord } from '../LessonWord.tsx';
import { playSound } from '../phoneme-sounds.ts';
import styles from './PairCard.module.css';
import { ThroatIcon } from './ThroatIcon.tsx';
import traps from './traps.module.css';

interface PairCardProps {
  item: PairTrap;
  state: TrapState;
  marks: boolean;
  onPick: (index: number) => void;
}

/**
 * The lookup is in lower case, so "Zib" finds the clip of "zib"; the entries of the set must be in
 * lower case for that.
 */
const isRecorded = (word: string) => RECORDED_WORDS.has(word.toLowerCase());
/**
 * A clip that fails to play resolves to false, so the click handlers can drop the promise without
 * an unhandled rejection.
 */
const playWord = (word: string) => playClip(wordAudioPath(word)).catch(() => false);

/** Two or three words that differ by one sound. */
export function PairCard({ item, state, marks, onPick }: PairCardProps) {
  // The quiz flag alone is not enough: the card itself must allow a quiz. The hands are shown by
  // this value, so they stay in place after the answer is revealed, unlike the listen box.
  const isQuizzing = state.quiz && canQuiz(item);
  // Undefined outside an open question. Revealing clears it, which brings back the usual heading
  // and word buttons and takes away the listen box.
  const asked = state.revealed ? undefined : quizPrompt(item, state)?.word;
  // Runs parallel to the words of the item. With the first of two words picked and the answer
  // revealed, the columns get HEARD and TRAP; a column without a verdict shows no badge and
  // carries NONE.
  const verdicts = trapMarks(item, state);
  // The longest word sets --letters for the whole row, so "thin" beside "tin" gives 4 to both
  // columns and not a figure for each.
  return (
    <div
      class={look.page}
      data-testid="trap-pair"
      data-id={item.id}
      data-revealed={String(state.revealed)}
      data-quiz={String(isQuizzing)}
    >
      <h1 class={look.heading}>
        {asked ? 'Left hand or right hand?' : 'Which word did you hear?'}
      </h1>
      <div
        class={styles.words}
        style={{ '--letters': Math.max(...item.words.map(word => word.length)) }}
      >
        {item.words.map((word, index) => (
          <Fragment key={word}>
            {asked && index === 1 && <Listen word={asked} />}
            <div
              class={classNames(look.board, styles.column)}
              data-testid="trap-word"
              data-word={word}
              data-verdict={verdicts[index] ?? 'NONE'}
            >
              {isQuizzing && (
                <p class={styles.label} data-testid="trap-hand">
                  <HandIcon hand={index === 0 ? 'LEFT' : 'RIGHT'} size="8vh" />
                  {index === 0 ? 'Left hand' : 'Right hand'}
                </p>
              )}
              <button
                type="button"
                class={styles.word}
                aria-label={`I said ${word}`}
                onClick={() => onPick(index)}
              >
                <LessonWord word={word} marks={marks} hero />
              </button>
              <div class={styles.helps}>
                <Cue cue={item.cues[index]} />
                <PlayButtons word={asked ? null : word} soundId={item.sounds[index]} />
              </div>
              {verdicts[index] && <TrapVerdict verdict={verdicts[index]} />}
            </div>
          </Fragment>
        ))}
      </div>
      <div class={traps.hint}>
        {item.igbo && (
          <p>
            <Igbo text={item.igbo} />
          </p>
        )}
        <p class={classNames(look.muted, dotsClass(item.en))}>{item.en}</p>
        <span data-testid="trap-mouth-slot" data-mouth={item.mouth ?? undefined} />
      </div>
    </div>
  );
}

/**
 * The cue is looked up by the word's index, so a list shorter than the words gives undefined here,
 * and null is equally allowed; both draw nothing. A cue other than TONGUE gets the throat.
 */
function Cue({ cue }: { cue: PairTrap['cues'][number] | undefined }) {
  if (!cue) return null;
  return (
    <p class={styles.label}>
      {cue === 'TONGUE' ? <Mascot id="MASCOT_DEZ" pose="tongue_th" size="9vh" /> : <ThroatIcon />}
      {cue === 'TONGUE' ? 'Tongue out' : 'Feel the buzz'}
    </p>
  );
}

/**
 * The two buttons are independent. The sound button needs a phoneme that the id resolves to. The
 * word button needs a word with a clip, and the card passes null during an open question, since a
 * playable word in each column would let the class compare the clips instead of listening.
 */
function PlayButtons({ word, soundId }: { word: string | null; soundId?: string | null }) {
  const sound = phonemeOf(soundId);
  return (
    <>
      {sound && (
        <button
          type="button"
          class={look.button}
          aria-label={`Play the sound ${sound.grapheme}`}
          onClick={() => playSound(sound.id)}
        >
          ▶ {sound.grapheme}
        </button>
      )}
      {word && isRecorded(word) && (
        <button
          type="button"
          class={look.button}
          aria-label={`Play the word ${word}`}
          data-testid="trap-word-play"
          onClick={() => playWord(word)}
        >
          ▶ {word}
        </button>
      )}
    </>
  );
}

/** The adult says a word that has no clip. */
function Listen({ word }: { word: string }) {
  // The button's label leaves the word out, so that the question stays open. Without a clip just
  // the plain prompt is drawn, with nothing to click.
  return (
    <div class={styles.listen} data-testid="trap-quiz-picture">
      <EarPicture />
      {isRecorded(word) ? (
        <button
          type="button"
          class={look.button}
          data-testid="trap-quiz-listen"
          onClick={() => playWord(word)}
        >
          ▶ Listen
        </button>
      ) : (
        <b>Listen</b>
      )}
    </div>
  );
}
