/** The name of a locale such as "en_US" from a language tag such as "en-US"; null when it is no such tag. */
export function localeName(languageTag: string | null): string | null {
  if (!languageTag) return null;
  try {
    const { language, region } = new Intl.Locale(languageTag);
    return region ? `${language}_${region}` : language;
  } catch {
    return null;
  }
}
