using System.Text.Json.Serialization;
using Ironvale.Net;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Profile;

/// <summary>
/// A vehicle that a player owns, with its durability, its decals and paint scheme, and its upgrades. Change it with <c>with</c>.
/// </summary>
public sealed record UnlockTank
{
    /// <summary>The vehicle's id; empty in the record that stands for a vehicle that isn't owned.</summary>
    public string tankID { get; init; } = "";

    /// <summary>The durability, from 0 (worn out) to 100.</summary>
    public float durability { get; init; }

    // The sums of the upgrades, as shares: 0.2 adds a fifth to the vehicle's own value. They are written to the saved file for
    // others who read it, but not read from there.
    [JsonIgnore(Condition = JsonIgnoreCondition.Never)]
    public float addOnSpeed => Sum(static upgrade => upgrade.addOnSpeed);

    [JsonIgnore(Condition = JsonIgnoreCondition.Never)]
    public float addOnArmor => Sum(static upgrade => upgrade.addOnArmor);

    [JsonIgnore(Condition = JsonIgnoreCondition.Never)]
    public float addOnExplosion => Sum(static upgrade => upgrade.addOnExplosionForce);

    [JsonIgnore(Condition = JsonIgnoreCondition.Never)]
    public float addOnFireLaucher => Sum(static upgrade => upgrade.addOnFireLaucher);

    [JsonIgnore(Condition = JsonIgnoreCondition.Never)]
    public float addOnFiresPerSecond => Sum(static upgrade => upgrade.addOnFiresPerSecond);

    /// <summary>The names of the decals, separated by semicolons, the newest first.</summary>
    public string selectedDecal { get; init; } = "";

    public string selectedSkin { get; init; } = "";

    /// <summary>The vehicle's upgrades; null if it never had one.</summary>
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

    // Older versions of the game could grant an upgrade twice. It counts once.
    private float Sum(Func<NonConsumableItem, float> addOn) =>
        UpgradeItem?.DistinctBy(static upgrade => upgrade.itemName).Sum(addOn) ?? 0;
}
