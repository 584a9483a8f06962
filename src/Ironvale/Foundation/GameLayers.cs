using Ironvale.Engine.Physics;

namespace Ironvale.Foundation;

/// <summary>The game's layers: the only place that ties their names to numbers. Units look for targets by layer.</summary>
public static class GameLayers
{
    public const int Default = 0;

    /// <summary>Skipped by casts that name no layers; on the interface, let through to the game.</summary>
    public const int IgnoreRaycast = 2;

    public const int Ground = 8;

    /// <summary>Bots and vehicles that the map itself brings.</summary>
    public const int Vehicles = 9;

    public const int Players = 10;
    public const int Environment = 11;
    public const int Terrorist = 16;

    /// <summary>Soldiers of every other kind, and manned guns.</summary>
    public const int Military = 17;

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
        ["Destructible"] = 19,
        ["DestructiblePeakUps"] = 20,
        ["dead"] = 21,
        ["ragdoll"] = 22,
        ["MeshPreview"] = 23,
    };

    public static void Define() => Layers.Define(Numbers);

    /// <summary>
    /// For each new world: shots fly through zones and pick-ups, which only want to know who stands in them, through the dead,
    /// and past each other, as missiles must that sit side by side on a launcher. Vehicles drive over the dead. The limbs of
    /// the fallen don't bump into each other.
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
