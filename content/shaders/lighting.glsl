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
