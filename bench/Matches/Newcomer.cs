using System.Numerics;
using Ironvale.Engine.Input;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Objects;
using Ironvale.Match;

namespace Ironvale.Bench.Matches;

/// <summary>
/// A scripted player who plays like a beginner: drives about, sometimes towards enemies nearby, stops to look, never turns the
/// turret, and fires seldom and inaccurately. Items are taken only by chance.
/// </summary>
internal sealed class Newcomer(int seed, bool fires = true) : PadPlayer
{
    private const float ViewDistance = 30;
    private const float Press = 0.3f;

    // This player fires only when an enemy is within this angle of the gun's direction, in degrees.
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
        else if (fires && !Pulls && Clock.HasPassed(PulledAt, waits) && HopesToHit(own, place))
        {
            waits = random.Between(1, 3);
            Pull(true);
        }
    }

    private void Think(TankManager own, Vector3 place)
    {
        thoughtAt = Clock.GameTime;
        thinksFor = random.Between(1.5f, 4);
        goal = LeftPost() ?? random.Fraction() switch
        {
            < 0.2f => null,
            < 0.5f when Mission is { } mission => mission,
            < 0.6f when Near(own, place).FirstOrDefault() is { } foe => foe.Position,
            _ => place + random.InSphere() * 30,
        };
    }

    private static bool HopesToHit(TankManager own, Vector3 place)
    {
        var gun = own.m_Shooting!.turret ?? own.m_Instance;
        return Near(own, place).Any(foe =>
            Rotations.Angle(gun.Forward with { Y = 0 }, (foe.Position - place) with { Y = 0 }) < Hope);
    }

    private static IEnumerable<SceneObject> Near(TankManager own, Vector3 place) =>
        Enemies(own).TakeWhile(foe => Vector3.Distance(foe.Position, place) < ViewDistance);
}
