/** The address of a picture of this package. */
export const picture = (name: string) => `ui://secondaryGame/${name}`;
