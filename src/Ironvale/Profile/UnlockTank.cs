using Ironvale.Net;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Profile;

/// <summary>
/// A vehicle that a player owns, with its durability, its decals and paint scheme, and the sums of its upgrades. Change it with
/// <c>with</c>.
/// </summary>
public sealed record UnlockTank
{
    /// <summary>The vehicle's id; empty in the record that stands for a vehicle that isn't owned.</summary>
    public string tankID { get; init; } = "";

    /// <summary>The durability, from 0 (worn out) to 100.</summary>
    public float durability { get; init; }

    // The sums of the upgrades, as shares: 0.2 adds a fifth to the vehicle's own value.
    public float addOnSpeed { get; init; }
    public float addOnArmor { get; init; }
    public float addOnExplosion { get; init; }
    public float addOnFireLaucher { get; init; }
    public float addOnFiresPerSecond { get; init; }

    /// <summary>The names of the decals, separated by semicolons, the newest first.</summary>
    public string selectedDecal { get; init; } = "";

    public string selectedSkin { get; init; } = "";

    /// <summary>The upgrades that the sums consist of; null if the vehicle never had one.</summary>
    public List<NonConsumableItem>? UpgradeItem { get; init; }

    /// <summary>The vehicle's definition with the player's upgrades.</summary>
    /// <param name="definition">The catalogue's definition.</param>
    /// <param name="applyDebuffer">Whether wear reduces speed and armour.</param>
    public TankTypeDefinition ApplyAddOn(TankTypeDefinition definition, bool applyDebuffer)
    {
        var wear = definition.debufferVehicle;
        var lostSpeed = applyDebuffer ? Util.debufferSpeed(wear.speed, wear.armor, definition, this) : 0;
        var lostArmor = applyDebuffer ? Util.debufferArmor(wear.speed, wear.armor, definition, this) : 0;
        var weapon = definition.primaryWeapon;
        return definition with
        {
            speed = definition.speed * (1 + addOnSpeed) - lostSpeed,
            turnSpeed = definition.turnSpeed * (1 + addOnSpeed) - lostSpeed,
            turretSpeed = definition.turretSpeed * (1 + addOnSpeed) - lostSpeed,
            armor = definition.armor * (1 + addOnArmor) - lostArmor,
            primaryWeapon = weapon with
            {
                firesPerSecond = weapon.firesPerSecond * (1 + addOnFiresPerSecond),
                maxLaunchForce = weapon.maxLaunchForce * (1 + addOnFireLaucher),
                addOnExplosion = weapon.addOnExplosion + addOnExplosion,
            },
            addOnWeapons = [.. definition.addOnWeapons],
        };
    }

    public float ApplyAddOnDamage(float maxDamage) => (1 + addOnExplosion) * maxDamage;
}
