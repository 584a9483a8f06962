/*
 * Turns a combination of surface features into a shader program, which is kept in a flat array so
 * that later requests only cost an index calculation.
 */
namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>
/// The shader programs for surfaces, one for each combination of features. Each is compiled when it is first used.
/// </summary>
internal sealed class SurfaceShaders
{
    private const int ShadowKinds = 3;

    private readonly ShaderProgram?[] programs = new ShaderProgram?[Enum.GetValues<Surface>().Length * ShadowKinds * 8];

    public ShaderProgram Get(Surface surface, int shadows, bool hasPicture, bool hasLooks, bool opens)
    {
        // Surface 1 with shadows 2, a picture, no looks and opens gives 5, 11, 22 and then 45.
        // Shadows must stay from 0 to 2, or the index runs into the next surface's programs.
        var index = ((((int)surface * ShadowKinds + shadows) * 2 + (hasPicture ? 1 : 0)) * 2 + (hasLooks ? 1 : 0)) * 2 + (opens ? 1 : 0);
        return programs[index] ??= Make(surface, shadows, hasPicture, hasLooks, opens);
    }

    private static ShaderProgram Make(Surface surface, int shadows, bool hasPicture, bool hasLooks, bool opens)
    {
        var defines = $"#define {surface.ToString().ToUpperInvariant()}\n#define SHADOWS {shadows}\n";
        if (hasPicture)
            defines += "#define PICTURE\n";
        if (hasLooks)
            defines += "#define LOOKS\n";
        if (opens)
            defines += "#define OPENS\n";
        return new ShaderProgram("surface.vert", "surface.frag", defines);
    }
}
