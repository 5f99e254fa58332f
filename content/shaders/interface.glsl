// Quads of the interface: atlas pixels times colour, both already multiplied by their alpha.
// From pixels to the space of the screen: factors, then offsets.
uniform vec4 _Window;

#ifdef VERTEX
layout(location = 0) in vec2 position;
layout(location = 2) in vec4 color;
layout(location = 3) in vec2 uv;

out vec2 atlasUv;
out vec4 vertexColor;

void main()
{
    atlasUv = uv;
    vertexColor = color;
    gl_Position = vec4(position * _Window.xy + _Window.zw, 0.0, 1.0);
}
#endif

#ifdef FRAGMENT
uniform sampler2D _Atlas;

in vec2 atlasUv;
in vec4 vertexColor;

out vec4 result;

#ifdef MASK
uniform sampler2D _Mask;
uniform vec3 _MaskU;
uniform vec3 _MaskV;
uniform vec4 _MaskArea;

float maskAlpha()
{
    vec3 pixel = vec3(gl_FragCoord.xy, 1.0);
    vec2 maskUv = vec2(dot(pixel, _MaskU), dot(pixel, _MaskV));
    bool inside = all(greaterThanEqual(maskUv, _MaskArea.xy)) && all(lessThanEqual(maskUv, _MaskArea.zw));
    return inside ? texture(_Mask, maskUv).a : 0.0;
}
#endif

void main()
{
    result = texture(_Atlas, atlasUv) * vertexColor;
#ifdef MASK
    result *= maskAlpha();
#endif
}
#endif
