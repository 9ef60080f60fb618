import type { PassDataService } from '../../../../core/navigation/hand-over';

/** What the screens of a location hand to each other. */
interface HandedLocation {
  id: string;
  name: string;
}

export function handLocation(handOver: PassDataService, { id, name }: HandedLocation): void {
  handOver.addData({ id, name });
}

/** Empty when it was another location, or none: a reload loses it. */
export function handedName(handOver: PassDataService, locationId: string): string {
  const location = handOver.getData<HandedLocation>();
  return location?.id === locationId ? location.name : '';
}
