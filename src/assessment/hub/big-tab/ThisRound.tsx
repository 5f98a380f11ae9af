/*
 * Shows where the club stands in its big assessments. ThisRound chooses by the status: null leads
 * to NotPlanned, anything else is spread into Rounds. That names the next round and hands the
 * tallies of the current and the last one, where they exist, to the same Progress.
 */
import { asSentence } from '../../../base/as-sentence.ts';
import { countText } from '../../../base/figure-text.ts';
import {
  type BigRoundStatus,
  namesText,
  type RoundTally,
} from '../../../rules/club/assess-tabs/big-rounds.ts';
import { namesAmong } from '../../../rules/model/child-names.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { href } from '../../../shell/routing/router.ts';
import { session } from '../../../shell/session/session.ts';
import { Card } from '../../../ui/layout/Card.tsx';
import panels from '../tabs/panels.module.css';

interface ThisRoundProps {
  /**
   * Null when the big assessments are not planned, which also takes the mark off the card.
   */
  status: BigRoundStatus | null;
}

export function ThisRound({ status }: ThisRoundProps) {
  return (
    <Card
      title="This round"
      class={status ? panels.marked : undefined}
      data-testid="big-assessment-card"
    >
      {status ? <Rounds {...status} /> : <NotPlanned />}
    </Card>
  );
}

/**
 * The way to the settings appears only for someone who may configure the cohort; others read the
 * plain sentence.
 */
function NotPlanned() {
  return (
    <p data-testid="big-off">
      The three big assessments are not planned.
      {session.can('cohort.configure') && (
        <>
          {' '}
          Turn them on in{' '}
          <Link href={href('/settings/cohort', { section: 'waves' })} data-testid="big-off-link">
            Settings › Club
          </Link>
          .
        </>
      )}
    </p>
  );
}

/**
 * The weeks to wait are shown only while the next round is not open. The two tallies are
 * independent, so both, one or neither can appear below.
 */
function Rounds({ next, round, last }: BigRoundStatus) {
  return (
    <>
      <div data-testid="big-next">
        <b>{next.open ? `${next.name}: open this week` : `Next: ${next.name}`}</b>{' '}
        {!next.open && <p class="muted">in {countText(next.weeks_away, 'week')}</p>}
      </div>
      {round && <Progress round={round} lead="This round:" rest="Still to do" testid="big-round" />}
      {last && (
        <Progress round={last} lead={`Last: ${last.name} ·`} rest="Not done" testid="big-last" />
      )}
    </>
  );
}

/**
 * The wording comes from outside, so that "Still to do" can stand for a running round and "Not
 * done" for a past one.
 */
interface ProgressProps {
  round: RoundTally;
  lead: string;
  rest: string;
  testid: string;
}

function Progress(props: ProgressProps) {
  // With 9 done of 12 it reads "9 of 12 done", followed by the names in due. An empty list drops
  // that line. namesAmong gets the whole list before it names a single child.
  const { done, of, due } = props.round;
  return (
    <div data-testid={props.testid}>
      {props.lead} <b>{done}</b> of {of} done{' '}
      {due.length > 0 && (
        <p class="muted small">
          {props.rest}: {asSentence(namesText(due.map(namesAmong(due))))}
        </p>
      )}
    </div>
  );
}
