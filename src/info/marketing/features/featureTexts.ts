/** "Draw *right here*" has a plain piece, a bold one and an empty one. */
export const processBoldText = (text: string) =>
  text.split(/(\*[^*]+\*)/).map((piece) => {
    const isBold = piece.startsWith("*") && piece.endsWith("*");
    return { text: isBold ? piece.slice(1, -1) : piece, isBold };
  });

export const checkIsVideo = (url: string) => /\.(mp4|webm|ogg|mov|avi|wmv|flv|mkv)$/i.test(url);
