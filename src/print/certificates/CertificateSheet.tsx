/*
 * Lays out one A4 sheet of certificates, two halves with one certificate in each. The pair is
 * turned into a top and a bottom half, and the sheet around them shrinks its type if they don't
 * fit. All wording comes ready-made in the certificate; only the layout is decided here.
 */
import type { Certificate } from '../../rules/print/certificates.ts';
import { classNames } from '../../ui/class-names.ts';
import { hasIgboDot } from '../../ui/fields/insert-at-caret.ts';
import { KitSheet } from '../frame/KitSheet.tsx';
import { TwoHalves } from '../frame/TwoHalves.tsx';
import styles from './CertificateSheet.module.css';

export function CertificateSheet({
  number,
  pair,
}: {
  number: number;
  pair: readonly Certificate[];
}) {
  // An odd number of certificates leaves one on the last sheet. Then bottom is undefined, and
  // TwoHalves leaves out the cut line too.
  const [top, bottom] = pair.map(certificate => (
    <CertificateHalf key={certificate.key} certificate={certificate} />
  ));
  return (
    <KitSheet
      kind="kit-portrait"
      label={`Certificates sheet ${number}`}
      points={15}
      data-testid="cert-sheet"
    >
      <TwoHalves top={top} bottom={bottom} />
    </KitSheet>
  );
}

function CertificateHalf({ certificate }: { certificate: Certificate }) {
  // An empty name gets a style of its own in place of text. Lines and blanks are keyed by their
  // own wording, so no two lines of a certificate may be the same, and no two blanks.
  const { key, name, title, title_ig, lines, blanks, signature, footer } = certificate;
  return (
    <div class={styles.certificate} data-testid="certificate" data-key={key}>
      <div class={styles.head}>
        <p class={styles.club}>{footer}</p>
        <h2>{title}</h2>
        <p lang="ig" class={classNames(styles.igbo, hasIgboDot(title_ig) && 'igbo-dots')}>
          {title_ig}
        </p>
      </div>
      <p class={classNames(styles.name, !name && styles.nameLine)} data-testid="cert-name">
        {name}
      </p>
      <ul>
        {lines.map(line => (
          <li key={line}>{line}</li>
        ))}
      </ul>
      {blanks.map(prompt => (
        <p key={prompt} class={styles.prompt}>
          {prompt} <span />
        </p>
      ))}
      <p class={classNames(styles.prompt, styles.signature)}>
        {signature}: <span />
      </p>
    </div>
  );
}
