using System.Text.Json.Serialization;
using Ironvale.Engine.Graphics;

namespace Ironvale.Profile.Catalogue;

/// <summary>
/// The base of everything besides vehicles that players can own. In saved files, the names of its properties begin with "m_".
/// </summary>
public abstract class ItemUpgradeBase : IItemUpgrade
{
    [JsonPropertyName("m_itemName")] public string itemName { get; set; } = "";

    /// <summary>Whether the garage offers the item for sale, unless the settings that the game downloads decide it.</summary>
    public bool m_enable { get; set; } = true;

    [JsonPropertyName("m_imgResource2")] public Texture? img { get; set; }

    [JsonPropertyName("m_isSelect")] public bool isSelect { get; set; }

    /// <summary>The price if the downloaded settings don't set one.</summary>
    public int m_cost { get; set; }

    [JsonPropertyName("m_minLevel")] public int minLevel { get; set; }

    [JsonPropertyName("m_ShowDesc")] public bool showDesc { get; set; }

    [JsonPropertyName("m_DescTag")] public string descTag { get; set; } = "";

    [JsonPropertyName("m_ShowMyDatasheet")] public bool showMyDatasheet { get; set; }

    [JsonPropertyName("m_ShowTankDatasheet")] public bool showTankDatasheet { get; set; }

    [JsonPropertyName("m_family")] public itemFamily family { get; set; }

    [JsonPropertyName("m_ExclusiveInFamily")] public bool exclusiveInFamily { get; set; }

    [JsonPropertyName("m_preReqStr")] public List<string>? preReqStr { get; set; }

    [JsonIgnore] public List<IItemUpgrade>? preReq { get; set; }

    public int cost => KvRemoteSettings.GetUpgradeCost(itemName, family, m_cost);

    public virtual bool Enabled => m_enable;

    /// <summary>
    /// Returns the item itself if it can be equipped, otherwise the first such item among those that it needs, directly or not.
    /// </summary>
    public static IItemUpgrade? GetFirstSelectItem(IItemUpgrade pItem)
    {
        if (pItem.isSelect)
            return pItem;
        foreach (var needed in pItem.preReq ?? [])
        {
            if (GetFirstSelectItem(needed) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>
    /// The name and the description of an item. In texts such as "Turbocharger: drives 8 % faster", a colon separates them.
    /// </summary>
    public static string[] TextOf(IItemUpgrade item) =>
        Strings.GetUpgradeText(item.descTag.Length > 0 ? item.descTag : item.itemName).Split(": ", 2);

    public virtual IItemUpgrade? Clone()
    {
        var copy = Snapshot();
        copy.m_enable = true;
        copy.preReqStr = preReqStr is null ? null : [.. preReqStr];
        copy.preReq = preReq?.Select(static needed => needed.Clone()).OfType<IItemUpgrade>().ToList();
        return copy;
    }

    /// <summary>Returns a copy that shares the lists with the original.</summary>
    internal ItemUpgradeBase Snapshot() => (ItemUpgradeBase)MemberwiseClone();
}
