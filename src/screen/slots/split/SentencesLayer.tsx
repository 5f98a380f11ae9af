/*
 * Shows the sentences of the split board a page at a time and works out the pages from real sizes.
 * Two unseen copies of the full list, one normal and one dense, are measured against the height of
 * the body. `fitSentences` turns these sizes into a fit, which is kept in a signal, so the layer
 * is drawn again with the right page. The current line comes from the shared board state, and the
 * buttons change that state through `send`.
 */
import { useSignal } from '@preact/signals';
import type { ComponentChildren } from 'preact';
import { useMemo, useRef } from 'preact/hooks';
import {
  fitSentences,
  type LineMeasure,
  linePageOf,
  type SentenceFit,
} from '../../../rules/course/board/split-pages.ts';
import { SPLIT_TOOL_NAMES, type SplitTool } from '../../../rules/course/board/split-tools.ts';
import { classNames } from '../../../ui/class-names.ts';
import look from '../pieces/look.module.css';
import { MarkedText } from '../pieces/MarkedText.tsx';
import { useMeasure } from '../pieces/use-measure.ts';
import styles from './SentencesLayer.module.css';
import board from './SplitStationBoard.module.css';
import type { SplitLayerProps } from './use-split-board.ts';

interface SentencesLayerProps extends SplitLayerProps {
  head: ComponentChildren;
  /** Leads back to the sound journey, where there is one. */
  onback: (() => void) | null;
}

/** The sentences to read together, in as few pages as their room allows. */
export function SentencesLayer({ tools, state, index, send, head, onback }: SentencesLayerProps) {
  // The cast is not checked here: the caller must pass the index of a SENTENCES tool.
  const { lines, hide_buttons } = tools[index] as Extract<SplitTool, { type: 'SENTENCES' }>;
  const isActive = state.tool === index;
  // The body gives the room, and the two lists give the heights of the lines in either spacing.
  const body = useRef<HTMLDivElement>(null);
  const normal = useRef<HTMLOListElement>(null);
  const dense = useRef<HTMLOListElement>(null);
  const measured = useSignal<SentenceFit | null>(null);
  // The copies are measured and not the visible list, because that one holds a single page and may
  // be dense already. A result taken from it would depend on the result before.
  useMeasure([body, normal, dense], () => {
    measured.value = fitSentences(
      measureLines(normal.current!),
      measureLines(dense.current!),
      body.current!.clientHeight,
    );
  }, [lines, isActive]);

  const fit = measured.value;
  // While another tool is in use, `state.item` counts that tool's items, so this layer stays on
  // the page of its first line.
  const page = fit ? linePageOf(fit, isActive ? state.item : 0) : 0;
  // Until the first measurement there is no fit: the full list is shown, as page 1 of 1, and
  // `data-fit` says "measuring".
  const shown = fit?.pages[page] ?? [...lines.keys()];
  const pageCount = fit?.pages.length ?? 1;
  // Kept until the lines change, so that a step to the next sentence does not draw the copies
  // again.
  const copies = useMemo(
    () =>
      [normal, dense].map((list, place) => (
        <ol
          key={place}
          ref={list}
          class={classNames(styles.lines, board.unseen, list === dense && styles.dense)}
        >
          {lines.map((line, at) => (
            <li key={at}>
              <MarkedText text={line} />
            </li>
          ))}
        </ol>
      )),
    [lines],
  );

  // The dots of a sentence go away only if `marks` is off and the tool has `hide_buttons`. Without
  // `hide_buttons` they stay, whatever the button in the captions says.
  return (
    <div
      class={board.layer}
      data-layer="PREVIEW"
      data-active={isActive ? '' : undefined}
      data-fit={!fit ? 'measuring' : pageCount > 1 ? 'pages' : fit.dense ? 'dense' : 'normal'}
    >
      <div class={board.captions}>
        {onback && (
          <button
            type="button"
            class={look.button}
            data-testid="split-back-journey"
            onClick={onback}
          >
            ‹ Sounds
          </button>
        )}
        <button
          type="button"
          class={look.button}
          data-testid="split-tool-SENTENCES"
          aria-pressed={isActive}
          onClick={() => send({ type: 'GOTO_TOOL', index })}
        >
          {SPLIT_TOOL_NAMES.SENTENCES}
        </button>
        {head}
        <button
          type="button"
          class={classNames(look.button, board.end)}
          data-testid="split-hide-dots"
          aria-pressed={!state.marks}
          onClick={() => send({ type: 'MARKS' })}
        >
          Hide dots: {state.marks ? 'OFF' : 'ON'}
        </button>
        <span class={look.pill} data-testid="split-pages">
          Page {page + 1} of {pageCount}
        </span>
      </div>
      <div ref={body} class={styles.body}>
        <ol
          class={classNames(styles.lines, fit?.dense && styles.dense)}
          data-testid="split-sentences"
        >
          {shown.map(at => (
            <li key={at} aria-current={(isActive && at === state.item) || undefined}>
              <MarkedText text={lines[at] ?? ''} marks={state.marks || !hide_buttons} />
            </li>
          ))}
        </ol>
        <div class={styles.copies} inert>
          {copies}
        </div>
      </div>
    </div>
  );
}

/**
 * Heights keep their fractions, which add up over many lines. The list needs a row gap with a
 * length in its styles: the default "normal" would be read as NaN.
 */
function measureLines(list: HTMLElement): LineMeasure {
  return {
    heights: [...list.children].map(line => line.getBoundingClientRect().height),
    gap: Number.parseFloat(getComputedStyle(list).rowGap),
  };
}
