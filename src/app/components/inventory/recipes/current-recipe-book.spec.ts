/*
 * Checks which recipe book is picked for an outlet's variant, with and without a match.
 */
import { currentRecipeBook, variantIn } from './current-recipe-book';

/**
 * An omitted variantId gives a book without a variant, while null gives one whose variant has no
 * id.
 */
const book = (id: string, status: string, variantId?: string | null) => ({
  recipeBook: { id, status, ...(variantId !== undefined && { variant: { id: variantId } }) },
});

it.each<[string, unknown, ReturnType<typeof book>[], string | undefined]>([
  ['a book for all', '0', [book('1', 'Current', '7'), book('2', 'Current', '0')], '2'],
  [
    'the first of two',
    null,
    [book('1', 'Retired'), book('2', 'Current'), book('3', 'Current')],
    '2',
  ],
  ['one whose variant has no id', '', [book('1', 'Current', null)], '1'],
  ['the outlet’s own book', 7, [book('1', 'Current'), book('2', 'Current', '7')], '2'],
  ['no book of others', '7', [book('1', 'Current'), book('2', 'Retired', '7')], undefined],
])('%s is in use where the variant is %j', (_which, variant, entries, expected) => {
  // The variant passes through variantIn, so the number 7 finds the book of '7'.
  expect(currentRecipeBook(entries, variantIn(variant))?.id).toBe(expected);
});
