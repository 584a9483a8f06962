using System.Numerics;
using Ironvale.Combat.Damage;
using Ironvale.Combat.Items;
using Ironvale.Combat.Weapons;
using Ironvale.Content.Catalogue;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Platform;
using Ironvale.Foundation;
using Ironvale.Match;
using Ironvale.Net;

namespace Ironvale.Bench.Equipment;

/// <summary>
/// Makes a tank place turrets and drones at many places, each with an enemy near it, and checks where they stand and what their
/// shots hit. "-launches" sets the number for each kind, "-kind" chooses a single kind, and "-log 1" prints every turret or drone
/// that missed.
/// </summary>
public sealed class PlacedEquipment : MapSweep
{
    /// <summary>
    /// The seconds for which a turret or drone is watched. While it has only missed, it is watched for up to
    /// <see cref="Longest"/> seconds instead, since its target may have moved behind cover.
    /// </summary>
    private const float Watched = 8;
    private const float Longest = 75;

    /// <summary>
    /// A shot that explodes within this distance of an enemy, in metres, counts as a hit. Guns aim ahead of moving targets, and
    /// shields stop shots up to 4.1 metres away from the vehicle's centre.
    /// </summary>
    private const float Near = 4.5f;

    private static readonly ArtefactType[] Kinds =
    [
        .. ContentFile.ReadList<ArtefactEntry>("Catalogue/artefacts.json").Where(static entry => entry.Gun is not null)
            .Select(static entry => entry.Kind),
    ];

    private const int Enemies = 1 << GameLayers.Players | 1 << GameLayers.Vehicles | 1 << GameLayers.Terrorist
        | 1 << GameLayers.Military;

    private readonly HashSet<(SceneObject Shot, int Life)> seen = [];

    public override string Question => "Does equipment stand free, and do its shots reach somebody?";

    internal override void Sweep(TestGround ground)
    {
        foreach (var kind in Kinds.Where(static kind => (StartOptions.ValueOf("-kind") ?? $"{kind}") == $"{kind}"))
        {
            int placed = 0, inside = 0, fired = 0, atSurroundings = 0, useless = 0;
            var examples = new List<string>();
            var launches = Option("-launches", 200);
            for (var i = 0; i < launches; i++)
            {
                var owner = ground.Bots[0];
                ground.Put(owner, ground.PickPlace());
                if (TestGround.Launch(owner, kind) is not { } thing)
                    continue;
                placed++;
                if (StandsInSomething(thing))
                {
                    inside++;
                    examples.Add($"inside something at {thing.Position:0.0}");
                }
                ground.Put(ground.Bots[1], ground.PickPlaceAround(thing.Position, 7, 15));
                var (hits, misses) = Watch(thing);
                if (StartOptions.Has("-log") && misses.Count > 0)
                    Console.WriteLine(
                        $"    {misses.Count} of {hits + misses.Count} shots of one at {thing.Position:0.0}; {misses[^1]}");
                fired += hits + misses.Count;
                atSurroundings += misses.Count;
                if (hits == 0 && misses.Count > 0)
                {
                    useless++;
                    examples.Add($"{misses.Count} shots into the surroundings by one at {thing.Position:0.0}; {misses[^1]}");
                }
                if (thing.ActiveInTree)
                    Util.RemoveNetworkInstance(thing, pDestroy: false);
            }
            Console.WriteLine(
                $"  {kind}: {placed} of {launches} placed; {atSurroundings} of {fired} shots hit the surroundings");
            ReportFaults("inside something", inside);
            ReportFaults("hit nothing but the surroundings", useless);
            foreach (var one in examples.Take(8))
                Console.WriteLine($"    {one}");
        }
    }

    private static bool StandsInSomething(SceneObject thing)
    {
        var found = new List<Collider>();
        Probe.Overlap(
            thing.Position + thing.Up * 0.8f, 0.45f, Layers.Mask("Default", "Environment", "Destructible"), found,
            triggers: false);
        return found.Exists(one => one.Entity != thing);
    }

    private (int Hits, List<string> Misses) Watch(SceneObject thing)
    {
        // Turrets and drones are reused, so this one may have been placed before. Shots that it fired then may still be in the
        // air, and must not count.
        seen.UnionWith(Scenes.FindAll<Trajectory>()
            .Where(static shot => shot.Velocity != Vector3.Zero || shot.Object.Require<Explosion>().exploded)
            .Select(Identify));
        var hits = 0;
        var misses = new List<string>();
        var start = Clock.GameTime;
        while (!Clock.HasPassed(start, hits == 0 && misses.Count > 0 && thing.ActiveInTree ? Longest : Watched))
        {
            // Collected before the step, since an enemy that a shot kills leaves the list.
            var enemies = GameManager.s_EntityInPlay.FindAll(one => one != thing && Layers.Contains(Enemies, one.Layer));
            GameLoop.Step();
            foreach (var shot in Scenes.FindAll<Trajectory>())
            {
                var blast = shot.Object.Require<Explosion>();
                if (blast.owner != thing || !blast.exploded || !seen.Add(Identify(shot)))
                    continue;
                var nearest = enemies.MinBy(one => Vector3.Distance(one.Position, shot.Position));
                if (nearest is not null && Vector3.Distance(nearest.Position, shot.Position) < Near)
                    hits++;
                else
                    misses.Add($"the last at {shot.Position:0.0}, the nearest enemy {nearest?.Name} at {nearest?.Position:0.0}");
            }
        }
        return (hits, misses);
    }

    private static (SceneObject Shot, int Life) Identify(Trajectory shot) => (shot.Object, shot.Object.Activations);
}
