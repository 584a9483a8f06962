using Ironvale.Combat.Items;

namespace Ironvale.Profile.Catalogue;

/// <summary>A booster: it is used up, and works for a while. Add-ons are shares, 0.2 being a fifth more.</summary>
public sealed class ConsumableItem : ItemUpgradeArtefact
{
    /// <summary>More score.</summary>
    public float addOnLevel { get; set; }

    public float addOnCoins { get; set; }
    public float addOnLife { get; set; }
    public float addOnExplosionForce { get; set; }
    public float addOnArmo { get; set; }
    public float addShield { get; set; }

    /// <summary>Minutes.</summary>
    public float timeLife { get; set; }

    /// <summary>How many the player has.</summary>
    public ushort count { get; set; }

    public override bool Enabled => KvRemoteSettings.ConsumableEnable(itemName, m_enable);

    public TimeSpan GetTimeLife() => TimeSpan.FromMinutes(timeLife);

    public override ArtefactDefinition ApplyAddOn(ArtefactDefinition definition) => definition with
    {
        addOnExplosionForce = definition.addOnExplosionForce + addOnExplosionForce,
        armor = definition.armor * (1 + addOnArmo),
    };
}
