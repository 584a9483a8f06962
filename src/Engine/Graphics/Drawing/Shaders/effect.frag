in vec2 onTexture;
in vec4 tint;

uniform sampler2D picture;

out vec4 result;

// The tint comes multiplied with its opacity; one without opacity adds light.
void main()
{
    vec4 texel = texture(picture, onTexture);
    result = vec4(texel.rgb * texel.a, texel.a) * tint;
}
