using Ironvale.Combat.Ai;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Vehicles;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Effects;
using Ironvale.Content.Panels;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;
using Ironvale.Match;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Maps.Campaign;

/// <summary>A hostile vehicle of a level.</summary>
/// <param name="Vehicle">The vehicle's id in the catalogue.</param>
/// <param name="X">The x coordinate of its place.</param>
/// <param name="Z">The z coordinate of its place.</param>
/// <param name="Heading">The direction in which it looks, in degrees clockwise from north.</param>
public sealed record Guard(string Vehicle, float X, float Z, float Heading)
{
    /// <summary>The name of the behaviour trees' variable for the place to which a unit belongs.</summary>
    internal const string Post = "Post";

    // Seconds for which a vehicle that sees no enemy searches the area. After that time, a vehicle that hunts learns where the
    // nearest enemy is.
    private const float Search = 8;
    private const float HunterSearch = 0.5f;

    // The mass in kilograms of a vehicle on a pier or bridge.
    private const float Ballast = 60_000;

    /// <summary>The distance in metres at which the vehicle notices a visible enemy.</summary>
    public float Sight { get; init; } = 28;

    /// <summary>The vehicle's full health, relative to that of a player in the same vehicle.</summary>
    public float Health { get; init; } = 1;

    /// <summary>
    /// About how many coins the vehicle drops. They are fewer than in battles, where enemies are harder to beat. Otherwise playing
    /// an easy level again and again would pay best.
    /// </summary>
    public int Coins { get; init; } = 12;

    /// <summary>How fast the vehicle fires, relative to a player in the same vehicle.</summary>
    public float Pace { get; init; } = 1;

    /// <summary>How fast the vehicle drives, relative to a player in the same vehicle without upgrades.</summary>
    public float Speed { get; init; } = 1;

    /// <summary>
    /// The area in which the vehicle drives about while it sees no enemy, seen from above. With an empty area it stays at its
    /// place, unless it hunts or has a behaviour tree of its own.
    /// </summary>
    public Rect Area { get; init; }

    public Role Role { get; init; } = Role.Target;

    /// <summary>Whether the vehicle drives to the player from anywhere on the map.</summary>
    public bool Hunts { get; init; }

    /// <summary>
    /// Seconds until the vehicle comes, from the beginning of the level, or of the stage to which it belongs. It may come earlier
    /// if the player has no target left.
    /// </summary>
    public float After { get; init; }

    /// <summary>
    /// The stage with which the vehicle begins to fight. Until then the vehicle stands in its place, with a shield.
    /// </summary>
    public SceneObject? Awaits { get; init; }

    /// <summary>The height above the land in metres, for vehicles on piers and bridges.</summary>
    public float Above { get; init; }

    /// <summary>A behaviour tree of its own, or null for the usual one of bots.</summary>
    public TreeAsset? Mind { get; init; }

    /// <summary>The colour as 0xRRGGBB, or null for the colour of all enemies of the level.</summary>
    public int? Colour { get; init; }

    public SceneObject Place(HeightField land)
    {
        var spawner = new SceneObject($"Guard {Vehicle}");
        new SceneObject("Place", spawner).SetPose(land.On(X, Z) + Vector3.UnitY * Above, Rotations.FromEuler(0, Heading, 0));
        spawner.Add(new NetworkSpawnVehicle
        {
            m_VehicleID = Vehicle,
            m_AddTargetNPC = Role == Role.Target,
            m_isPrimaryObjective = Role == Role.Target,
            m_AddTargetBos = Role == Role.Boss,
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
        health.ScaleHealthTo(health.currentHealth * Health);
        tank.Require<Shooting>().addFiresPerSecond = Pace - 1;
        tank.Require<LandVehicle>().addOnSpeed = Speed - 1;
        var drop = tank.Require<CoinsOnDead>();
        drop.minCoins = Coins - 3;
        drop.maxCoins = Coins + 3;
        var identity = tank.Require<PlayerIdentity>();
        identity.m_Color.Value = Colour is { } own ? Color.FromRgb(own) : GameSettings.Instance!.map!.enemyColour;
        if (Mind is not null)
            identity.tankManager!.behaviorTree!.Asset = Mind;
        var mind = identity.tankManager!.behaviorTree;
        mind?.Offer(Post, Area == default && !Hunts ? tank.Position : Vector3.Zero);
        mind?.Offer("Sight", Sight);
        mind?.Offer("Search", Hunts ? HunterSearch : Search);
        // Many guards have little health. The usual tree would make them hide from the player.
        foreach (var courage in mind?.FindTasks<HaveHealt>() ?? [])
            courage.minHealt = 0;
        // The level itself places turrets, drones and mines, so guards place none.
        foreach (var equipment in mind?.FindTasks<LaunchArtefact>() ?? [])
            equipment.Kinds = [];
        Company.Count(tank, Role);
        StageShield.Hold(tank, Awaits, MomentSigns.Shielded, () =>
        {
            // With this mass, the player can't push the vehicle into the water.
            if (Above > 0)
                tank.Require<Body>().Mass = Ballast;
            if (Role != Role.Helper)
                MissionArrow.Follow(health);
        });
    }
}
