using Ironvale.Engine.Physics;

namespace Ironvale.Foundation;

/// <summary>The game's layers with their numbers. Vehicles, soldiers and weapons find their targets by layer.</summary>
public static class GameLayers
{
    public const int Default = 0;

    /// <summary>
    /// What stops vehicles but neither shots nor views: invisible walls, and thin things such as railings. Zones are on it too. A
    /// click on an interface object on this layer also counts as a click on the game behind it.
    /// </summary>
    public const int IgnoreRaycast = 2;

    public const int Ground = 8;

    /// <summary>
    /// Lorries, aircraft and the enemy tanks that a campaign level places. On <see cref="Players"/> are the tanks of players and
    /// of the bots in multiplayer modes, and lorries that the player protects.
    /// </summary>
    public const int Vehicles = 9;

    public const int Players = 10;
    public const int Environment = 11;
    public const int Terrorist = 16;

    /// <summary>
    /// Gun stands and rocket launchers, manned or not, and all living soldiers that aren't on <see cref="Terrorist"/>.
    /// </summary>
    public const int Military = 17;

    /// <summary>Things that shots destroy or move, such as drums and loose props, and the bubbles of shields.</summary>
    public const int Destructible = 19;

    /// <summary>
    /// What tells the player something about the battle and isn't a part of it, such as names, bars, arrows and rings.
    /// </summary>
    public const int Signs = 24;

    /// <summary>A mask of the ground and of scenery that shots don't destroy, such as houses and rocks.</summary>
    public const int Scenery = 1 << Ground | 1 << Environment;

    /// <summary>
    /// A mask of everything that stops shots and hides what is behind it. Vehicles and soldiers aren't in it, because they move
    /// on.
    /// </summary>
    public const int Obstacles = 1 << Default | Scenery | 1 << Destructible;

    private static readonly Dictionary<string, int> Numbers = new()
    {
        ["Default"] = Default,
        ["Ignore Raycast"] = IgnoreRaycast,
        ["Ground"] = Ground,
        ["vehicles"] = Vehicles,
        ["Players"] = Players,
        ["Environment"] = Environment,
        ["Powerups"] = 12,
        ["Mine"] = 13,
        ["weapon"] = 14,
        ["Enemy"] = 15,
        ["terrorist"] = Terrorist,
        ["military"] = Military,
        ["Bos"] = 18,
        ["Destructible"] = Destructible,
        ["DestructiblePeakUps"] = 20,
        ["dead"] = 21,
        ["ragdoll"] = 22,
        ["MeshPreview"] = 23,
        ["Signs"] = Signs,
    };

    public static void Define() => Layers.Define(Numbers);

    /// <summary>
    /// Sets which layers collide. Call it after <see cref="GameLoop.Begin"/>, which makes all layers collide again. Shots pass
    /// through invisible walls, railings, zones, pick-ups, the dead and other shots. Vehicles pass through the dead, and the
    /// limbs of fallen soldiers through each other.
    /// </summary>
    public static void LetShotsPass()
    {
        foreach (var airy in (int[])[IgnoreRaycast, Numbers["Powerups"], Numbers["dead"], Numbers["weapon"]])
            CollisionLayers.Set(Numbers["weapon"], airy, meet: false);
        CollisionLayers.Set(Numbers["ragdoll"], Numbers["ragdoll"], meet: false);
        CollisionLayers.Set(Players, Numbers["dead"], meet: false);
        CollisionLayers.Set(Vehicles, Numbers["dead"], meet: false);
    }
}
