/*
 * Sets a page's main heading and a small tag side by side.
 */
import { Chip } from '../../ui/Chip.tsx';

export function TaggedTitle(props: { title: string; tag: string; tagTestid?: string }) {
  return (
    <div class="row">
      <h1>{props.title}</h1>
      <Chip data-testid={props.tagTestid}>{props.tag}</Chip>
    </div>
  );
}
