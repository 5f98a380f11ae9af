/*
 * Shows one page of an opened story, or the credits when the index finds no page. `StoryReader`
 * hands all its props on to `Page`, which resolves the picture and sends the text down one of two
 * paths: to `PointerText` for reading word by word, or to `MarkedText` for grammar marks. Nothing
 * here holds state; the caller owns the page index, the active categories and the lit word.
 */
import { Fragment } from 'preact';
import type { StoryPack, StoryPage, SyntaxAnchor } from '../../rules/stories/pack/story-pack.ts';
import { anchorTokens } from '../../rules/stories/reading/grammar-anchors.ts';
import type { AnchorCategory } from '../../rules/stories/reading/story-stages.ts';
import { type OpenedStory, storyImageUrl } from '../../rules/stories/story-entry.ts';
import { classNames } from '../class-names.ts';
import { hasIgboDot } from '../fields/insert-at-caret.ts';
import { GrammarMark } from './GrammarMark.tsx';
import { LicenceLine } from './LicenceLine.tsx';
import { PointerText } from './PointerText.tsx';
import styles from './StoryReader.module.css';

export interface StoryReaderProps {
  story: OpenedStory;
  /** Past the last page lie the credits. */
  pageIndex: number;
  /** The kinds of grammar words to mark. */
  active: ReadonlySet<AnchorCategory>;
  /** For the projector: picture and text side by side. */
  big?: boolean;
  /** Word by word, with `activeWord` lit, in place of grammar marks. */
  pointer?: boolean;
  /**
   * Counts only together with `pointer`; null lights no word.
   */
  activeWord?: number | null;
}

/** One page of a story, or its credits. */
export function StoryReader(props: StoryReaderProps) {
  const { story, pageIndex, big } = props;
  // An index outside the array gives undefined, which selects the credits: in a pack of two pages,
  // 0 and 1 are pages and 2 is the credits.
  const page = story.pack.pages[pageIndex];
  return (
    <div
      class={classNames(styles.reader, big && styles.big)}
      data-testid="story-page"
      data-page={pageIndex}
    >
      {page ? <Page {...props} page={page} /> : <Credits pack={story.pack} />}
    </div>
  );
}

/**
 * The picture and the text are independent: either is left out when it is missing, so a page may
 * have just one of them.
 */
function Page({ story, page, active, pointer, activeWord = null }: PageProps) {
  const picture = storyImageUrl(story, page.image);
  const text = page.text_en;
  return (
    <>
      {picture && <img class={styles.picture} src={picture} alt="" />}
      {text !== '' && (
        <div class={classNames('reading', hasIgboDot(text) && 'igbo-dots', styles.text)}>
          {pointer ? (
            <PointerText text={text} active={activeWord} />
          ) : (
            <MarkedText
              text={text}
              active={active}
              anchors={story.pack.view_stage.syntax_anchors}
            />
          )}
        </div>
      )}
    </>
  );
}

interface PageProps extends StoryReaderProps {
  page: StoryPage;
}

interface MarkedTextProps {
  text: string;
  active: ReadonlySet<AnchorCategory>;
  anchors: readonly SyntaxAnchor[];
}

/**
 * Lines are split before the anchors are looked up, so a mark can't run across a line break. The
 * break stands before each line but the first: `a\nb` gives `a`, a break, then `b`. Runs without
 * an anchor stay plain text.
 */
function MarkedText({ text, active, anchors }: MarkedTextProps) {
  return (
    <p>
      {text.split('\n').map((line, index) => (
        <Fragment key={index}>
          {index > 0 && <br />}
          {anchorTokens(line, active, anchors).map((run, place) =>
            run.anchor ? (
              <GrammarMark key={place} category={run.anchor} word={run.text} />
            ) : (
              run.text
            ),
          )}
        </Fragment>
      ))}
    </p>
  );
}

function Credits({ pack }: { pack: StoryPack }) {
  return (
    <div class={styles.credits} data-testid="story-credits">
      <h2>About this book</h2>
      <p>{pack.attribution_text}</p>
      <LicenceLine pack={pack} data-testid="story-licence" />
    </div>
  );
}
