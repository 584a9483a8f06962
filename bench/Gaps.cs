using System.Numerics;
using Ironvale.Combat.Scenery;
using Ironvale.Content.Maps;
using Ironvale.Content.Maps.Emberworks;
using Ironvale.Engine.BehaviourTrees;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Physics;
using Ironvale.Engine.Platform;
using Ironvale.Foundation;
using Ironvale.Match;
using Ironvale.Online;
using Ironvale.Profile;

namespace Ironvale.Bench;

/// <summary>
/// Finds gaps between solid things that look open but are too narrow for tanks, on each map and in each level of the campaign.
/// "-log 1" prints each gap with the vector across it, and "-drive 1" also drives tanks through the gaps of the maps. "-map" also
/// accepts the id of a level.
/// </summary>
public sealed class Gaps : FaultSearch
{
    // A narrower gap is plainly closed, and a wider one lets every tank pass easily, both in metres. The widest tanks measure
    // 3.6 m.
    private const float Closed = 1.5f;
    private const float Passable = 4.2f;

    // The height above the ground at which gaps are measured, in metres. Lower things don't stop tanks.
    private const float Height = 0.75f;

    // Two gaps whose middles are closer to each other than this, in metres, count as one.
    private const float Apart = 2.5f;

    // Seconds in which a tank must get through a gap. It starts a few metres before it.
    private const float Patience = 4;

    private const int Solid = 1 << GameLayers.Environment | 1 << GameLayers.Destructible | 1 << GameLayers.Military
        | 1 << GameLayers.IgnoreRaycast;

    // The room that a tank needs on both sides of a gap, or the gap leads nowhere.
    private static readonly Vector3 Room = new(3, 0.8f, 3);

    private static readonly string[] Kinds = ["hornet", "armorcar", "rhino", "grizzly"];

    public override string Question => "Are there gaps that look open but are too narrow for tanks?";

    protected override IEnumerable<string> Maps =>
    [
        .. base.Maps,
        .. ContentFile.ReadList<MapEntry>("Maps/singleplayer.json")
            .Where(static level => level.Enabled)
            .Select(static level => level.Id),
    ];

    protected override void Search(string map)
    {
        Battle.StartServer();
        StarterKit.GiveTo(PlayerDataManager.Instance!);
        if (GameSettings.Instance!.singlePlayerMapList.itemList.Find(one => one.itemId == map) is { } level)
        {
            LobbyManager.Instance!.CreateSinglePlayerGame(level);
            LobbyManager.Instance.startSinglePlay("");
            Battle.StepUntil(static () => GameManager.Instance is { state: GameState.Playing });
            Look(map, drives: false);
            return;
        }
        Battle.Play(map, killLimit: int.MaxValue);
        // The tanks that are driven through a gap pass through each other.
        CollisionLayers.Set(GameLayers.Players, GameLayers.Players, meet: false);
        Look(map, StartOptions.Has("-drive"));
    }

    private void Look(string map, bool drives)
    {
        var gaps = Find();
        ReportFaults("narrow gaps", gaps.Count);
        if (!StartOptions.Has("-log"))
            return;
        foreach (var gap in gaps)
            Console.WriteLine(
                $"  {gap.Width:0.00} m at {gap.Middle:0.0}, across {gap.Across * gap.Width:0.00}, "
                + $"between {gap.One.Entity.Name} at {gap.One.Bounds.Centre:0.0} "
                + $"and {gap.Other.Entity.Name} at {gap.Other.Bounds.Centre:0.0}"
                + (drives ? $": {Drive(gap)}" : ""));
    }

    /// <summary>Finds the narrow gaps, the narrowest first.</summary>
    private static List<Gap> Find()
    {
        var things = Scenes.FindAll<Collider>().FindAll(static one =>
            one is { IsTrigger: false, IsLimb: false } and not MeshCollider
            && one.Object.Layer is GameLayers.Environment or GameLayers.Destructible or GameLayers.Military
            && one.Body is null or { IsKinematic: true }
            && one.Entity.Get<ImpactedEfect>() is null && one.Entity.Get<SlagTrain>() is null);
        var all = new List<Gap>();
        for (var i = 0; i < things.Count; i++)
        {
            for (var j = 0; j < i; j++)
            {
                if (things[i].Entity != things[j].Entity && Measure(things[i], things[j]) is { } gap)
                    all.Add(gap);
            }
        }
        var gaps = new List<Gap>();
        foreach (var gap in all.OrderBy(static gap => gap.Width))
        {
            if (!gaps.Exists(other => Vector3.Distance(other.Middle, gap.Middle) < Apart))
                gaps.Add(gap);
        }
        return gaps;
    }

    /// <summary>Returns the gap between two things if it is narrow and leads somewhere.</summary>
    private static Gap? Measure(Collider one, Collider other)
    {
        var (box, otherBox) = (one.Bounds, other.Bounds);
        var apart = Vector3.Max(box.Min - otherBox.Max, otherBox.Min - box.Max);
        var start = box.Centre;
        var end = otherBox.Centre;
        if (MathF.Max(apart.X, apart.Z) > Passable || FindGround((start + end) / 2, 20) is not { } ground)
            return null;
        var height = ground.Y + Height;
        for (var i = 0; i < 30; i++)
        {
            start = one.NearestPoint(end with { Y = height });
            end = other.NearestPoint(start with { Y = height });
        }
        var across = (end - start) with { Y = 0 };
        var width = across.Length();
        var middle = (start + end) / 2;
        if (width is < Closed or > Passable || MathF.Abs(start.Y - height) > 0.4f || MathF.Abs(end.Y - height) > 0.4f
            || !Probe.IsFree(middle, new Vector3(0.6f, 0.6f, width - 0.1f), Rotations.Look(across), Solid))
            return null;
        var gap = new Gap(middle with { Y = ground.Y }, across / width, width, one, other);
        return FindPlace(gap, 1) is not null && FindPlace(gap, -1) is not null ? gap : null;
    }

    /// <summary>Returns the nearest place on one side of a gap where a tank can stand.</summary>
    private static Vector3? FindPlace(Gap gap, int side)
    {
        var up = Vector3.UnitY * Height;
        foreach (var turn in (float[])[0, 25, -25, 50, -50])
        {
            var along = Vector3.Transform(new Vector3(gap.Across.Z, 0, -gap.Across.X) * side, Rotations.FromEuler(0, turn, 0));
            for (var away = 2f; away < 6; away += 0.5f)
            {
                if (FindGround(gap.Middle + along * away, 3) is { } place && MathF.Abs(place.Y - gap.Middle.Y) < 1.2f
                    && Probe.IsFree(place + up, Room, Rotations.Look(along), Solid)
                    && !Probe.IsBlocked(gap.Middle + up, place + up, Solid))
                    return place;
            }
        }
        return null;
    }

    private static Vector3? FindGround(Vector3 place, float above) =>
        Probe.Ray(
            place + Vector3.UnitY * above, -Vector3.UnitY, 2 * above, 1 << GameLayers.Ground, out var ground, triggers: false)
            ? ground.Point
            : null;

    /// <summary>
    /// Drives tanks of several kinds from both sides through a gap, in the eight directions of the keyboard. Returns the seconds
    /// that each needs, or "-" if it doesn't get through.
    /// </summary>
    private static string Drive(Gap gap)
    {
        var runs = Kinds.SelectMany(static _ => (int[])[1, -1], static (kind, side) => (kind, side))
            .Zip(GameManager.s_Tanks.Where(static tank => tank.m_IsBot)).ToList();
        var seconds = new float[runs.Count];
        foreach (var ((kind, side), tank) in runs)
        {
            tank.m_botMove!.Enabled = false;
            tank.m_LandVehicle!.vehicleID = kind;
            var start = FindPlace(gap, side)!.Value;
            tank.m_Instance.SetPose(start + Vector3.UnitY * 0.2f, Rotations.Look((gap.Middle - start) with { Y = 0 }));
            tank.m_LandVehicle.SetDefaults();
        }
        var yaw = Rotations.ToEuler(Camera.Main!.Rotation).Y;
        for (var time = 0f; time < Patience; time += Clock.PhysicsStep)
        {
            for (var i = TreeManager.Trees.Count - 1; i >= 0; i--)
                TreeManager.Trees[i].Stop();
            for (var i = 0; i < runs.Count; i++)
            {
                var vehicle = runs[i].Second.m_LandVehicle!;
                var way = (FindPlace(gap, -runs[i].First.side)!.Value - vehicle.Position) with { Y = 0 };
                if (seconds[i] == 0 && way.Length() < 1.2f)
                    seconds[i] = time;
                var heading = MathF.Atan2(way.X, way.Z) * Rotations.ToDegrees - yaw;
                heading = MathF.Round(heading / 45) * 45 * Rotations.ToRadians;
                var throttle = seconds[i] == 0 ? 1 : 0;
                vehicle.m_MoveRelative = true;
                vehicle.m_TurnInputValue = throttle * MathF.Sin(heading);
                vehicle.m_MovementInputValue = throttle * MathF.Cos(heading);
            }
            GameLoop.Step(Clock.PhysicsStep);
        }
        return string.Join(", ", runs.Select((run, i) =>
            $"{run.First.kind} {(seconds[i] == 0 ? "-" : $"{seconds[i]:0.0} s")}"));
    }

    /// <param name="Middle">The middle of the gap, on the ground.</param>
    /// <param name="Across">The direction from one thing to the other.</param>
    /// <param name="Width">The distance between the things in metres.</param>
    /// <param name="One">The first thing.</param>
    /// <param name="Other">The second thing.</param>
    private readonly record struct Gap(Vector3 Middle, Vector3 Across, float Width, Collider One, Collider Other);
}
