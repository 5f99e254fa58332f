// Land: one painted picture for all of it, and the same small strokes everywhere, so that near ground has a grain.
// Its meshes stand where they were made: no object moves or turns them.
#include "mesh.glsl"
#include "lighting.glsl"
#include "greens.glsl"

uniform sampler2D _BaseMap;                  // alpha: how strong the strokes are

#ifdef VERTEX
out vec3 position;
out vec3 normal;
out vec2 uv;

void main() {
  position = objectToWorld(meshPosition);
  gl_Position = frame.viewProjection * vec4(position, 1.0);
  normal = meshNormal;
  // The middle of the outermost pixels lies on the picture's borders.
  vec2 size = vec2(textureSize(_BaseMap, 0));
  uv = (meshUv * (size - 1.0) + 0.5) / size;
}
#endif

#ifdef FRAGMENT
in vec3 position;
in vec3 normal;
in vec2 uv;
uniform sampler2D _Strokes;
uniform sampler2D _MownMap;
uniform vec4 _MownArea = vec4(0.0);          // the land that the map shows: middle, half side; maps on a metre
out vec4 color;

// 1 where the grass was cut.
float mownAt(vec2 place) {
  vec2 away = abs(place - _MownArea.xy);
  return max(away.x, away.y) < _MownArea.z ? texture(_MownMap, place * _MownArea.w).r : 0.0;
}

void main() {
#ifndef SHADOW_PASS
  vec4 painted = texture(_BaseMap, uv);
  float stroke = texture(_Strokes, position.xz * 0.4).r * 2.0 - 1.0;
  vec3 land = toLinear(painted.rgb);
  vec3 base = mix(land, lawnOf(land), mownAt(position.xz)) * (1.0 + stroke * painted.a);
  vec3 n = normalize(normal);
  color = finish(matte(base, n, sunlight(position, n), 1.0), position, 1.0);
#endif
}
#endif
