using Ironvale.Combat.Vehicles;
using Ironvale.Match;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>Drives on only while a player's vehicle is near, since nobody wants to meet an ambush alone.</summary>
internal sealed class Escorted : Component
{
    private LandVehicle vehicle = null!;

    /// <summary>Metres within which somebody has to be.</summary>
    public float Reach { get; set; }

    /// <summary>Metres per second.</summary>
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
