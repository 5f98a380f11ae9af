/*
 * Lets the club edit its games: a list to pick from, a form, a picture, and the lessons that use
 * each game. The form works on a draft, which every edit replaces and hands to the autosave, while
 * the list and the lessons read the club's stored config and so change only after a write. Picking
 * another game first waits for the draft to be stored. The draft follows the store only while
 * nothing is unsaved or failed.
 */
import { useSignal } from '@preact/signals';
import type { GameType, GameTypeId } from '../../rules/course/games/club-game/game-type-record.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { GAME_TYPE_DEFAULTS } from '../../rules/planning/game-type-defaults.ts';
import {
  clearGameTypeOverride,
  isDefaultGameType,
  isGameTypeId,
  listGameTypes,
  resolveGameType,
  setGameTypeOverride,
} from '../../rules/planning/game-types.ts';
import { addressParams, rewriteAddress } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { WithClub } from '../../shell/WithClub.tsx';
import { Card } from '../../ui/layout/Card.tsx';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { AutosaveBar } from '../editors/AutosaveBar.tsx';
import { useSettingAutosave } from '../editors/setting-autosave.ts';
import { TypeButton, TypeList } from '../editors/TypeList.tsx';
import { BOARD_DESCRIPTIONS, GameForm } from './GameForm.tsx';
import { GamePicture } from './GamePicture.tsx';
import styles from './Games.module.css';
import { GamesOfSeasons } from './GamesOfSeasons.tsx';

/**
 * In milliseconds, counted anew from each edit: keys pressed 200 apart lead to one write, 400
 * after the last.
 */
const AUTOSAVE_MS = 400;

/** The games that end a lesson: the club's names, rules and settings for them. */
export function Games() {
  return (
    <WithClub title="Games" icon="teach">
      {club => <ClubGames club={club} />}
    </WithClub>
  );
}

function ClubGames({ club: { cohort_id, config } }: { club: Cohort }) {
  const mayEdit = session.can('timeline.edit');
  // The config and address count only on the first render; after that the draft changes through
  // the functions below.
  const draft = useSignal(resolveGameType(config, askedGame()));
  // Reads the id when it is called, so it follows the game that is picked by then.
  const autosave = useSettingAutosave(cohort_id, 'club_game_types', AUTOSAVE_MS, stored => {
    draft.value = resolveGameType(stored, draft.value.id);
  });
  const game = draft.value;

  function edit(changes: Partial<GameType>) {
    // Built on the draft and not on `game`, so that two edits before the next render are both
    // kept.
    const edited = { ...draft.value, ...changes };
    draft.value = edited;
    // Carries the whole edited game, because it takes the place of an edit that still waits.
    autosave.later((stored, now) => setGameTypeOverride(stored, edited, now));
  }

  async function select(id: GameTypeId) {
    // An edit that could not be saved stays in sight; the next press moves on.
    if (!(await autosave.flush())) return;
    // Read from the session after the wait, since `config` is from the render before the write.
    draft.value = resolveGameType(session.cohort?.config, id);
    // Also clears a failed edit and its status. After a failure nothing waits any more, so a
    // second press gets through the flush and ends here.
    autosave.drop();
    // The adult may have gone to another page during the wait, and must not have its address
    // overwritten.
    if (location.hash.startsWith('#/games')) rewriteAddress('/games', { game: id });
  }

  async function reset() {
    const before = draft.value;
    // Written at once, which also cancels an edit that was waiting.
    const isReset = await autosave.write(stored => clearGameTypeOverride(stored, before.id));
    // Every edit makes a new object, so a different draft means that somebody typed or moved on
    // meanwhile, and that is kept. The draft is set by hand because the form does not follow the
    // store during its own write.
    if (isReset && draft.value === before) draft.value = GAME_TYPE_DEFAULTS[before.id];
  }

  const lede = (
    <span data-testid="games-lede">
      The games the lessons use: each one has a name, the rules for the adults, and settings.
      Changes show on the big screen straight away.
      {!mayEdit && ' Only the lead teacher can change them.'}
    </span>
  );
  return (
    <div class="page">
      <PageHeader title="Games" lede={lede} underTabs />
      <div class={styles.editor}>
        <TypeList label="Games" current={game.id} testid="games-list">
          {listGameTypes(config).map(listed => (
            <TypeButton
              key={listed.id}
              name={listed.name}
              summary={BOARD_DESCRIPTIONS[listed.board]}
              isCurrent={listed.id === game.id}
              isChanged={!isDefaultGameType(listed)}
              changedTestid="game-changed"
              data-testid="game-item"
              data-game={listed.id}
              onClick={() => select(listed.id)}
            />
          ))}
        </TypeList>
        <Card aria-label={`${game.name} settings`} data-testid="game-edit">
          <div class={styles.panel}>
            <GameForm
              game={game}
              disabled={!mayEdit}
              onEdit={edit}
              onReset={isDefaultGameType(resolveGameType(config, game.id)) ? null : reset}
            />
            <GamePicture game={game} />
          </div>
          <AutosaveBar status={autosave.status} failure="Could not save" testid="game-status" />
        </Card>
      </div>
      <GamesOfSeasons config={config} />
    </div>
  );
}

/**
 * An unknown or absent game in the address opens Bingo.
 */
function askedGame(): GameTypeId {
  const id = addressParams().get('game');
  return isGameTypeId(id) ? id : 'BINGO_3X3';
}
