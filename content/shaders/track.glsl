// Paints into the picture of tracks: a groove that fades out to both sides, or with a softness of 0 a plain value.
#include "frame.glsl"
#include "mesh.glsl"

#ifdef VERTEX
out vec2 place;

void main() {
  gl_Position = frame.viewProjection * vec4(meshPosition, 1.0);
  place = meshUv;
}
#endif

#ifdef FRAGMENT
uniform vec4 _StampColor = vec4(1.0);        // how deep, how much is piled up, how scratched; alpha: how much of it counts
uniform float _StampStart = 1.0;             // the part of that at its beginning
uniform float _StampSoftness = 1.0;
in vec2 place;                               // -1 to 1 across, 0 to 1 ahead
out vec4 color;

void main() {
  float inside = 1.0 - abs(place.x) * _StampSoftness;
  color = vec4(_StampColor.rgb, _StampColor.a * mix(_StampStart, 1.0, place.y) * inside * (2.0 - inside));
}
#endif
