// Paints into the picture of tracks: a groove between two low walls, or with a softness of 0 a plain value.
#include "frame.glsl"
#include "mesh.glsl"

uniform vec4 _StampTurn = vec4(0.0);         // how much farther its right side reaches at the end than at the beginning

#ifdef VERTEX
out vec2 place;

void main() {
  gl_Position = frame.viewProjection * vec4(meshPosition, 1.0);
  gl_Position.xy += _StampTurn.xy * (meshUv.x * meshUv.y);
  place = meshUv;
}
#endif

#ifdef FRAGMENT
uniform vec4 _StampColor = vec4(1.0);        // how much is dug up; heights in 0.1 m: of the rims, of the groove; its waves, as a part of that
uniform vec4 _StampEnds = vec4(1.0);         // how strong it is at its beginning and its end, and how many waves lie behind them
uniform float _StampSoftness = 1.0;
in vec2 place;                               // -1 to 1 across, 0 to 1 ahead
out vec4 color;

void main() {
  color = _StampColor;
  if (_StampSoftness == 0.0) return;

  float aside = abs(place.x);
  float strength = mix(_StampEnds.x, _StampEnds.y, place.y);
  float groove = 1.0 - smoothstep(0.2, 0.58, aside);
  float wall = smoothstep(0.4, 0.66, aside) * (1.0 - smoothstep(0.66, 1.0, aside));
  // A spinning top digs in arcs.
  float wave = sin((mix(_StampEnds.z, _StampEnds.w, place.y) + aside * aside) * 6.2832);
  vec3 shape = vec3(groove, wall * _StampColor.g, groove * _StampColor.b * (1.0 - _StampColor.a * wave));
  color = vec4(shape * min(1.0, _StampColor.r * strength), min(1.0, strength * 4.0) * (1.0 - smoothstep(0.8, 1.0, aside)));
}
#endif
