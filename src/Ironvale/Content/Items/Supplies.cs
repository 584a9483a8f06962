using Ironvale.Combat.Items;

namespace Ironvale.Content.Items;

/// <summary>What the sky sends in a match.</summary>
public static class Supplies
{
    /// <summary>With what lies in the crates, and how often.</summary>
    public static CrateSpawner Spawner() => new()
    {
        m_hotdropEffectPrefab = CrateCarrier.Template,
        m_CratePrefab = SupplyCrate.Template,
        m_powerupsToSpawn =
        [
            new PowerupDefinition("ammunition", PickupTemplates.Ammunition, 4),
            new PowerupDefinition("shield", PickupTemplates.Shield, 3),
        ],
    };
}
