// The light of the scene: one sun, ambient light in three colours, fog. All of it also works in the
// vertex stage, where it costs next to nothing for things that are small on the screen.
#include "frame.glsl"
#include "color.glsl"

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
