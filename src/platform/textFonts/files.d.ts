declare module "*.ttf" {
  const face: number;
  export default face;
}
declare module "*.woff2" {
  const face: string;
  export default face;
}
