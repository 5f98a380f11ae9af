import { IGBO_PROMPT_PLACEHOLDER } from '../../rules/stories/pack/story-pack.ts';

/** An Igbo text of a pack, or the note that nobody has written it yet. */
export function IgboText({ text }: { text: string | undefined }) {
  if (text?.trim()) return <span lang="ig">{text}</span>;
  return <i class="muted">{IGBO_PROMPT_PLACEHOLDER}</i>;
}
