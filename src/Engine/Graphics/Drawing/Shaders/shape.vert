layout(location = 0) in vec3 position;
#ifdef IS_HIDDEN
layout(location = 1) in vec4 normal;
#endif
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
#ifdef IS_HIDDEN
    // Surfaces that face up or to one side are lighter, so that the hidden object's shape and direction can be seen.
    vec3 facing = normalize(vec3(dot(worldX.xyz, normal.xyz), dot(worldY.xyz, normal.xyz), dot(worldZ.xyz, normal.xyz)));
    tint.rgb *= 0.75 + 0.6 * max(0.0, facing.y) + 0.25 * facing.x;
#else
    // A shape with opacity 0 makes a hole in the line. It lies behind everything, so that all that is drawn later covers it.
    if (paint.a == 0.0)
        gl_Position.z = gl_Position.w;
#endif
}
