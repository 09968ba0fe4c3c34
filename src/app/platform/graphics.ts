/** Whether WebGL runs on a graphics chip, rather than on the processor in its place, which is far too slow for it. */
export function hasGraphicsChip(): boolean {
  const gl = document.createElement('canvas').getContext('webgl');
  const names = gl?.getExtension('WEBGL_debug_renderer_info');
  const renderer = String(gl?.getParameter(names?.UNMASKED_RENDERER_WEBGL ?? gl.RENDERER) ?? '');
  // Browsers keep few of these alive.
  gl?.getExtension('WEBGL_lose_context')?.loseContext();
  return !!gl && !/swiftshader|llvmpipe|software|basic render/i.test(renderer);
}
