const COUNTRIES = ['Canada', 'Germany', 'Norway', 'Russia', 'USA'] as const;

export interface MedalCount {
  Country: string;
  Gold: number;
  Silver: number;
  Bronze: number;
  Total: number;
}

type Medals = [gold: number, silver: number, bronze: number];

/** Sample figures for charts: medals of five winters, by year. No screen shows them. */
export const results: Readonly<Record<string, readonly MedalCount[]>> = {
  1994: counts([3, 6, 4], [9, 7, 8], [10, 11, 5], [11, 8, 4], [6, 5, 2]),
  1998: counts([6, 5, 4], [12, 9, 8], [10, 10, 5], [9, 6, 3], [6, 3, 4]),
  2002: counts([7, 3, 7], [12, 16, 8], [13, 5, 7], [5, 4, 4], [10, 13, 11]),
  2006: counts([7, 10, 7], [11, 12, 6], [2, 8, 9], [8, 6, 8], [9, 9, 7]),
  2010: counts([14, 7, 5], [10, 13, 7], [9, 8, 6], [3, 5, 7], [9, 15, 13]),
};

/** The totals of each country as a line of a chart. */
export const summary = COUNTRIES.map((country, place) => ({
  className: `.${country}`,
  country,
  data: Object.entries(results).map(([year, rows]) => ({ x: Number(year), y: rows[place].Total })),
}));

function counts(...medals: Medals[]): MedalCount[] {
  return medals.map(([Gold, Silver, Bronze], place) => ({
    Country: COUNTRIES[place],
    Gold,
    Silver,
    Bronze,
    Total: Gold + Silver + Bronze,
  }));
}
