/** In design units. A figure or word of more than `longest` characters is set smaller, not cut off. */
export const fittedSize = (size: number, { length }: string, longest = 11) =>
  size * Math.min(1, longest / length);
