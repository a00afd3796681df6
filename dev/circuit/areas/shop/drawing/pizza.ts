/*
 * Turns a pizza's name and description into a drawing. Words in the text decide between a calzone
 * and an open pizza, then the sauce and the toppings. Outlines, scorch marks and ground come from
 * the random source passed in, so the order of the calls is part of the result: another draw in
 * between changes what follows.
 */
import { pick, type Random } from '../../../../testing/random';
import { plate, scatter, scene, strew } from './scene';
import { toppingsFor } from './toppings';

/** A pizza from above, with what its description promises. */
export function pizza(name: string, about: string, random: Random): string {
  // Drops sentences about what is left out, up to their full stop, so that "Senza mozzarella."
  // does not put mozzarella on the pizza.
  const words = `${name}. ${about}`.replace(/(Senza|Niente) [^.]+\./g, '');
  const ground = pick(random, ['wood', 'wood', 'marble', 'slate', 'linen'] as const);
  if (/calzone/i.test(name)) return scene(ground, calzone(random, /fritto/i.test(name)));
  const isRed = /pomodoro|^rossa|marina|salame|pizza del mese/i.test(words);
  // Red wins over pumpkin when the text mentions both; without either the base is pale.
  const sauce = isRed ? '#c63a22' : /zucca/i.test(words) ? '#eda04a' : '#f3dfae';
  // Only marks more than 126 from the middle stay, which puts them on the crust around the sauce,
  // so fewer than 26 may remain.
  const burnt = scatter(random, 26, 148).filter(({ x, y }) => Math.hypot(x - 240, y - 180) > 126);
  return scene(
    ground,
    `${ground === 'wood' ? '' : plate(172)}
<g filter="url(#drop)"><path d="${roundish(random, 152)}" fill="url(#crust)"/></g>
${strew(burnt, '<ellipse rx="9" ry="5" fill="#6b3a17" opacity=".5"/>')}
<path d="${roundish(random, 127)}" fill="${sauce}"/>
<path d="${roundish(random, 121)}" fill="#fff" opacity=".08"/>
${toppingsFor(words, random, 110)}
<path d="M138 108A126 126 0 0 1 250 54" fill="none" stroke="#fff" stroke-width="9" stroke-linecap="round" opacity=".22"/>`,
  );
}

/** No oven makes a circle. */
function roundish(random: Random, radius: number): string {
  const corners = Array.from({ length: 14 }, (_, place) => {
    // Each corner strays at most 2.5 percent: a radius of 152 gives 148.2 to 155.8.
    const reach = radius * (0.975 + random() * 0.05);
    const angle = (place / 14) * 2 * Math.PI;
    return [240 + reach * Math.cos(angle), 180 + reach * Math.sin(angle)] as const;
  });
  const middle = (place: number) => {
    const [ax, ay] = corners[place % 14] as readonly [number, number];
    const [bx, by] = corners[(place + 1) % 14] as readonly [number, number];
    return `${((ax + bx) / 2).toFixed(1)} ${((ay + by) / 2).toFixed(1)}`;
  };
  // Corners serve as control points and the curve passes through the midpoints between them, which
  // keeps it smooth. The last curve ends at midpoint 14, which is midpoint 0 again.
  const curves = corners.map((_, place) => {
    const [x, y] = corners[(place + 1) % 14] as readonly [number, number];
    return `Q${x.toFixed(1)} ${y.toFixed(1)} ${middle(place + 1)}`;
  });
  return `M${middle(0)}${curves.join('')}Z`;
}

function calzone(random: Random, isFried: boolean): string {
  const folds = Array.from({ length: 11 }, (_, place) => {
    // Runs from 0.06 to 0.94 of a half turn, so the eleven folds lie evenly along the upper edge.
    const angle = Math.PI * (0.06 + place * 0.088);
    return `<circle cx="${(240 - 142 * Math.cos(angle)).toFixed()}" cy="${(222 - 116 * Math.sin(angle)).toFixed()}" r="14"/>`;
  });
  const bubbles = scatter(random, 12, 70, 240, 170);
  return `${plate(170)}
<g filter="url(#drop)"><path d="M92 228C92 60 388 60 388 228Q240 262 92 228Z" fill="${isFried ? '#d98a34' : '#e8b267'}"/>
<g fill="${isFried ? '#c97722' : '#dc9f50'}">${folds.join('')}</g></g>
${strew(bubbles, '<ellipse rx="12" ry="8" fill="#8f4f1d" opacity=".35"/><ellipse cx="-3" cy="-3" rx="6" ry="3" fill="#fff" opacity=".25"/>')}
${isFried ? '' : '<path d="M190 160C196 128 286 122 296 158S200 194 190 160Z" fill="#c63a22"/><path d="M228 152Q240 136 262 150Q244 164 228 152Z" fill="#2f8a3b"/>'}`;
}
