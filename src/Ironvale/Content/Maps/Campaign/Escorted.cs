using Ironvale.Combat.Vehicles;
using Ironvale.Match;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>
/// Stops a lorry while the player's vehicle is far away or destroyed, so that the player misses no part of its way.
/// </summary>
internal sealed class Escorted : Component
{
    private LandVehicle vehicle = null!;

    /// <summary>The lorry drives while the player's vehicle is within this many metres.</summary>
    public float Reach { get; set; }

    /// <summary>The speed of the lorry in metres per second.</summary>
    public float Speed { get; set; }

    protected override void OnCreated() => vehicle = Object.Require<LandVehicle>();

    protected override void OnFrame()
    {
        var isGuarded = GameManager.s_Tanks.Exists(tank =>
            tank is { isHumanPlayer: true, IsAlive: true }
            && Vector3.Distance(tank.m_Instance.Position, Position) < Reach);
        vehicle.speed = isGuarded ? Speed : 0;
    }
}
