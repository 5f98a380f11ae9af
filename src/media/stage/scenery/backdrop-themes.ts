/**
 * Holds the landscape colours as plain data, one entry for each theme. `satisfies` checks every
 * entry against the interface, while `as const` keeps the exact keys, from which the type of theme
 * names is derived; a new entry thus becomes a valid name by itself. The drawing code picks many
 * colours by their position, so the order within a tuple matters as much as its length.
 */
type Two = readonly [string, string];
type Three = readonly [string, string, string];

/** Colours of a gradient run from the top down; those of a plant from its dark side to its light one. */
export interface BackdropTheme {
  readonly sky: readonly string[];
  readonly cloud: Three;
  /**
   * A flat fill for a copy of the cloud's outline that lies a little to the lower right, behind
   * the gradient body.
   */
  readonly cloudShade: string;
  readonly far: Two;
  readonly mid: Two;
  /**
   * Painted as three discs in this order, each smaller and further to the upper left than the one
   * before, so the first colour must be the one for the largest disc.
   */
  readonly tree: Three;
  /**
   * Used in order like the tree's, and the first one also fills the large tufts at the front of
   * the ground.
   */
  readonly bush: Three;
  readonly ground: Three;
  readonly tuft: string;
}

export const BACKDROP_THEMES = {
  day: {
    sky: ['#6FBDF5', '#A9DCFC', '#E4F5FF', '#FFF3D9'],
    cloud: ['#FFFFFF', '#F4FAFF', '#CBE4F8'],
    cloudShade: '#B7D7F2',
    far: ['#B5DEC4', '#9CCFB0'],
    mid: ['#9BD07A', '#6FB35C'],
    tree: ['#4C9A55', '#66B264', '#8CCB78'],
    bush: ['#5FA34E', '#80BE60', '#A9D97E'],
    ground: ['#F2D6A2', '#E5BD7F', '#CF9F63'],
    tuft: '#6BAA4F',
  },
  warm: {
    sky: ['#FFD66B', '#FFE794', '#FFF6C9', '#FFFBE6'],
    cloud: ['#FFFFFF', '#FFF8DC', '#FFE49A'],
    cloudShade: '#FFD978',
    far: ['#D8E59A', '#C3D780'],
    mid: ['#A8D06C', '#7DB453'],
    tree: ['#549B4E', '#72B15A', '#9ACB6E'],
    bush: ['#5C9C47', '#82BA58', '#AFD676'],
    ground: ['#D29B63', '#B98350', '#9A683C'],
    tuft: '#6FA044',
  },
  lilac: {
    sky: ['#B9A8FF', '#D2C6FF', '#EAE4FF', '#FFF0F4'],
    cloud: ['#FFFFFF', '#F7F4FF', '#DCD2FF'],
    cloudShade: '#CDBFFA',
    far: ['#CFC6F2', '#BDB2EA'],
    mid: ['#B3C9C4', '#93B3AA'],
    tree: ['#6E9C8C', '#86B29C', '#A8CDB2'],
    bush: ['#7FA88C', '#9CC19C', '#BEDAB0'],
    ground: ['#E7D3E6', '#D5BAD2', '#C0A0BC'],
    tuft: '#8BAE90',
  },
  cream: {
    sky: ['#FFE9B8', '#FFF1D2', '#FFF8E8', '#FFFCF4'],
    cloud: ['#FFFFFF', '#FFFBF0', '#FFEFC9'],
    cloudShade: '#FCE6B4',
    far: ['#EFE8BE', '#E6DEAC'],
    mid: ['#D3E2A4', '#BCD18A'],
    tree: ['#94B871', '#AAC983', '#C4DB9C'],
    bush: ['#9FC177', '#B8D48C', '#D3E6A8'],
    ground: ['#F3DEB4', '#E8CB98', '#DAB77F'],
    tuft: '#A3BF6E',
  },
  sunset: {
    sky: ['#FFB45E', '#FFCF6E', '#FFE79C', '#FFF5CE'],
    cloud: ['#FFF9EA', '#FFEDC2', '#FFCD86'],
    cloudShade: '#FFBC74',
    far: ['#E9C77E', '#DDB46A'],
    mid: ['#BFC265', '#97A64E'],
    tree: ['#6F8E43', '#8CA44F', '#B1BF62'],
    bush: ['#729246', '#95AE53', '#BECB6C'],
    ground: ['#E6B573', '#D19A5B', '#B47E45'],
    tuft: '#85994A',
  },
} as const satisfies Record<string, BackdropTheme>;

export type ThemeName = keyof typeof BACKDROP_THEMES;
