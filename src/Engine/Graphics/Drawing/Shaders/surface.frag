// Compiled in variants instead of using conditions, because drawing on the processor would also compute branches that aren't
// needed. GROUND, WATER, GLOW and FLAT are kinds of surfaces. SHADOWS is 0 for none, 1 for hard and 2 for soft ones. PICTURE
// means that there is a texture, LOOKS that renderers have named properties, and OPENS that a clearing cuts the surface.
in vec3 albedo;
in float opacity;
in vec3 ambient;
in vec3 sunlight;
in vec3 inShadowMap;
in vec4 place;
in vec2 onTexture;
in vec2 onPattern;
flat in float upwards;
flat in float painted;
flat in int lookRow;

uniform vec4 material[2];
uniform sampler2D picture;
uniform sampler2DShadow shadowMap;
uniform sampler2D marks;
uniform sampler2D looks;
uniform sampler2D patterns;

out vec4 result;

float sunReaches()
{
#if SHADOWS == 0
    return 1.0;
#elif SHADOWS == 1
    return texture(shadowMap, inShadowMap);
#else
    vec2 texel = 1.0 / vec2(textureSize(shadowMap, 0));
    float sum = 0.0;
    for (int i = 0; i < 4; i++)
        sum += texture(shadowMap, inShadowMap + vec3(vec2(i & 1, i >> 1) * 2.0 - 1.0, 0) * vec3(texel, 0));
    return sum / 4.0;
#endif
}

#ifdef LOOKS
vec4 look(int column)
{
    return texelFetch(looks, ivec2(column, lookRow), 0);
}

// Mirrors the pattern at each repetition, so that no seam shows.
vec4 patternFrom(vec4 region, vec2 at)
{
    return texture(patterns, region.xy + abs(fract(at * 0.5) * 2.0 - 1.0) * region.zw);
}

vec3 camouflaged(vec3 plain)
{
    vec4 surface = look(2);
    vec4 part = patternFrom(look(1), onPattern);
    float black = max(0.0, 1.0 - part.r - part.g - part.b);
    vec3 tint = (look(3).rgb * black + look(4).rgb * part.r + look(5).rgb * part.g + look(6).rgb * part.b) / max(black + part.r + part.g + part.b, 0.01);
    return mix(plain, tint * surface.rgb, surface.a * painted);
}

// Light wear doesn't show. Then, the more opaque a part of the pattern of scratches is, the less wear it needs to show. Soot
// forms larger patches with clear edges and darkens the paint between them. Tracks and wheels become evenly dark, so that a
// vehicle's shape stays clear from afar.
vec3 worn(vec3 fresh)
{
    float wear = clamp((look(3).a - 0.4) / 0.6, 0.0, 1.0);
    vec4 scratch = patternFrom(look(0), onPattern);
    vec3 old = mix(fresh, scratch.rgb, smoothstep(1.0 - wear, 1.1 - wear, scratch.a * 0.95));
    float soot = look(5).a;
    float sooty = patternFrom(look(0), onPattern * 0.6 + 0.2).a;
    float burnt = smoothstep(1.0 - soot, 1.2 - soot, sooty) * painted;
    return mix(old * (1.0 - 0.5 * soot), vec3(0.2, 0.17, 0.16), 0.85 * burnt);
}

// Hot metal glows in patches.
vec3 embers()
{
    float heat = look(6).a * painted * smoothstep(0.5, 1.0, patternFrom(look(0), onPattern * 0.5 + 0.4).a);
    return vec3(0.35, 0.04, 0.01) * heat;
}
#endif

#ifdef OPENS
// Metres from the edge of the clearing to the ground behind a point, negative if the point hides the clearing.
float beyondClearing(vec3 point)
{
    vec3 away = point - CLEARING.xyz;
    return length(away.xz - VIEWER.xz * (away.y / VIEWER.y)) - CLEARING.w;
}

// Low walls are never cut away, and neither is what stands behind the clearing's middle.
bool canBeCut(vec3 point)
{
    vec3 away = point - CLEARING.xyz;
    return away.y >= LOW && dot(away.xz, VIEWER.xz) <= 0.0;
}

// Whether the thing is cut away above a low point.
bool isOpenAbove(float rise)
{
    return canBeCut(place.xyz + VIEWER.xyz * ((rise + 0.01) / VIEWER.y));
}

// The inside and the floor of what is cut open are made of boards, so that nobody takes them for open ground or for a fault.
vec4 boards()
{
    float across = (place.x + place.z) * 0.9;
    vec3 wood = mix(vec3(0.36, 0.27, 0.21), vec3(0.45, 0.34, 0.26), fract(floor(across) * 0.37));
    return vec4(mix(wood, vec3(0.2, 0.15, 0.12), step(fract(across), 0.1)), 1);
}
#endif

void main()
{
#ifdef OPENS
    float beyond = beyondClearing(place.xyz);
    bool isEdge = canBeCut(place.xyz);
    if (isEdge && beyond < 0.0)
        discard;
    float rise = CLEARING.y + LOW - place.y;
    bool isInside = beyond < 0.0 && (rise < 0.0 || isOpenAbove(rise));
    // The game's triangles have the opposite winding to what the graphics library expects.
#ifdef GROUND
    // A bridge has no inside.
    if (gl_FrontFacing)
        discard;
#else
    if (gl_FrontFacing && !isInside)
        discard;
    // What glows, such as molten iron, is no floor.
    if (gl_FrontFacing || isInside && rise > 0.0 && upwards > 0.5 && material[1].x == 0.0)
    {
        result = boards();
        return;
    }
#endif
#endif
    vec3 base = albedo;
    float alpha = opacity;
#ifdef PICTURE
    vec4 texel = texture(picture, onTexture);
    base *= texel.rgb;
    alpha *= texel.a;
#endif

#if defined(GLOW)
    float strength = 1.0;
#ifdef LOOKS
    strength = lookRow > 0 ? look(4).a : 1.0;
#endif
    vec3 glow = base * alpha * strength * (0.08 + 0.5 * place.w * place.w * place.w);
    // Light that is only added can't be seen in front of snow or sand, so the glow also covers a part of what is behind it.
    result = vec4(glow, 0.7 * min(1.0, max(glow.r, max(glow.g, glow.b))));
#elif defined(FLAT)
    result = vec4(base * alpha, alpha);
#else

#ifdef LOOKS
    base = lookRow > 0 ? worn(camouflaged(base)) : base;
#endif
#if defined(GROUND) || defined(WATER)
    // Steep sides show no marks.
    vec3 onGround = vec3(place.xz, 1);
    vec4 mark = texture(marks, vec2(dot(MARKS_X.xyz, onGround), dot(MARKS_Y.xyz, onGround))) * (upwards * MARKS_X.w);
    // The ring around a tank on a bridge can be wider than the bridge. It isn't shown on the water or ground below.
    mark *= 1.0 - step(place.y, RAISED.y) * step(distance(place.xz, RAISED.xz), RAISED.w);
#ifdef WATER
    // Only bright marks show on water, such as the rings around soldiers who wade; tracks and craters don't.
    mark *= smoothstep(0.75, 0.95, max(mark.r, max(mark.g, mark.b)) / max(mark.a, 0.01));
    alpha = max(alpha, mark.a);
#endif
    base = base * (1.0 - mark.a) + mark.rgb;
#endif

    // Light is computed with squared colours, which are nearly proportional to brightness.
    base *= base;
    vec3 lit = base * mix(ambient + sunlight * sunReaches(), vec3(1.6), material[1].x);
#ifdef LOOKS
    if (lookRow > 0)
    {
        // Dark paint and soot glow more than their colour allows, or they would look like the ground.
        float darkness = 1.0 - max(base.r, max(base.g, base.b));
        lit += (base + 0.05 + 0.13 * darkness) * VEHICLE_GLOW + embers();
    }
#endif
#ifdef WATER
    // The facet's normal, tilted by the waves. Facets that are tilted in a certain direction flash, as if they reflected the sun.
    vec3 facing = normalize(cross(dFdx(place.xyz), dFdy(place.xyz)));
    facing *= sign(facing.y);
    float tilt = dot(facing.xz, vec2(0.8, 0.6));
    float glint = smoothstep(0.06, 0.1, tilt + 0.02 * sin(TIME * 2.1 + place.x * 3.1 + place.z * 2.3));
    lit = lit * (1.0 + 2.2 * tilt) + SUN * sunReaches() * (0.22 * glint);
    alpha = min(1.0, alpha + 0.25 * glint);
#endif
    float clear = clamp((place.y - HAZE_HEIGHTS.x) / (HAZE_HEIGHTS.y - HAZE_HEIGHTS.x), 0.0, 1.0);
    lit = mix(lit, HAZE.rgb * HAZE.rgb, HAZE.a * (1.0 - clear));
#ifdef OPENS
    // A light line makes the edges look like those of a cut model, and not like what a fire has left.
    bool isOnEdge = isEdge ? beyond < 0.09 : isInside && rise > 0.0 && rise < 0.16;
    lit = mix(lit, vec3(0.6), float(isOnEdge));
#endif
    result = vec4(sqrt(clamp(lit, 0.0, 1.0)) * alpha, alpha);
#endif
}
