import { ListSearch } from '../../core/widgets/search-bar/list-search';

/** The search of a list of orders or supplier documents. */
export class OrderSearch extends ListSearch {
  constructor(placeholder = 'Search supplier, references, etc.') {
    super(placeholder, true);
  }
}
