// What is the same for every draw of a camera. Colours are linear light.
layout(std140) uniform Frame {
  mat4 viewProjection;
  vec4 cameraPosition;     // w: seconds of game time
  vec4 toSun;              // w: how much light a shadow takes away
  vec4 sunColor;
  vec4 ambientUp;
  vec4 ambientSide;
  vec4 ambientDown;
  vec4 skyTop;
  vec4 skyMiddle;
  vec4 skyLow;
  vec4 mirrorGround;       // w: strength of everything mirrored
  vec4 rimColor;
  vec4 fogColor;           // w: cap
  vec4 fog;                // start, 1 / length, density, mode
  vec4 cascadeEnds;        // distance up to which each shadow map reaches
  vec4 shadowFade;         // start, 1 / length, size of a texel in the map
  vec4 shadowTexels;       // the same in metres, for each map
  vec4 targetSize;         // in pixels, and 1 / pixels
  vec4 clip;               // distance of the near and the far end of the view
  vec4 subject;            // place in pixels, radius, and distance up to which things cover it
  mat4 shadowMatrix;       // to the place in the first map, from where these lead to each of them
  vec4 shadowScales[4];
  vec4 shadowOffsets[4];
} frame;
