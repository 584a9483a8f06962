// The point relative to the middle of the rounded box, then half the box's size.
in vec4 box;
// The radius of the corners, the width of the soft edge, the width of the border, and the number of the Ink plus how grey the
// quad is.
flat in vec4 shape;
in vec2 onTexture;
in vec4 tint;

uniform sampler2D picture;
uniform sampler2D glyphs;

out vec4 result;

// The distance from the point to the box's edge; negative inside the box.
float distanceToEdge()
{
    vec2 beyond = abs(box.xy) - box.zw + shape.x;
    return length(max(beyond, 0.0)) + min(max(beyond.x, beyond.y), 0.0) - shape.x;
}

float coverage()
{
    float pixel = max(length(dFdx(box.xy)), 0.0001);
    float edge = distanceToEdge();
    float outer = shape.y > 0.0 ? 1.0 - smoothstep(-0.5, 0.5, edge / shape.y) : clamp(0.5 - edge / pixel, 0.0, 1.0);
    float inner = shape.z > 0.0 ? clamp(0.5 + (edge + shape.z) / pixel, 0.0, 1.0) : 1.0;
    return outer * inner;
}

// The colour before tinting, premultiplied with its opacity.
vec4 ink()
{
    if (shape.w < 1.0)
        return vec4(1);
    if (shape.w < 2.0)
        return vec4(texture(glyphs, onTexture).r);
    vec4 texel = texture(picture, onTexture);
    if (shape.w < 3.0)
        texel.rgb *= texel.a;
    if (shape.w >= 4.0)
        texel = vec4(texel.a);
    return texel;
}

void main()
{
    vec4 colour = ink();
    colour.rgb = mix(colour.rgb, vec3(dot(colour.rgb, vec3(0.3, 0.59, 0.11))), fract(shape.w) / 0.99);
    colour *= vec4(tint.rgb, 1) * tint.a * coverage();
    // A grain that is too fine to see prevents visible steps in dark gradients.
    float grain = fract(sin(dot(gl_FragCoord.xy, vec2(12.9898, 78.233))) * 43758.5453) - 0.5;
    result = vec4(min(colour.rgb + grain * colour.a / 255.0, vec3(colour.a)), colour.a);
}
