/** Whether WebGL runs on a GPU. Software rendering is too slow for the floor plans. */
export function hasGraphicsChip(): boolean {
  const gl = document.createElement('canvas').getContext('webgl');
  const names = gl?.getExtension('WEBGL_debug_renderer_info');
  const renderer = String(gl?.getParameter(names?.UNMASKED_RENDERER_WEBGL ?? gl.RENDERER) ?? '');
  // Browsers limit the number of WebGL contexts.
  gl?.getExtension('WEBGL_lose_context')?.loseContext();
  return !!gl && !/swiftshader|llvmpipe|software|basic render/i.test(renderer);
}
