/*
 * Shows what the class talks about before reading: the cover with prompts in Igbo on one side, the
 * key words in a table on the other. Everything comes from the preview stage of the pack, and
 * nothing is kept or sent. Each part that a pack may lack has its own stand-by text, so a pack
 * without prompts or words still gives a usable panel.
 */
import { IGBO_PROMPT_PLACEHOLDER, type PreteachWord } from '../../rules/stories/pack/story-pack.ts';
import { type OpenedStory, storyImageUrl } from '../../rules/stories/story-entry.ts';
import { Card } from '../../ui/layout/Card.tsx';
import { type Column, DataTable } from '../../ui/layout/DataTable.tsx';
import { IgboText } from './IgboText.tsx';
import styles from './PreviewPanel.module.css';

/**
 * These columns depend on no props, so one array serves every drawing. A word without a gloss
 * still gets its row, with the placeholder in the Igbo column.
 */
const KEY_WORD_COLUMNS: Column<PreteachWord>[] = [
  { label: 'English', cell: word => <b class="kid-text">{word.en}</b> },
  { label: 'Igbo', cell: word => <IgboText text={word.igbo_gloss} /> },
  { label: 'Do this', cell: word => word.gesture_cue },
];

/** Before reading: the cover, a talk in Igbo and the key words. */
export function PreviewPanel({ story }: { story: OpenedStory }) {
  const { title, cover_image, preview_stage } = story.pack;
  const { igbo_background_prompts: prompts, preteach_vocab: words } = preview_stage;
  // Without an address for the cover the picture is left out, and the talk starts with its
  // heading.
  const cover = storyImageUrl(story, cover_image);
  return (
    <Card title="Preview · Igbo and pictures" data-testid="stage-preview">
      <div class={styles.columns}>
        <div class={styles.talk}>
          {cover && <img class={styles.cover} src={cover} alt={`Cover of ${title}`} />}
          <h3>Talk about it in Igbo</h3>
          {prompts.length > 0 ? (
            <ul lang="ig" class="igbo-dots">
              {prompts.map((prompt, index) => (
                <li key={index}>{prompt}</li>
              ))}
            </ul>
          ) : (
            <div>
              <p class="muted" data-testid="igbo-placeholder">
                <i>{IGBO_PROMPT_PLACEHOLDER}</i>
              </p>
              <p>Look at the cover together and ask what they see, in Igbo.</p>
            </div>
          )}
        </div>
        <div class={styles.words}>
          <h3>Key words</h3>
          <DataTable
            label="Key words"
            columns={KEY_WORD_COLUMNS}
            rows={words}
            rowKey={word => words.indexOf(word)}
            empty={<p class="muted">This book has no key words yet.</p>}
          />
        </div>
      </div>
    </Card>
  );
}
