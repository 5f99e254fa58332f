// Land: one painted picture for all of it, and the same small strokes everywhere, so that near ground has a grain.
// Its meshes stand where they were made: no object moves or turns them. They are smooth, so their corners know all about light.
#include "mesh.glsl"
#include "lighting.glsl"
#include "greens.glsl"

uniform sampler2D _BaseMap;                  // alpha: how strong the strokes are

#ifdef VERTEX
out vec2 uv;
out vec2 site;
out vec4 around;                             // ambient light, and how much of the sun's there is
out vec4 place;
out float haze;

void main() {
  gl_Position = frame.viewProjection * vec4(objectToWorld(meshPosition), 1.0);
#ifndef SHADOW_PASS
  site = meshPosition.xz;
  around = vec4(ambient(meshNormal.y), max(0.0, dot(meshNormal, frame.toSun.xyz)));
  place = shadowPlace(meshPosition, meshNormal);
  haze = fogAt(place.w);
  // The middle of the outermost pixels lies on the picture's borders.
  vec2 size = vec2(textureSize(_BaseMap, 0));
  uv = (meshUv * (size - 1.0) + 0.5) / size;
#endif
}
#endif

#ifdef FRAGMENT
in vec2 uv;
in vec2 site;
in vec4 around;
in vec4 place;
in float haze;
uniform sampler2D _Strokes;
uniform sampler2D _MownMap;
uniform vec4 _MownArea = vec4(0.0);          // the land that the map shows: middle, half side; maps on a metre
uniform sampler2D _AForceTrailRT;
uniform vec4 _AForceCamPos = vec4(0.0);      // the land that it shows: its middle
uniform float _AForceOrthoSize = 0.0;        // and half its side; 0 while there are no tracks
out vec4 color;

// 1 where the grass was cut.
float mown() {
  vec2 away = abs(site - _MownArea.xy);
  return max(away.x, away.y) < _MownArea.z ? texture(_MownMap, site * _MownArea.w).r : 0.0;
}

// What was run over is darker and richer in colour, with a bright rim on both sides, lit as if it were deep.
vec3 tracked(vec3 land, float stroke) {
  vec2 away = abs(site - _AForceCamPos.xz);
  if (max(away.x, away.y) >= _AForceOrthoSize) return land;
  float repeats = 0.5 / _AForceOrthoSize;
  vec3 track = texture(_AForceTrailRT, fract(site * repeats)).rgb;
  if (track.r < 0.02) return land;
  // Loose ground has no straight edges.
  track.r *= 1.0 + stroke * 0.2;
  float sunwards = texture(_AForceTrailRT, fract((site + frame.toSun.xz * 0.12) * repeats)).r;
  float groove = smoothstep(0.3, 0.75, track.r);
  float rim = smoothstep(0.06, 0.2, track.r) * (1.0 - groove) * track.g;
  // White ground is blue in its own shade, all other ground only darker.
  float white = min(1.0, land.b / land.r);
  vec3 dug = land * mix(vec3(0.82, 0.74, 0.70), vec3(0.50, 0.67, 0.95), white * white) + track.b * 0.2;
  return mix(land, dug, groove) * (1.0 + rim * 0.22 - clamp((track.r - sunwards) * 0.9, -0.16, 0.3));
}

void main() {
#ifndef SHADOW_PASS
  vec4 painted = texture(_BaseMap, uv);
  float stroke = texture(_Strokes, site * 0.4).r * 2.0 - 1.0;
  vec3 land = toLinear(painted.rgb);
  vec3 base = tracked(mix(land, lawnOf(land), mown()), stroke) * (1.0 + stroke * painted.a);
  vec3 light = base * (frame.sunColor.rgb * (around.w * sunlight(place)) + around.rgb);
  color = vec4(shown(mix(light, frame.fogColor.rgb, haze)), 1.0);
#endif
}
#endif
