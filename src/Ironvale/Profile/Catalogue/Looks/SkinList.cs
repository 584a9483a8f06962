using Ironvale.Engine.Graphics;

namespace Ironvale.Profile.Catalogue;

/// <summary>The catalogue of paint schemes, with their patterns.</summary>
public sealed class SkinList(List<SkinFamily> families) : ListFamily<SkinFamily, SkinItem>(families)
{
    /// <summary>The names of the patterns' regions in <see cref="m_CamoAtlas"/>. Paint schemes number them from 1 on.</summary>
    public string[] m_CamoNames { get; init; } = [];

    public TextureAtlas? m_CamoAtlas { get; init; }

    /// <summary>The material of painted armour.</summary>
    public Material? materialAtlas { get; init; }

    /// <summary>The magnification of patterns in previews.</summary>
    public float m_Zoom { get; init; } = 1.3f;

    /// <summary>The region of a pattern in the atlas.</summary>
    /// <param name="pIndex">The pattern's index, from 0 on.</param>
    public Rect? GetMaper(int pIndex) => pIndex >= 0 && pIndex < m_CamoNames.Length ? GetMaper(m_CamoNames[pIndex]) : null;

    public Rect? GetMaper(string pName) => m_CamoAtlas?.Find(pName);
}
