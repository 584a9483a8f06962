using System.Text.Json.Serialization;

namespace Ironvale.Profile.Catalogue;

/// <summary>
/// A paint scheme. Of its camouflage, a player's profile saves only the number of the pattern. The catalogue has the colours
/// under the item's name.
/// </summary>
public sealed partial class SkinItem : ItemUpgradeBase
{
    [JsonInclude] internal SkinComo m_SkinComo { get; set; } = new();

    /// <summary>The camouflage, with the place of its pattern in the texture that contains all patterns.</summary>
    public SkinComo skinComo => Locate(UpgradeLibrary.skinList);

    public override bool Enabled => KvRemoteSettings.SkinEnable(itemName, m_enable);

    private SkinComo Locate(SkinList list)
    {
        if (m_SkinComo.camoPatternMap == default && list.GetMaper(m_SkinComo.camoIndex - 1) is { } place)
            m_SkinComo = m_SkinComo with { camoPatternMap = place };
        return m_SkinComo;
    }
}
