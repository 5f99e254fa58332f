// Finds the tufts of a meadow that the camera sees, thins them out with distance, and writes them and their number for the
// draw that follows. Tufts lie in memory as grass.glsl reads them: place and height, colour of the ground, slope and turn.
#include "frame.glsl"

#ifdef COMPUTE
layout(local_size_x = 64) in;

struct Draw { uint indices, copies, firstIndex; int baseVertex; uint firstCopy; };

layout(std430) readonly buffer Tufts { uint tufts[]; };
layout(std430) readonly buffer Reaches { float reaches[]; };    // metres at which each of them is gone
layout(std430) readonly buffer Cuts { uint cuts[]; };           // a byte each: 0 whole, 255 just mown
layout(std430) writeonly buffer Visible { uint visible[]; };
layout(std430) buffer Arguments { Draw fine; Draw coarse; };

uniform vec4 _Sides[3];              // planes of the view that look inwards: left, right, below
uniform float _StubbleHeight = 0.0;
uniform float _FineReach = 0.0;
uniform float _Farthest = 0.0;

const uint size = 6u;
const float radius = 0.6;            // about how far from their place blades reach
const float growthShare = 0.25;      // of the distance at which tufts appear, on which they grow to their height

bool isSeen(vec3 place) {
  bool seen = true;
  for (int i = 0; i < 3; i++) seen = seen && dot(_Sides[i], vec4(place, 1.0)) > -radius;
  return seen;
}

void main() {
  uint i = gl_GlobalInvocationID.x;
  if (i >= uint(reaches.length())) return;

  uint from = i * size;
  vec3 place = uintBitsToFloat(uvec3(tufts[from], tufts[from + 1u], tufts[from + 2u]));
  float away = distance(frame.cameraPosition.xyz, place);
  if (away >= min(reaches[i], _Farthest) || !isSeen(place)) return;

  // Coarse ones fill the buffer from its end.
  uint to = away < _FineReach ? atomicAdd(fine.copies, 1u) : atomicAdd(coarse.firstCopy, 0xFFFFFFFFu) - 1u;
  if (away >= _FineReach) atomicAdd(coarse.copies, 1u);

  uint missing = (cuts[i / 4u] >> (i % 4u * 8u)) & 255u;
  float height = mix(uintBitsToFloat(tufts[from + 3u]), _StubbleHeight, float(missing) / 255.0);
  float growth = min((reaches[i] - away) / (growthShare * reaches[i]), 1.0);
  to *= size;
  visible[to] = tufts[from];
  visible[to + 1u] = tufts[from + 1u];
  visible[to + 2u] = tufts[from + 2u];
  visible[to + 3u] = floatBitsToUint(height * growth);
  visible[to + 4u] = (tufts[from + 4u] & 0x00FFFFFFu) | ((255u - missing) << 24u);
  visible[to + 5u] = tufts[from + 5u];
}
#endif
