using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Navigation;
using Ironvale.Match;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>
/// Stops a lorry while the player's vehicle is far away or destroyed, so that the player misses no part of its way. A lorry on
/// the player's side also waits until the player has destroyed the enemies' vehicles ahead.
/// </summary>
internal sealed class Escorted : Component
{
    // The distance in metres at which a lorry on the player's side waits for an enemy's vehicle to be destroyed.
    private const float Caution = 10;

    private LandVehicle vehicle = null!;

    /// <summary>The lorry drives while the player's vehicle is within this many metres.</summary>
    public float Reach { get; set; }

    /// <summary>The speed of the lorry in metres per second.</summary>
    public float Speed { get; set; }

    private bool IsOurs => Object.Layer == GameLayers.Players;

    protected override void OnCreated() => vehicle = Object.Require<LandVehicle>();

    protected override void OnFrame()
    {
        var escort = GameManager.s_Tanks.Find(tank =>
            tank is { isHumanPlayer: true, IsAlive: true }
            && Vector3.Distance(tank.m_Instance.Position, Position) < Reach);
        // The lorry squeezes past a player who stands in its way, or waits. Otherwise it would look for another way, even over
        // thin ice.
        if (IsOurs)
            escort?.m_Instance.Get<NavigationObstacle>()?.Carves = false;
        vehicle.speed = escort is null || (IsOurs && GameManager.s_EntityInPlay.Exists(IsInWay)) ? 0 : Speed;
    }

    private bool IsInWay(SceneObject one) => one.Layer == GameLayers.Vehicles
        && Vector3.Distance(one.Position, Position) < Caution && GameManager.AreEnemies(one, Object);
}
