import './dev/preview/phoneEngine';
import { joinCircuit } from './dev/preview/joinCircuit';
import { takePhone } from './src/platform/pageStorage';

const piece = new URLSearchParams(location.search).get('piece');

Promise.all([joinCircuit(), takePhone()]).then(
  () => (piece ? require('./dev/preview/pieces').showPiece(piece) : require('./src/app/start')),
  (failure: Error) => {
    document.body.textContent = failure.message;
  },
);
