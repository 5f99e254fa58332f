// A picture as it was painted: no light, no haze.
// Keyword WIPE: the picture dissolves in a circle that grows from a point, with bright rings before its edge.
#include "frame.glsl"
#include "mesh.glsl"
#include "color.glsl"

#ifdef VERTEX
uniform vec4 _Color = vec4(1.0);
out vec4 tint;
out vec2 uv;
out vec3 position;

void main() {
  position = objectToWorld(meshPosition);
  gl_Position = frame.viewProjection * vec4(position, 1.0);
  tint = vec4(toScreen(_Color.rgb), _Color.a);
  uv = meshUv;
}
#endif

#ifdef FRAGMENT
uniform sampler2D _MainTex;
uniform vec4 _WipeCenterWS;
uniform float _WipeRadius = -1.0;           // in metres; nothing is wiped while it is negative
uniform float _WipeSoftness = 0.6;
uniform float _FxRingSpacing = 0.12;        // these two as parts of the radius
uniform float _FxRingWidth = 0.04;
uniform float _FxRingStrength = 0.85;
in vec4 tint;
in vec2 uv;
in vec3 position;
out vec4 color;

vec4 wipe(vec4 c) {
  float away = distance(position.xy, _WipeCenterWS.xy);
  float ahead = (away - _WipeRadius) / max(_WipeRadius, 0.5);
  float ring = step(0.0, ahead) * step(fract(ahead / _FxRingSpacing) * _FxRingSpacing, _FxRingWidth);
  float glow = ring * _FxRingStrength * max(0.0, 1.0 - ahead / (3.0 * _FxRingSpacing));
  return vec4(mix(c.rgb, vec3(1.0), glow), c.a * smoothstep(_WipeRadius - _WipeSoftness, _WipeRadius, away));
}

void main() {
  color = texture(_MainTex, uv) * tint;
#ifdef WIPE
  if (_WipeRadius >= 0.0) color = wipe(color);
#endif
}
#endif
