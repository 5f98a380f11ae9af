import { DotDashHeartWord } from '../../media/widgets/DotDashHeartWord.tsx';
import { PHONICS_LEXICON } from '../../rules/course/words/lists/phonics-lexicon.ts';
import { markWordSegments } from '../../rules/media/dot-dash-heart.ts';

interface LessonWordProps {
  word: string;
  /** The dots, dashes and hearts under it. */
  marks: boolean;
  hero?: boolean;
}

/** A word with the marks that the word bank gives it. */
export function LessonWord({ word, marks, hero }: LessonWordProps) {
  return (
    <DotDashHeartWord word={markWordSegments(word, PHONICS_LEXICON)} marks={marks} hero={hero} />
  );
}
