/*
 * Shows all classes against all sounds, as a table for wide screens and as a list of sounds to
 * teach again for narrow ones. Both are rendered from the same `rows`, and the style sheet decides
 * which is seen. Clicking a box in the table stores a class id and a sound in `selected`; the
 * matching row and cell are then looked up, and the records dialog opens over them. Without any
 * evidence a short text takes the place of both views.
 */
import { useSignal } from '@preact/signals';
import { useEffect, useMemo } from 'preact/hooks';
import type { ClassModel } from '../../../rules/club/overview/class-model.ts';
import {
  type ClassSoundMatrix,
  classSoundInput,
  classSoundViews,
  countOfText,
  soundCellRecords,
  teachAgainSounds,
} from '../../../rules/club/overview/class-sounds.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import { lazyPart } from '../../../ui/lazy-part.tsx';
import { classColors, factsLine } from '../class-looks.ts';
import shared from '../shared.module.css';
import { NoSoundResults } from './NoSoundResults.tsx';
import { SoundsLegend } from './SoundBox.tsx';
import styles from './SoundsByClass.module.css';
import { SoundsClassButton } from './SoundsClassButton.tsx';
import { SoundsTable } from './SoundsTable.tsx';
import { type ClassWithSounds, classLine, secureText, TOO_FEW_TEXT } from './sound-texts.ts';

/**
 * Split off from this card's code and loaded on demand; the effect below fetches it ahead of the
 * first click.
 */
const CellRecordsDialog = lazyPart(
  async () => (await import('./CellRecordsDialog.tsx')).CellRecordsDialog,
);

/**
 * The most sounds that the narrow list names for one class.
 */
const LISTED_SOUNDS = 5;

interface SoundsByClassProps extends ClassSoundMatrix {
  classes: readonly ClassModel[];
  /**
   * Spelled in lower case here, but passed on to the table and the list as `onOpen`.
   */
  onopen: (classId: string) => void;
}

/** How far each class has its sounds: a box for each sound, on a phone only what to teach again. */
export function SoundsByClass(props: SoundsByClassProps) {
  const { classes, matrix, evidence, onopen } = props;
  // After the first picture, so that no tap has to wait for it.
  useEffect(() => void CellRecordsDialog.fetchCode(), []);
  // Views are matched to classes by position, so `classSoundViews` has to return one view for each
  // class in the same order. `evidence` is not among the dependencies because only the open dialog
  // uses it.
  const rows = useMemo(() => {
    const views = classSoundViews(classes.map(classSoundInput), matrix);
    return classes.map((model, i) => ({ model, view: views[i]! }));
  }, [classes, matrix]);
  // Holds ids and not the row itself, so an open dialog follows new data when the props change.
  const selected = useSignal<{ classId: string; sound: string } | null>(null);
  // With nothing selected the comparison is against undefined and finds no row. The same happens
  // if the selected class drops out of `classes`, and the dialog then closes by itself.
  const row = rows.find(({ view }) => view.id === selected.value?.classId);
  const cell = row?.view.sounds.find(({ sound }) => sound === selected.value?.sound);

  return (
    <Card title="Sounds by class" data-testid="class-sounds">
      <p class={styles.explanation}>
        <span class={shared.aboutTable}>
          Darker green = more children secure. The number = children who need work; a filled red
          circle = enough of them to teach the sound again to the class.
        </span>{' '}
        From class quizzes, Placement, Skill checks and big assessments in these 24 weeks.{' '}
        <span class={shared.aboutTable}>Click a box to see who and from which record.</span> A class
        with results for fewer than half of its children gets no Secure figure.
      </p>
      {matrix.hasEvidence ? (
        <>
          <div class={shared.wideOnly}>
            <SoundsTable
              sounds={matrix.rows}
              rows={rows}
              onOpen={onopen}
              onSelect={(classId, sound) => {
                // A fresh object each time, so the signal changes and the card renders again with
                // the dialog.
                selected.value = { classId, sound };
              }}
            />
            <SoundsLegend />
          </div>
          <ul class={shared.narrowList} data-testid="class-sounds-list">
            {rows.map(listed => (
              <ListedClass key={listed.view.id} {...listed} onOpen={onopen} />
            ))}
          </ul>
        </>
      ) : (
        <p data-testid="class-sounds-empty">
          <NoSoundResults />
        </p>
      )}
      {row && cell && (
        <CellRecordsDialog
          model={row.model}
          cell={cell}
          records={soundCellRecords(
            classSoundInput(row.model).members,
            cell.sound,
            matrix,
            evidence,
          )}
          onClose={() => {
            // Clearing the selection is what closes the dialog, as it is rendered only while a row
            // and a cell are found.
            selected.value = null;
          }}
        />
      )}
    </Card>
  );
}

/**
 * One class in the narrow list. Seven sounds to teach again give five lines and "and 2 more";
 * exactly five give no such line. With none, the text tells a class with too few children checked
 * apart from one that needs nothing taught again.
 */
function ListedClass({ model, view, onOpen }: ClassWithSounds & { onOpen: (id: string) => void }) {
  const sounds = teachAgainSounds(view);
  // May be empty, in which case the line under the badge gets no "secure" part.
  const secure = secureText(view);
  return (
    <li style={classColors(model.team)} data-testid="class-sounds-list-class">
      <SoundsClassButton
        model={model}
        view={view}
        line={factsLine(secure && `${secure} secure`, classLine({ model, view }))}
        testid="class-sounds-list-open"
        onOpen={onOpen}
      />
      <div class={styles.listed}>
        {sounds.length === 0 ? (
          <p>{view.tooFew ? TOO_FEW_TEXT : 'No sound to teach again to the class.'}</p>
        ) : (
          <ol>
            {sounds.slice(0, LISTED_SOUNDS).map(({ sound, needsWork }) => (
              <li key={sound} data-testid="class-sounds-list-sound">
                <b>{sound}</b> {countOfText(needsWork, view.children)} need work
              </li>
            ))}
          </ol>
        )}
        {sounds.length > LISTED_SOUNDS && <p>and {sounds.length - LISTED_SOUNDS} more</p>}
      </div>
    </li>
  );
}
