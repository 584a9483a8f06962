using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.Navigation;
using Ironvale.Match;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>
/// Stops a lorry while the player's vehicle is far away or destroyed, so that the player misses no part of its way. A lorry on
/// the player's side also waits until the player has destroyed the enemies' vehicles ahead, and races while no enemy is near, so
/// that the player doesn't have to wait for it. Once all those vehicles are destroyed, it needs no escort. A hostile lorry can race
/// at the beginning of its way and for a moment after each hit, so that the player has to follow it.
/// </summary>
internal sealed class Escorted : Component
{
    // The distance in metres at which a lorry on the player's side waits for an enemy's vehicle to be destroyed.
    private const float Caution = 10;

    // The distance in metres from all enemies at which a lorry on the player's side races.
    private const float Safety = 25;

    // The layers of enemies. Crates and other things that can be destroyed have no side, but aren't on these layers.
    private const int Enemies = 1 << GameLayers.Vehicles | 1 << GameLayers.Terrorist;

    // The seconds for which a lorry races at the beginning of its way, and for each point of damage.
    private const float HeadStart = 6;
    private const float Fright = 0.035f;

    private LandVehicle vehicle = null!;
    private double racesUntil;

    /// <summary>The lorry drives while the player's vehicle is within this many metres.</summary>
    public float Reach { get; set; }

    /// <summary>The speed of the lorry in metres per second.</summary>
    public float Speed { get; set; }

    /// <summary>The speed of a lorry that races, in metres per second.</summary>
    public float Haste { get; set; }

    private bool IsOurs => Object.Layer == GameLayers.Players;

    /// <summary>Called when the lorry sets off.</summary>
    public void SetOff() => Race(HeadStart);

    private bool IsRacing =>
        IsOurs ? !GameManager.s_EntityInPlay.Exists(one => IsEnemyWithin(one, Safety)) : Clock.GameTime < racesUntil;

    protected override void OnCreated()
    {
        vehicle = Object.Require<LandVehicle>();
        Object.Require<Health>().onTakeDamage += NoticeHit;
    }

    protected override void OnDestroyed() => Object.Require<Health>().onTakeDamage -= NoticeHit;

    protected override void OnDisabled() => SetPlayersBlockWays(true);

    protected override void OnFrame()
    {
        var escort = GameManager.s_Tanks.Find(tank =>
            tank is { isHumanPlayer: true, IsAlive: true }
            && Vector3.Distance(tank.m_Instance.Position, Position) < Reach);
        if (IsOurs)
            SetPlayersBlockWays(false);
        var mustWait = IsOurs
            ? GameManager.s_EntityInPlay.Exists(one => IsAmbush(one) && (escort is null || IsEnemyWithin(one, Caution)))
            : escort is null;
        vehicle.speed = mustWait ? 0 : IsRacing ? Haste : Speed;
    }

    /// <summary>
    /// While a lorry on the player's side drives, it squeezes past a player who stands in its way, or waits. Otherwise it would
    /// look for another way, even over thin ice.
    /// </summary>
    private static void SetPlayersBlockWays(bool block)
    {
        foreach (var tank in GameManager.s_Tanks.FindAll(static tank => tank.isHumanPlayer))
            tank.m_Instance.Get<NavigationObstacle>()?.Carves = block;
    }

    private void NoticeHit(float amount, SceneObject? by, Weapon weapon) => Race(Fright * amount);

    private void Race(float seconds) => racesUntil = Math.Max(racesUntil, Clock.GameTime) + seconds;

    private bool IsAmbush(SceneObject one) => one.Layer == GameLayers.Vehicles && GameManager.AreEnemies(one, Object);

    private bool IsEnemyWithin(SceneObject one, float metres) =>
        Layers.Contains(Enemies, one.Layer) && Vector3.Distance(one.Position, Position) < metres
        && GameManager.AreEnemies(one, Object);
}
