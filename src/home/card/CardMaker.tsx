/*
 * Lets a teacher choose a sentence, see it drawn on a card and send the picture to the family. The
 * child's records decide which sentences are offered; the chosen one becomes the card's text,
 * which is drawn on the canvas and also read out as its label. Sending takes the picture from that
 * same canvas, so what was checked is what goes out. Drawing and sending can each fail, and both
 * report in one place at the top.
 */
import { useSignal } from '@preact/signals';
import { useLayoutEffect, useMemo, useRef } from 'preact/hooks';
import { localDate } from '../../base/dates.ts';
import { messageOf } from '../../base/message-of.ts';
import { type FamilyCardData, storyWordCounts } from '../../data/home/family-card.ts';
import { CARD_HEIGHT, CARD_WIDTH } from '../../rules/home/card/card-layout.ts';
import { cardTextLines, familyCardText, withName } from '../../rules/home/card/card-text.ts';
import { cardSentencesFor } from '../../rules/home/card/earned-sentences.ts';
import { firstNameOf } from '../../rules/model/first-name.ts';
import { BackLink } from '../../shell/routing/BackLink.tsx';
import { href } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { writeAudit } from '../../shell/session/write-audit.ts';
import { Button } from '../../ui/buttons/Button.tsx';
import { ChildName } from '../../ui/ChildName.tsx';
import { RadioGroup } from '../../ui/fields/RadioGroup.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { Notice } from '../../ui/status/Notice.tsx';
import { useAction } from '../../ui/use-action.ts';
import styles from './CardMaker.module.css';
import { drawFamilyCard } from './draw-family-card.ts';
import { type CardWay, canShareCard, sendCard } from './send-card.ts';

/**
 * Typed by `CardWay`, so a new way of sending does not compile until it has a notice.
 */
const NOTICES: Readonly<Record<CardWay, string>> = {
  share: 'Card shared.',
  save: 'Picture saved. Send it to the family on WhatsApp.',
};

/**
 * The choice and the notices live in this component's state, so the caller has to give it a key
 * for each child, or one child's choice would carry over to the next.
 */
export function CardMaker({ data, sessionId }: { data: FamilyCardData; sessionId: string | null }) {
  const { child, className, assessments, sessions } = data;
  const studentId = child.student_id;
  // Falls back to the whole display name when no first name can be found.
  const name = firstNameOf(child) || child.display_name;
  // Fixed for as long as the page is open, so that the choice of sentences, the card's text and
  // the sending agree on one day even past midnight.
  const today = useMemo(() => localDate(), []);
  const startDate = session.cohort?.start_date;
  // Without a start date nothing is offered. Then there is no text, nothing is drawn and the
  // buttons stay off.
  const offered = startDate
    ? cardSentencesFor({
        studentId,
        group: child.current_group,
        assessments,
        sessions,
        startDate,
        today,
        storyWordCounts,
      })
    : [];
  // Null until the teacher picks a sentence.
  const choice = useSignal<string | null>(null);
  // Looked up anew at each render: with no choice yet, or one that is no longer offered, the first
  // sentence is taken.
  const sentence = offered.find(({ id }) => id === choice.value) ?? offered[0];
  const text = sentence && familyCardText(child.display_name, className, sentence, today);

  const canvas = useRef<HTMLCanvasElement>(null);
  const drawFailure = useSignal<string | null>(null);
  useLayoutEffect(() => {
    try {
      // The canvas is part of every render, so its ref is filled by the time this effect runs.
      if (text) drawFamilyCard(canvas.current!, text, child.current_group);
    } catch (error) {
      // Caught here because an error thrown in an effect would not reach `useAction`, which
      // reports only on sending.
      drawFailure.value = `Could not make the card: ${messageOf(error)}`;
    }
  }, [sentence, data]);

  const news = useRef<HTMLDivElement>(null);
  const notice = useSignal<string | null>(null);
  const { run, isBusy, failure } = useAction();
  // A card that could not be drawn is named before a failure to send it.
  const problem = drawFailure.value ?? failure;
  // On a phone the buttons stand two screens below these lines.
  useLayoutEffect(() => {
    // With `nearest` the page does not move if the message is already in full view.
    if (notice.value || problem) news.current?.scrollIntoView({ block: 'nearest' });
  }, [notice.value, problem]);

  // Sends the card, logs it and only then says so. If the log can't be written, the failure is
  // shown in place of the notice.
  const send = (via: CardWay) =>
    run('make the card', async () => {
      notice.value = null;
      // `sendCard` gives a false value when the card did not go out, as when the share sheet is
      // closed. That is no failure, so it ends quietly, with no log entry and no notice.
      if (!sentence || !(await sendCard(canvas.current!, today, via))) return;
      // The entry names the sentence by its id and the way it was sent, not the words on the card.
      await writeAudit('FAMILY_CARD', studentId, { template: sentence.id, via });
      notice.value = NOTICES[via];
    });
  // Where sharing is possible it is the main button and saving the plain one; elsewhere saving is
  // the only button and takes the main style.
  const canShare = canShareCard();
  // Off while a card is being sent, which prevents a second one, and after a failed drawing, which
  // may have left the canvas half done.
  const isOff = isBusy || !text || drawFailure.value !== null;

  return (
    <div class="page">
      {sessionId ? (
        <BackLink href={href('/huddle', { session: sessionId })}>Session review</BackLink>
      ) : (
        <BackLink href={href('/student', { id: studentId })}>{child.display_name}</BackLink>
      )}
      <PageHeader
        title={`A card for ${name}'s family`}
        lede={
          <>
            <ChildName child={child} /> · A picture to send to this child's parent or guardian on
            WhatsApp. It says what {name} did well: no levels, no scores, no other children.
          </>
        }
      />
      <div ref={news} class={notice.value || problem ? undefined : 'visually-hidden'}>
        <Notice text={notice.value} />
        {problem && <Alert tone="alert">{problem}</Alert>}
      </div>
      <div class={styles.panels}>
        <Card title="1. Choose what to celebrate">
          <p class="muted">
            Only sentences that fit {name}'s own records are listed. The last two you can choose any
            time.
          </p>
          <RadioGroup
            label="Sentence on the card"
            labelHidden
            data-testid="card-templates"
            options={offered.map(({ id, en, hint }) => ({
              value: id,
              label: <b>{withName(en, name)}</b>,
              hint,
              testid: 'card-template',
            }))}
            value={sentence?.id ?? null}
            onValue={id => {
              choice.value = id;
            }}
          />
          <p class="muted">The Igbo sentences are drafts. Ruvena will check them.</p>
        </Card>
        <Card title="2. Check the card" class={styles.check}>
          <canvas
            ref={canvas}
            class={styles.picture}
            width={CARD_WIDTH}
            height={CARD_HEIGHT}
            role="img"
            aria-label={text ? cardTextLines(text).join('\n') : 'No card yet'}
            data-testid="card-canvas"
          />
        </Card>
        <Card title="3. Send it">
          <div class="row">
            {canShare && (
              <Button
                variant="primary"
                icon="share"
                disabled={isOff}
                data-testid="card-share"
                onClick={() => send('share')}
              >
                Share the card
              </Button>
            )}
            <Button
              variant={canShare ? 'plain' : 'primary'}
              icon="save"
              disabled={isOff}
              onClick={() => send('save')}
            >
              Save the picture
            </Button>
          </div>
          <p class="muted">The picture is not kept in the app.</p>
        </Card>
      </div>
    </div>
  );
}
