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
    if (SHADOWS < 0.5 || any(lessThan(inShadowMap, vec3(0))) || any(greaterThan(inShadowMap, vec3(1))))
        return 1.0;
    if (SHADOWS < 1.5)
        return texture(shadowMap, inShadowMap);
    vec2 texel = 1.0 / vec2(textureSize(shadowMap, 0));
    float sum = 0.0;
    for (int y = -1; y <= 1; y++)
        for (int x = -1; x <= 1; x++)
            sum += texture(shadowMap, inShadowMap + vec3(vec2(x, y) * texel * 1.5, 0));
    return sum / 9.0;
}

vec4 look(int column)
{
    return texelFetch(looks, ivec2(column, lookRow), 0);
}

// Goes back and forth within the region, so that no seam shows where it repeats.
vec4 patternFrom(vec4 region, vec2 at)
{
    return texture(patterns, region.xy + abs(fract(at * 0.5) * 2.0 - 1.0) * region.zw);
}

vec3 camouflaged(vec3 plain)
{
    vec4 surface = look(2);
    if (surface.a <= 0.0 || painted <= 0.0)
        return plain;
    vec4 part = patternFrom(look(1), onPattern);
    float black = max(0.0, 1.0 - part.r - part.g - part.b);
    vec3 tint = (look(3).rgb * black + look(4).rgb * part.r + look(5).rgb * part.g + look(6).rgb * part.b) / max(black + part.r + part.g + part.b, 0.01);
    return mix(plain, tint * surface.rgb, surface.a * painted);
}

vec3 worn(vec3 fresh)
{
    float wear = look(3).a;
    if (wear <= 0.0)
        return fresh;
    // The more opaque a part of the pattern is, the earlier it shows.
    vec4 scratch = patternFrom(look(0), onPattern);
    return mix(fresh, scratch.rgb, smoothstep(1.0 - wear, 1.1 - wear, scratch.a * 0.95));
}

void main()
{
    vec3 base = albedo;
    float alpha = opacity;
    if (material[1].y > 0.5)
    {
        vec4 texel = texture(picture, onTexture);
        base *= texel.rgb;
        alpha *= texel.a;
    }

#ifdef GLOW
    float strength = lookRow > 0 ? look(4).a : 1.0;
    result = vec4(base * alpha * strength * (0.15 + 0.85 * place.w * place.w), 0);
    return;
#endif
#ifdef FLAT
    result = vec4(base * alpha, alpha);
    return;
#endif

    if (lookRow > 0)
        base = worn(camouflaged(base));
#ifdef GROUND
    // Steep sides show no marks.
    if (MARKS_X.w > 0.5 && upwards > 0.0)
    {
        vec3 onGround = vec3(place.xz, 1);
        vec4 mark = texture(marks, vec2(dot(MARKS_X.xyz, onGround), dot(MARKS_Y.xyz, onGround))) * upwards;
        base = base * (1.0 - mark.a) + mark.rgb;
    }
#endif

    // Light adds up in squares of what the screen shows.
    base *= base;
    vec3 light = ambient;
    if (dot(sunlight, vec3(1)) > 0.0)
        light += sunlight * sunReaches();
    vec3 lit = base * mix(light, vec3(1.6), material[1].x);
    float clear = clamp((place.y - HAZE_HEIGHTS.x) / (HAZE_HEIGHTS.y - HAZE_HEIGHTS.x), 0.0, 1.0);
    lit = mix(lit, HAZE.rgb * HAZE.rgb, HAZE.a * (1.0 - clear));
    result = vec4(sqrt(clamp(lit, 0.0, 1.0)) * alpha, alpha);
}
