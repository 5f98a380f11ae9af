/*
 * Shows headings, running text and the special text classes with sample sentences, to compare
 * their type. It has no state. The Igbo sample is marked with lang="ig", so that browsers and
 * screen readers don't take it for English.
 */
import { Dotted } from '../Dotted.tsx';
import { Card } from '../layout/Card.tsx';

export function Words() {
  return (
    <Card title="Words">
      <h1>Page heading</h1>
      <h2>Section heading</h2>
      <h3>Smaller heading</h3>
      <p>
        Plain text with <strong>strong words</strong> and <a href="#/help">how to begin</a>.
      </p>
      <p class="muted">Said more quietly.</p>
      <p>
        <Dotted parts={['Dotted', 'its parts', 'stay whole']} />
      </p>
      <p class="kid-text">kid-text: ship, boat, drum, ọkụkọ, ṅụọ</p>
      <p class="reading">
        reading: Ada has a red boat. She takes it to the river in the morning, and her brother
        comes, too.
      </p>
      <p class="reading igbo-dots" lang="ig">
        igbo-dots: Ọkụkọ na-eri ọka. Ụmụ anyị na-agụ akwụkwọ.
      </p>
    </Card>
  );
}
