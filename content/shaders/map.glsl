// The whole picture with a round map in it: what an effect camera films from above, with the middle marked.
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
uniform sampler2D _GlobalEffectRT;
uniform float _Left = 0.8;                   // where its middle is, in parts of the picture
uniform float _Up = 0.72;
uniform float _Radius = 0.15;                // of the picture's width
in vec2 uv;
out vec4 color;

void main() {
  vec2 size = vec2(textureSize(_MainTex, 0));
  vec2 place = (uv - vec2(_Left, _Up)) * size / (size.x * _Radius);
  float away = length(place), soft = 2.0 / (size.x * _Radius);
  color = vec4(texture(_MainTex, uv).rgb, 1.0);
  if (away > 1.1) return;

  vec3 land = texture(_GlobalEffectRT, place * 0.5 + 0.5).rgb;
  vec3 map = mix(land, vec3(1.0), smoothstep(1.0 - soft, 1.0, away));
  map = mix(map, vec3(1.0, 0.25, 0.2), smoothstep(0.08, 0.08 - soft, away));
  color.rgb = mix(color.rgb, map, smoothstep(1.1, 1.1 - soft, away));
}
#endif
