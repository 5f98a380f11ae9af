/*
 * Lays out the lesson's reading matter in one column per level, each headed by the classes of that
 * level. The view state decides how the width is shared: nearly evenly, or with one column big and
 * the others reduced to their heads. State comes in through props and none is kept here; a grammar
 * choice goes back through the callback. Widths and the largest class count reach the stylesheet
 * as custom properties.
 */
import {
  type BandRow,
  bandClassNames,
  classesOfTeam,
  mostClassesInTeam,
} from '../../../rules/club/classes/band-rows.ts';
import type { LevelTexts } from '../../../rules/lessons/levels/level-texts.ts';
import {
  type GrammarTag,
  LEVEL_TIERS,
  type LevelTier,
  readingTier,
} from '../../../rules/lessons/levels/level-tiers.ts';
import type { LessonScreenState } from '../../../rules/lessons/state/lesson-state.ts';
import { BandMark } from '../../../ui/teams/BandMark.tsx';
import { bandShapeName } from '../../../ui/teams/band-names.ts';
import { ScreenClassLogo } from '../../../ui/teams/ScreenClassLogo.tsx';
import { FitText } from '../../frame/FitText.tsx';
import { AdvancedBody, FundamentalBody, IntermediateBody } from './column-bodies.tsx';
import styles from './LevelColumns.module.css';
import { TeamShape } from './TeamShape.tsx';

interface LevelColumnsProps {
  board: LevelTexts;
  /**
   * Narrowed to the fields that the columns read, so a caller can pass a plain object without
   * building a whole lesson state.
   */
  view: Pick<
    LessonScreenState,
    'show_scaffolds' | 'focused_tier' | 't4_page' | 'grammar_tag' | 'active_word'
  >;
  bandRows: readonly BandRow[];
  /**
   * Called on every press of a tag, also of the one that is already on: the caller decides what a
   * second press means.
   */
  onGrammar: (tag: GrammarTag) => void;
}

/**
 * These add up to 100, and so do 72 + 14 + 14 when one column is big. Only the ratio counts for
 * the layout, but with a sum of 100 each share reads as a percentage.
 */
const EVEN_SHARES: Readonly<Record<LevelTier, number>> = { UGO: 30, ODUM: 36, ENYI: 34 };
const FOCUSED_SHARE = 72;
const ASIDE_SHARE = 14;

/** The material of the three groups, side by side. */
export function LevelColumns({ board, view, bandRows, onGrammar }: LevelColumnsProps) {
  const { focused_tier: focused, show_scaffolds: marks } = view;
  const shareOf = (team: LevelTier) => {
    if (focused === null) return EVEN_SHARES[team];
    return team === focused ? FOCUSED_SHARE : ASIDE_SHARE;
  };

  // Called for columns that are not aside. The last return is reached for ENYI alone, since the
  // two other levels have returned by then; that body takes the bare `active` value, so it can't
  // tell "not reading here" from "no word lit".
  function body(team: LevelTier) {
    // Three cases: null where the class reads in another column, an object with a null `active`
    // where it reads here but no word is lit, and one with a number for the lit word.
    // `readingTier` picks the column, also when none is focused.
    const pointer = readingTier(focused) === team ? { active: view.active_word } : null;
    if (team === 'UGO') return <FundamentalBody column={board.ugo} {...{ marks, pointer }} />;
    if (team === 'ODUM') return <IntermediateBody column={board.odum} {...{ marks, pointer }} />;
    return (
      <AdvancedBody
        column={board.enyi}
        page={view.t4_page}
        grammar={view.grammar_tag}
        active={pointer?.active ?? null}
        onGrammar={onGrammar}
      />
    );
  }

  // A focused column gets the track `minmax(0, 72fr)` and each of the others `minmax(0, 14fr)`.
  // The minimum of 0 matters: a plain `fr` track grows to fit its content, so one long class name
  // could upset the shares.
  return (
    <div
      class={styles.columns}
      style={{
        '--shares': LEVEL_TIERS.map(t => `minmax(0, ${shareOf(t)}fr)`).join(' '),
        '--most-classes': mostClassesInTeam(bandRows),
      }}
      data-testid="tier-columns"
      data-focused={focused ?? 'none'}
    >
      <h1 class="visually-hidden">Hands-on time</h1>
      {LEVEL_TIERS.map((team, index) => {
        // Null falls back to a label by position, such as "Column 1". The names also go into the
        // string for `of`, together with the size and the number of classes, so that string
        // differs whenever one of these does.
        const names = bandClassNames(bandRows, team);
        const classes = classesOfTeam(bandRows, team);
        // An aside column shows its head alone; its body is not rendered at all.
        const size = focused === null ? 'even' : team === focused ? 'big' : 'aside';
        return (
          <section
            key={team}
            class={styles.column}
            data-testid={`board-${team.toLowerCase()}`}
            data-track={team}
            data-size={size}
          >
            <h2 class={styles.head} aria-label={names ?? `Column ${index + 1}`}>
              <FitText as="span" of={`${size} ${classes.length} ${names}`}>
                <span class={styles.classes}>
                  {classes.length === 0 && <TeamShape team={team} />}
                  {classes.map(({ band, name, logo }, at) => (
                    <span key={at} class={styles.who}>
                      <BandMark band={band} label={bandShapeName(band)} />
                      {name ? (
                        <span data-testid="column-class-name">{name}</span>
                      ) : (
                        <ScreenClassLogo logo={logo} />
                      )}
                    </span>
                  ))}
                </span>
              </FitText>
            </h2>
            {size !== 'aside' && (
              <FitText class={styles.room}>
                <div class={styles.body}>{body(team)}</div>
              </FitText>
            )}
          </section>
        );
      })}
    </div>
  );
}
