/** Makes an element at the end of `parent`. */
export function append<Tag extends keyof HTMLElementTagNameMap>(
  parent: Element,
  tag: Tag,
  properties: Partial<HTMLElementTagNameMap[Tag]> = {},
) {
  const element = document.createElement(tag);
  Object.assign(element, properties);
  parent.append(element);
  return element;
}

/** `path` is drawn in a square of 20. */
export function appendButton(parent: Element, label: string, path: string, onclick: () => void) {
  const button = append(parent, "button", { title: label, ariaLabel: label, onclick });
  button.innerHTML = `<svg viewBox="0 0 20 20"><path d="${path}"/></svg>`;
  return button;
}

/** As near to the point as the page's edges allow. */
export function showAt(element: HTMLElement, x: number, y: number) {
  element.hidden = false;
  element.style.left = `${Math.max(0, Math.min(x, innerWidth - element.offsetWidth))}px`;
  element.style.top = `${Math.max(0, Math.min(y, innerHeight - element.offsetHeight))}px`;
}
