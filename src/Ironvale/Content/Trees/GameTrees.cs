using System.Runtime.CompilerServices;
using Ironvale.Content.Soldiers;
using Ironvale.Engine.BehaviourTrees;

namespace Ironvale.Content.Trees;

/// <summary>The minds of the game's units, authored in the files beside this one.</summary>
public static class GameTrees
{
    private static readonly Dictionary<string, TreeAsset> Loaded = [];

    static GameTrees()
    {
        TreeTypes.Include(typeof(GameTrees).Assembly);
        // Trees name templates, which must exist by then.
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
        CollectorDrone = Load("collector-drone");
        BattleDirector = Load("battle-director");
        Stages = Load("stages");
    }

    /// <summary>Drives tanks without a player: hunts within its bounds, fights on the move and hides when it is hurt.</summary>
    public static TreeAsset TankBot { get; }

    /// <summary>Fires turrets at whoever comes into their sight.</summary>
    public static TreeAsset Turret { get; }

    /// <summary>Takes off, makes its round, and attacks whom it sees.</summary>
    public static TreeAsset AttackHelicopter { get; }

    /// <summary>Hunts as well, but flies low, and has to land for fuel.</summary>
    public static TreeAsset WhiteWolf { get; }

    /// <summary>Follows its owner and shoots at his enemies.</summary>
    public static TreeAsset Drone { get; }

    /// <summary>Bombs a place and is gone.</summary>
    public static TreeAsset Jet { get; }

    /// <summary>Brings soldiers to where it is sent.</summary>
    public static TreeAsset TransportHelicopter { get; }

    /// <summary>The same by road.</summary>
    public static TreeAsset TransportTruck { get; }

    /// <summary>Drives up to whoever is nearest, wherever he is, and goes off beside him.</summary>
    public static TreeAsset FuelTruck { get; }

    /// <summary>Drives along a way, whatever happens.</summary>
    public static TreeAsset Convoy { get; }

    /// <summary>Drives from coin to coin, and shoots at whoever comes near.</summary>
    public static TreeAsset Looter { get; }

    /// <summary>Fetches coins for its owner.</summary>
    public static TreeAsset CollectorDrone { get; }

    /// <summary>Keeps two sides of soldiers on a battlefield at their strength.</summary>
    public static TreeAsset BattleDirector { get; }

    /// <summary>Leads through a level of the campaign, from one stage to the next.</summary>
    public static TreeAsset Stages { get; }

    /// <summary>The tree that a table names.</summary>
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
