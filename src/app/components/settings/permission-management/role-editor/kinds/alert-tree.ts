import type {
  AlertCategory,
  AlertMessageType,
} from '../../../../../../common/permissions/corporate-records';

/** A category of messages, or a single type of message. */
export interface AlertNode {
  id: string;
  name: string;
  isCategory: boolean;
  /** Message types come before categories. */
  items: AlertNode[];
}

export interface AlertRow {
  node: AlertNode;
  /** 0 at the top. */
  level: number;
  /** Undefined for what has nothing below it to show. */
  isOpen?: boolean;
}

/** What lies deeper does not show. */
const DEEPEST = 2;

/** What lacks its category, or its parent, has no place in the tree. */
export function alertTree(
  categories: readonly AlertCategory[],
  messageTypes: readonly AlertMessageType[],
): readonly AlertNode[] {
  const nodes = categories.map((category): AlertNode => {
    return { ...category, name: category.name ?? '', isCategory: true, items: [] };
  });
  const add = (node: AlertNode, parentId: string) =>
    nodes.find(({ id }) => id === parentId)?.items.push(node);
  for (const messageType of messageTypes) {
    add(
      { ...messageType, name: messageType.name ?? '', isCategory: false, items: [] },
      messageType.categoryId,
    );
  }
  // The parent of a top category is 0; ids are text.
  const isTop = (index: number) => categories[index].parentCategoryId === '0';
  for (const [index, { parentCategoryId }] of categories.entries()) {
    if (!isTop(index)) add(nodes[index], parentCategoryId);
  }
  return nodes.filter((_, index) => isTop(index));
}

/** The tree line by line, as far as it is open. */
export function alertRows(
  nodes: readonly AlertNode[],
  opened: ReadonlySet<AlertNode>,
  level = 0,
): readonly AlertRow[] {
  return nodes.flatMap((node) => {
    const canOpen = level === 0 || (level < DEEPEST && node.items.length > 0);
    if (!canOpen) return { node, level };
    const isOpen = opened.has(node);
    return [{ node, level, isOpen }, ...(isOpen ? alertRows(node.items, opened, level + 1) : [])];
  });
}
