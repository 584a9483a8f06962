using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;

namespace Ironvale.Combat.Damage;

/// <summary>
/// Lets vehicles break cover by driving against it for a moment, so that no player gets stuck on a low wall that the tank hides.
/// The cover's collider is on the same object.
/// </summary>
public sealed class YieldsToVehicles : Component
{
    private const float k_Interval = 0.1f;
    private const float k_DamagePerSecond = 120;

    /// <summary>Metres between a vehicle and the cover within which the two touch.</summary>
    private const float k_Touch = 0.15f;

    private const int k_Vehicles = 1 << GameLayers.Players | 1 << GameLayers.Vehicles;

    private static readonly List<Collider> Near = [];

    public HealthCustom Health { get; set; } = null!;

    protected override void OnEnabled()
    {
        if (NetServer.IsActive)
            StartRoutine(Feel());
    }

    private IEnumerator<Wait?> Feel()
    {
        var interval = Wait.Seconds(k_Interval);
        while (true)
        {
            yield return interval;
            if (IsPushed())
                Health.TakeDamage(k_DamagePerSecond * k_Interval, null, Weapon.none);
        }
    }

    private bool IsPushed()
    {
        var box = Object.Require<BoxCollider>();
        var centre = Object.ToWorld(box.Centre);
        var reach = box.Size + new Vector3(2 * k_Touch);
        if (Probe.IsFree(centre, reach, Rotation, k_Vehicles))
            return false;
        Probe.Overlap(centre, reach.Length() / 2, k_Vehicles, Near, triggers: false);
        return Near.Exists(one => one.Entity.Get<LandVehicle>() is { IsPushing: true });
    }
}
