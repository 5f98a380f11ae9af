/*
 * Takes a big-assessment sheet from its top to its sections. The round and the form are chosen
 * first; `start` then joins the placement content with the chosen form and wraps new progress in a
 * `SheetTyping`. Whether `typing` is set decides which half is drawn, and clearing it leads back
 * to the top.
 */
import { waveBundle } from '../../../content/assessment/big-forms.ts';
import { placementBundle } from '../../../content/assessment/placement.ts';
import { waveFormOf } from '../../../rules/assessment/big/wave-bundle.ts';
import { type WaveRunContent, waveRunContent } from '../../../rules/assessment/big/wave-run.ts';
import {
  newWavePaperProgress,
  type WavePaperProgress,
} from '../../../rules/assessment/paper/wave-paper-progress.ts';
import type { WaveSectionInput } from '../../../rules/assessment/paper/wave-section-events.ts';
import { FORM_LABELS } from '../../../rules/assessment/placement/placement-cards.ts';
import {
  WAVE_FORMS,
  WAVES,
  type Wave,
  type WaveForm as WaveFormId,
} from '../../../rules/model/club-constants.ts';
import { href } from '../../../shell/routing/router.ts';
import { Alert } from '../../../ui/Alert.tsx';
import { PageHeader } from '../../../ui/PageHeader.tsx';
import { RadioGroup } from '../../../ui/RadioGroup.tsx';
import type { PaperChild } from './open-paper.ts';
import { PaperHeader } from './PaperHeader.tsx';
import { SheetTyping } from './sheet-typing.ts';
import { newPaperTop, TopOfPaper } from './TopOfPaper.tsx';
import { useSheetState } from './use-sheet-state.ts';
import { WaveSheetSections } from './WaveSheetSections.tsx';

/**
 * Ties the general typing helper to the progress of a wave sheet and to the input that its
 * sections hand over.
 */
export type WaveTyping = SheetTyping<WavePaperProgress, WaveSectionInput>;

/**
 * The progress and the content it was built from are set together, so that the sections don't meet
 * marks from one form and items from another.
 */
interface OpenSheet {
  sheet: WaveTyping;
  content: WaveRunContent;
}

/**
 * Typed over every `Wave`, so a new round without a label fails the type check. The same labels
 * serve the header and the choices.
 */
const ROUNDS: Readonly<Record<Wave, string>> = {
  BASELINE: 'Baseline',
  MIDLINE: 'Midline',
  ENDLINE: 'Endline',
};

/** A big-assessment record sheet: its top, then its sections. */
export function WaveSheet({ title, paper }: { title: string; paper: PaperChild }) {
  // These four calls must stay above the early return for missing forms: hooks have to run in the
  // same order at each drawing.
  const [top, setTop] = useSheetState('top', newPaperTop);
  // Null means not chosen yet. `start` refuses to begin while the round or the form is null.
  const [round, setRound] = useSheetState<Wave | null>('round', () => null);
  const [form, setForm] = useSheetState<WaveFormId | null>('form', () => null);
  const [typing, setTyping] = useSheetState<OpenSheet | null>('typing', () => null);
  // Both bundles are needed, as the content is made from the placement part and the wave form
  // together. The check also lets the type checker see `bundle` on both below.
  if (!placementBundle.ok || !waveBundle.ok) {
    return (
      <div class="page">
        <PageHeader title={title} />
        <Alert tone="alert">The big assessment forms did not load.</Alert>
      </div>
    );
  }
  const [placement, forms] = [placementBundle.bundle, waveBundle.bundle];

  // Gives the message to show, or null once typing has begun. The round is asked for first: with
  // both missing, only the message about the round appears.
  const start = () => {
    if (!round) return 'Tick Baseline, Midline or Endline as on the paper.';
    if (!form) return 'Choose the form written on the paper.';
    // `form` is known to be set here, so the content is built for exactly the form ticked at the
    // top.
    const content = waveRunContent(placement, waveFormOf(forms, form));
    // A function and not a finished progress: the starting time comes in as `at`, while round,
    // form and the child's agreement are taken from the top.
    const begin = (at: string) => newWavePaperProgress(content, round, form, top.agreed, at);
    // Setting this swaps the top for the sections. Going back sets it to null, and the next start
    // makes a new `SheetTyping`; round and form are held apart from it.
    setTyping({ sheet: new SheetTyping(begin), content });
    return null;
  };
  return (
    <div class="page">
      <PaperHeader
        title={title}
        paper={paper}
        sheet={typing && round && form && { round: ROUNDS[round], form, date: top.date }}
        data-testid="wave-paper-header"
      />
      {typing ? (
        <WaveSheetSections
          content={typing.content}
          paper={paper}
          top={top}
          typing={typing.sheet}
          onTop={() => setTyping(null)}
        />
      ) : (
        <TopOfPaper
          paper={paper}
          top={top}
          onTop={setTop}
          assessorLabel="Teacher"
          onStart={start}
          intro={
            <p>
              Copy the top of the big assessment record sheet.{' '}
              <a href={href('/paper', { student: paper.child.student_id })}>
                Regular record sheet instead
              </a>
            </p>
          }
        >
          <RadioGroup
            label="Check"
            segments
            value={round}
            onValue={setRound}
            options={WAVES.map(value => ({ value, label: ROUNDS[value] }))}
          />
          <RadioGroup
            label="Form"
            segments
            value={form}
            onValue={setForm}
            options={WAVE_FORMS.map(value => ({ value, label: FORM_LABELS[value] }))}
          />
        </TopOfPaper>
      )}
    </div>
  );
}
