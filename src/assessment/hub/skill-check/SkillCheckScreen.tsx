/*
 * Lays out one adult's running or ended check from the signals of a single visit object, which the
 * panels below also receive. While the status is IN_PROGRESS the working layout stands alone; with
 * any other status the same layout is wrapped in ResultForLater, with a save message and ways out.
 * For a part read from a grid, a StudentMask with the card's lines can take the place of the page,
 * which stays mounted but hidden. The card timer's signal is created at this level because the
 * mask and the part tabs sit in separate branches and both need it.
 */
import { useSignal } from '@preact/signals';
import { useLayoutEffect, useMemo, useRef } from 'preact/hooks';
import { skillCheckBank } from '../../../content/assessment/skill-check-bank.ts';
import { isGridPart, partTextRows } from '../../../rules/assessment/skill/part-rows.ts';
import { isChildReading } from '../../../rules/assessment/skill/skill-check.ts';
import { skillCheckFormOf } from '../../../rules/assessment/skill/skill-check-bank.ts';
import type { SkillCheckPart } from '../../../rules/assessment/skill/skill-enums.ts';
import { skillCheckFormLabel } from '../../../rules/assessment/skill/skill-views.ts';
import { LinkButton } from '../../../shell/routing/LinkButton.tsx';
import { href } from '../../../shell/routing/router.ts';
import { useAwakeScreen } from '../../../shell/use-awake-screen.ts';
import { focusIfLost } from '../../../ui/focus-if-lost.ts';
import { Fold } from '../../../ui/layout/Fold.tsx';
import { Alert } from '../../../ui/status/Alert.tsx';
import { BackToBoard } from '../../runs/BackToBoard.tsx';
import { type CardTimer, CardTimerPlace } from '../../runs/parts/card-timer.ts';
import { PartBarNews } from '../../runs/parts/PartBar.tsx';
import { QueueSaveState } from '../../runs/QueueSaveState.tsx';
import { ResultForLater } from '../../runs/result/ResultForLater.tsx';
import { RunBanner } from '../../runs/run-list/RunBanner.tsx';
import { StudentMask } from '../../runs/StudentMask.tsx';
import { useChildView } from '../../runs/use-child-view.ts';
import { AfterCheck, BackToChild } from './AfterCheck.tsx';
import { CheckProgress } from './CheckProgress.tsx';
import { CheckSaveFailure } from './CheckSaveFailure.tsx';
import { CheckWays } from './CheckWays.tsx';
import { MemorisationAlert } from './MemorisationAlert.tsx';
import { MisreadPanel } from './MisreadPanel.tsx';
import { PartChoice } from './PartChoice.tsx';
import { PlacementPanel } from './PlacementPanel.tsx';
import { PlanColumn } from './PlanColumn.tsx';
import { PartTabs } from './parts/PartTabs.tsx';
import { SkillCheckHeader } from './SkillCheckHeader.tsx';
import styles from './SkillCheckScreen.module.css';
import { skillCheckSaves } from './skill-check-saves.ts';
import type { SkillCheckVisit } from './skill-check-visit.ts';

/** What the child's view takes the items for. */
const CARD_KINDS: Readonly<Partial<Record<SkillCheckPart, string>>> = {
  subtest1_letters: 'LETTER',
  subtest2_sounds: 'LETTER',
  subtest3_blend: 'NONWORD',
  '4A': 'NONWORD',
};

/** Drawn again only when the check moves on; each tap is drawn by the part that is open. */
export function SkillCheckScreen({ run }: { run: SkillCheckVisit }) {
  const check = run.outline.value;
  const { status, purpose, form_id } = check;
  // Every status other than IN_PROGRESS counts as ended here: the wake request is dropped, the
  // page scrolls to the top and the result layout takes over.
  const isOpen = status === 'IN_PROGRESS';
  useAwakeScreen(isOpen);
  // The loader turns away a found check whose form_id is not in this bank, so a stored check that
  // gets this far has a form to look up.
  const form = skillCheckFormOf(skillCheckBank, form_id);
  // Null while an earlier part is being viewed, and also when the check has no run or no current
  // part. The child's card follows from this, so viewing another part leaves no card to show.
  const openPart = run.viewed.value ? null : (check.run?.current ?? null);
  // Narrowed to grid parts because partTextRows below supplies the lines of the card; for other
  // parts it is null and the mask cannot appear.
  const cardPart = openPart && isGridPart(openPart) ? openPart : null;
  const childView = useChildView(cardPart !== null);
  // The tabs get this signal through CardTimerPlace and the mask gets it as a prop. Passing the
  // signal itself, not its value, lets the timer change without drawing this whole screen again.
  const timer = useSignal<CardTimer | null>(null);
  // Kept as one element across redraws: a new one each time would be a new context value, and
  // every reader of PartBarNews would be drawn again.
  const news = useMemo(() => <CheckSaveFailure />, []);
  const page = useRef<HTMLDivElement>(null);
  // The result begins at the top, where the next step is.
  useLayoutEffect(() => {
    // The effect runs on mount and whenever isOpen changes, so a check that is opened already
    // ended also starts at the top. Being a layout effect, it moves the page before the browser
    // paints, so the old scroll position does not flash up.
    if (isOpen) return;
    scrollTo({ top: 0, behavior: 'instant' });
    // The page element has tabIndex -1, which lets a script focus it while keeping it out of the
    // Tab order.
    focusIfLost(page.current);
  }, [isOpen]);
  const several = run.several.value;
  const isMoveUpCheck = purpose === 'MOVE_UP_CHECK';
  // Built once and placed in one of two spots below: directly in the section, or inside a fold
  // while the child is reading.
  const results = (
    <>
      <CheckProgress run={run} form={form} />
      <MemorisationAlert run={run} />
    </>
  );
  // The fold needs something to hide: with no subtests recorded yet, the results stay unfolded
  // even while the child reads. As soon as one entry exists, they go behind "Results so far", out
  // of the child's sight.
  const hidesResults = isChildReading(check) && Object.keys(check.subtests).length > 0;
  // Shared by both layouts, but not carried over between them: when the check ends, its parent
  // changes to ResultForLater, so these components mount afresh and lose their local state. What
  // must outlast the end of the check belongs in the visit, not in a component. The placement
  // panel is left out just for a MOVE_UP_CHECK that is still open, and comes back with the result.
  const content = (
    <>
      <SkillCheckHeader run={run} />
      <div class={styles.columns}>
        <div class={styles.main}>
          {!(isMoveUpCheck && isOpen) && <PlacementPanel run={run} />}
          <section class={styles.check} aria-labelledby="skill-check-heading">
            <div class={styles.head}>
              <h2 id="skill-check-heading">
                {isMoveUpCheck ? 'Made-up words (30 s)' : 'Skill check'} (
                {skillCheckFormLabel(form_id)})
              </h2>
              <QueueSaveState queue={skillCheckSaves} isStored={run.isStored} />
            </div>
            {isOpen && run.notice && (
              <Alert tone="careful" role="status">
                {run.notice}
              </Alert>
            )}
            {hidesResults ? (
              <Fold title="Results so far" note="For teachers only">
                {results}
              </Fold>
            ) : (
              results
            )}
            <PartChoice run={run} />
            <PartBarNews.Provider value={news}>
              <CardTimerPlace.Provider value={timer}>
                <PartTabs run={run} form={form} onChildView={childView.open} />
              </CardTimerPlace.Provider>
            </PartBarNews.Provider>
            {isOpen ? <CheckWays run={run} /> : <AfterCheck run={run} />}
          </section>
        </div>
        <PlanColumn run={run} />
        <MisreadPanel run={run} form={form} />
      </div>
    </>
  );
  // A grid part without an entry in CARD_KINDS goes to the mask as 'STORY', while letters and
  // sounds share 'LETTER'. The lines depend on the purpose as well as the part, as they do in the
  // adult's grid, so both must be given the same purpose to show the same items.
  return (
    <>
      {cardPart && childView.isShown && (
        <StudentMask
          subtask={CARD_KINDS[cardPart] ?? 'STORY'}
          lines={partTextRows(form, cardPart, purpose)}
          timer={timer}
          onExit={childView.close}
        />
      )}
      {/* Hidden, not taken away: the timer and the choices made go on. */}
      <div hidden={childView.isShown}>
        <div
          ref={page}
          tabIndex={-1}
          class={styles.page}
          data-testid="skill-page"
          data-status={status}
          data-purpose={purpose}
        >
          {several && <RunBanner {...several} onStop={run.forgetOthers} />}
          {isOpen ? (
            content
          ) : (
            <ResultForLater
              child={run.child.value}
              news={
                <>
                  <h1 class="visually-hidden">Skill check</h1>
                  <p role="status">{run.isFinishing.value ? 'Saving…' : 'Saved.'}</p>
                </>
              }
              ways={
                <>
                  <BackToBoard board={run.board} />
                  {/* Not to a new check: it would be this child's, and the next one sits down. */}
                  {!run.board && <LinkButton href={href('/students')}>All children</LinkButton>}
                  <BackToChild run={run} />
                </>
              }
            >
              {content}
            </ResultForLater>
          )}
        </div>
      </div>
    </>
  );
}
