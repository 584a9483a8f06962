using Ironvale.Engine.Graphics;

namespace Ironvale.Profile.Catalogue;

/// <summary>
/// The catalogue of everything besides vehicles that players can own, with the badges of the ranks. Every list is empty until the
/// first scene creates the catalogue, which then survives scene changes.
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

    /// <summary>The badges of the ranks; the first rank's is at index 0.</summary>
    public static IReadOnlyList<Texture> patents => Instance?.m_patents ?? [];

    public static bool isPatentDecal(string pDecal) => pDecal.CustomStartsWith(k_Patent);

    /// <summary>The name of the decal that shows a rank's badge.</summary>
    public static string GetPatentDecalName(int pPatent) => $"{k_Patent}{pPatent}";

    /// <summary>Adds the badge of a rank to a list of decals, separated by semicolons, unless it is there already.</summary>
    public static string ConcatPatentDecal(string? decal, int pPatent)
    {
        var badge = GetPatentDecalName(pPatent);
        if (string.IsNullOrEmpty(decal))
            return badge;
        return decal.Split(';').Contains(badge) ? decal : $"{decal};{badge}";
    }
}
