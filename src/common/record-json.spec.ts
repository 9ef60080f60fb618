/*
 * Checks that ids turn into text when records are parsed and go out again in the form in which
 * they came, even after records are copied, merged or changed.
 */
import { idAs, idAsReceived, parseRecords, recordsToJson } from './record-json';

interface Line {
  id: string;
  productId: string;
  quantity: number;
}

describe('records as JSON', () => {
  // `companyId` is text from the start and has to keep its quotes on the way back; `paid` and
  // `PAID` merely end like ids and stay numbers.
  const received =
    '{"id":12,"companyId":"12","typeIds":[1,2],"paid":1,"PAID":1,"product-id":7,"lines":[{"id":3,"productId":4,"quantity":5}]}';

  it('has every id as text, and nothing else', () => {
    // Plain JSON drops the symbol keys that mark numeric ids, which leaves just the visible fields
    // to compare.
    expect(JSON.parse(JSON.stringify(parseRecords(received)))).toEqual({
      id: '12',
      companyId: '12',
      typeIds: ['1', '2'],
      paid: 1,
      PAID: 1,
      'product-id': '7',
      lines: [{ id: '3', productId: '4', quantity: 5 }],
    });
  });

  it('gives each id back in the form in which it came, from copies and merged records too', () => {
    const count = parseRecords<{ lines: Line[] }>(received);
    const [line] = count.lines;
    const merged = { ...parseRecords<object>('{"locationId":8}'), ...line, quantity: 6 };
    // The text is compared whole, so field order counts: `locationId` was spread first and leads
    // the line.
    expect(recordsToJson({ ...count, lines: [merged] })).toBe(
      received.replace('[{', '[{"locationId":8,').replace('"quantity":5', '"quantity":6'),
    );
  });

  it('leaves an id alone that was put in the place of a number and is none', () => {
    const line = parseRecords<Line>('{"id":3,"productId":4}');
    // The marks outlive the new values: "5" goes out as 5, but "003" would come back as "3" and so
    // stays text.
    expect(recordsToJson({ ...line, id: '003', productId: '5' })).toBe(
      '{"id":"003","productId":5}',
    );
  });

  it('tells 2 from "2" where it matters', () => {
    const [number, text] = parseRecords<Line[]>('[{"id":2},{"id":"2"}]');
    expect(number.id).toBe(text.id);
    expect([idAsReceived(number, 'id'), idAsReceived(text, 'id')]).toEqual([2, '2']);
    const bodies = [number, text].map((product) => idAs('productId', product));
    expect(recordsToJson(bodies)).toBe('[{"productId":2},{"productId":"2"}]');
  });
});
