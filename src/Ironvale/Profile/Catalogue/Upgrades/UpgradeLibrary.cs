using Ironvale.Engine.Graphics;

namespace Ironvale.Profile.Catalogue;

/// <summary>
/// The catalogue of all that players can own besides vehicles, with the badges of the ranks. The first scene places it on an
/// object that stays. Without it every list is empty.
/// </summary>
public sealed partial class UpgradeLibrary : Singleton<UpgradeLibrary>
{
    private const string k_Patent = "Patent-";

    private static readonly NonConsumableList NoUpgrades = new([]);
    private static readonly ConsumableList NoBoosters = new([]);
    private static readonly DecalList NoDecals = new([]);
    private static readonly SkinList NoSkins = new([]);

    public NonConsumableList m_nonConsumableList { get; set; } = NoUpgrades;
    public ConsumableList m_ConsumableList { get; set; } = NoBoosters;
    public DecalList m_DecalList { get; set; } = NoDecals;
    public SkinList m_SkinList { get; set; } = NoSkins;
    public Texture[] m_patents { get; set; } = [];

    public static NonConsumableList nonConsumableList => Instance?.m_nonConsumableList ?? NoUpgrades;

    public static ConsumableList ConsumableList => Instance?.m_ConsumableList ?? NoBoosters;

    public static DecalList DecalList => Instance?.m_DecalList ?? NoDecals;

    public static SkinList skinList => Instance?.m_SkinList ?? NoSkins;

    /// <summary>One badge for each rank there is; the first rank's is at 0.</summary>
    public static IReadOnlyList<Texture> patents => Instance?.m_patents ?? [];

    public static bool isPatentDecal(string pDecal) => pDecal.CustomStartsWith(k_Patent);

    /// <summary>The decal that shows the rank's badge.</summary>
    public static string GetPatentDecalName(int pPatent) => $"{k_Patent}{pPatent}";

    /// <summary>
    /// A vehicle's decals, with semicolons between, and the badge of the rank after them unless it is there already.
    /// </summary>
    public static string ConcatPatentDecal(string? decal, int pPatent)
    {
        var badge = GetPatentDecalName(pPatent);
        if (string.IsNullOrEmpty(decal))
            return badge;
        return decal == badge || decal.Contains($";{badge}", StringComparison.Ordinal) ? decal : $"{decal};{badge}";
    }
}
