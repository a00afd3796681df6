import { checkAndroidBundle } from '../../scripts/bundle';

checkAndroidBundle().then((size) => console.log(`Android bundle: ${(size / 1e6).toFixed(1)} MB`));
