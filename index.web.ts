import './dev/preview/phoneEngine';
import { joinCircuit } from './dev/preview/joinCircuit';
import { takePhone } from './src/platform/pageStorage';

const example = new URLSearchParams(location.search).get('example');

Promise.all([joinCircuit(), takePhone()]).then(
  () => (example ? require('./dev/preview/examples').showExample(example) : require('./src/app/start')),
  (failure: Error) => {
    document.body.textContent = failure.message;
  },
);
