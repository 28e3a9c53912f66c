/**
 * Counts which components React renders, in builds as traders get them. React tells a page's hook of
 * each commit; the hook must be there before React is, so import this first.
 */
interface Fiber {
  readonly child: Fiber | null;
  readonly sibling: Fiber | null;
  readonly alternate: Fiber | null;
  readonly elementType: unknown;
  readonly flags: number;
}

/** React's mark of a component that has run, and not merely been passed by. */
const PERFORMED_WORK = 1;

const counts = new Map<unknown, number>();
let isCounting = false;

function visit(parent: Fiber) {
  // Children that nobody has touched are the same records as before.
  if (parent.child === parent.alternate?.child) return;
  for (let fiber = parent.child; fiber; fiber = fiber.sibling) {
    const { elementType, flags } = fiber;
    if (typeof elementType !== "string" && elementType !== null && flags & PERFORMED_WORK) {
      counts.set(elementType, (counts.get(elementType) ?? 0) + 1);
    }
    visit(fiber);
  }
}

Object.assign(window, {
  __REACT_DEVTOOLS_GLOBAL_HOOK__: {
    renderers: new Map(),
    supportsFiber: true,
    inject: () => 1,
    onCommitFiberRoot: (_: number, root: { current: Fiber }) => isCounting && visit(root.current),
    onCommitFiberUnmount() {},
    onPostCommitFiberRoot() {},
  },
});

/** From now on, or not any more. */
export function countRenders(counting: boolean) {
  isCounting = counting;
  counts.clear();
}

export const rendersOf = (component: unknown) => counts.get(component) ?? 0;
export const allRenders = () => counts.values().reduce((sum, count) => sum + count, 0);
