using System.Text.Json.Serialization;
using Ironvale.Engine.Graphics;

namespace Ironvale.Profile.Catalogue;

/// <summary>
/// A picture for a vehicle's armour. Its name is also the name of its region in the texture that contains all decals.
/// </summary>
public sealed class DecalItem : ItemUpgradeBase
{
    [JsonPropertyName("m_DecalType")] public DecalType decalType { get; set; }

    /// <summary>The decals in the scene that show this picture now.</summary>
    [JsonIgnore] public List<Decal> instanceDecal { get; set; } = [];

    public override bool Enabled => KvRemoteSettings.DecalEnable(itemName, m_enable);

    public override IItemUpgrade? Clone()
    {
        var copy = (DecalItem)base.Clone()!;
        copy.instanceDecal = [];
        return copy;
    }
}
