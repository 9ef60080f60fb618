import { SimulatedBlue2, SimulatedThermapen, SimulatedWand } from './simulated-thermometer';

/** One thermometer of each kind, under the id that the phone's system gives it. */
export function thermometersNearby(platform: 'android' | 'ios') {
  const id = (android: string, ios: string) => (platform === 'android' ? android : ios);
  return {
    thermapen: new SimulatedThermapen(
      id('D0:5F:B8:27:91:3C', '0D9A6F52-4B1E-4E8B-A6C7-5C2F90E1913C'),
      'ThermapenBlue 20417',
    ),
    blue2: new SimulatedBlue2(
      id('A4:34:F1:6E:02:58', '7C41E8B3-92D5-47A0-B8F6-13D7AC4E0258'),
      'Blue2 0318',
    ),
    wand: new SimulatedWand(
      id('E8:9F:6D:14:C7:A1', 'F3B60C97-1E24-4D7C-9A85-6B0E52D9C7A1'),
      'WandBlue 77',
    ),
  };
}
