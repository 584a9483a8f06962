using Ironvale.Engine.Graphics;

namespace Ironvale.Profile.Catalogue;

/// <summary>All paint schemes, and the patterns of which they are made.</summary>
public sealed class SkinList(List<SkinFamily> families) : ListFamily<SkinFamily, SkinItem>(families)
{
    /// <summary>Regions of <see cref="m_CamoAtlas"/>; paint schemes count them from 1 on.</summary>
    public string[] m_CamoNames { get; init; } = [];

    public TextureAtlas? m_CamoAtlas { get; init; }

    /// <summary>What painted armour is made of.</summary>
    public Material? materialAtlas { get; init; }

    /// <summary>How much nearer previews look at a pattern.</summary>
    public float m_Zoom { get; init; } = 1.3f;

    /// <summary>Where the pattern lies in the atlas.</summary>
    /// <param name="pIndex">From 0 on.</param>
    public Rect? GetMaper(int pIndex) => pIndex >= 0 && pIndex < m_CamoNames.Length ? GetMaper(m_CamoNames[pIndex]) : null;

    public Rect? GetMaper(string pName) => m_CamoAtlas?.Find(pName);
}
