in vec2 onTexture;
in vec4 tint;

uniform sampler2D picture;

out vec4 result;

// The tint is premultiplied with its opacity. A tint with opacity 0 adds light to what is behind it.
void main()
{
    vec4 texel = texture(picture, onTexture);
    result = vec4(texel.rgb * texel.a, texel.a) * tint;
}
