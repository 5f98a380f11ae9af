/*
 * Puts the block type page together from the list, the form and the preview. One editor is made
 * for the club and shared, so the type picked in the list is the one the form edits and the
 * preview draws. The club's config is passed along separately for telling which built-in types
 * have been changed.
 */
import { isBuiltinEdited } from '../../rules/course/plan/block-types/block-types.ts';
import type { Cohort } from '../../rules/model/club-config.ts';
import { WithClub } from '../../shell/WithClub.tsx';
import { PageHeader } from '../../ui/layout/PageHeader.tsx';
import { Alert } from '../../ui/status/Alert.tsx';
import { BlockForm } from './BlockForm.tsx';
import { BlockPreview } from './BlockPreview.tsx';
import styles from './Blocks.module.css';
import { BlockTypeList } from './BlockTypeList.tsx';
import { useBlockEditor } from './use-block-editor.ts';

/** The kinds of block that session plans are made of: the built-in ones and the club's own. */
export function Blocks() {
  return (
    <WithClub title="Blocks" icon="teach">
      {club => <ClubBlocks club={club} />}
    </WithClub>
  );
}

function ClubBlocks({ club }: { club: Cohort }) {
  // The editor hook needs a club, so it sits in this inner component, which is rendered with the
  // club that WithClub hands over.
  const editor = useBlockEditor(club);
  const { type } = editor;
  return (
    <div class="page">
      <PageHeader
        title="Blocks"
        lede="What each kind of block has: the setting on its row in Schedule Builder, its settings, and what the big screen shows."
        underTabs
      />
      {!editor.mayEdit && (
        <Alert data-testid="blocks-readonly">Only the lead teacher can change block types.</Alert>
      )}
      <div class={styles.editor}>
        <BlockTypeList editor={editor} config={club.config} />
        <BlockForm
          editor={editor}
          clubId={club.cohort_id}
          isEdited={isBuiltinEdited(club.config, type.id)}
        />
        <BlockPreview type={type} />
      </div>
    </div>
  );
}
