const listeners = new WeakMap<Element, (height: number) => void>();

const heights = new ResizeObserver((entries) => {
  for (const { target, borderBoxSize } of entries) {
    if (target.isConnected) listeners.get(target)?.(borderBoxSize[0]?.blockSize ?? 0);
    else heights.unobserve(target);
  }
});

/** The web library would ask for the place of everything around it too, which takes a long list a while. */
export const tellHeight = (tell: (height: number) => void) => ({
  ref(view: unknown) {
    if (!view) return;
    listeners.set(view as Element, tell);
    heights.observe(view as Element);
  },
});
