/*
 * Keeps the register of mobile devices, where a device identifier and an application together find
 * a record. Registering again keeps the id that was given the first time, while an update names
 * the record by that id. Both go through `save`, which replaces the whole record.
 */
import { randomUUID } from 'node:crypto';
import type { DeviceRecord } from '../sample/devices';
import { Refusal, type Call, type Service } from '../service';

export function deviceRoutes(service: Service): void {
  // An empty record tells that the device is not known yet.
  service.get('mobile-device/uuid/:uuid/:application', (call) => {
    return known(call, call.param('uuid'), call.param('application')) ?? {};
  });

  service.post('mobile-device', (call) => {
    const uuid = call.text('deviceIdentifier');
    const application = call.text('velmicApp');
    // The same device with another application is a separate record with its own id.
    const existing = known(call, uuid, application);
    return save(call, existing?.id ?? randomUUID());
  });

  service.put('mobile-device/:id', (call) => {
    const id = call.param('id');
    if (!call.world.devices.some((device) => device.id === id)) {
      throw new Refusal(404, 'There is no such device.');
    }
    return save(call, id);
  });
}

function known(call: Call, uuid: string, application: string): DeviceRecord | undefined {
  return call.world.devices.find(
    (device) => device.deviceIdentifier === uuid && device.velmicApp === application,
  );
}

function save(call: Call, id: string): DeviceRecord {
  const { devices } = call.world;
  const sent = call.body as DeviceRecord;
  const snsEndpoint = sent.deviceToken ? `endpoint/${id}` : null;
  // `id` and `snsEndpoint` stand after the spread so that values in the body cannot replace them.
  // Without a device token the endpoint becomes null, even if there was one before.
  const device = { ...sent, id, snsEndpoint };
  const place = devices.findIndex((entry) => entry.id === id);
  // An unknown id has place -1; splicing at the end then appends. Otherwise one entry is replaced
  // where it stands, and fields that the body leaves out are gone.
  devices.splice(place < 0 ? devices.length : place, 1, device);
  return device;
}
