import { build } from '../../scripts/build.mjs';

/** Browser tests always see the present sources. */
export default () => build(console.log);
