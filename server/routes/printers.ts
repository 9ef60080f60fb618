/*
 * Keeps the label printers of each outlet in call.world.printers. Single printers are found
 * through the outlet in the path, so one that belongs to another outlet counts as missing.
 */
import { Refusal, type Call, type Service } from '../service';
import { labelStocks, type PrinterRecord } from '../sample/printers';

export function printerRoutes(service: Service): void {
  service.get('printing/labelStocks/:corporateId', (call) => {
    call.corporate(call.param('corporateId'));
    return labelStocks;
  });

  service.get('printing/printers/:outletId', (call) => {
    const platform = call.query('platform');
    return ofOutlet(call).filter((printer) => !platform || printer.osConfiguration === platform);
  });

  service.get('printing/printers/:outletId/:printerId', known);

  service.post('printing/printers/:outletId', (call) => {
    const printer = checked(call, call.world.newId());
    call.world.printers.push(printer);
    return printer;
  });

  service.put('printing/printers/:outletId/:printerId', (call) => {
    const before = known(call);
    const printer = checked(call, before.id);
    // The new record takes the old one's place, so the order of the list holds. It replaces the
    // whole record: a field that was not sent is gone afterwards.
    call.world.printers[call.world.printers.indexOf(before)] = printer;
    return printer;
  });

  service.delete('printing/printers/:outletId/:printerId', (call) => {
    // known throws for a missing printer before splice runs. An index of -1 would remove the last
    // printer of the list.
    call.world.printers.splice(call.world.printers.indexOf(known(call)), 1);
  });
}

function ofOutlet(call: Call): PrinterRecord[] {
  const outlet = call.outlet(call.param('outletId'));
  return call.world.printers.filter((printer) => printer.companyId === outlet.id);
}

function known(call: Call): PrinterRecord {
  const id = call.param('printerId');
  const printer = ofOutlet(call).find((entry) => entry.id === id);
  if (!printer) throw new Refusal(404, 'There is no such label printer in this outlet.');
  return printer;
}

function checked(call: Call, id: string): PrinterRecord {
  call.text('name');
  call.text('printerType');
  // Id and outlet come after the body, so a body cannot move a printer to another outlet or give
  // it another id.
  return { ...call.body, id, companyId: call.outlet(call.param('outletId')).id };
}
