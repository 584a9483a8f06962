layout(location = 0) in vec3 position;
layout(location = 1) in vec2 texCoord;
layout(location = 2) in vec4 colour;

out vec2 onTexture;
out vec4 tint;

void main()
{
    gl_Position = TO_PICTURE * vec4(position, 1);
    onTexture = texCoord;
    tint = colour;
}
