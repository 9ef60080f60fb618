import type { Camera, DeviceHttp } from '../ports';

/** Screens offer no photos without a device. */
export const noCamera: Camera = {
  present: false,
  take: async () => null,
};

export const noDeviceHttp: DeviceHttp = {
  present: false,
  get: async () => {
    throw new Error('A page sends its requests through the browser');
  },
};
