layout(location = 0) in vec3 position;
layout(location = 1) in vec4 normal;
layout(location = 2) in vec4 colour;
layout(location = 3) in vec2 texCoord;
layout(location = 4) in vec4 worldX;
layout(location = 5) in vec4 worldY;
layout(location = 6) in vec4 worldZ;
layout(location = 7) in vec4 paint;
layout(location = 8) in float look;

// The material's colour with its opacity, then its emission.
uniform vec4 material[2];

out vec3 albedo;
out float opacity;
out vec3 ambient;
out vec3 sunlight;
out vec3 inShadowMap;
out vec4 place;
out vec2 onTexture;
out vec2 onPattern;
flat out float upwards;
flat out float painted;
flat out int lookRow;

vec3 lampLight(vec3 at, vec3 facing)
{
    vec3 sum = vec3(0);
    for (int i = 0; i < LIGHTS; i++)
    {
        vec3 towards = LIGHT_AT(i).xyz - at;
        float distance = length(towards);
        float near = max(0.0, 1.0 - distance / LIGHT_AT(i).w);
        sum += LIGHT_COLOUR(i) * near * near * (0.25 + 0.75 * max(0.0, dot(facing, towards / max(distance, 0.01))));
    }
    return sum;
}

void main()
{
    vec4 local = vec4(position, 1);
    vec3 world = vec3(dot(worldX, local), dot(worldY, local), dot(worldZ, local));
#ifdef WATER
    world.y += 0.07 * sin(world.x * 0.83 + TIME * 1.3) + 0.06 * sin(world.z * 1.07 - world.x * 0.41 + TIME * 0.9);
#endif
    gl_Position = TO_PICTURE * vec4(world, 1);

    // The columns of the matrix for rotation and scale. Dividing by the squared scale keeps normals perpendicular to the surface
    // of unevenly scaled objects.
    vec3 x = vec3(worldX.x, worldY.x, worldZ.x), y = vec3(worldX.y, worldY.y, worldZ.y), z = vec3(worldX.z, worldY.z, worldZ.z);
    vec3 facing = normalize(mat3(x, y, z) * (normal.xyz / max(vec3(dot(x, x), dot(y, y), dot(z, z)), 1e-8)));
    vec3 towardsViewer = VIEWER.w > 0.5 ? -VIEWER.xyz : normalize(VIEWER.xyz - world);
    float rim = 1.0 - abs(dot(facing, towardsViewer));

#ifdef OPENS
    // Of a house that is cut open, the floor is seen. The ground on which it lies would otherwise hide it.
    if (facing.y < -0.9 && world.y < CLEARING.y + LOW)
        gl_Position = TO_PICTURE * vec4(world + towardsViewer * 0.4, 1);
#endif

    albedo = colour.rgb * mix(vec3(1), paint.rgb * material[0].rgb, colour.a);
    opacity = paint.a * material[0].a;
    ambient = mix(EARTH, SKY, facing.y * 0.5 + 0.5) + SKY * rim * rim * rim * 0.12 + lampLight(world, facing);
    sunlight = SUN * max(0.0, -dot(facing, SUN_DIRECTION));
    inShadowMap = (TO_SHADOW * vec4(world + facing * SHADOW_OFFSET, 1)).xyz * 0.5 + 0.5;
    place = vec4(world, rim);
    onTexture = texCoord;
    upwards = smoothstep(0.3, 0.6, facing.y);
    painted = colour.a;
    lookRow = int(look + 0.5);

    // Patterns are projected onto each facet along the axis that it faces most.
    vec3 side = abs(normal.xyz);
    onPattern = (side.x > side.y && side.x > side.z ? position.zy : side.y > side.z ? position.xz : position.xy) * 0.45;
}
