// Everything solid: albedo from vertex colours, a tint and a picture.
// Keywords: GLOSSY for highlight, mirrored sky and rim; CUTOUT drops pixels whose alpha is below _Cutoff.
#include "mesh.glsl"
#include "lighting.glsl"

uniform vec4 _BaseColor = vec4(1.0);

#ifdef VERTEX
out vec3 position;
out vec3 normal;
out vec4 albedo;
#ifdef HAS_BaseMap
out vec2 uv;
#endif

void main() {
  dissolveVertex();
  position = objectToWorld(meshPosition);
  gl_Position = frame.viewProjection * vec4(position, 1.0);
#ifndef SHADOW_PASS
  normal = normalToWorld(meshNormal);
  albedo = vec4(toLinear(meshColor.rgb), meshColor.a) * vec4(_BaseColor.rgb, 1.0);
#endif
#ifdef HAS_BaseMap
  uv = meshUv;
#endif
}
#endif

#ifdef FRAGMENT
in vec3 position;
in vec3 normal;
in vec4 albedo;
#ifdef HAS_BaseMap
in vec2 uv;
uniform sampler2D _BaseMap;
#endif
uniform float _Cutoff = 0.5;
uniform float _Roughness = 0.75;
uniform float _Metallic = 0.0;
uniform float _Rim = 0.16;
uniform float _OwnLight = 0.0;
out vec4 color;

void main() {
  dissolve();
  float alpha = _BaseColor.a;
#ifdef HAS_BaseMap
  vec4 picture = texture(_BaseMap, uv);
  alpha *= picture.a;
#endif
#ifdef CUTOUT
  if (alpha < _Cutoff) discard;
#endif
#ifndef SHADOW_PASS
  vec3 base = albedo.rgb;
#ifdef HAS_BaseMap
  base *= toLinear(picture.rgb);
#endif
  vec3 n = normalize(normal);
  float lit = sunlight(position, n);
#ifdef GLOSSY
  vec3 toEye = normalize(frame.cameraPosition.xyz - position);
  vec3 light = matte(base * (1.0 - _Metallic), n, lit, albedo.a) + base * _OwnLight
    + gloss(base, n, toEye, _Roughness, _Metallic, _Rim, lit, albedo.a);
#else
  vec3 light = matte(base, n, lit, albedo.a) + base * _OwnLight;
#endif
  color = finish(light, position, alpha);
#endif
}
#endif
