/**
 * Claims the name for this process, or resolves to false if it is taken.
 */
export function takePlace(name: string): Promise<boolean>;
