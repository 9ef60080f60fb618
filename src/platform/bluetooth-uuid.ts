/** The full form of a service's or characteristic's id; those of the Bluetooth standard have a short one, such as "180a". */
export function fullUuid(uuid: string): string {
  const id = uuid.toLowerCase();
  return id.length === 4 ? `0000${id}-0000-1000-8000-00805f9b34fb` : id;
}
