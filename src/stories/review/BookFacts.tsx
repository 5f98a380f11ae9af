/*
 * Lists who made the book, its licence, source and level for whoever reviews the story, with the
 * credit text below. All of it is read from the pack, and the pieces that need more than plain
 * text are prepared first and then placed among the terms.
 */
import {
  hasSourcePage,
  SOURCE_PLATFORM_LABELS,
  type StoryPack,
  storyLevelLabel,
} from '../../rules/stories/pack/story-pack.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { TermList } from '../../ui/layout/TermList.tsx';
import { LicenceLine } from '../../ui/stories/LicenceLine.tsx';
import styles from './BookFacts.module.css';

export function BookFacts({ pack }: { pack: StoryPack }) {
  const licence = <LicenceLine pack={pack} data-testid="review-licence" />;
  const level = <span data-testid="review-level">{storyLevelLabel(pack)}</span>;
  // A pack with a source page links to it in a new tab, which gets neither a handle on this window
  // nor a referrer. Any other pack names its platform.
  const source = hasSourcePage(pack) ? (
    <a href={pack.source_url} target="_blank" rel="noopener noreferrer" class="tap-link">
      {pack.source_url}
    </a>
  ) : (
    SOURCE_PLATFORM_LABELS[pack.source_platform]
  );
  return (
    <Card title="About this book" class={styles.facts}>
      <TermList
        terms={[
          ['Authors', pack.authors.join(', ')],
          ['Illustrators', pack.illustrators.join(', ')],
          ['Licence', licence],
          ['Publisher', pack.original_publisher ?? null],
          ['Source', source],
          ['Book level', level],
        ]}
      />
      <p class="muted small" data-testid="review-credit">
        {pack.attribution_text}
      </p>
    </Card>
  );
}
