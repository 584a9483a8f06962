using Ironvale.Combat.Vehicles;
using Ironvale.Match;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>Lets a lorry drive on only while the player's vehicle is near, so that it meets no ambush alone.</summary>
internal sealed class Escorted : Component
{
    private LandVehicle vehicle = null!;

    /// <summary>Metres within which the player's vehicle has to be.</summary>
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
