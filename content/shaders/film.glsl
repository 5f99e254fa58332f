// The whole picture as in a cinema: between two dark bands, and darker towards its corners.
#include "mesh.glsl"

#ifdef VERTEX
out vec2 uv;

void main() {
  gl_Position = vec4(meshPosition, 1.0);
  uv = meshUv;
}
#endif

#ifdef FRAGMENT
uniform sampler2D _MainTex;
uniform float _Bands = 0.11;                 // of the picture's height, each
in vec2 uv;
out vec4 color;

void main() {
  vec2 away = uv - 0.5;
  float band = step(0.5 - _Bands, abs(away.y));
  color = vec4(texture(_MainTex, uv).rgb * (1.0 - 0.55 * dot(away, away)) * (1.0 - band), 1.0);
}
#endif
