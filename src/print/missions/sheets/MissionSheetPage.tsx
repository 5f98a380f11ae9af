/*
 * Prints a sheet for children to write on, either a reading record or a storyboard.
 * `MissionSheetPage` draws what both have in common: the lesson tags, the title, a line for the
 * name and the steps. It then chooses the body by the sheet's id, which also tells the type
 * checker which of the two shapes it has.
 */
import { type BandRow, classNamesForBands } from '../../../rules/club/classes/band-rows.ts';
import type {
  FluencyRecord,
  MissionSheet,
  Storyboard,
} from '../../../rules/course/cards/mission-sheets.ts';
import { lineWordCounts } from '../../../rules/course/cards/word-marks.ts';
import type { ThemePackId } from '../../../rules/model/club-constants.ts';
import { packLessonCode } from '../../../rules/model/lesson-codes.ts';
import { BandMark } from '../../../ui/teams/BandMark.tsx';
import { KitSheet } from '../../frame/KitSheet.tsx';
import styles from './MissionSheetPage.module.css';

interface Props {
  sheet: MissionSheet;
  pack: ThemePackId;
  bands: readonly BandRow[];
}

/** A sheet that each child writes on. */
export function MissionSheetPage({ sheet, pack, bands }: Props) {
  // One tag for each try: the names of the classes in that track, then the lesson code. An empty
  // name is filtered out, so the tag is then the code alone with no space before it.
  const tags = sheet.tries.map(({ track, lesson }) =>
    [classNamesForBands(bands, [track]), packLessonCode(pack, lesson)].filter(Boolean).join(' '),
  );
  // The set gives each track one mark, however many tries it has: tries in INT, INT and ADV give
  // two marks but three tags. The steps in `how` are keyed by their own text, so a sheet must not
  // repeat a step.
  return (
    <KitSheet
      kind="mission"
      label={sheet.title}
      points={18}
      data-testid="sheet-page"
      data-sheet={sheet.id}
    >
      <div class={styles.sheet}>
        <p class={styles.tags}>
          {[...new Set(sheet.tries.map(({ track }) => track))].map(track => (
            <BandMark key={track} band={track} />
          ))}{' '}
          {tags.join(' · ')}
        </p>
        <h2>{sheet.title}</h2>
        <p class={styles.name}>
          Name: <span />
        </p>
        <ol class={styles.how}>
          {sheet.how.map(step => (
            <li key={step}>{step}</li>
          ))}
        </ol>
        {sheet.id === 'FLUENCY_RECORD' ? (
          <ReadingRecord sheet={sheet} pack={pack} />
        ) : (
          <StoryBoxes sheet={sheet} />
        )}
      </div>
    </KitSheet>
  );
}

function ReadingRecord({ sheet, pack }: { sheet: FluencyRecord; pack: ThemePackId }) {
  const { title, lines } = sheet.passage;
  // Matched to the lines by position: `counts[0]` is printed after the first line. There has to be
  // one entry for each line, in the same order.
  const counts = lineWordCounts(lines);
  // The table has one row for each try, numbered from 1. The last two cells are left empty for the
  // child's words.
  return (
    <>
      <div class={styles.passage}>
        <b>{title}</b>
        {lines.map((line, at) => (
          <p key={at}>
            {line} <span>{counts[at]}</span>
          </p>
        ))}
      </div>
      <table class={styles.tries}>
        <thead>
          <tr>
            <th>Try</th>
            <th>Lesson</th>
            <th>Words I read</th>
            <th class={styles.wide}>Words to practise</th>
          </tr>
        </thead>
        <tbody>
          {sheet.tries.map(({ lesson }, at) => (
            <tr key={at}>
              <td>{at + 1}</td>
              <td>{packLessonCode(pack, lesson)}</td>
              <td />
              <td />
            </tr>
          ))}
        </tbody>
      </table>
    </>
  );
}

/**
 * The boxes are numbered from 1 in the order of the sheet's prompts.
 */
function StoryBoxes({ sheet }: { sheet: Storyboard }) {
  return (
    <ol class={styles.boxes}>
      {sheet.boxes.map((prompt, at) => (
        <li key={at}>
          <b>{at + 1}</b> {prompt}
        </li>
      ))}
    </ol>
  );
}
