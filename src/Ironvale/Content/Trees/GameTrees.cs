using System.Runtime.CompilerServices;
using Ironvale.Content.Soldiers;
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Content.Trees;

/// <summary>The game's behaviour trees, from the files beside this one.</summary>
public static class GameTrees
{
    private static readonly Dictionary<string, TreeAsset> Loaded = [];

    static GameTrees()
    {
        TreeTypes.Include(typeof(GameTrees).Assembly);
        // Behaviour trees refer to templates by name, so the soldiers' template must exist before the trees are loaded.
        RuntimeHelpers.RunClassConstructor(typeof(Infantryman).TypeHandle);
        TankBot = Load("tank-bot");
        Turret = Load("turret");
        AttackHelicopter = Load("attack-helicopter");
        WhiteWolf = Load("white-wolf");
        Drone = Load("drone");
        Jet = Load("jet");
        TransportHelicopter = Load("transport-helicopter");
        TransportTruck = Load("transport-truck");
        FuelTruck = Load("fuel-truck");
        Convoy = Load("convoy");
        Looter = Load("looter");
        Ferryman = Load("ferryman");
        CollectorDrone = Load("collector-drone");
        BattleDirector = Load("battle-director");
        Stages = Load("stages");
    }

    /// <summary>
    /// Drives a tank without a player. It looks for enemies or guards a place, fights, and can hide when it is badly damaged.
    /// </summary>
    public static TreeAsset TankBot { get; }

    /// <summary>Makes turrets fire at enemies in sight.</summary>
    public static TreeAsset Turret { get; }

    /// <summary>Makes a helicopter take off, fly along its waypoints, and attack enemies in sight.</summary>
    public static TreeAsset AttackHelicopter { get; }

    /// <summary>Hunts like <see cref="AttackHelicopter"/>, but flies low and has to land for fuel.</summary>
    public static TreeAsset WhiteWolf { get; }

    /// <summary>Follows the drone's owner and shoots at the owner's enemies.</summary>
    public static TreeAsset Drone { get; }

    /// <summary>Bombs a place and leaves.</summary>
    public static TreeAsset Jet { get; }

    /// <summary>Brings soldiers to a place by helicopter.</summary>
    public static TreeAsset TransportHelicopter { get; }

    /// <summary>Brings soldiers to a place by lorry.</summary>
    public static TreeAsset TransportTruck { get; }

    /// <summary>Drives to an enemy's tank and explodes beside it.</summary>
    public static TreeAsset FuelTruck { get; }

    /// <summary>Drives along its waypoints without regard to enemies.</summary>
    public static TreeAsset Convoy { get; }

    /// <summary>Drives from coin to coin, and shoots at enemies in sight.</summary>
    public static TreeAsset Looter { get; }

    /// <summary>Drives along its waypoints again and again, and shoots at enemies in sight.</summary>
    public static TreeAsset Ferryman { get; }

    /// <summary>Collects coins for the drone's owner.</summary>
    public static TreeAsset CollectorDrone { get; }

    /// <summary>Replaces fallen soldiers on a battlefield, so that both sides stay strong.</summary>
    public static TreeAsset BattleDirector { get; }

    /// <summary>Leads through the stages of a campaign level, each of which has its own objectives.</summary>
    public static TreeAsset Stages { get; }

    /// <summary>Returns the tree that an entry of another content file refers to by its name.</summary>
    public static TreeAsset Require(string file, string entry, string name) =>
        File.Exists(PathOf(name)) ? Load(name) : throw ContentFile.Fail(file, entry, $"there is no tree \"{name}\".");

    private static TreeAsset Load(string name) 
    {
        if (!Loaded.TryGetValue(name, out var tree))
            Loaded[name] = tree = TreeAsset.Load(PathOf(name));
        return tree;
    }

    private static string PathOf(string name) => Path.Combine(ContentFile.Folder, "Trees", name + ".json");
}
