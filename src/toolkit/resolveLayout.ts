import type { ComponentData, ObjectData } from './packageData';

/**
 * Layouts name only what they set, so their records come in hundreds of shapes, and JavaScript engines are slow to
 * read so many. Records without a prototype all count as one.
 */
const uniform = <Data extends object>(data: Data): Data => Object.assign(Object.create(null), data);

/** A component's data, ready to be built many times: what stretches, and each inline component, has its size. */
export function resolveLayout(data: ComponentData, width = data.width, height = data.height): ComponentData {
  const resolved = uniform(data);
  resolved.width = width;
  resolved.height = height;
  resolved.children = data.children.map(child => resolveChild(child, resolved));
  return resolved;
}

function resolveChild(data: ObjectData, parent: ComponentData): ObjectData {
  const child = uniform(data);
  if (child.widthInset !== undefined) child.width = Math.max(0, parent.width) - child.widthInset;
  if (child.heightInset !== undefined) child.height = Math.max(0, parent.height) - child.heightInset;
  if (child.kind === 'instance' && typeof child.source !== 'string') {
    child.source = resolveLayout(child.source, child.width, child.height);
  }
  return child;
}
