/** The one file on the phone, which `fetch` can read. */
export const PHOTO = {
  uri: "file:///photos/receipt.png",
  base64:
    "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAQAAAC1HAwCAAAAC0lEQVR42mNkYAAAAAYAAjCB0C8AAAAASUVORK5CYII=",
};
