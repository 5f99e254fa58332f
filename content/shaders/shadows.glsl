// The shadows that the sun casts, for surfaces on which they fall.
#include "frame.glsl"

// Where a point lies for the sun: its place in the first shadow map, and how far it is from the eye. Large surfaces
// compute it at their corners.
vec4 shadowPlace(vec3 position, vec3 normal) {
  float away = distance(position, frame.cameraPosition.xyz);
  vec4 texels = frame.shadowTexels;
  float texel = away < frame.cascadeEnds.x ? texels.x : away < frame.cascadeEnds.y ? texels.y : away < frame.cascadeEnds.z ? texels.z : texels.w;
  // Looked up a little above the surface, or it would shade itself in stripes.
  return vec4((frame.shadowMatrix * vec4(position + normal * (texel * 1.5), 1.0)).xyz, away);
}

#ifdef SHADOWS
uniform sampler2DShadow _ShadowMap;

// 1 in the sun, 0 in full shadow.
float sunlight(vec4 place) {
  vec3 at = place.xyz;
#ifdef CASCADE_SHADOWS
#ifdef FOUR_CASCADE_SHADOWS
  const int farther = 3;
#else
  const int farther = 1;
#endif
  // One after the other, because looking up an entry for each pixel is slow on some machines.
  vec3 scale = vec3(1.0), offset = vec3(0.0);
  for (int i = 0; i < farther; i++) {
    bool beyond = place.w > frame.cascadeEnds[i];
    scale = beyond ? frame.shadowScales[i + 1].xyz : scale;
    offset = beyond ? frame.shadowOffsets[i + 1].xyz : offset;
  }
  at = at * scale + offset;
#endif
#if defined(SOFT_SHADOWS) && defined(CORNER_LIGHT)
  // Where pixels are dear, two reads are soft enough.
  vec3 aside = vec3(0.65, 0.4, 0.0) * frame.shadowFade.z;
  float lit = 0.5 * (texture(_ShadowMap, at - aside) + texture(_ShadowMap, at + aside));
#elif defined(SOFT_SHADOWS)
  float texel = frame.shadowFade.z;
  float lit = 0.25 * (
      texture(_ShadowMap, at + vec3(-0.9 * texel, -0.3 * texel, 0.0))
    + texture(_ShadowMap, at + vec3(0.3 * texel, -0.9 * texel, 0.0))
    + texture(_ShadowMap, at + vec3(0.9 * texel, 0.3 * texel, 0.0))
    + texture(_ShadowMap, at + vec3(-0.3 * texel, 0.9 * texel, 0.0)));
#else
  float lit = texture(_ShadowMap, at);
#endif
  float strength = frame.toSun.w * clamp(1.0 - (place.w - frame.shadowFade.x) * frame.shadowFade.y, 0.0, 1.0);
  return 1.0 - (1.0 - lit) * strength;
}
#else
float sunlight(vec4 place) {
  return 1.0;
}
#endif
