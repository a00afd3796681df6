/**
 * Runs in a page with a canvas: five seconds of a pizza in a wood oven, as the base64 of a film. It is a text, since
 * what is compiled here would not run there.
 */
export const oven = `(async () => {
  const canvas = document.querySelector('canvas');
  const { width, height } = canvas;
  const draw = canvas.getContext('2d');
  const seconds = 5;
  const flames = Array.from({ length: 26 }, (_, place) => ({
    x: 40 + (place * 53) % 150, reach: 70 + (place * 37) % 110, wide: 16 + (place * 29) % 22, turn: place * 1.7,
  }));
  const round = (x, y, wide, high, colour) => {
    draw.fillStyle = colour;
    draw.beginPath();
    draw.ellipse(x, y, wide, high, 0, 0, 7);
    draw.fill();
  };

  function flame({ x, reach, wide, turn }, time) {
    const high = reach * (0.75 + 0.25 * Math.sin(time * 9 + turn));
    const lean = 14 * Math.sin(time * 4 + turn * 2);
    const glow = draw.createLinearGradient(0, 360, 0, 360 - high);
    glow.addColorStop(0, '#fff2b0cc');
    glow.addColorStop(0.35, '#ffab2eaa');
    glow.addColorStop(1, '#e2341200');
    draw.fillStyle = glow;
    draw.beginPath();
    draw.moveTo(x - wide, 360);
    draw.quadraticCurveTo(x - wide, 360 - high * 0.5, x + lean, 360 - high);
    draw.quadraticCurveTo(x + wide, 360 - high * 0.5, x + wide, 360);
    draw.fill();
  }

  function pizza(time) {
    draw.save();
    draw.translate(205, 425);
    draw.scale(1, 0.42);
    draw.rotate(time * 0.7);
    round(0, 0, 112, 112, '#c98a3f');
    round(0, 0, 94, 94, '#c63a22');
    for (let place = 0; place < 11; place++) {
      const far = 20 + (place * 31) % 58;
      const bubble = 13 + 2 * Math.sin(time * 6 + place);
      round(far * Math.cos(place * 2.4), far * Math.sin(place * 2.4), bubble, bubble, '#fff3d9');
    }
    for (const turn of [0.4, 2.5, 4.6]) round(46 * Math.cos(turn), 46 * Math.sin(turn), 15, 8, '#2f8a3b');
    draw.restore();
  }

  function picture(time) {
    const heat = 0.85 + 0.15 * Math.sin(time * 7);
    draw.fillStyle = '#8d4b32';
    draw.fillRect(0, 0, width, height);
    draw.strokeStyle = '#6f3723';
    draw.lineWidth = 4;
    for (let row = 0; row < 22; row++) {
      for (let brick = -1; brick < 6; brick++) {
        draw.strokeRect(brick * 72 + (row % 2) * 36, row * 30, 72, 30);
      }
    }
    draw.save();
    draw.beginPath();
    draw.moveTo(24, 500);
    draw.lineTo(24, 330);
    draw.bezierCurveTo(24, 90, 336, 90, 336, 330);
    draw.lineTo(336, 500);
    draw.closePath();
    draw.clip();
    const fire = draw.createRadialGradient(110, 330, 10, 110, 330, 330 * heat);
    fire.addColorStop(0, '#ffb347');
    fire.addColorStop(0.5, '#a33a12');
    fire.addColorStop(1, '#200b06');
    draw.fillStyle = fire;
    draw.fillRect(0, 0, width, 520);
    draw.fillStyle = '#4b2a1c';
    draw.fillRect(0, 360, width, 160);
    for (const one of flames) flame(one, time);
    pizza(time);
    draw.restore();
    draw.fillStyle = '#5a2d1d';
    draw.fillRect(0, 500, width, 26);
  }

  picture(0);
  const recorder = new MediaRecorder(canvas.captureStream(25), {
    mimeType: 'video/webm;codecs=vp8', videoBitsPerSecond: 700000,
  });
  const parts = [];
  recorder.ondataavailable = ({ data }) => parts.push(data);
  const ended = new Promise((resolve) => { recorder.onstop = resolve; });
  recorder.start();
  const start = performance.now();
  await new Promise((done) => requestAnimationFrame(function next(now) {
    const time = Math.max(0, now - start) / 1000;
    picture(time);
    if (time < seconds) requestAnimationFrame(next);
    else done();
  }));
  recorder.stop();
  await ended;
  const bytes = new Uint8Array(await new Blob(parts).arrayBuffer());
  let text = '';
  for (const byte of bytes) text += String.fromCharCode(byte);
  return btoa(text);
})()`;
