export type Point = { x: number; y: number };
export type Size = { width: number; height: number };
export type Box = { left: number; top: number; right: number; bottom: number };

/** A drawing, in points of its own, that is scaled and shows through a smaller frame. */
export type Surface = {
  size: Size;
  scale: number;
  frame: Size;
  /** Which part of the frame's width keeps to its place when the scale changes: 0 is its left edge, 0.5 the middle. */
  grip: number;
};

/** How far the drawing is scrolled when a point of it lies under the grip, at the frame's upper edge. */
export function offsetAt({ x, y }: Point, { size, scale, frame, grip }: Surface): Point {
  const reach = (offset: number, length: number, room: number) =>
    Math.max(0, Math.min(offset, length * scale - room));
  return {
    x: reach(x * scale - grip * frame.width, size.width, frame.width),
    y: reach(y * scale, size.height, frame.height),
  };
}

/** The point that lies under the grip. */
export function pointAt({ x, y }: Point, { scale, frame, grip }: Surface): Point {
  return { x: (x + grip * frame.width) / scale, y: y / scale };
}

/** What shows of the drawing, and as much around it as the frame may still be moved before it is drawn anew. */
export function seenAt({ x, y }: Point, { scale, frame }: Surface, spare: number): Box {
  return {
    left: (x - spare) / scale,
    top: (y - spare) / scale,
    right: (x + frame.width + spare) / scale,
    bottom: (y + frame.height + spare) / scale,
  };
}
