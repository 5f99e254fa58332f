// Land: one painted picture for all of it, and the same small strokes everywhere, so that near ground has a grain.
// Its meshes stand where they were made: no object moves or turns them. They are smooth, so their corners know all about light.
// Keywords: MOWN and TRACKS where there are such marks. Some machines read their pictures for every pixel, whatever an "if" says.
#include "mesh.glsl"
#include "lighting.glsl"
#include "shadows.glsl"
#include "greens.glsl"

uniform sampler2D _BaseMap;                  // alpha: how strong the strokes are

#ifdef VERTEX
uniform float _BankFrom = 2.0;               // where the steep banks round the land begin: part of the way from the road to its border
out vec2 uv;
out vec2 site;
out vec4 around;                             // ambient light, and how much of the sun's there is
out vec4 place;
out float haze;

void main() {
  vec3 position = objectToWorld(meshPosition);
  // Seen from the side, a bank far away looks like a cut in the haze. So they only rise as one comes near, or where the air is clear.
  float isBank = step(_BankFrom, fract(meshUv.x * 1.9999));
  float clear = max(0.0, frame.fog.x - 100.0);
  position.y -= isBank * 20.0 * smoothstep(130.0 + clear, 300.0 + clear, distance(position, frame.cameraPosition.xyz));
  gl_Position = frame.viewProjection * vec4(position, 1.0);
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
out vec4 color;

#ifdef MOWN
uniform sampler2D _MownMap;
uniform vec4 _MownArea = vec4(0.0);          // the land that the map shows: middle, half side; maps on a metre

// 1 where the grass was cut.
float mown() {
  vec2 away = abs(site - _MownArea.xy);
  return max(away.x, away.y) < _MownArea.z ? texture(_MownMap, site * _MownArea.w).r : 0.0;
}
#else
float mown() {
  return 0.0;
}
#endif

#ifdef TRACKS
uniform sampler2D _AForceTrailRT;            // how much is dug up, how high the rims are and how deep the groove, in 0.1 m
uniform sampler2D _AForceDugRT;              // the colour of dug ground; alpha: how much of the grain it has
uniform vec4 _AForceCamPos = vec4(0.0);      // the land that it shows: its middle
uniform float _AForceOrthoSize = 0.0;        // and half its side; 0 while there are no tracks

// Soft ground that was run over has another colour in its groove. Gives how much of the sun's light falls on its slopes.
float tracked(inout vec3 land, inout float grain, float stroke) {
  vec2 away = abs(site - _AForceCamPos.xz);
  if (max(away.x, away.y) >= _AForceOrthoSize) return 1.0;
  float repeats = 0.5 / _AForceOrthoSize;
  // Loose ground has no straight edges.
  vec2 at = site + stroke * 0.05;
  vec3 track = texture(_AForceTrailRT, fract(at * repeats)).rgb;
  if (track.r + track.g < 0.012) return 1.0;
  vec3 sunwards = texture(_AForceTrailRT, fract((at + frame.toSun.xz * 0.1) * repeats)).rgb;
  vec4 dug = mix(vec4(1.0), texture(_AForceDugRT, fract(at * repeats)), min(1.0, track.r));
  land *= dug.rgb;
  grain *= dug.a;
  float climb = dot(sunwards - track, vec3(0.0, 1.0, -1.0));
  return clamp(1.0 - climb * 1.6, 0.0, 1.5);
}
#else
float tracked(inout vec3 land, inout float grain, float stroke) {
  return 1.0;
}
#endif

void main() {
#ifndef SHADOW_PASS
  vec4 painted = texture(_BaseMap, uv);
  float stroke = texture(_Strokes, site * 0.4).r * 2.0 - 1.0;
  vec3 land = toLinear(painted.rgb);
  land = mix(land, lawnOf(land), mown());
  float grain = painted.a;
  float slope = tracked(land, grain, stroke);
  vec3 light = land * (1.0 + stroke * grain) * (frame.sunColor.rgb * (around.w * slope * sunlight(place)) + around.rgb);
  color = vec4(shown(mix(light, frame.fogColor.rgb, haze)), 1.0);
#endif
}
#endif
