const TALL_MODELS = ['iphone10,3', 'iphone10,6', 'iphone11', 'iphone12'];

/** Whether a device model, such as "iPhone12,1", is an iPhone without a home button. */
export function isTallIphone(model: string | false): boolean {
  const name = (model || '').toLowerCase();
  if (!name.includes('iphone')) return false;
  const version = parseFloat(name.replace('iphone', '').replaceAll(',', '.'));
  return version > 10.3 || TALL_MODELS.some((tall) => name.includes(tall));
}
