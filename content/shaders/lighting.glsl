// The light of the scene: one sun with shadows, ambient light in three colours, fog. All of it also works in the
// vertex stage, where it costs next to nothing for things that are small on the screen.
#include "frame.glsl"
#include "color.glsl"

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
#ifdef SOFT_SHADOWS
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

vec3 ambient(float up) {
  return up > 0.0 ? mix(frame.ambientSide.rgb, frame.ambientUp.rgb, up) : mix(frame.ambientSide.rgb, frame.ambientDown.rgb, -up);
}

// What a dull surface sends back.
vec3 matte(vec3 albedo, vec3 normal, float lit, float occlusion) {
  return albedo * (frame.sunColor.rgb * (max(0.0, dot(normal, frame.toSun.xyz)) * lit) + ambient(normal.y) * occlusion);
}

// The sky as smooth things mirror it: painted, with a bright band at the horizon and another above.
vec3 mirroredSky(float up) {
  float h = up * 0.5 + 0.5;
  vec3 c = mix(frame.mirrorGround.rgb, vec3(1.0), smoothstep(0.44, 0.52, h));
  c = mix(c, frame.skyMiddle.rgb, smoothstep(0.52, 0.66, h));
  c = mix(c, frame.skyTop.rgb, smoothstep(0.66, 0.86, h));
  return mix(c, vec3(1.0), smoothstep(0.86, 0.96, h)) * frame.mirrorGround.w;
}

// Highlight of the sun, mirrored sky and a rim of light round the edges.
vec3 gloss(vec3 albedo, vec3 normal, vec3 toEye, float roughness, float metallic, float rim, float lit, float occlusion) {
  vec3 facing = mix(vec3(0.04), albedo, metallic);
  float nv = max(0.0, dot(normal, toEye));
  vec3 halfway = normalize(frame.toSun.xyz + toEye);
  float nh = max(0.0, dot(normal, halfway));
  float lh = max(0.1, dot(frame.toSun.xyz, halfway));
  float r2 = roughness * roughness;
  float spread = nh * nh * (r2 * r2 - 1.0) + 1.0;
  float highlight = r2 * r2 / (spread * spread * lh * lh * (r2 * 4.0 + 2.0));
  vec3 c = facing * frame.sunColor.rgb * (highlight * max(0.0, dot(normal, frame.toSun.xyz)) * lit);

  float edge = 1.0 - nv;
  float edge3 = edge * edge * edge;
  vec3 mirrored = mix(facing, max(vec3(1.0 - roughness), facing), edge3 * edge) / (r2 * r2 + 1.0);
  c += mirrored * mirroredSky(reflect(-toEye, normal).y) * occlusion;

  float above = normal.y * 0.5 + 0.5;
  return c + frame.rimColor.rgb * (rim * edge3 * above * above);
}

float fogAt(float away) {
  float t = max(0.0, away - frame.fog.x) * frame.fog.y;
#ifdef FOG_PLAIN
  // 1 linear, 2 exponential, 3 exponential squared
  float thick = away * frame.fog.z;
  float f = frame.fog.w < 1.5 ? t : frame.fog.w < 2.5 ? 1.0 - exp(-thick) : 1.0 - exp(-thick * thick);
#else
  float f = 1.0 - exp(-t * sqrt(t));
#endif
  return min(f, frame.fogColor.w);
}

// From light to the pixel: haze, tone curve, screen values.
vec4 finish(vec3 light, vec3 position, float alpha) {
  float f = fogAt(distance(position, frame.cameraPosition.xyz));
  return vec4(shown(mix(light, frame.fogColor.rgb, f)), alpha);
}
