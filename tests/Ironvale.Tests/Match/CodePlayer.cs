using Ironvale.Combat.Items;
using Ironvale.Combat.Mines;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Navigation;
using Ironvale.Match;
using Ironvale.Match.Objectives;

namespace Ironvale.Tests.Match;

/// <summary>
/// Plays a level by following the arrows above the goals of the mission: it drives to the nearest one, and fights on the way with
/// enemies in sight. The component sits on the player's vehicle.
/// </summary>
internal sealed class CodePlayer : Component
{
    private static readonly TreeAsset Mind = TreeAsset.Read("player", """
        {
          "variables": { "Enemy": "object", "Prey": "object", "Goal": "vector", "Careless": "bool" },
          "run": { "Repeat": [ { "Parallel": [
            { "Repeat": [ { "Selector": [
              { "Sequence": [
                { "Compare": { "value": "$Careless", "to": false } },
                { "Selector": [
                  { "Sequence": [
                    { "IsSet": "$Prey" },
                    { "CanSeeEnemy": {
                      "targetObject": "$Prey", "returnedObject": "$Enemy", "fieldOfViewAngle": 360, "viewDistance": 40,
                      "offset": [0, 1.6, 0], "targetOffset": [0, 1, 0]
                    } }
                  ] },
                  { "CanSeeEnemy": {
                    "returnedObject": "$Enemy", "fieldOfViewAngle": 360, "viewDistance": 40,
                    "offset": [0, 1.6, 0], "targetOffset": [0, 1, 0],
                    "PrioritAtck": [["vehicles", "Enemy", "Bos"], ["terrorist", "military"]]
                  } }
                ] },
                { "TargetInRange": { "Enemy": "$Enemy", "targetOffset": [0, 1, 0] } },
                { "Attack": { "Enemy": "$Enemy", "Lead": 0.8 } },
                { "Wait": 0.1 }
              ] },
              { "Wait": 0.1 }
            ] } ] },
            { "Repeat": [ { "Selector": { "watch": 0.3, "do": [
              { "Sequence": [
                { "Compare": { "value": "$Careless", "to": false } },
                { "Invert": [{ "IsSet": "$Prey" }] },
                { "IsSet": "$Enemy" },
                { "TargetInRange": { "Enemy": "$Enemy", "ForFire": false, "viewDistance": 32 } },
                { "Parallel": { "firstDecides": true, "do": [
                  { "KvoWander": { "wanderDistance": 9, "wanderRate": 3, "speed": 12 } },
                  { "Wait": 1.5 }
                ] } }
              ] },
              { "Parallel": { "firstDecides": true, "do": [
                { "KvoSeek": { "targetPosition": "$Goal", "speed": 12, "arriveDistance": 1 } },
                { "Wait": 1 }
              ] } },
              { "Wait": 0.2 }
            ] } } ] }
          ] } ] }
        }
        """);

    private NavigationAgent agent = null!;
    private LandVehicle vehicle = null!;
    private BehaviourTree mind = null!;
    private Vector3 place;
    private double since;

    /// <summary>Whether the player only drives from arrow to arrow and never fires.</summary>
    public bool IsCareless { get; set; }

    /// <summary>Whether the player steers around everything that can be picked up, and so collects nothing.</summary>
    public bool LeavesItems { get; set; }

    protected override void OnFirstFrame()
    {
        var tank = GameManager.s_Tanks.Single(tank => tank.m_Instance == Object);
        mind = tank.behaviorTree!;
        mind.Asset = Mind;
        mind.Set("Careless", IsCareless);
        tank.ChangeControlToBot();
        agent = Object.Require<NavigationAgent>();
        vehicle = Object.Require<LandVehicle>();
    }

    protected override void OnFrame()
    {
        if (MissionMark.s_List.MinBy(mark => Vector3.Distance(mark.Position, Position)) is { } next)
        {
            mind.Set("Goal", FindWay(next.Position));
            var isLorry = next.Target.IsAlive() && next.Target.Object.Get<TargetNpc>() is { isPrimaryObjective: true };
            mind.Set("Prey", isLorry && next.Target!.Object.Layer != Object.Layer ? next.Target.Object : null!);
        }
        if (LeavesItems)
            AvoidItems();
        AvoidMines();
        // The agent is disabled whenever the vehicle returns after its destruction, because a person usually drives it.
        agent.Enabled = true;
        Drive();
    }

    private static void AvoidItems()
    {
        foreach (var item in Scenes.FindAll<UsingItemBase>())
        {
            if (item.Object.Get<NavigationObstacle>() is null)
                item.Object.Add(new NavigationObstacle { Size = new Vector3(4) });
        }
    }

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
