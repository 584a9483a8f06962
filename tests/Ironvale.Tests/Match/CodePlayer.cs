using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Mines;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.BehaviourTrees.Movement;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Match.Rules;

namespace Ironvale.Tests.Match;

/// <summary>
/// Plays a level without luck: it never misses, nothing harms it, and it passes through items. It first destroys as many enemies
/// as a star asks for, and then drives to the marks of the mission. The component sits on the player's vehicle.
/// </summary>
internal sealed class CodePlayer : Component
{
    // Metres at which the player sees enemies and coins, the damage of a hit, and the seconds from one hit to the next.
    private const float View = 32;
    private const float CoinView = 20;
    private const float Damage = 34;
    private const double LoadingTime = 1.6;

    private static readonly TreeAsset Idle = TreeAsset.Read("player", """{ "run": { "Repeat": [{ "Wait": 1 }] } }""");

    private NavigationAgent agent = null!;
    private LandVehicle vehicle = null!;
    private HealthCustom health = null!;
    private Vector3 place;
    private double since;
    private double firedAt;

    private static Objective[] Objectives =>
        GameManager.Instance?.rulesProcessor is SinglePlayerRulesProcessor rules ? rules.objectives : [];

    private static bool MustHunt =>
        Array.Exists(Objectives, static one => one is NpcKillLimit { isPrimaryObjective: false, IsMet: false });

    protected override void OnFirstFrame()
    {
        var tank = GameManager.s_Tanks.Single(tank => tank.m_Instance == Object);
        tank.behaviorTree!.Asset = Idle;
        tank.ChangeControlToBot();
        agent = Object.Require<NavigationAgent>();
        vehicle = Object.Require<LandVehicle>();
        health = Object.Require<HealthCustom>();
        health.armor = 100;
        health.startingHealth = 1e6f;
        foreach (var items in (string[])["Powerups", "DestructiblePeakUps"])
            CollisionLayers.Set(GameLayers.Players, Layers.Number(items), meet: false);
    }

    protected override void OnFrame()
    {
        health.RestoreHealth(1e6f);
        AvoidMines();
        // The agent is disabled whenever the vehicle returns after its destruction, because a person usually drives it.
        agent.Enabled = true;
        var enemies = FindEnemies();
        var seen = enemies.FindAll(one =>
            Senses.CanSee(Object, new(0, 1.6f, 0), 360, View, one, Vector3.UnitY, 1 << GameLayers.IgnoreRaycast));
        if (seen.Count > 0 && Clock.HasPassed(firedAt, LoadingTime))
            Hit(seen.Find(TargetNpc.IsPrimary) ?? seen[0]);
        var mustHunt = MustHunt;
        var prey = mustHunt ? enemies.Find(static one => one.Get<Npc>() is not null) : null;
        if ((prey?.Position ?? FindGoal()) is { } goal)
            agent.Destination = FindWay(goal);
        Drive();
    }

    /// <summary>
    /// Closes the place at which the level ends while a star is missing, also if the player already stands there when it appears.
    /// </summary>
    protected override void OnLateFrame()
    {
        var isOpen = !MustHunt;
        foreach (var zone in Scenes.FindAll<TargetZone>().Where(static zone => !zone.IsPrize))
            zone.Object.Require<Collider>().Enabled = isOpen;
    }

    /// <summary>Returns the enemies, the nearest first. A boss whose death ends the level comes only after all others.</summary>
    private List<SceneObject> FindEnemies()
    {
        var sparesBoss = MustHunt;
        return [.. GameManager.s_EntityInPlay
            .Where(one => one.Get<HealthCustom>()?.IsDeath() == false && GameManager.AreEnemies(one, Object)
                && !(sparesBoss && one.Get<TargetBos>() is not null))
            .OrderBy(one => Vector3.Distance(one.Position, Position))];
    }

    private void Hit(SceneObject enemy)
    {
        firedAt = Clock.GameTime;
        enemy.Require<HealthCustom>().TakeDamage(Damage, Object, Weapon.TankShell);
    }

    private Vector3? FindGoal() =>
        (Objectives is [CoinCollection, ..] ? CoinParty.FindCoin(Position, CoinView) : null)
        ?? MissionMark.s_List.MinBy(mark => Vector3.Distance(mark.Position, Position))?.Position;

    private static void AvoidMines()
    {
        foreach (var mine in MineActivation.s_List)
        {
            if (mine.m_Explosion.owner is null && mine.Object.Get<NavigationObstacle>() is null)
                mine.Object.Add(new NavigationObstacle { Size = new Vector3(2 * (mine.RangeView + 1.1f)) });
        }
    }

    /// <summary>
    /// Returns where to drive: to the goal or, after five seconds without progress, aside in changing directions.
    /// </summary>
    private Vector3 FindWay(Vector3 goal)
    {
        if (Vector3.Distance(Position, place) > 4)
        {
            place = Position;
            since = Clock.GameTime;
        }
        var (sine, cosine) = MathF.SinCos((int)(Clock.GameTime / 2) * 2.4f);
        return Clock.HasPassed(since, 5) ? Position + new Vector3(sine, 0, cosine) * 12 : goal;
    }

    private void Drive()
    {
        if (Vector3.Distance(agent.NextPosition, Position) > agent.Radius)
            agent.NextPosition = Position;
        if (!agent.IsOnMesh && NavigationMesh.Current.FindNearest(Position, 15, out var place, agent.Radius))
            agent.Teleport(place);
        var away = agent.NextPosition - Position;
        var way = !agent.HasPath ? Vector3.Zero : away.Length() > agent.Radius ? away : agent.DesiredVelocity;
        way = way == Vector3.Zero ? way : Vector3.Normalize(way);
        var throttle = Vector3.Dot(way, Object.Forward);
        vehicle.m_MoveRelative = false;
        vehicle.m_TurnInputValue = Vector3.Dot(way, Object.Right);
        // Tracks turn a vehicle only while it drives.
        vehicle.m_MovementInputValue = way != Vector3.Zero && MathF.Abs(throttle) < 0.15f ? 0.15f : throttle;
    }
}
