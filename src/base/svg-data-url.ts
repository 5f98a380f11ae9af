/** The address under which an `<img>` shows a picture that exists only as SVG text. */
export function svgDataUrl(svg: string): string {
  return `data:image/svg+xml,${encodeURIComponent(svg)}`;
}
