/*
 * Keeps the block type that is being edited, saves it shortly after each change, and offers the
 * actions that create, copy, reset, remove and restore types. An edit goes into draft at once; if
 * blockTypeProblems finds nothing it is handed to the autosave, otherwise it waits in a kept
 * signal that outlives the page. The actions write first and then select a type, so that what is
 * on show comes from the stored config. The address and the selection follow each other through
 * the query parameter "type".
 */
import { useSignal } from '@preact/signals';
import { useEffect, useRef } from 'preact/hooks';
import { newId } from '../../base/ids.ts';
import type { SettingChange } from '../../data/planning/edited-settings.ts';
import { isBuiltinType } from '../../rules/course/plan/block-types/block-catalogue.ts';
import {
  type BlockType,
  CUSTOM_TYPE_PREFIX,
} from '../../rules/course/plan/block-types/block-type-record.ts';
import {
  builtinType,
  removedBuiltinTypes,
  type TypesConfig,
  usableBlockTypes,
} from '../../rules/course/plan/block-types/block-types.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { copyBlockType, newBlockType } from '../../rules/planning/block-editor/new-types.ts';
import {
  deleteCustomType,
  removeBuiltinType,
  resetBuiltinType,
  restoreBuiltinType,
  saveBlockType,
  saveEditedType,
} from '../../rules/planning/block-editor/stored-types.ts';
import { blockTypeProblems } from '../../rules/planning/block-editor/type-problems.ts';
import { addressParams, rewriteAddress, router } from '../../shell/routing/router.ts';
import { session } from '../../shell/session/session.ts';
import { useKeptSignal } from '../../shell/session/use-kept.ts';
import { useAction } from '../../ui/use-action.ts';
import { useSettingAutosave } from '../editors/setting-autosave.ts';

const AUTOSAVE_MS = 300;

/**
 * Taken from what the hook returns, so a new member there needs no second declaration.
 */
export type BlockEditor = ReturnType<typeof useBlockEditor>;

/** What a part of the form gets. */
export interface TypeFormProps {
  type: BlockType;
  /**
   * Takes the complete edited type and not a patch, so a part of the form has to carry along what
   * it doesn't change.
   */
  onEdit: (edited: BlockType) => void;
}

/** The type that is being edited, and all that can be done with the club's types. */
export function useBlockEditor({ cohort_id, config }: Cohort) {
  /** Can't be stored yet. */
  const unfinished = useKeptSignal<BlockType | null>('type', null);
  // An unfinished edit from an earlier visit wins over the type in the address. peek reads it
  // without subscribing, as it matters just for the first value of the draft.
  const draft = useSignal(unfinished.peek() ?? listedOrFirst(config, addressParams().get('type')));
  // The last argument starts the status as "invalid" when an unfinished edit is brought back, so
  // the page doesn't show that edit as if nothing were wrong.
  const autosave = useSettingAutosave(
    cohort_id,
    'club_block_types',
    AUTOSAVE_MS,
    stored => {
      // Takes the draft from the stored types again by its id; if it is no longer listed there,
      // the first type takes its place.
      draft.value = listedOrFirst(stored, draft.value.id);
    },
    unfinished.peek() ? 'invalid' : 'idle',
  );
  const action = useAction();
  const mayEdit = session.can('timeline.edit');

  function edit(edited: BlockType): void {
    // Guards the data as well as the form: without the right to edit, neither the draft nor the
    // store changes.
    if (!mayEdit) return;
    draft.value = edited;
    unfinished.value = blockTypeProblems(edited).length > 0 ? edited : null;
    // Needs the line before it. A type with problems drops the waiting write, so a half-typed
    // state isn't stored; the next edit without problems is scheduled and clears unfinished.
    if (unfinished.value) autosave.drop('invalid');
    else autosave.later((stored, now) => saveEditedType(stored, edited, now));
  }

  /** Without an id, the first type. */
  async function select(id: string | null): Promise<void> {
    // An edit that could not be saved stays in sight; the next press moves on.
    if (!(await autosave.flush())) return;
    // An invalid edit is given up here: moving on to another type also clears what was kept of it.
    if (autosave.status === 'invalid') autosave.drop();
    unfinished.value = null;
    // Reads the config of the session and not the one from this render, because a write may have
    // changed the types while this function waited.
    draft.value = listedOrFirst(session.cohort?.config, id);
    // The user may have gone to another page during the wait; its address must not be changed.
    if (router.path === '/blocks') rewriteAddress('/blocks', { type: draft.value.id });
  }

  /** A second press while the write runs does nothing. */
  const writeThenSelect = (
    waitingEdit: 'keep' | 'drop',
    change: SettingChange<'club_block_types'>,
    id: string | null,
  ) =>
    action.run(null, async () => {
      // "keep" stores the edit that still waits and stops if that fails. "drop" skips this, as the
      // change resets or deletes the very type that the edit belongs to.
      if (waitingEdit === 'keep' && !(await autosave.flush())) return;
      // Selects just after a successful write, since the id of a new or restored type isn't listed
      // before. A failed write leaves the draft on show.
      if (await autosave.write(change)) await select(id);
    });

  function add(make: (suffix: string, now: string) => BlockType): Promise<void> {
    // Made once for both uses: make has to build the id of the new type from this suffix, or the
    // select afterwards would not find it and show the first type instead.
    const suffix = newId();
    return writeThenSelect(
      'keep',
      (stored, now) => saveBlockType(stored, make(suffix, now), now),
      CUSTOM_TYPE_PREFIX + suffix,
    );
  }

  const { query } = router;
  const followedQuery = useRef(query);
  useEffect(() => {
    // The draft already follows the query of the first render, so the effect has nothing to do
    // until the query becomes another one.
    if (followedQuery.current === query) return;
    followedQuery.current = query;
    const asked = listedTypes(config).find(({ id }) => id === query.get('type'));
    // select rewrites the address itself and so brings this effect back; the comparison of the ids
    // ends that circle. An unknown or unlisted id in the address is ignored.
    if (asked && asked.id !== draft.value.id) void select(asked.id);
  }, [query]);

  const type = draft.value;
  const { id } = type;
  return {
    type,
    listed: listedTypes(config),
    removed: removedBuiltinTypes(config).filter(isOffered),
    status: autosave.status,
    mayEdit,
    edit,
    select,
    create: () => add(newBlockType),
    copy: () => add((suffix, now) => copyBlockType(type, suffix, now)),
    // Gives false without writing for a type of the club's own, which has no built-in form to go
    // back to.
    reset: () =>
      isBuiltinType(id) &&
      writeThenSelect('drop', (stored, now) => resetBuiltinType(stored, id, now), id),
    // A built-in type is taken off the list and can be restored; one of the club's own is deleted.
    // The built-in form is looked up in the stored types that the callback receives, not in the
    // config of this render. The null then selects the first type that is left.
    remove: () =>
      writeThenSelect(
        'drop',
        (stored, now) =>
          isBuiltinType(id)
            ? removeBuiltinType(stored, builtinType({ club_block_types: stored }, id), now)
            : deleteCustomType(stored, id, now),
        null,
      ),
    // Stores a waiting edit first, then shows the restored type.
    restore: (removed: string) =>
      writeThenSelect('keep', (stored, now) => restoreBuiltinType(stored, removed, now), removed),
  };
}

/** Reading buddies are part of the picture book now; the type remains only for old plans. */
function isOffered({ id }: BlockType): boolean {
  return id !== 'buddy_reading';
}

function listedTypes(config: TypesConfig): BlockType[] {
  // One filter for the list, the address and the first choice, so a type that isn't offered can't
  // be selected through its id either.
  return usableBlockTypes(config).filter(isOffered);
}

function listedOrFirst(config: TypesConfig, id: string | null): BlockType {
  const listed = listedTypes(config);
  // Falls back in three steps: the asked id, the first listed type, and a built-in one when the
  // list is empty. So the editor has a type to show even after all have been removed.
  return listed.find(type => type.id === id) ?? listed[0] ?? builtinType(config, 'silent_signal');
}
