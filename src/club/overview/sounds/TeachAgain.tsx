/*
 * Shows one class's sounds to teach again, each with a bar of the children's states and the names
 * of those who need work. `TeachAgain` builds a single view for the class, and the other
 * components read from that view. When no sound needs teaching again, `whyNone` gives the reason,
 * or the text for no results at all stands in. The remaining sounds follow below, but only once
 * there is evidence and the class has been taught something.
 */
import type { ComponentChildren } from 'preact';
import { countText } from '../../../base/figure-text.ts';
import type { ClassModel } from '../../../rules/club/overview/class-model.ts';
import {
  type ClassSoundCell,
  type ClassSoundMatrix,
  type ClassSoundView,
  classSoundInput,
  classSoundViews,
  secureSounds,
  teachAgainSounds,
  uncheckedSounds,
  watchSounds,
} from '../../../rules/club/overview/class-sounds.ts';
import { teamLabel } from '../../../rules/model/team.ts';
import { Link } from '../../../shell/routing/Link.tsx';
import { Card } from '../../../ui/layout/Card.tsx';
import { StatusPill, type Tone } from '../../../ui/status/StatusPill.tsx';
import { classColors, factsLine } from '../class-looks.ts';
import shared from '../shared.module.css';
import { NoSoundResults } from './NoSoundResults.tsx';
import { SoundChip } from './SoundChip.tsx';
import states from './SoundStates.module.css';
import { LISTED_STATES } from './sound-states.ts';
import {
  type ClassWithSounds,
  checkedText,
  isTaught,
  nameIn,
  secureText,
  soundsHref,
  TOO_FEW_TEXT,
} from './sound-texts.ts';
import styles from './TeachAgain.module.css';

/** The sounds that one class should be taught again, and how it stands with the others. */
export function TeachAgain({ model, known }: { model: ClassModel; known: ClassSoundMatrix }) {
  const { matrix } = known;
  // One class goes in, so the first view is the one for this class.
  const view = classSoundViews([classSoundInput(model)], matrix)[0]!;
  const sounds = teachAgainSounds(view);
  const [checked, secure] = [checkedText(view), secureText(view)];
  // Each part is falsy when there is nothing to say, such as no sounds to teach again. The
  // paragraph is left out if the whole line is empty.
  const sub = factsLine(
    checked && `${checked} children`,
    sounds.length > 0 && `${countText(sounds.length, 'sound')} to teach again`,
    secure && `${secure} secure`,
  );
  const title = (
    <>
      Sounds to teach again <span class={styles.className}>{teamLabel(model.team).label}</span>
    </>
  );
  return (
    <Card
      title={title}
      class={styles.card}
      style={classColors(model.team)}
      data-testid="teach-again"
    >
      <div class={styles.top}>
        {sub && <p data-testid="teach-again-sub">{sub}</p>}
        <ul class={styles.key}>
          {LISTED_STATES.map(({ state, label }) => (
            <li key={state}>
              <span class={states.swatch} data-state={state} /> {label}
            </li>
          ))}
        </ul>
      </div>
      {sounds.length > 0 ? (
        <ol class={shared.lines}>
          {sounds.map(cell => (
            <Row key={cell.sound} model={model} view={view} cell={cell} />
          ))}
        </ol>
      ) : (
        <p data-testid="teach-again-none">
          {matrix.hasEvidence ? whyNone(view) : <NoSoundResults />}
        </p>
      )}
      {matrix.hasEvidence && isTaught(view) && <OtherSounds model={model} view={view} />}
    </Card>
  );
}

/**
 * The order of the tests matters, as the first reason that holds is the one shown: a class with
 * neither children nor a lesson is told about the children. Only asked when there is evidence;
 * without it the card shows `NoSoundResults`.
 */
function whyNone(view: ClassSoundView): string {
  const { children, slot, tooFew } = view;
  if (children === 0) return 'No children in this class yet.';
  if (!slot) return 'No lesson yet for this class, so no sounds are taught yet.';
  return tooFew ? TOO_FEW_TEXT : 'No sound needs teaching again to the class.';
}

/**
 * One sound with its bar. The names beneath are those of the children who need work, not of
 * everyone counted in the bar.
 */
function Row({ model, view: { children }, cell }: ClassWithSounds & { cell: ClassSoundCell }) {
  const { sound, needsWork, seenOnce, secure, notChecked, needsWorkIds } = cell;
  // The bar has the role of an image, so this sentence stands in for its coloured parts, including
  // the counts that are 0 and get no part.
  const spoken = `${sound}: ${needsWork} need work, ${seenOnce} seen once, ${secure} secure, ${notChecked} not checked`;
  // Each part is as wide as its share of the class: 5 of 20 children take 25%. The parts fill the
  // bar only when the counts add up to `children`. They follow the order of `LISTED_STATES`, as
  // does the key at the top of the card, so colours and words can be matched.
  return (
    <li class={styles.row} data-testid="teach-again-row">
      <Link class={styles.sound} href={soundsHref(model)} data-testid="teach-again-sound">
        {sound}
      </Link>{' '}
      <p>
        <b>{needsWork}</b> of {children} need work
      </p>
      <div role="img" aria-label={spoken} class={states.bar}>
        {LISTED_STATES.filter(({ count }) => cell[count] > 0).map(({ state, count }) => (
          <span
            key={state}
            data-state={state}
            style={{ width: `${(100 * cell[count]) / children}%` }}
          />
        ))}
      </div>
      <p class={styles.names} data-testid="teach-again-names">
        {needsWorkIds.map(id => nameIn(model, id)).join(', ')}
      </p>
    </li>
  );
}

/**
 * Sounds where some children need work but too few to teach the whole class, then those that are
 * secure and those that are unchecked. The link to the groups appears only when the first list has
 * something in it; it and the chips all lead to the same address for this class.
 */
function OtherSounds({ model, view }: ClassWithSounds) {
  const href = soundsHref(model);
  const few = watchSounds(view);
  return (
    <dl class={styles.others}>
      <Line label="Small group (too few to teach the class again)" testid="teach-again-small">
        {few.map(cell => (
          <SoundChip key={cell.sound} cell={cell} href={href} />
        ))}
        {few.length === 0 ? (
          'None'
        ) : (
          <Link class={styles.more} href={href} data-testid="teach-again-catch-up">
            See Catch-up groups
          </Link>
        )}
      </Line>
      <Line label="Secure for everyone" testid="teach-again-secure">
        <Sounds cells={secureSounds(view)} tone="good" none="None yet" />
      </Line>
      <Line label="Nobody checked yet" testid="teach-again-unchecked">
        <Sounds cells={uncheckedSounds(view)} none="None" />
      </Line>
    </dl>
  );
}

/**
 * One label with its content. The wrapping `div` keeps the pair together and carries the test id;
 * HTML allows it inside a `dl`.
 */
function Line(props: { label: string; testid: string; children: ComponentChildren }) {
  return (
    <div data-testid={props.testid}>
      <dt>{props.label}</dt>
      <dd>{props.children}</dd>
    </div>
  );
}

/**
 * A pill for each sound, or the text in `none` when the list is empty. Without a `tone` the pill
 * gets none, as for the unchecked sounds.
 */
function Sounds({ cells, tone, none }: { cells: ClassSoundCell[]; tone?: Tone; none: string }) {
  return (
    <>
      {cells.map(({ sound }) => (
        <StatusPill key={sound} tone={tone}>
          {sound}
        </StatusPill>
      ))}
      {cells.length === 0 && none}
    </>
  );
}
