using Ironvale.Engine.Graphics;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Combat.Rendering;

/// <summary>Makes the vehicles' material show the camouflage and how worn the vehicle is.</summary>
public sealed partial class ApplyDecal
{
    private static readonly int _DestructScale = PropertySet.Id(nameof(_DestructScale));
    private static readonly int _DestructUV = PropertySet.Id(nameof(_DestructUV));
    private static readonly int _CamoScale = PropertySet.Id(nameof(_CamoScale));
    private static readonly int _ColorSurface = PropertySet.Id(nameof(_ColorSurface));
    private static readonly int _CamoBlackTint = PropertySet.Id(nameof(_CamoBlackTint));
    private static readonly int _CamoRedTint = PropertySet.Id(nameof(_CamoRedTint));
    private static readonly int _CamoGreenTint = PropertySet.Id(nameof(_CamoGreenTint));
    private static readonly int _CamoBlueTint = PropertySet.Id(nameof(_CamoBlueTint));
    private static readonly int _CamoPatternUV = PropertySet.Id(nameof(_CamoPatternUV));

    private float m_Durability = 100;
    private Rect m_MapperUVDestruct;
    private SkinComo m_skinComo = new();
    private Color[] m_Paints = [];

    /// <summary>The parts of the model that are painted.</summary>
    public List<SkinComoVehicle> skinComoVehicle { get; set; } = [];

    /// <summary>The model's own camouflage, which is shown if the player has chosen no other.</summary>
    public SkinComo m_DefSkinComo { get; set; } = new();

    /// <summary>The camouflage that is shown now.</summary>
    public SkinComo skinComo
    {
        get => m_skinComo;
        set => m_skinComo = WithPattern(value);
    }

    /// <param name="pDurability">The durability, from 0 (worn out) to 100.</param>
    public void durability(float pDurability) => m_Durability = pDurability;

    /// <param name="pSkinComoID">
    /// The id of the camouflage. An empty id shows the model's own one, an unknown id shows none.
    /// </param>
    public void applySkinComo(string? pSkinComoID)
    {
        if (pSkinComoID == m_skinComo.name)
            return;
        skinComo = string.IsNullOrEmpty(pSkinComoID) ? m_DefSkinComo
            : UpgradeLibrary.skinList.FindByName(pSkinComoID) is { } skin ? skin.skinComo with { name = skin.itemName }
            : new SkinComo();
    }

    protected override void OnCreated()
    {
        skinComo = m_DefSkinComo;
        m_Paints = [.. skinComoVehicle.Select(static part => part.render.Paint)];
        m_MapperUVDestruct = UpgradeLibrary.skinList.GetMaper(GameConsts.k_DecalDurability) ?? default;
    }

    protected override void OnLateFrame()
    {
        foreach (var part in skinComoVehicle)
        {
            var values = part.render.Properties;
            values.Set(_DestructScale, 1 - m_Durability / 100);
            values.Set(_DestructUV, m_MapperUVDestruct.ScaleMapUV(part.scale));
            values.Set(_CamoScale, m_skinComo.camoIndex == 0 ? 0f : 1f);
            if (m_skinComo.camoIndex == 0)
                continue;
            values.Set(_ColorSurface, part.colorSurface);
            values.Set(_CamoBlackTint, m_skinComo.camoBlackTint);
            values.Set(_CamoRedTint, m_skinComo.camoRedTint);
            values.Set(_CamoGreenTint, m_skinComo.camoGreenTint);
            values.Set(_CamoBlueTint, m_skinComo.camoBlueTint);
            values.Set(_CamoPatternUV, m_skinComo.camoPatternMap.ScaleMapUV(part.scale));
        }
    }

    private static SkinComo WithPattern(SkinComo paint) => paint.camoIndex == 0 || paint.camoPatternMap != default
        ? paint
        : paint with { camoPatternMap = UpgradeLibrary.skinList.GetMaper(paint.camoIndex - 1) ?? default };
}
