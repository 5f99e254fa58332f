// Everything solid: albedo from vertex colours, a tint and a picture.
// Keywords: GLOSSY for highlight, mirrored sky and rim; DULL says that its highlight is wide; CUTOUT drops pixels whose alpha
// is below _Cutoff; SETTLED lays the level's snow or sand on it; TWO_SIDED for upright cloth, lit on the side that is seen;
// SWAYS for leaves in the wind, FLUTTERS for flags.
#include "mesh.glsl"
#include "gloss.glsl"
#include "shadows.glsl"

// Where pixels are dear, corners know the colour in the sun and in the shade, and a pixel only mixes them.
#if defined(CORNER_LIGHT) && !defined(HAS_BaseMap) && (defined(DULL) || !defined(GLOSSY))
#define LIT_AT_CORNERS
#endif

uniform vec4 _BaseColor = vec4(1.0);
uniform float _Roughness = 0.75;
uniform float _Metallic = 0.0;
uniform float _Rim = 0.16;
uniform float _OwnLight = 0.0;
#ifdef SETTLED
uniform vec4 _Settled = vec4(0.0);
#endif

vec4 shade(vec4 albedo, vec3 position, vec3 normal, float lit) {
  vec3 base = albedo.rgb;
#ifdef GLOSSY
  vec3 toEye = normalize(frame.cameraPosition.xyz - position);
  vec3 light = matte(base * (1.0 - _Metallic), normal, lit, albedo.a) + base * _OwnLight
    + gloss(base, normal, toEye, _Roughness, _Metallic, _Rim, lit, albedo.a);
#else
  vec3 light = matte(base, normal, lit, albedo.a) + base * _OwnLight;
#endif
  return finish(light, position, _BaseColor.a);
}

#ifdef VERTEX
#ifdef LIT_AT_CORNERS
out vec4 inSun;
out vec4 inShade;
out vec4 place;
#else
out vec3 position;
out vec3 normal;
out vec4 albedo;
#ifdef HAS_BaseMap
out vec2 uv;
#endif
#endif

#ifdef SWAYS
// Slowly with the wind, and quickly where something has just passed. What stands on the ground stays there.
vec3 sway(vec3 place) {
  float time = frame.cameraPosition.w;
  float swing = sin(time * 1.9 + place.x * 0.7 + place.z * 0.5) * 0.13 + sin(time * 4.3 + place.x * 3.1 + place.y * 2.3) * 0.04;
  vec2 shake = vec2(0.09, 0.06) * (sin(time * 38.0 + place.y * 5.0) * stirAt(place));
  vec2 aside = (_Wind.xy * swing + shake) * clamp(place.y - objectRow1.w, 0.0, 1.0);
  return vec3(aside.x, aside.x * 0.3, aside.y);
}
#endif

#ifdef FLUTTERS
// Waves run along the cloth, away from its pole at x = 0, and grow on their way: how far aside they bend it, and how steeply.
vec2 flutter() {
  float wave = meshPosition.x * 4.5 - frame.cameraPosition.w * 7.0 + objectRow0.w + objectRow2.w;
  return meshPosition.x * 0.11 * vec2(sin(wave), 4.5 * cos(wave));
}
#endif

void main() {
  dissolveVertex();
#ifdef LIT_AT_CORNERS
  vec3 position, normal;
  vec4 albedo;
#endif
#ifdef FLUTTERS
  vec2 bend = flutter();
  position = objectToWorld(vec3(meshPosition.x, meshPosition.y + bend.x * 0.5, meshPosition.z * 0.4 + bend.x));
#else
  position = objectToWorld(meshPosition);
#endif
#ifdef SWAYS
  position += sway(position);
#endif
  gl_Position = frame.viewProjection * vec4(position, 1.0);
#ifndef SHADOW_PASS
#ifdef FLUTTERS
  normal = normalToWorld(meshNormal - vec3(bend.y * sign(meshNormal.z), 0.0, 0.0));
#else
  normal = normalToWorld(meshNormal);
#endif
  albedo = vec4(toLinear(meshColor.rgb), meshColor.a) * vec4(_BaseColor.rgb, 1.0);
#ifdef SETTLED
  albedo.rgb = mix(albedo.rgb, _Settled.rgb, _Settled.a * smoothstep(0.45, 0.85, normal.y));
#endif
#ifdef LIT_AT_CORNERS
  inSun = shade(albedo, position, normal, 1.0);
  inShade = shade(albedo, position, normal, 0.0);
  place = shadowPlace(position, normal);
#endif
#endif
#ifdef HAS_BaseMap
  uv = meshUv;
#endif
}
#endif

#ifdef FRAGMENT
#ifdef LIT_AT_CORNERS
in vec4 inSun;
in vec4 inShade;
in vec4 place;
#else
in vec3 position;
in vec3 normal;
in vec4 albedo;
#ifdef HAS_BaseMap
in vec2 uv;
uniform sampler2D _BaseMap;
#endif
#endif
uniform float _Cutoff = 0.5;
out vec4 color;

void main() {
  dissolve();
#ifdef HAS_BaseMap
  vec4 picture = texture(_BaseMap, uv);
  float alpha = _BaseColor.a * picture.a;
#else
  float alpha = _BaseColor.a;
#endif
#ifdef CUTOUT
  if (alpha < _Cutoff) discard;
#endif
#if defined(SHADOW_PASS)
#elif defined(LIT_AT_CORNERS)
  color = mix(inShade, inSun, sunlight(place));
#ifdef FADING
  color.a *= opacity();
#endif
#else
  vec4 base = albedo;
#ifdef HAS_BaseMap
  base.rgb *= toLinear(picture.rgb);
#endif
  vec3 n = normalize(normal);
#ifdef TWO_SIDED
  n.xz *= sign(dot(n.xz, frame.cameraPosition.xz - position.xz));
#endif
  color = vec4(shade(base, position, n, sunlight(shadowPlace(position, n))).rgb, alpha * opacity());
#endif
}
#endif
