/*
 * Packs the property values of renderers into one flat array, in which a row is Width vectors. A
 * caller rents a row, writes it from the renderer's own set and the shared one, and returns it for
 * reuse. Each write raises Version, which tells a reader that its copy is out of date.
 */
namespace Ironvale.Engine.Graphics;

/// <summary>
/// The shader properties of renderers, such as camouflage colours, as a table for the shaders. Each renderer that has such
/// properties has a row; row 0 is for all others.
/// </summary>
internal static class LookTable
{
    public const int Width = 7;

    private static readonly int DestructUv = PropertySet.Id("_DestructUV");
    private static readonly int DestructScale = PropertySet.Id("_DestructScale");
    private static readonly int CamoPatternUv = PropertySet.Id("_CamoPatternUV");
    private static readonly int CamoScale = PropertySet.Id("_CamoScale");
    private static readonly int ColorSurface = PropertySet.Id("_ColorSurface");
    private static readonly int CamoBlackTint = PropertySet.Id("_CamoBlackTint");
    private static readonly int CamoRedTint = PropertySet.Id("_CamoRedTint");
    private static readonly int CamoGreenTint = PropertySet.Id("_CamoGreenTint");
    private static readonly int CamoBlueTint = PropertySet.Id("_CamoBlueTint");
    private static readonly int Soot = PropertySet.Id("_Soot");
    private static readonly int Heat = PropertySet.Id("_Heat");
    private static readonly int Gamma = PropertySet.Id("_Gamma");

    private static readonly Stack<int> Free = [];
    /// <summary>
    /// The first row not yet handed out. It starts at 1 so that row 0 is never rented.
    /// </summary>
    private static int used = 1;

    public static Vector4[] Values { get; private set; } = new Vector4[Width * 64];

    public static int Height => Values.Length / Width;

    /// <summary>Increases with each change.</summary>
    public static int Version { get; private set; }

    public static int Rent()
    {
        if (Free.TryPop(out var row))
            return row;
        // Doubles the array, at first from 64 rows to 128. Rows keep their numbers, but the old
        // array no longer receives writes.
        if (used == Height)
            Values = [.. Values, .. new Vector4[Values.Length]];
        return used++;
    }

    public static void Return(int row) => Free.Push(row);

    public static void Write(int row, PropertySet? own, PropertySet shared)
    {
        var texels = Values.AsSpan(row * Width, Width);
        texels[0] = Read(DestructUv, own, shared);
        texels[1] = Read(CamoPatternUv, own, shared);
        // From here on, a single number replaces the colour's alpha, which isn't stored. X
        // suffices, because setting a float fills all four.
        texels[2] = Read(ColorSurface, own, shared) with { W = Read(CamoScale, own, shared).X };
        texels[3] = Read(CamoBlackTint, own, shared) with { W = Read(DestructScale, own, shared).X };
        texels[4] = Read(CamoRedTint, own, shared) with { W = Read(Gamma, own, shared).X };
        texels[5] = Read(CamoGreenTint, own, shared) with { W = Read(Soot, own, shared).X };
        texels[6] = Read(CamoBlueTint, own, shared) with { W = Read(Heat, own, shared).X };
        Version++;
    }

    /// <summary>
    /// Each property is looked up separately: an own value wins even if it is zero, and one set
    /// nowhere gives zero.
    /// </summary>
    private static Vector4 Read(int id, PropertySet? own, PropertySet shared) =>
        own is not null && own.TryGet(id, out var value) ? value : shared.Get(id);
}
