using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Effects;
using Ironvale.Content.Items;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Pooling;
using Ironvale.Match;
using Ironvale.Match.Objectives;
using Ironvale.Net;
using Ironvale.UI.Hud;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>Equipment without a crew: mines, gun stands, launchers, fuel lorries, and boxes to pick up.</summary>
/// <param name="What">The template of the equipment.</param>
/// <param name="Places">The places, and the direction of each in degrees clockwise from north.</param>
public sealed record Emplacement(Template What, params (float X, float Z, float Heading)[] Places)
{
    /// <summary>Whether the equipment is a target of the level, marked by arrows.</summary>
    public bool IsTarget { get; init; }

    /// <summary>
    /// Whether the equipment fights for the player. Such equipment must belong to a stage, a part of the level, because stages
    /// begin only after the player's tank has been placed.
    /// </summary>
    public bool IsOurs { get; init; }

    /// <summary>How fast the equipment fires, relative to that of players.</summary>
    public float Pace { get; init; } = 1;

    /// <summary>The share of their usual health that launchers have.</summary>
    public float Health { get; init; } = 1;

    /// <summary>Whether the equipment comes by parachute.</summary>
    public bool Falls { get; init; }

    /// <summary>The height of the bridge or pier on which the equipment stands, or null for the ground.</summary>
    public float? Height { get; init; }

    /// <summary>
    /// Seconds until the equipment comes, from the beginning of the level, or of the stage to which it belongs. It may come
    /// earlier if the player has no target left.
    /// </summary>
    public float After { get; init; }

    public SceneObject Place(HeightField land)
    {
        var spawner = new SceneObject(What.Name + "s");
        foreach (var (x, z, heading) in Places)
        {
            var ground = land.On(x, z);
            new SceneObject("Place", spawner)
                .SetPose(ground with { Y = Height ?? ground.Y }, Rotations.FromEuler(0, heading, 0));
        }
        var places = What.Original.Get<RLauncher>() is null
            ? new NetworkSpawnPrefabInChield()
            : new NetworkSpawnRLaucher { m_StartingHealth = What.Original.Require<HealthCustom>().startingHealth * Health };
        places.m_PreFab = What;
        places.Enabled = After == 0;
        spawner.Add(places);
        if (After > 0)
            spawner.Add(new Later { Seconds = After });
        if (Pace != 1)
            places.onSpawn.Add(what => what.Require<Shooting>().addFiresPerSecond = Pace - 1);
        if (IsTarget)
            places.onSpawn.Add(Mark);
        if (IsOurs)
            places.onSpawn.Add(static what => what.Require<TurretLeader>().SetLeader(
                GameManager.s_Tanks.Find(static tank => tank.isHumanPlayer)?.m_Instance));
        if (Falls)
            places.onSpawn.Add(Drop);
        return spawner;
    }

    private static void Drop(SceneObject what)
    {
        var carrier = Pool.Require(Util.k_Pool).Take(CrateCarrier.Template, what.Position).Require<Hotdrop>();
        carrier.InitPositions(what.Position);
        what.Position = carrier.dropStartPosition;
        // The clients must know the object before the carrier that refers to it, so the carrier is sent at the end of the frame.
        carrier.StartRoutine(CoroutineUtil.CoExecuteAction(Wait.EndOfFrame, () =>
        {
            carrier.dropObject = what;
            NetServer.Spawn(carrier.Object);
        }));
    }

    private static void Mark(SceneObject what)
    {
        // The player can win only if all such targets are destroyed, so each counts whatever destroys it.
        (what.Get<TargetNpc>() ?? what.Add<TargetNpc>()).isPrimaryObjective = true;
        MissionArrow.Follow(what.Require<HealthCustom>());
    }
}
