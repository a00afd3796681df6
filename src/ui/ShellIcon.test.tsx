import { render } from '@testing-library/react-native';
import { Path } from 'react-native-svg';
import { iconPaths } from './iconPaths';
import { ShellIcon } from './ShellIcon';

const names =
  'Share2, Facebook, Instagram, Mail, Radio, UserPlus, Network, WhatsApp, Coffee, Cake, IceCream, UtensilsCrossed, PackageCheck, ArrowUp, Reply, Forward, BellOff, Eye, EyeOff, MoreVertical, Ban, ArrowUpRight, Share, Image, Upload, Calendar, Sparkles, Award, Zap, Play, Clock, Pizza, Star, Activity, Search, Close, List, MapView, Locate, Plus, Minus, MapPin, Bell, Save, User, Chat, Stats, NetworkGraph, Trophy, Crown, Medal, Magic, QR, Camera, Home, Tasti veloci, Gestione, PV, Copy, Alert, Printer, Team, Driver, Ordina, Consegne, Wallet, Rete, Store, Bike, Shield, Bag, History, Sun, Moon, Monitor, Book, Chevron, ChevronRight, ChevronLeft, Edit, Clipboard, Phone, Wrench, Rocket, Headset, ChevronDown, ChevronUp, Navigation, TrendingUp, Send, Euro, Trash, Altro, Gauge, HandCoins, Settings, Truck, Briefcase, Edit2, Headphones, ShieldCheck, ArrowRight, AlertTriangle, CheckCircle, Coins, Gift, TrendingDown, RotateCcw, ShoppingCart, Download, Refresh, MessageCircle, Heart, Bookmark, Megaphone, MessageSquare, Users, Building2, LogOut, UserCheck, CalendarDays, BarChart3, Check, ArrowLeft, Mic, ShieldOff, CheckCheck, Wine, Square, BriefcaseBusiness'.split(
    ', ',
  );

type Point = [x: number, y: number];

const argumentCount: Record<string, number> = { M: 2, L: 2, H: 1, V: 1, C: 6, S: 4, Q: 4, A: 7, Z: 0 };

/** The path's steps in absolute coordinates; throws on anything that is not a path. */
function* steps(path: string): Generator<{ command: string; from: Point; values: number[]; to: Point }> {
  let from: Point = [0, 0];
  let start: Point = [0, 0];
  for (const [, letter = '', rest = ''] of path.matchAll(/([a-z])([^a-z]*)/gi)) {
    const command = letter.toUpperCase();
    const relative = letter !== command;
    const numbers = (rest.match(/-?(\d+\.?\d*|\.\d+)/g) ?? []).map(Number);
    const count = argumentCount[command];
    const whole =
      count === 0 ? numbers.length === 0 : count && numbers.length > 0 && numbers.length % count === 0;
    if (!whole) throw new Error(`Not a path at "${letter}${rest}"`);
    for (let at = 0; at === 0 || at < numbers.length; at += count || 1) {
      const values = numbers.slice(at, at + (count ?? 0));
      const [dx, dy] = relative ? from : [0, 0];
      const [x = 0, y = 0] = values.slice(-2);
      let to: Point = [x + dx, y + dy];
      if (command === 'H') to = [x + dx, from[1]];
      if (command === 'V') to = [from[0], x + dy];
      if (command === 'Z') to = start;
      if (command === 'M') start = to;
      const controls = 'CSQ'.includes(command) ? values.map((value, i) => value + (i % 2 ? dy : dx)) : values;
      yield { command, from, values: controls, to };
      from = to;
    }
  }
}

/** Points along an unturned elliptic arc. */
function arcPoints(from: Point, [rx = 1, ry = 1, , large, sweep]: number[], to: Point): Point[] {
  const half: Point = [(from[0] - to[0]) / 2 / rx, (from[1] - to[1]) / 2 / ry];
  const reach = Math.hypot(...half);
  const radius = Math.max(1, reach);
  const side = (large === sweep ? -1 : 1) * Math.sqrt(radius ** 2 - reach ** 2);
  const centre: Point = [
    (from[0] + to[0]) / 2 / rx + (side * half[1]) / reach,
    (from[1] + to[1]) / 2 / ry - (side * half[0]) / reach,
  ];
  const first = Math.atan2(from[1] / ry - centre[1], from[0] / rx - centre[0]);
  const last = Math.atan2(to[1] / ry - centre[1], to[0] / rx - centre[0]);
  const turn = (last - first + (sweep ? 4 : -4) * Math.PI) % (2 * Math.PI);
  return Array.from({ length: 33 }, (_, i) => {
    const angle = first + (turn * i) / 32;
    return [(centre[0] + radius * Math.cos(angle)) * rx, (centre[1] + radius * Math.sin(angle)) * ry];
  });
}

function extent(path: string) {
  const reached = [...steps(path)].flatMap(({ command, from, values, to }) => {
    if (command === 'A') return arcPoints(from, values, to).flat();
    return command === 'C' || command === 'S' || command === 'Q' ? values : to;
  });
  return { least: Math.min(...reached), most: Math.max(...reached) };
}

const drawn = (name: string) => render(<ShellIcon color="#fff" name={name} />).UNSAFE_getByType(Path).props;

test.each(['home', 'constructor', ''])('the unknown name "%s" draws the four squares', (name) => {
  expect(drawn(name).d).toBe(iconPaths.Altro);
});

test('icons are stroked, and only WhatsApp is filled', () => {
  expect(drawn('Tasti veloci')).toMatchObject({ d: iconPaths['Tasti veloci'], fill: 'none', stroke: '#fff' });
  expect(drawn('WhatsApp')).toMatchObject({ d: iconPaths.WhatsApp, fill: '#fff' });
  expect(drawn('WhatsApp').stroke).toBeUndefined();
});

test('the table holds every icon the app names', () => {
  expect(Object.keys(iconPaths)).toEqual(names);
});

test('every drawing is a path whose stroke stays within the grid', () => {
  const outside = Object.entries(iconPaths).filter(([name, path]) => {
    const halfStroke = name === 'WhatsApp' ? 0 : 0.85;
    const { least, most } = extent(path);
    return !(least >= halfStroke && most <= 24 - halfStroke);
  });
  expect(outside).toEqual([]);
});
