// Softens the steps along edges of a finished picture: where brightness jumps, it blurs along the edge.
#include "mesh.glsl"

#ifdef VERTEX
void main() {
  gl_Position = vec4(meshPosition, 1.0);
}
#endif

#ifdef FRAGMENT
uniform sampler2D _MainTex;
uniform vec4 _PixelSize;
out vec4 color;

float luma(vec2 at) {
  return dot(texture(_MainTex, at).rgb, vec3(0.299, 0.587, 0.114));
}

void main() {
  vec2 at = gl_FragCoord.xy * _PixelSize.xy;
  vec2 corner = _PixelSize.zw * 0.5;
  float nw = luma(at + vec2(-corner.x, corner.y));
  float ne = luma(at + corner);
  float sw = luma(at - corner);
  float se = luma(at + vec2(corner.x, -corner.y));
  float sum = nw + ne + sw + se;
  vec2 along = vec2(sw + se - nw - ne, nw + sw - ne - se);

  // Nearly level or upright edges are blurred the farthest, up to eight pixels; flat parts hardly at all.
  along /= min(abs(along.x), abs(along.y)) + max(sum * 0.03125, 0.0078125);
  along = clamp(along, vec2(-8.0), vec2(8.0)) * _PixelSize.zw * 0.1666667;
  color = 0.5 * (texture(_MainTex, at - along) + texture(_MainTex, at + along));
}
#endif
