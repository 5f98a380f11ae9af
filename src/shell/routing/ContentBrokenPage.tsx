/*
 * Lists what is wrong in the built-in assessment content: the errors come ready-made from
 * `placementBundle`, are counted in a summary and stay folded until someone opens them.
 */
import { countText } from '../../base/figure-text.ts';
import { placementBundle } from '../../content/assessment/placement.ts';

/** In place of every page when the built-in assessment forms failed their checks. */
export function ContentBrokenPage() {
  const { errors } = placementBundle;
  // The list key joins path and message, so that several errors at one path stay apart.
  return (
    <div class="form">
      <h1>Assessment content is broken</h1>
      <p>
        The built-in assessment forms failed their checks, so assessments are switched off. Please
        tell the app maintainer and install an update when one is available.
      </p>
      <details>
        <summary>{countText(errors.length, 'problem')} found</summary>
        <ul>
          {errors.map(({ path, message }) => (
            <li key={`${path} ${message}`}>
              <code>{path}</code>: {message}
            </li>
          ))}
        </ul>
      </details>
    </div>
  );
}
