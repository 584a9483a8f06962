using System.Numerics;
using Ironvale.Combat.Items;
using Ironvale.Engine.Input;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Objects;
using Ironvale.Match;

namespace Ironvale.Bench.Matches;

/// <summary>
/// Somebody in his first battles: drives about, often at who is near or at a crate, stops to look, leaves the turret alone, and
/// fires late and not at all exactly.
/// </summary>
internal sealed class Newcomer(int seed) : PadPlayer
{
    private const float ViewDistance = 30;
    private const float Press = 0.3f;

    // Degrees off an enemy at which he thinks that he will hit.
    private const float Hope = 15;

    private readonly RandomSource random = new(seed);
    private Vector3? goal;
    private double thoughtAt = double.NegativeInfinity;
    private float thinksFor;
    private float waits;

    protected override void Play(TankManager own)
    {
        var place = own.m_Instance.Position;
        if (Clock.HasPassed(thoughtAt, thinksFor))
            Think(own, place);
        if (goal is { } there && Vector3.Distance(there with { Y = place.Y }, place) > 2)
            Drive(place, there);
        else
            Push(PadStick.Left, default);
        if (Pulls && Clock.HasPassed(PulledAt, Press))
            Pull(false);
        else if (!Pulls && Clock.HasPassed(PulledAt, waits) && HopesToHit(own, place))
        {
            waits = random.Between(1, 3);
            Pull(true);
        }
    }

    private void Think(TankManager own, Vector3 place)
    {
        thoughtAt = Clock.GameTime;
        thinksFor = random.Between(1.5f, 4);
        var foe = Others(own, place).OrderBy(at => Vector3.DistanceSquared(at, place)).FirstOrDefault();
        var crate = Scenes.FindAll<PeakupCrate>().Select(static one => one.Position)
            .Where(at => Vector3.Distance(at, place) < ViewDistance).FirstOrDefault();
        goal = random.Fraction() switch
        {
            < 0.2f => null,
            < 0.5f when crate != default => crate,
            < 0.7f when foe != default => foe,
            _ => place + random.InSphere() * 30,
        };
    }

    private static bool HopesToHit(TankManager own, Vector3 place)
    {
        var gun = own.m_Shooting!.turret ?? own.m_Instance;
        return Others(own, place).Any(at => Rotations.Angle(gun.Forward with { Y = 0 }, (at - place) with { Y = 0 }) < Hope);
    }

    private static IEnumerable<Vector3> Others(TankManager own, Vector3 place) => GameManager.s_Tanks
        .Where(tank => tank != own && tank.IsAlive && GameManager.AreEnemies(tank.m_Instance, own.m_Instance))
        .Select(static tank => tank.m_Instance.Position)
        .Where(at => Vector3.Distance(at, place) < ViewDistance);
}
