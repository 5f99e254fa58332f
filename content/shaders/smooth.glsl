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

// Green is most of what the eye takes for brightness.
float bright(vec2 at) {
  return texture(_MainTex, at).g;
}

void main() {
  vec2 at = gl_FragCoord.xy * _PixelSize.xy;
  vec2 corner = _PixelSize.zw * 0.5;
  float nw = bright(at + vec2(-corner.x, corner.y));
  float ne = bright(at + corner);
  float sw = bright(at - corner);
  float se = bright(at + vec2(corner.x, -corner.y));
  vec2 along = vec2(sw + se - nw - ne, nw + sw - ne - se);

  // Nearly level or upright edges are blurred the farthest, four pixels to each side; flat parts hardly at all.
  float least = max((nw + ne + sw + se) * 0.03125, 0.0078125);
  along = clamp(along / (min(abs(along.x), abs(along.y)) + least), vec2(-8.0), vec2(8.0)) * _PixelSize.zw;
  vec4 near = 0.5 * (texture(_MainTex, at - along / 6.0) + texture(_MainTex, at + along / 6.0));
  vec4 far = 0.5 * near + 0.25 * (texture(_MainTex, at - along * 0.5) + texture(_MainTex, at + along * 0.5));

  // That far there may be something else altogether, which shows by its brightness.
  float darkest = min(min(nw, ne), min(sw, se));
  float brightest = max(max(nw, ne), max(sw, se));
  color = far.g < darkest || far.g > brightest ? near : far;
}
#endif
