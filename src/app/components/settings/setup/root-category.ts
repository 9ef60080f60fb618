/** Stands at the head of every path through a tree of categories. */
export const ROOT_CATEGORY = { id: 'allcategories', description: 'All Categories' };
