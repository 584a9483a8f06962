using Ironvale.Combat.Items;
using Ironvale.Content.Weapons;

namespace Ironvale.Content.Items;

/// <summary>What the sky sends in a match.</summary>
public static class Supplies
{
    /// <summary>With what lies in the crates, and how often.</summary>
    public static CrateSpawner Spawner() => new()
    {
        m_hotdropEffectPrefab = CrateCarrier.Template,
        m_CratePrefab = SupplyCrate.Template,
        // For those who win few fights, too.
        m_coinPrefab = CoinShower.Template,
        m_coinsInCrate = 48,
        m_powerupsToSpawn =
        [
            new PowerupDefinition("ammunition", PickupTemplates.Ammunition, 4),
            new PowerupDefinition("shield", PickupTemplates.Shield, 3),
            new PowerupDefinition("gun stand", PickupTemplates.GunStand, 1),
            new PowerupDefinition("rocket launcher", PickupTemplates.Launcher, 1),
            new PowerupDefinition("drone", PickupTemplates.Drone, 1),
            // Whoever broke it had better run.
            new PowerupDefinition("green smoke", Projectiles.GreeSmokeGranade, 1),
        ],
    };
}
