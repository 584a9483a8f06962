using Ironvale.Combat.Damage;
using Ironvale.Combat.Vehicles;
using Ironvale.Content.Effects;
using Ironvale.Content.Panels;
using Ironvale.Content.Trees;
using Ironvale.Content.Vehicles;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.UI.Hud;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>Lorries that drive along a way, one behind the other. The player has to stop or to protect them.</summary>
/// <param name="Way">The points of the way, from the start of the first lorry to the destination.</param>
public sealed record Convoy(params (float X, float Z)[] Way)
{
    // A lorry on the player's side goes on to the next point of its way at this distance in metres, because the player's tank may
    // stand on the present one.
    private const float Courtesy = 7;

    public int Count { get; init; } = 1;

    /// <summary>The speed in metres per second.</summary>
    public float Speed { get; init; } = 4;

    /// <summary>
    /// The speed in metres per second at which the lorries race: hostile ones at first and when they are hit, those on the player's
    /// side while no enemy is near. Null if they never race.
    /// </summary>
    public float? Haste { get; init; }

    public float Health { get; init; } = 150;

    /// <summary>
    /// The lorries wait while the player's vehicle is destroyed or farther away than this distance in metres, so that the player
    /// can catch up with hostile ones.
    /// </summary>
    public float Needs { get; init; } = float.PositiveInfinity;

    /// <summary>Whether the lorries are on the player's side, so that enemies attack them.</summary>
    public bool IsOurs { get; init; }

    /// <summary>The model of the lorries, or null for the usual one.</summary>
    public Template? Look { get; init; }

    /// <summary>
    /// The stage, a part of the level, at whose beginning the lorries set off. Until then they stand at the start of the way,
    /// with a shield. If it is null, they set off immediately.
    /// </summary>
    public SceneObject? Awaits { get; init; }

    public SceneObject Place(HeightField land)
    {
        var convoy = new SceneObject("Convoy");
        var way = new SceneObject("Way", convoy);
        foreach (var (x, z) in Way)
            new SceneObject("Point", way).Position = land.On(x, z);
        var start = way.Children[0].Position;
        var ahead = Vector3.Normalize((way.Children[1].Position - start) with { Y = 0 });
        var spawner = new SceneObject("Lorries", convoy);
        for (var i = 0; i < Count; i++)
        {
            var at = start - ahead * (i * 7.5f);
            new SceneObject("Place", spawner).SetPose(land.On(at.X, at.Z), Rotations.Look(ahead));
        }
        spawner.Add(new NetworkSpawnVehicleOther { m_PreFab = TransportTruck.Template, m_PrefabRender = Look })
            .onSpawn.Add(lorry => Prepare(lorry, way));
        return convoy;
    }

    private void Prepare(SceneObject lorry, SceneObject way)
    {
        lorry.Layer = IsOurs ? GameLayers.Players : GameLayers.Vehicles;
        var health = lorry.Require<Health>();
        health.startingHealth = health.currentHealth = Health;
        lorry.Require<LandVehicle>().speed = Speed;
        lorry.Get<Escorted>()?.Destroy();
        var escorted = lorry.Add(new Escorted { Reach = Needs, Speed = Speed, Haste = Haste ?? Speed });
        // By the rules, lorries are enemies of all tanks.
        lorry.Require<SideMark>().Given = IsOurs ? Side.Own : Side.None;
        (lorry.Get<TargetNpc>() ?? lorry.Add<TargetNpc>()).isPrimaryObjective = true;
        StageShield.Hold(lorry, Awaits, MomentSigns.Shielded, () =>
        {
            var mind = lorry.Require<BehaviourTree>();
            mind.Asset = GameTrees.Convoy;
            mind.Set(GameConsts.c_Behavior_WayPoints, way.Children.ToList());
            if (IsOurs)
                mind.Set("PassDistance", Courtesy);
            mind.Start();
            escorted.SetOff();
            var mark = MissionArrow.Follow(health, IsOurs);
            mark.Way.AddRange(way.Children.Select(static point => point.Position));
            mark.Speed = IsOurs ? 0 : Speed;
        });
    }
}
