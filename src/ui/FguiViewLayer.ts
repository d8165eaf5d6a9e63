/** The layers of the user interface, in the order in which they are drawn. */
export enum FguiViewLayer {
  bottom,
  panel_bottom,
  panel,
  tip,
  nativeBanner,
  nativeInter,
  closePrompt,
  warp,
  screenEdge,
}
