layout(location = 0) in vec3 position;
layout(location = 4) in vec4 worldX;
layout(location = 5) in vec4 worldY;
layout(location = 6) in vec4 worldZ;
layout(location = 7) in vec4 paint;

out vec4 tint;

void main()
{
    vec4 local = vec4(position, 1);
    gl_Position = TO_PICTURE * vec4(dot(worldX, local), dot(worldY, local), dot(worldZ, local), 1);
    tint = paint;
}
