/*
 * Draws a round that comes in two modes: finding the wrong word in a sentence, or adding sentences
 * to a story that ends as a page to save. The mode and the phase decide which view appears. Picks
 * and written lines live in `game`; clicks and new sentences leave through `onPick`, `onNote` and
 * `onUndo`, and come back as props. Saving the page is the one action that is handled here and not
 * passed up.
 */
import { localDate } from '../../../base/dates.ts';
import { svgDataUrl } from '../../../base/svg-data-url.ts';
import {
  classPageFileName,
  classPageHtml,
  classPageOf,
} from '../../../rules/course/games/class-games/class-page.ts';
import {
  type CorrectNextRound,
  type CorrectRound,
  checkCorrectPicks,
  type NextRound,
} from '../../../rules/course/games/class-games/correct-next.ts';
import { CORRECT_NEXT_TEXTS } from '../../../rules/course/games/class-games/game-cues.ts';
import {
  NEXT_LINES_LIMIT,
  roundNotes,
} from '../../../rules/course/games/class-games/game-notes.ts';
import { classNames } from '../../../ui/class-names.ts';
import { saveBlob } from '../../../ui/save-blob.ts';
import { FitText } from '../../frame/FitText.tsx';
import look from '../../frame/look.module.css';
import { type BoardProps, cursorMark } from './board-props.ts';
import styles from './CorrectNextBoard.module.css';
import { GamePrompt } from './GamePrompt.tsx';
import games from './games.module.css';
import { NoteInput } from './NoteInput.tsx';

/** The class mends a story sentence by sentence, and then writes how it goes on. */
export function CorrectNextBoard({ round, ...props }: BoardProps<CorrectNextRound>) {
  // The mode has to be tested before the phase. A `CORRECT` round reaches `DONE` too and would
  // otherwise land on the class page, which needs a story. The test also narrows `round` to the
  // type that each view expects.
  if (round.mode === 'CORRECT') return <CorrectSentence round={round} {...props} />;
  if (props.phase === 'DONE') return <ClassPage round={round} {...props} />;
  return <StoryChain round={round} {...props} />;
}

function CorrectSentence(props: BoardProps<CorrectRound>) {
  const { round, game, phase, onPick } = props;
  // The result is worked out again from all picks on every render, so there is no second copy to
  // keep in step. Before the first pick the list may be absent, and an empty one takes its place.
  const { fine, found } = checkCorrectPicks(round, game.picks ?? []);
  // Either ending counts: the class found the word, or the phase moved to `DONE` without it. In
  // both cases the correction is shown.
  const isFinished = phase === 'DONE' || found;
  return (
    <div class={look.page} data-testid="correct-sentence">
      <div class={styles.spread}>
        <Picture svg={round.picture} caption={`${round.title} · ${round.line + 1}`} />
        <FitText class={styles.sentence}>
          <p>
            {round.words.map((word, index) => {
              // Held back until the round is finished, as `data-state` and the struck-out word
              // would give the answer away.
              const isWrong = isFinished && index === round.wrong;
              // A word that was picked although nothing is wrong with it. It gets a tick and is
              // disabled, so it cannot be picked twice.
              const isFine = fine.includes(index);
              // Words are told apart by position, since the same word can occur twice in a
              // sentence. `onPick` gets the index from 0, while the test id counts from 1: index 2
              // is `word-3`.
              return (
                <button
                  key={index}
                  type="button"
                  class={classNames(styles.word, games.cursor)}
                  disabled={isFinished || isFine}
                  data-testid={`word-${index + 1}`}
                  data-state={isWrong ? 'wrong' : isFine ? 'fine' : 'none'}
                  data-cursor={cursorMark(props, index)}
                  onClick={() => onPick(index)}
                >
                  {isWrong ? <s>{word}</s> : word}
                  {isWrong && (
                    <b class={classNames(styles.right, look.pop)} data-testid="right-word">
                      {round.right}
                    </b>
                  )}
                  {isFine && (
                    <span class={styles.fine} role="img" aria-label={CORRECT_NEXT_TEXTS.FINE}>
                      ✓
                    </span>
                  )}
                </button>
              );
            })}
          </p>
        </FitText>
      </div>
      <GamePrompt cue={CORRECT_NEXT_TEXTS[isFinished ? 'DONE' : 'PLAY']} />
    </div>
  );
}

function StoryChain({ round, game, onNote, onUndo }: BoardProps<NextRound>) {
  // The lines that the class has written so far. While there are none, undo is switched off.
  const lines = roundNotes(game);
  // The given story runs together as one paragraph, and the class's lines follow as a numbered
  // list. The limit of characters holds for one sentence, not for the whole chain.
  return (
    <div class={look.page} data-testid="story-chain" data-lines={lines.length}>
      <div class={styles.spread}>
        <Picture svg={round.picture} />
        <FitText class={styles.story}>
          <h2>{round.title}</h2>
          <p>{round.story.join(' ')}</p>
          <ol class={styles.chain} aria-label="What our class wrote">
            {lines.map(({ text }, index) => (
              <li key={index} data-testid="chain-line">
                {text}
              </li>
            ))}
          </ol>
        </FitText>
      </div>
      <NoteInput
        label="Add a sentence"
        maxLength={NEXT_LINES_LIMIT.chars}
        canUndo={lines.length > 0}
        onAdd={onNote}
        onUndo={onUndo}
      />
      <GamePrompt cue={round.prompt} />
    </div>
  );
}

function ClassPage({ round, game }: BoardProps<NextRound>) {
  // The kicker shows both languages; the Igbo part carries its own `lang`, so that a screen reader
  // can pronounce it as such.
  const { igbo, en } = CORRECT_NEXT_TEXTS.PAGE;
  // The page is put together at the moment of the click, so it carries that day's local date, and
  // a later click on another day gives another date.
  function save() {
    // Built from the same `game` and `round` as the view below. The file's content and its name
    // both come from this one object, so they agree.
    const page = classPageOf(game, round, localDate());
    saveBlob(new File([classPageHtml(page)], classPageFileName(page), { type: 'text/html' }));
  }
  // Here the class's lines are plain paragraphs after the story, so that the whole reads as one
  // text; the list numbers of the writing view are gone.
  return (
    <div class={classNames(look.page, look.board, styles.classPage)} data-testid="class-page">
      <div class={styles.spread}>
        <FitText class={styles.story}>
          <p class={styles.kicker}>
            <b lang="ig">{igbo}</b> {en}
          </p>
          <h2>{round.title}</h2>
          <p>{round.story.join(' ')}</p>
          {roundNotes(game).map(({ text }, index) => (
            <p key={index} class={styles.ours} data-testid="page-line">
              {text}
            </p>
          ))}
        </FitText>
        <Picture svg={round.picture} />
      </div>
      <div class={games.foot}>
        <p class={look.muted}>Written together by our class</p>
        <button type="button" class={look.button} data-testid="save-page" onClick={save}>
          Save this page
        </button>
      </div>
    </div>
  );
}

/**
 * As an image source the drawing is a document of its own, so its ids and styles cannot clash with
 * those of the page. The empty `alt` makes screen readers pass over it. Without a caption no
 * `figcaption` is drawn.
 */
function Picture({ svg, caption }: { svg: string; caption?: string }) {
  return (
    <figure class={styles.picture}>
      <img src={svgDataUrl(svg)} alt="" />
      {caption && <figcaption class={look.muted}>{caption}</figcaption>}
    </figure>
  );
}
