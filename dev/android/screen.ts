import type { Any, Run } from './run';

type Drawn = { tag: number; view: string; props: Any; children: Drawn[]; instance: unknown };

export type Screen = ReturnType<typeof installScreen>;

/** Takes what React Native draws, and lets a finger at it. */
export function installScreen({ world, enter }: Run) {
  let roots: Drawn[] = [];
  let tell = (_instance: unknown, _event: string, _body: object) => {};
  const laidOut = new Set<number>();
  const broken = new Set<string>();

  function copy(node: Drawn, props = {}, children: Drawn[] = []): Drawn {
    return { ...node, props: { ...node.props, ...props }, children };
  }

  world.nativeFabricUIManager = {
    createNode(tag: number, view: string, _surface: number, props: object, instance: unknown): Drawn {
      if (broken.has(view)) throw new world.Error(`${view} can't be drawn.`);
      return { tag, view, props: { ...props }, children: [], instance };
    },
    cloneNodeWithNewChildren: (node: Drawn) => copy(node),
    cloneNodeWithNewChildrenAndProps: (node: Drawn, props: object) => copy(node, props),
    cloneNodeWithNewProps: (node: Drawn, props: object) => copy(node, props, node.children),
    appendChild: (parent: Drawn, child: Drawn) => parent.children.push(child),
    createChildSet: () => [],
    appendChildToSet: (children: Drawn[], child: Drawn) => children.push(child),
    completeRoot(_surface: number, children: Drawn[]) {
      roots = children;
      setImmediate(layOut);
    },
    registerEventHandler(handler: typeof tell) {
      tell = handler;
    },
    dispatchCommand() {},
    setIsJSResponder() {},
    sendAccessibilityEvent() {},
    unstable_getCurrentEventPriority: () => 32,
  };

  function send({ tag, instance }: Drawn, event: string, body: object = {}) {
    enter(() => tell(instance, event, { target: tag, ...body }));
  }

  /** Every view gets the same room, once: lists wait to be told of some. */
  function layOut() {
    for (const [node] of everything()) {
      if (!node.props.onLayout || laidOut.has(node.tag)) continue;
      laidOut.add(node.tag);
      send(node, 'topLayout', { layout: { x: 0, y: 0, width: 360, height: 100 } });
    }
  }

  /** All that isn't hidden, each with what stands around it, from the inside out. */
  function everything(nodes = roots, around: Drawn[] = []): [Drawn, ...Drawn[]][] {
    const seen = nodes.filter(({ props }) => props.display !== 'none');
    return seen.flatMap((node) => [[node, ...around], ...everything(node.children, [node, ...around])]);
  }

  const isText = ({ view }: Drawn) => /^RCT(Selectable)?Text$/.test(view);
  const textOf = ({ view, props, children }: Drawn): string =>
    view === 'RCTRawText' ? props.text : children.map(textOf).join('');

  /** What can be pressed and bears a name that matches; the last one lies on top. */
  function button(matches: (text: string) => boolean) {
    const named = everything().filter(
      ([node]) => matches(node.props.accessibilityLabel ?? '') || (isText(node) && matches(textOf(node))),
    );
    const pressable = named.flatMap((nodes) => nodes.find(({ props }) => props.onClick) ?? []);
    const node = pressable.findLast(({ props }) => !props.accessibilityState?.disabled);
    return node && (() => press(node));
  }

  function press(node: Drawn) {
    // Each view has a place of its own, further from the next than a finger strays.
    const place = { pageX: 1, pageY: node.tag * 50 };
    const finger = { identifier: 0, ...place, timestamp: performance.now() };
    send(node, 'topTouchStart', { ...finger, touches: [finger], changedTouches: [finger] });
    send(node, 'topTouchEnd', { ...finger, touches: [], changedTouches: [finger] });
  }

  let changes = 0;
  /** The field with this label, as a way to write into it. */
  function field(label: string) {
    const fields = everything().filter(([{ view }]) => view === 'AndroidTextInput');
    const found = fields.findLast(([{ props }]) => props.accessibilityLabel === label);
    return found && ((text: string) => send(found[0], 'topChange', { text, eventCount: ++changes }));
  }

  return {
    button,
    field,
    /** Views that can't be drawn. */
    broken,
    texts: () => everything().flatMap(([node]) => (isText(node) ? textOf(node) : [])),
    isLabelled: (label: string) => everything().some(([{ props }]) => props.accessibilityLabel === label),
    /** A window on top takes the back key for itself. */
    closeWindow(): boolean {
      const found = everything().findLast(([{ view }]) => view === 'RCTModalHostView');
      if (found) send(found[0], 'topRequestClose');
      return found !== undefined;
    },
  };
}
