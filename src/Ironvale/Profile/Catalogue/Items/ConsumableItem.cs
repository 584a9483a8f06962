using Ironvale.Combat.Items;

namespace Ironvale.Profile.Catalogue;

/// <summary>
/// A booster: starting it uses it up, and it works for some minutes. The values that it adds are shares: 0.2 adds a fifth.
/// </summary>
public sealed class ConsumableItem : ItemUpgradeArtefact
{
    /// <summary>The share that the booster adds to earned score.</summary>
    public float addOnLevel { get; set; }

    public float addOnCoins { get; set; }
    public float addOnLife { get; set; }
    public float addOnExplosionForce { get; set; }
    public float addOnArmo { get; set; }
    public float addShield { get; set; }

    /// <summary>The minutes for which the booster works.</summary>
    public float timeLife { get; set; }

    /// <summary>The number of these boosters that the player has.</summary>
    public ushort count { get; set; }

    public override bool Enabled => KvRemoteSettings.ConsumableEnable(itemName, m_enable);

    public TimeSpan GetTimeLife() => TimeSpan.FromMinutes(timeLife);

    public override ArtefactDefinition ApplyAddOn(ArtefactDefinition definition) => definition with
    {
        addOnExplosionForce = definition.addOnExplosionForce + addOnExplosionForce,
        armor = definition.armor * (1 + addOnArmo),
    };
}
