// What smooth things send back beside the light of lighting.glsl. Pipeline keyword MIRRORS_PICTURE: a panorama in place of the painted sky.
#include "lighting.glsl"

#ifdef MIRRORS_PICTURE
// Its middle is the way along the course, its upper edge the zenith.
uniform sampler2D _Reflection;

// The rougher, the smaller is the version of the picture that is read, and so the more blurred.
vec3 mirroredSky(vec3 way, float roughness) {
  float height = float(textureSize(_Reflection, 0).y);
  float blur = roughness * max(0.0, log2(height) - 2.0);
  // Pictures repeat, but the zenith must not mix with the ground.
  float edge = 0.5 * exp2(ceil(blur)) / height;
  vec2 place = vec2(atan(way.x, way.z) / 6.2831853 + 0.5, clamp(acos(clamp(way.y, -1.0, 1.0)) / 3.1415927, edge, 1.0 - edge));
  return toLinear(textureLod(_Reflection, place, blur).rgb) * frame.mirrorGround.w;
}
#else
// The sky as smooth things mirror it: painted, with a bright band at the horizon and another above.
vec3 mirroredSky(vec3 way, float roughness) {
  float h = way.y * 0.5 + 0.5;
  vec3 c = mix(frame.mirrorGround.rgb, vec3(1.0), smoothstep(0.44, 0.52, h));
  c = mix(c, frame.skyMiddle.rgb, smoothstep(0.52, 0.66, h));
  c = mix(c, frame.skyTop.rgb, smoothstep(0.66, 0.86, h));
  return mix(c, vec3(1.0), smoothstep(0.86, 0.96, h)) * frame.mirrorGround.w;
}
#endif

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
  c += mirrored * mirroredSky(reflect(-toEye, normal), roughness) * occlusion;

  float above = normal.y * 0.5 + 0.5;
  return c + frame.rimColor.rgb * (rim * edge3 * above * above);
}
