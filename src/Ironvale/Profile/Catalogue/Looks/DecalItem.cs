using System.Text.Json.Serialization;
using Ironvale.Engine.Graphics;

namespace Ironvale.Profile.Catalogue;

/// <summary>A picture for a vehicle's armour; its name is also that of its region in the atlas of decals.</summary>
public sealed class DecalItem : ItemUpgradeBase
{
    [JsonPropertyName("m_DecalType")] public DecalType decalType { get; set; }

    /// <summary>Those that show it now.</summary>
    [JsonIgnore] public List<Decal> instanceDecal { get; set; } = [];

    public override bool Enabled => KvRemoteSettings.DecalEnable(itemName, m_enable);

    public override IItemUpgrade? Clone()
    {
        var copy = (DecalItem)base.Clone()!;
        copy.instanceDecal = [];
        return copy;
    }
}
