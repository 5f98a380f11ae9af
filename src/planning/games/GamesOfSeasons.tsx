/*
 * Lists, season by season, which lesson plays which game and with which words. The packs come from
 * the season registry, and each one gets a card with a row per game. Names are looked up through
 * the club's config, so a renamed game shows its new name here as soon as the config passed in has
 * it.
 */
import { seasonRegistry } from '../../content/seasons/registry.ts';
import { GAME_TIERS, type GameTier } from '../../rules/course/lesson/lesson-script.ts';
import type { ClubConfig } from '../../rules/model/club-config.ts';
import { lessonNumber } from '../../rules/model/lesson-ids.ts';
import { shortLevelName } from '../../rules/model/levels.ts';
import { type PackChoice, packChoices } from '../../rules/planning/curriculum/pack-choices.ts';
import { gameWordTexts, seasonGames } from '../../rules/planning/curriculum/season-games.ts';
import { resolveGameType } from '../../rules/planning/game-types.ts';
import { Card } from '../../ui/layout/Card.tsx';
import styles from './GamesOfSeasons.module.css';

/**
 * The first two tiers are one level each and take its short name; the third covers two levels, so
 * its label is written out.
 */
const TIER_LABELS: Readonly<Record<GameTier, string>> = {
  B1: shortLevelName('B1'),
  B2: shortLevelName('B2'),
  INT_ADV: 'INT · ADV',
};

export function GamesOfSeasons({ config }: { config: ClubConfig }) {
  // Packs that are not written are left out before `SeasonGames` asks the registry for their
  // season.
  const packs = packChoices(seasonRegistry.written).filter(({ written }) => written);
  return (
    <>
      <h2>Which lesson plays which game</h2>
      {packs.map(choice => (
        <SeasonGames key={choice.pack} choice={choice} config={config} />
      ))}
    </>
  );
}

function SeasonGames({ choice, config }: { choice: PackChoice; config: ClubConfig }) {
  // An empty list still gives a card, with a line saying that the season has no games.
  const games = seasonGames(seasonRegistry.seasonOf(choice.pack));
  return (
    <Card data-testid="games-season" data-pack={choice.pack}>
      <h3>
        {choice.label} <span class={styles.theme}>{choice.sub}</span>
      </h3>
      {games.length === 0 && <p data-testid="games-none">No games in this season.</p>}
      <div>
        {games.map(game => (
          <div
            key={game.lesson_id}
            class={styles.row}
            data-testid="game-row"
            data-lesson={game.lesson_id}
          >
            <p class={styles.game}>
              <span class="muted small">Lesson {lessonNumber(game.lesson_id)}</span>
              <b data-testid="game-name">{resolveGameType(config, game.game_id).name}</b>
            </p>
            {GAME_TIERS.map(tier => (
              <p key={tier} data-track={tier === 'INT_ADV' ? 'INT' : tier}>
                <b class={styles.tier}>{TIER_LABELS[tier]}</b>{' '}
                {gameWordTexts(game, tier).join(' · ')}
              </p>
            ))}
          </div>
        ))}
      </div>
    </Card>
  );
}
