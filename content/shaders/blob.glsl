// A soft dark spot for a flat square on the ground, below things that should look heavy.
#include "frame.glsl"
#include "mesh.glsl"

#ifdef VERTEX
out vec2 uv;

void main() {
  gl_Position = frame.viewProjection * vec4(objectToWorld(meshPosition), 1.0);
  uv = meshUv;
}
#endif

#ifdef FRAGMENT
uniform float _Strength = 0.3;
in vec2 uv;
out vec4 color;

void main() {
  vec2 p = uv * 2.0 - 1.0;
  float inside = max(0.0, 1.0 - dot(p, p));
  color = vec4(0.05, 0.08, 0.2, _Strength * inside * (2.0 - inside));
}
#endif
