layout(location = 0) in vec2 position;
layout(location = 1) in vec2 texCoord;
layout(location = 2) in vec4 colour;
layout(location = 3) in vec4 inBox;
layout(location = 4) in vec4 form;

out vec2 onTexture;
out vec4 tint;
out vec4 box;
flat out vec4 shape;

void main()
{
    gl_Position = TO_PICTURE * vec4(position, 0, 1);
    onTexture = texCoord;
    tint = colour;
    box = inBox;
    shape = form;
}
