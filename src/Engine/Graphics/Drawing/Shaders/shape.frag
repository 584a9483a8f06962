in vec4 tint;

out vec4 result;

void main()
{
#ifdef IS_HIDDEN
    // Every other diagonal stripe shows what is in front.
    if (mod(gl_FragCoord.x + gl_FragCoord.y, 6.0) < 3.0)
        discard;
#endif
    result = vec4(tint.rgb, 1.0);
}
