using Ironvale.Combat.Items;

namespace Ironvale.Content.Items;

/// <summary>The supplies that fall from the sky during a match.</summary>
public static class Supplies
{
    /// <summary>
    /// Makes the component that drops crates. The last number of each entry says how often crates hold that item, compared with
    /// the others.
    /// </summary>
    /// <param name="hasItems">Whether the crates hold items, or only coins.</param>
    public static CrateSpawner Spawner(bool hasItems = true) => new()
    {
        m_hotdropEffectPrefab = CrateCarrier.Template,
        m_CratePrefab = SupplyCrate.Template,
        // In a street, tanks can drive past the crate without breaking it.
        m_spherecastRadius = 6,
        // Coins in every crate give an income to players who win few fights, too.
        m_coinPrefab = CoinShower.Template,
        m_coinsInCrate = 48,
        m_powerupsToSpawn = !hasItems ? [] :
        [
            new PowerupDefinition("ammunition", PickupTemplates.Ammunition, 4),
            new PowerupDefinition("shield", PickupTemplates.Shield, 3),
            new PowerupDefinition("gun stand", PickupTemplates.GunStand, 1),
            new PowerupDefinition("rocket launcher", PickupTemplates.Launcher, 1),
            new PowerupDefinition("drone", PickupTemplates.Drone, 1),
        ],
    };
}
