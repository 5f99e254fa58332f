// A picture as it was painted: no light, no haze.
#include "frame.glsl"
#include "mesh.glsl"
#include "color.glsl"

#ifdef VERTEX
uniform vec4 _Color = vec4(1.0);
out vec4 tint;
out vec2 uv;

void main() {
  gl_Position = frame.viewProjection * vec4(objectToWorld(meshPosition), 1.0);
  tint = vec4(toScreen(_Color.rgb), _Color.a);
  uv = meshUv;
}
#endif

#ifdef FRAGMENT
uniform sampler2D _MainTex;
in vec4 tint;
in vec2 uv;
out vec4 color;

void main() {
  color = texture(_MainTex, uv) * tint;
}
#endif
