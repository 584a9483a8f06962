in vec4 tint;

out vec4 result;

void main()
{
    result = vec4(tint.rgb, 1.0);
#ifdef IS_HIDDEN
    // Every other diagonal stripe is darker, or shows what is in front.
    if (mod(gl_FragCoord.x + gl_FragCoord.y, 6.0) < 3.0)
    {
        if (tint.a == 0.0)
            discard;
        result.rgb *= tint.a;
    }
#endif
}
