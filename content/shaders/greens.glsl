// Grass takes its colours from the land on which it grows: so it is green on meadows, yellow in the desert, and dark below clouds.
vec3 tipOf(vec3 land) {
  return land + vec3(0.43, 0.53, 0.04) * land.g;
}

vec3 lawnOf(vec3 land) {
  return land + vec3(0.43, 0.42, 0.08) * land.g;
}
