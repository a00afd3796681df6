import { joinCircuit } from './dev/preview/joinCircuit';

const piece = new URLSearchParams(location.search).get('piece');

joinCircuit().then(
  () => (piece ? require('./dev/preview/pieces').showPiece(piece) : require('./src/app/start')),
  (failure: Error) => {
    document.body.textContent = failure.message;
  },
);
