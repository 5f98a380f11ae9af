/*
 * Compares the results in a bundle with those held here and words a notice for each day on which
 * two devices seem to have recorded one child twice. `placedTwice` runs the same search two times,
 * with a different test for a pair and a different text. The search first drops what is known or
 * taken out, then pairs incoming with held records, and last groups the hits by day. Nothing is
 * changed: the result is only sentences, and an empty list means there is nothing to ask.
 */
import { listText } from '../../../base/figure-text.ts';
import { groupedBy } from '../../../base/grouped-by.ts';
import { mayBeOfSheet } from '../../assessment/paper/paper-date.ts';
import type { Assessment } from '../../assessment/placement/assessment-record.ts';
import { isRealAssessment } from '../../assessment/placement/latest-results.ts';
import { isPlacementForm } from '../../assessment/placement/placement-result.ts';
import { isRemovedResult } from '../../assessment/placement/removed-results.ts';
import { namesById } from '../../model/child-names.ts';
import { bandOf } from '../../model/levels.ts';
import { formatSessionDate } from '../../model/session-label.ts';
import type { MergePreview } from './merge-bundle.ts';
import { incomingLists } from './merge-lists.ts';

type Preview = Pick<MergePreview, 'local' | 'bundle'>;

/**
 * Names the children with results of two adults, each from a device of their own: one paper sheet that both typed in, or
 * two placements of one day with different levels, where the child may be in the class of the first one by then.
 */
export function placedTwice(preview: Preview): string[] {
  // One pair never yields both texts, since `contradicts` turns down whatever `areOfOneSheet`
  // accepts.
  return [
    ...doubledResults(preview, areOfOneSheet, sheetText),
    ...doubledResults(preview, contradicts, placementText),
  ];
}

/**
 * `isDouble` gets the incoming record first and the held one second. It is asked only about two
 * records of the same child from different devices, so it need not check either.
 */
function doubledResults(
  { local, bundle }: Preview,
  isDouble: (came: Assessment, held: Assessment) => boolean,
  textOf: (day: string, children: readonly string[]) => string,
): string[] {
  const incoming = incomingLists(bundle).assessments;
  // Ids of all records here count, stopped ones too: a result that was taken out here must not
  // raise a question when its old copy comes in again.
  const known = new Set(local.assessments.map(({ assessment_id }) => assessment_id));
  // One of the two may be taken out already: asked again, an adult would take out the other.
  const gone = new Set(incoming.filter(isRemovedResult).map(({ assessment_id }) => assessment_id));
  const held = local.assessments.filter(
    record => isRealAssessment(record) && !gone.has(record.assessment_id),
  );
  const names = namesById(local.students);
  // Incoming records are matched against held ones only, not against each other.
  const doubled = incoming.filter(
    came =>
      isRealAssessment(came) &&
      !known.has(came.assessment_id) &&
      held.some(
        other =>
          other.student_id === came.student_id &&
          other.device_id !== came.device_id &&
          isDouble(came, other),
      ),
  );
  // The incoming record's date decides the group: a sheet held under 17 January and sent with 19
  // January is announced for the 19th.
  return [...groupedBy(doubled, ({ assessed_on }) => assessed_on)].flatMap(([day, records]) => {
    // A child with two such results on one day is still named once.
    const ids = new Set(records.map(({ student_id }) => student_id));
    // Names come from the children's list here. An id without a name drops out, and a day left
    // with no names gives no sentence.
    const children = [...ids].flatMap(id => names.get(id) ?? []);
    return children.length > 0 ? textOf(formatSessionDate(day), children) : [];
  });
}

function sheetText(day: string, children: readonly string[]): string {
  const [sheet, counts, record] =
    children.length === 1
      ? ['sheet', 'it counts', 'the child’s record']
      : ['sheets', 'they count', 'each child’s record'];
  return `The paper ${sheet} of ${listText(children)} for ${day} may have been typed in on two devices. Then ${counts} twice: in ${record}, open one of the two results and press “This result is wrong”.`;
}

function placementText(day: string, children: readonly string[]): string {
  const [were, fit] = children.length === 1 ? ['was', 'class fits'] : ['were', 'classes fit'];
  return `${listText(children)} ${were} placed on two devices on ${day}, with different levels. The later result counts: check that the ${fit}.`;
}

function areOfOneSheet(a: Assessment, b: Assessment): boolean {
  const isPaper = a.source === 'PAPER' && b.source === 'PAPER';
  return isPaper && mayBeOfSheet(a, { date: b.assessed_on, form: b.form_id });
}

function contradicts(a: Assessment, b: Assessment): boolean {
  // Level and band are joined into one text, so a difference in either makes two results
  // contradict each other.
  const levelOf = ({ computed_result: result }: Assessment) =>
    result && `${result.assigned_level} ${bandOf(result)}`;
  // Two paper results of one day, say L2 and L1, may be one sheet scored differently; the last
  // condition leaves those to the sheet's notice.
  return (
    isPlacementForm(a.form_id) &&
    isPlacementForm(b.form_id) &&
    a.assessed_on === b.assessed_on &&
    levelOf(a) !== levelOf(b) &&
    !areOfOneSheet(a, b)
  );
}
