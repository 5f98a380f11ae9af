import { countText } from '../../base/figure-text.ts';

interface ContentProblem {
  path: string;
  message: string;
}

/** In place of every page when the built-in assessment forms failed their checks. */
export function ContentBrokenPage({ errors }: { errors: readonly ContentProblem[] }) {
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
