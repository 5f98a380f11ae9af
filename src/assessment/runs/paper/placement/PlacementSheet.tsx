/*
 * Runs the typing-in of one placement record sheet in two stages, switched by whether a typing
 * exists. At first the adult copies the top of the paper and picks the form; a successful start
 * creates the `SheetTyping`, and the parts view takes over with it. The signals for the top, the
 * form and the written level live here, above both stages, so going back to the top drops the
 * typing but leaves those three as they were.
 */
import { placementBundle } from '../../../../content/assessment/placement.ts';
import { newPaperProgress } from '../../../../rules/assessment/paper/paper-progress.ts';
import { FORM_LABELS } from '../../../../rules/assessment/placement/placement-cards.ts';
import { PLACEMENT_FORMS, type PlacementFormId } from '../../../../rules/model/club-constants.ts';
import { Link } from '../../../../shell/routing/Link.tsx';
import { href } from '../../../../shell/routing/router.ts';
import { useKeptSignal } from '../../../../shell/session/use-kept.ts';
import { RadioGroup } from '../../../../ui/fields/RadioGroup.tsx';
import { Loading } from '../../../../ui/status/Loading.tsx';
import { boxOf } from '../box-of.ts';
import type { WrittenLevel } from '../CheckAndSave.tsx';
import type { PaperChild } from '../open-paper.ts';
import { PaperHeader } from '../PaperHeader.tsx';
import { type PlacementTyping, SheetTyping } from '../sheet-typing.ts';
import { newPaperTop, TopOfPaper } from '../TopOfPaper.tsx';
import { boardOfSheet } from '../way-on.ts';
import { PlacementSheetParts } from './PlacementSheetParts.tsx';

/** A placement record sheet: its top, then its parts. */
export function PlacementSheet({ title, paper }: { title: string; paper: PaperChild }) {
  const top = useKeptSignal('top', newPaperTop());
  const chosenForm = useKeptSignal<PlacementFormId | null>('form', null);
  const begun = useKeptSignal<PlacementTyping | null>('typing', null);
  const writtenLevel = useKeptSignal<WrittenLevel>('level', 'NONE');
  // Reading both values while drawing subscribes the component, so setting `begun` is enough to
  // switch between the two stages. The hooks above must stay before the early return below, or
  // their number would differ between draws.
  const [form, typing] = [chosenForm.value, begun.value];
  if (!placementBundle.ok) return <Loading />;
  const { bundle } = placementBundle;

  const start = () => {
    // The returned sentence tells the caller why nothing began; null means that the typing exists.
    if (!form) return 'Choose the form written on the paper.';
    // The constructor calls this function at once with its own `entered_at`, so the progress and
    // the typing start at the same moment. `form` and `agreed` are read here once: a later change
    // to either reaches the progress through a new start.
    begun.value = new SheetTyping(at => newPaperProgress(bundle, form, top.value.agreed, at));
    return null;
  };
  return (
    <>
      <PaperHeader
        title={title}
        paper={paper}
        sheet={typing && form && { form, date: top.value.date }}
        data-testid="paper-header"
      />
      {typing ? (
        <PlacementSheetParts
          bundle={bundle}
          paper={paper}
          top={top.value}
          writtenLevel={writtenLevel}
          typing={typing}
          onTop={() => {
            begun.value = null;
          }}
        />
      ) : (
        <TopOfPaper
          paper={paper}
          top={top}
          assessorLabel="Assessor"
          onStart={start}
          intro={
            <p>
              Copy the top of the record sheet.{' '}
              <Link
                href={href('/paper/wave', {
                  student: paper.child.student_id,
                  board: boardOfSheet(),
                })}
              >
                Big assessment record sheet (Baseline / Midline / Endline) instead
              </Link>
            </p>
          }
        >
          <RadioGroup
            label="Form"
            segments
            {...boxOf(chosenForm)}
            options={PLACEMENT_FORMS.map(value => ({ value, label: FORM_LABELS[value] }))}
          />
        </TopOfPaper>
      )}
    </>
  );
}
