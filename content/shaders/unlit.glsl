// Painted light, for mountains, clouds and lamps. Keyword FOGGED lets haze cover it. A picture in _BaseMap tints it and says how dense it is.
// DISTANT is for what stands on the horizon, painted as by day: its texture coordinates say how much light and haze of the level it takes.
#include "mesh.glsl"
#include "lighting.glsl"

#ifdef VERTEX
uniform vec4 _BaseColor = vec4(1.0);
#ifdef DISTANT
uniform vec4 _Daylight = vec4(1.0);
#endif
uniform float _Shimmer = 0.0;      // how far hot air bends what is on the horizon, in halves of the picture's width
out vec3 position;
out vec4 paint;
out vec2 uv;

void main() {
  uv = meshUv;
  position = objectToWorld(meshPosition);
  gl_Position = frame.viewProjection * vec4(position, 1.0);
  vec3 away = position - frame.cameraPosition.xyz;
  float low = clamp(1.0 - 3.0 * away.y / length(away.xz), 0.0, 1.0);
  float wave = meshPosition.y * 0.35 + frame.cameraPosition.w * 4.0;
  gl_Position.x += gl_Position.w * _Shimmer * low * (sin(wave) + sin(wave * 1.7 + meshPosition.x * 0.2));
  paint = vec4(toLinear(meshColor.rgb) * _BaseColor.rgb, _BaseColor.a);
#ifdef DISTANT
  paint.rgb = mix(paint.rgb * mix(vec3(1.0), _Daylight.rgb, meshUv.x), frame.fogColor.rgb, meshUv.y);
#endif
}
#endif

#ifdef FRAGMENT
in vec3 position;
in vec4 paint;
in vec2 uv;
out vec4 color;
#ifdef HAS_BaseMap
uniform sampler2D _BaseMap;
#endif

void main() {
  vec4 seen = paint;
#ifdef HAS_BaseMap
  vec4 picture = texture(_BaseMap, uv);
  seen *= vec4(toLinear(picture.rgb), picture.a);
#endif
#ifdef FOGGED
  color = finish(seen.rgb, position, seen.a);
#else
  color = vec4(shown(seen.rgb), seen.a);
#endif
}
#endif
