/*
 * Draws the logo as a square image. The browser picks a file by drawn width and screen density: 48
 * px at density 2 needs 96 px, so the small one is enough.
 */
import smallLogo from '../../ui/logo/logo-96.png';
import largeLogo from '../../ui/logo/logo-320.png';

interface BrandLogoProps {
  size?: number;
  alt?: string;
}

export function BrandLogo({ size = 48, alt = 'Zembri Lumbrel, VRNH' }: BrandLogoProps) {
  return (
    <img
      src={size <= 48 ? smallLogo : largeLogo}
      srcset={`${smallLogo} 96w, ${largeLogo} 320w`}
      sizes={`${size}px`}
      width={size}
      height={size}
      alt={alt}
      decoding="async"
      draggable={false}
      data-testid="brand-logo"
    />
  );
}
