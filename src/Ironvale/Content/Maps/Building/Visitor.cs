using Ironvale.Combat.Vehicles;
using Ironvale.Content.Aircraft;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Navigation;
using Ironvale.Match;

namespace Ironvale.Content.Maps.Building;

/// <summary>
/// Brings an attack helicopter some time after the match has begun. It comes down at the edge of the map, attacks everybody for a
/// minute, and leaves.
/// </summary>
public sealed class Visitor : Component
{
    /// <summary>
    /// The height above the ground at which the helicopter appears, in metres. So high up, its shadow comes into the picture
    /// before the helicopter itself.
    /// </summary>
    private const float Height = 18;

    private const float StayTime = 60;

    private float left;

    public NetworkSpawnHeliAttack Spawner { get; set; } = null!;

    /// <summary>The shortest and the longest time until the helicopter comes, in seconds of play.</summary>
    public (float Least, float Most) Delay { get; set; } = (70, 130);

    /// <param name="bounds">The part of the map that the helicopter visits.</param>
    public static void Place(Rect bounds)
    {
        var visitor = new SceneObject("Visitor");
        var round = new SceneObject("Round", visitor);
        for (var i = 0; i < 6; i++)
        {
            var (sine, cosine) = MathF.SinCos(i * MathF.Tau / 6);
            new SceneObject("Point", round).Position =
                new Vector3(bounds.Centre.X + sine * bounds.Width * 0.28f, 0, bounds.Centre.Y + cosine * bounds.Height * 0.28f);
        }
        var spawner = new SceneObject("Helicopter", visitor) { Active = false };
        new SceneObject("Place", spawner);
        visitor.Add(new Visitor
        {
            Spawner = spawner.Add(new NetworkSpawnHeliAttack { m_PreFab = AttackHelicopter.Template, m_PatrolPoints = round }),
        });
    }

    /// <summary>Makes the helicopter come immediately.</summary>
    public void Hurry() => left = 0;

    protected override void OnFirstFrame()
    {
        left = RandomSource.Shared.Between(Delay.Least, Delay.Most);
        Spawner.onSpawn.Add(static helicopter =>
        {
            helicopter.Require<Heli>().RotorPower = 1;
            helicopter.Require<Heli>().behaviorTree!.Set("Stay", StayTime);
        });
    }

    protected override void OnFrame()
    {
        if (!NetServer.IsActive || Spawner.Object.Active || !GameManager.IsMultiPlayerMode
            || GameManager.Instance is not { state: GameState.Playing } || (left -= Clock.FrameTime) > 0)
            return;
        Spawner.Object.Children[0].Position = FindPlace() + Vector3.UnitY * Height;
        Spawner.Object.Active = true;
    }

    /// <summary>
    /// Returns a place near the edge of the map, beyond one of the points of the helicopter's round: the place whose nearest tank
    /// is farthest away.
    /// </summary>
    private Vector3 FindPlace()
    {
        var best = Vector3.Zero;
        var farthest = -1f;
        foreach (var point in Spawner.m_PatrolPoints!.Children)
        {
            if (!NavigationMesh.Current.FindNearest(point.Position * 1.5f, 12, out var place, 1))
                continue;
            var nearest = float.PositiveInfinity;
            foreach (var tank in GameManager.s_Tanks)
                nearest = MathF.Min(nearest, Vector3.DistanceSquared(tank.m_Instance.Position, place));
            if (nearest > farthest)
            {
                best = place;
                farthest = nearest;
            }
        }
        return best;
    }
}
