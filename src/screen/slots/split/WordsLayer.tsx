/*
 * Shows the tool for sounds or words that `index` points to, with a button for each such tool and
 * a dot for each of its items. `WordsLayer` works out the item and the captions, and `ToolStage`
 * chooses the piece that draws the tool. Moves go back through `visit` and other changes through
 * `send`. The arm tap differs: its step is reported through `onarm`, and its handle is given out
 * through the `arm` ref. When the layer is not in use it rests on its first item.
 */
import type { ComponentChildren, Ref } from 'preact';
import { PhonicsWord } from '../../../media/audio/PhonicsWord.tsx';
import { speakText } from '../../../media/audio/playback.ts';
import { motionSettings } from '../../../media/motion-settings.ts';
import { DotDashHeartWord } from '../../../media/widgets/DotDashHeartWord.tsx';
import { trickyGrid } from '../../../rules/course/board/split-pages.ts';
import {
  type SplitTool,
  toolItemCount,
  toolLabel,
  toolView,
} from '../../../rules/course/board/split-tools.ts';
import { orderByFamily } from '../../../rules/course/board/tricky-hints.ts';
import { PHONICS_LEXICON } from '../../../rules/course/words/lists/phonics-lexicon.ts';
import { TRICKY_FAMILIES } from '../../../rules/course/words/lists/tricky-words.ts';
import type { SoundButtonWord } from '../../../rules/course/words/sound-buttons.ts';
import { chainView, chainWidthEm } from '../../../rules/course/words/word-chains.ts';
import { markWordSegments } from '../../../rules/media/dot-dash-heart.ts';
import { classNames } from '../../../ui/class-names.ts';
import { ArmTap, type ArmTapHandle } from '../pieces/ArmTap.tsx';
import look from '../pieces/look.module.css';
import { MaskButton, MaskDictation } from '../pieces/MaskDictation.tsx';
import { SignalCard } from '../pieces/SignalCard.tsx';
import { Speakable } from '../pieces/Speakable.tsx';
import { SoundButtonRow } from './SoundButtonRow.tsx';
import board from './SplitStationBoard.module.css';
import type { SplitLayerProps } from './use-split-board.ts';
import styles from './WordsLayer.module.css';

interface WordsLayerProps extends SplitLayerProps {
  head: ComponentChildren;
  arm: Ref<ArmTapHandle>;
  /**
   * Keeps the step in the board state, from where it comes back to the arm as `state.arm`.
   */
  onarm(step: number): void;
}

/** The tools that work on single sounds and words, one at a time. */
export function WordsLayer(props: WordsLayerProps) {
  const { tools, state, index, send, visit, head } = props;
  // The caller draws this layer only with an index that `viewFocus` gave, so there is a tool here.
  const tool = tools[index]!;
  const isActive = state.tool === index;
  // `state.item` belongs to the tool in use, so it says nothing about this one while the layer
  // rests.
  const item = isActive ? state.item : 0;
  const count = toolItemCount(tool);

  // Names the tool as well as the item, so a tap in a resting layer also brings the board to this
  // tool.
  const goTo = (place: number) => visit(index, place);

  // The buttons are made from the full list of tools and not from a filtered one, so `place` stays
  // the index that GOTO_TOOL needs: with a pairs tool first, the first button here sends 1. In the
  // test id "review" goes before "auto", and both before the type. The key on the stage builds it
  // anew for another tool, so nothing is carried over from the one before.
  return (
    <div class={board.layer} data-layer="WORDS" data-active={isActive ? '' : undefined}>
      <div class={board.captions}>
        {tools.map(
          (each, place) =>
            toolView(each.type) === 'WORDS' && (
              <button
                key={place}
                type="button"
                class={look.button}
                data-testid={`split-tool-${'review' in each ? 'REVIEW' : 'auto' in each ? 'AUTO' : each.type}`}
                aria-pressed={place === state.tool}
                onClick={() => send({ type: 'GOTO_TOOL', index: place })}
              >
                {toolLabel(each)}
              </button>
            ),
        )}
        {head}
        {count > 1 && (
          <span class={board.dots}>
            {Array.from({ length: count }, (_, place) => (
              <button
                key={place}
                type="button"
                aria-label={`Word ${place + 1}`}
                aria-pressed={place === item}
                onClick={() => goTo(place)}
              />
            ))}
          </span>
        )}
      </div>
      <div key={index} class={board.stage} data-testid="split-stage">
        <ToolStage {...props} tool={tool} item={item} isActive={isActive} goTo={goTo} />
      </div>
    </div>
  );
}

interface ToolStageProps extends WordsLayerProps {
  tool: SplitTool;
  item: number;
  /**
   * When false, the pieces hold back the state of the board: the arm stands at 0 and the mask is
   * covered and has no button.
   */
  isActive: boolean;
  goTo(item: number): void;
}

function ToolStage({ tool, item, isActive, goTo, state, send, arm, onarm }: ToolStageProps) {
  const { marks } = state;
  switch (tool.type) {
    // The key builds a new card for each item, and a place without a card shows an empty one.
    case 'QUICK_CARDS':
      return (
        <div class={styles.quick} data-testid="split-quick">
          <SignalCard
            key={item}
            card={tool.cards[item] ?? ''}
            cue
            motion
            layout="row"
            marks={marks}
          />
        </div>
      );
    // No key by item here, unlike its neighbours: the row shows several words and has to keep its
    // measured pages as the class moves among them.
    case 'SOUND_BUTTONS':
      return (
        <SoundButtonRow
          words={tool.words}
          item={item}
          isActive={isActive}
          state={state}
          onpick={goTo}
          ongloss={() => send({ type: 'GLOSS' })}
        />
      );
    case 'WORD_CHAIN':
      // A new key for each step builds the chain afresh, so its animation can run again.
      return <WordChain key={item} words={tool.words} item={item} marks={marks} />;
    case 'ARM_TAP': {
      const word = tool.words[item];
      // An item without a word draws nothing.
      if (!word) return null;
      // `goTo` comes first, as the tap may come from a resting layer. `onarm` writes last, so the
      // step that was tapped stands whatever the move leaves in `arm`.
      const onstep = (step: number, isReveal: boolean) => {
        goTo(item);
        onarm(step);
        // The word is spoken only at its reveal. The call is not awaited, so the board does not
        // stop for the sound.
        if (isReveal) void speakText(word.word);
      };
      return (
        <ArmTap key={item} ref={arm} word={word} step={isActive ? state.arm : 0} onstep={onstep} />
      );
    }
    case 'MASK_DICTATION': {
      const word = tool.words[item];
      if (!word) return null;
      // `review` and `auto` are told by whether the tool has the key at all, not by its value.
      return (
        <Speakable
          text={word.word}
          data-testid="split-mask"
          data-review={'review' in tool}
          data-auto={'auto' in tool}
        >
          <MaskDictation word={word} revealed={isActive && state.revealed} />
          {isActive && (
            <MaskButton
              revealed={state.revealed}
              ontoggle={() => send({ type: 'MASK', action: { type: 'toggle' } })}
            />
          )}
        </Speakable>
      );
    }
    // The words stand on one grid together, so `item` has no part in this tool.
    case 'TRICKY_WORDS':
      return <TrickyWords words={tool.words} marks={marks} />;
    // Word pairs and sentences have layers of their own.
    default:
      return null;
  }
}

function WordChain({
  words,
  item,
  marks,
}: {
  words: readonly SoundButtonWord[];
  item: number;
  marks: boolean;
}) {
  // `chainView` may have nothing for this item, and then no chain is drawn.
  const view = chainView(words, item);
  if (!view) return null;
  // Missing where the view has no word before this one; the arrow is then left out, too. The word
  // before is drawn without marks at all times, so the dots stay with the word to be read now.
  const { previous } = view;
  return (
    <div
      class={classNames(styles.chain, motionSettings.plan.ui && styles.animated)}
      style={{ '--width': chainWidthEm(view) }}
      data-step={view.step?.kind ?? 'START'}
    >
      {previous && (
        <>
          <span class={styles.before}>
            <PhonicsWord word={previous.word} changed={previous.changed} marks={false} />
          </span>
          <svg viewBox="0 0 24 24" aria-hidden="true">
            <path d="M3 12h18m-7-7 7 7-7 7" />
          </svg>
        </>
      )}
      <span class={styles.now} data-testid="split-word">
        <PhonicsWord word={view.word} changed={view.changed} marks={marks} />
      </span>
    </div>
  );
}

function TrickyWords({ words, marks }: { words: readonly string[]; marks: boolean }) {
  // Rows, columns and width go to the style sheet as variables. The grid is sized from the words
  // as given, and the order by family is applied when they are drawn. The words serve as keys, so
  // no word may stand in the list twice.
  const { rows, cols, width_em } = trickyGrid(words);
  return (
    <div class={styles.tricky} style={{ '--rows': rows, '--cols': cols, '--width': width_em }}>
      {orderByFamily(words, TRICKY_FAMILIES).map(word => (
        <Speakable key={word} text={word}>
          <DotDashHeartWord word={markWordSegments(word, PHONICS_LEXICON)} marks={marks} tricky />
        </Speakable>
      ))}
    </div>
  );
}
