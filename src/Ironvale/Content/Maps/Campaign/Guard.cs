using Ironvale.Combat.Ai;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Effects;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Graphics;
using Ironvale.Match;
using Ironvale.Profile.Catalogue;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>A vehicle that stands in the player's way.</summary>
/// <param name="Vehicle">Its id in the catalogue.</param>
/// <param name="X">Of its place.</param>
/// <param name="Z">Of its place.</param>
/// <param name="Heading">Degrees from north in which it looks.</param>
public sealed record Guard(string Vehicle, float X, float Z, float Heading)
{
    /// <summary>The trees' variable for the place where a unit belongs.</summary>
    internal const string Post = "Post";

    // Seconds of looking about without an enemy in sight. A hunter is told soon where the player is.
    private const float Search = 8;
    private const float HunterSearch = 0.5f;

    /// <summary>Metres within which it notices an enemy in sight.</summary>
    public float Sight { get; init; } = 28;

    /// <summary>The share of its health that it has left.</summary>
    public float Health { get; init; } = 1;

    /// <summary>How fast it fires, compared with the player in the same vehicle.</summary>
    public float Pace { get; init; } = 1;

    /// <summary>Where it drives about, seen from above; empty for one that stays where it is.</summary>
    public Rect Area { get; init; }

    /// <summary>
    /// Whether the mission is about it: a mark hovers above it, and its end counts whoever brought it about, be it a mine of its
    /// own.
    /// </summary>
    public bool IsTarget { get; init; } = true;

    /// <summary>Whether a mark leads there though it is not a target of the mission.</summary>
    public bool IsMarked { get; init; }

    public bool IsBoss { get; init; }

    /// <summary>Whether it drives to the player from anywhere on the map.</summary>
    public bool Hunts { get; init; }

    /// <summary>Seconds until it comes, from when its stage or the level begins.</summary>
    public float After { get; init; }

    /// <summary>Metres above the ground, on piers and bridges.</summary>
    public float Above { get; init; }

    /// <summary>What it thinks of instead of the fight.</summary>
    public TreeAsset? Mind { get; init; }

    /// <summary>As 0xRRGGBB; null for the colour of all enemies of the level.</summary>
    public int? Colour { get; init; }

    public SceneObject Place(HeightField land)
    {
        var spawner = new SceneObject($"Guard {Vehicle}");
        new SceneObject("Place", spawner).SetPose(land.On(X, Z) + Vector3.UnitY * Above, Rotations.FromEuler(0, Heading, 0));
        spawner.Add(new NetworkSpawnVehicle
        {
            m_VehicleID = Vehicle,
            m_AddTargetNPC = IsTarget && !IsBoss,
            m_isPrimaryObjective = IsTarget && !IsBoss,
            m_AddTargetBos = IsBoss,
            m_LandState = Area == default && !Hunts ? TankManager.LandState.Hold : TankManager.LandState.Patrol,
            maxBound = Area,
            Enabled = After == 0,
        }).onSpawn.Add(Prepare);
        if (After > 0)
            spawner.Add(new Later { Seconds = After });
        return spawner;
    }

    private void Prepare(SceneObject tank)
    {
        var health = tank.Require<Health>();
        health.currentHealth = TankLibrary.GetTankDataForId(Vehicle).health * Health;
        tank.Require<Shooting>().addFiresPerSecond = Pace - 1;
        var identity = tank.Require<PlayerIdentity>();
        identity.m_Color.Value = Colour is { } own ? Color.FromRgb(own) : GameSettings.Instance!.map!.enemyColour;
        if (Mind is not null)
            identity.tankManager!.behaviorTree!.Asset = Mind;
        var mind = identity.tankManager!.behaviorTree;
        mind?.Offer(Post, Area == default && !Hunts ? tank.Position : Vector3.Zero);
        mind?.Offer("Sight", Sight);
        mind?.Offer("Search", Hunts ? HunterSearch : Search);
        // Many are placed with little health, with which the tree would have them hide from the player.
        foreach (var courage in mind?.FindTasks<HaveHealt>() ?? [])
            courage.minHealt = 0;
        // A level says itself where turrets, drones and mines are.
        foreach (var equipment in mind?.FindTasks<LaunchArtefact>() ?? [])
            equipment.Kinds = [];
        Company.Count(tank, !IsTarget && !IsBoss);
        if (IsTarget || IsBoss || IsMarked)
            MissionArrow.Follow(health);
    }
}
