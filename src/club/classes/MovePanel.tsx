/*
 * Moves one child to another class: it offers the live classes other than the child's own and asks
 * for a reason when the move crosses a level. Pressing Move checks here only that a class is
 * chosen. The rest is left to moveChild, run through page.run, and a refusal such as a missing
 * reason shows as the page's error text.
 */
import { moveChild } from '../../data/club/store-classes.ts';
import { crossesLevel, teamOfStudent } from '../../rules/club/classes/team-members.ts';
import { resultToOverride } from '../../rules/club/classes/team-placement.ts';
import { namesAmong } from '../../rules/model/child-names.ts';
import { fullLevelName } from '../../rules/model/levels.ts';
import type { Student } from '../../rules/model/student.ts';
import { TRACKS, type Track } from '../../rules/model/tracks.ts';
import { useKeptSignal } from '../../shell/session/use-kept.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { FormActions } from '../../ui/fields/FormActions.tsx';
import { RadioGroup } from '../../ui/fields/RadioGroup.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { TeamBadge } from '../../ui/teams/TeamBadge.tsx';
import type { OpenClasses } from './open-classes.ts';
import { ReasonField } from './ReasonField.tsx';

export function MovePanel({ page, child }: { page: OpenClasses; child: Student }) {
  const { student_id } = child;
  // Both keys hold the child's id, so what was chosen or written for one child does not turn up
  // for the next.
  const chosenId = useKeptSignal<string | null>(`class for ${student_id}`, null);
  const reason = useKeptSignal(`reason for ${student_id}`, '');
  const { teams, students, assessments } = page.records.value;
  const name = namesAmong(students)(child);

  const own = teamOfStudent(child, teams);
  // A child without a class is offered all live classes.
  const others = page.live.value.filter(team => team.team_id !== own?.team_id);
  // The kept id is looked up again on each render. If its class is no longer on offer, chosen is
  // undefined and Move asks for a class.
  const chosen = others.find(team => team.team_id === chosenId.value);
  const suggested = page.suggestedLevel(child);
  // Relies on TRACKS running from low to high: index 2 is above index 1, and the same index is not
  // above. Without a class of the child's own, no level counts as above.
  const isAbove = (level: Track) => own && TRACKS.indexOf(level) > TRACKS.indexOf(own.level);
  const isReadyForMore = suggested !== null && isAbove(suggested);
  // Any higher class silences the hint, even if it is not at the suggested level. An empty list is
  // left out because it has a message of its own.
  const hasNoneAbove = others.length > 0 && !others.some(({ level }) => isAbove(level));
  const isBusy = page.isBusy.value;

  function move(): void {
    if (!chosen) {
      page.error.value = 'Choose a class.';
      return;
    }
    const { team_id } = chosen;
    // The reason goes along whether or not its field is shown, as '' if nothing was written.
    void page.run(() =>
      moveChild(page.club.cohort_id, { student_id, team_id, reason: reason.value }),
    );
  }

  // The reason field appears only once a class is chosen and crossesLevel holds. Its hint speaks
  // of the child's latest assessment only if resultToOverride finds a result.
  return (
    <Card title={`Move ${name} to`} aria-label={`Move ${name} to a class`} data-testid="move-team">
      {isReadyForMore && hasNoneAbove && (
        <p>No class of a higher level yet. Make one with New class.</p>
      )}
      {others.length === 0 ? (
        <p>There is no other class yet. Make one with New class.</p>
      ) : (
        <RadioGroup
          label="Class"
          labelHidden
          value={chosenId.value}
          onValue={id => {
            chosenId.value = id;
          }}
          options={others.map(team => ({
            value: team.team_id,
            label: (
              <span>
                <TeamBadge team={team} withLevel />
                {team.level === suggested && <span class="muted"> · suggested</span>}
              </span>
            ),
          }))}
        />
      )}
      {chosen && crossesLevel(child, chosen, teams) && (
        <>
          <p data-testid="move-cross-level">
            {name} moves to {fullLevelName(chosen.level)}: the lessons change with the class.
          </p>
          <ReasonField
            hint={
              resultToOverride(child, assessments)
                ? "One sentence. It is kept with the child's latest assessment."
                : 'One sentence.'
            }
            reason={reason}
          />
        </>
      )}
      {page.error.value && <Alert tone="alert">{page.error.value}</Alert>}
      <FormActions>
        <Button disabled={isBusy} onClick={() => page.show({ kind: 'list' })}>
          Cancel
        </Button>
        <Button variant="primary" disabled={others.length === 0} busy={isBusy} onClick={move}>
          Move
        </Button>
      </FormActions>
    </Card>
  );
}
