using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;

namespace Ironvale.Combat.Weapons;

/// <summary>
/// Shots of a player whose server is far away. He sees, hears and feels them at once; the projectile appears on every peer
/// where it would be by now.
/// </summary>
public sealed partial class Shooting
{
    // Seconds. Whoever is farther away must aim ahead.
    private const float k_MostLate = 0.3f;

    // Metres between a wall and a projectile that would have met it already.
    private const float k_BeforeWall = 0.3f;

    /// <summary>Whether the shot was shown when the trigger was pulled, and isn't again when the projectile comes.</summary>
    private bool AnswersTrigger => HasAuthority && !NetServer.IsActive;

    private void ShowOwnShot(Vector3 pForward)
    {
        if (!AnswersTrigger)
            return;
        PlayShot();
        if (recoilItem.IsAlive())
            ThrowBack(pForward);
    }

    /// <summary>On the server: how long ago the shot was fired of which a client tells now.</summary>
    private static float SecondsLate() => MathF.Min(Caller?.SecondsAway ?? 0, k_MostLate);

    /// <summary>Moves start and velocity along the same curve, up to whatever stands in the way.</summary>
    private static void Advance(ref Vector3 pStart, ref Vector3 pVelocity, float pSeconds)
    {
        var end = PhysicsUtil.LauchOblique_PositionInTime(pStart, pVelocity, pSeconds);
        var way = end - pStart;
        if (pSeconds <= 0 || way == Vector3.Zero)
            return;
        if (Probe.Ray(pStart, way, way.Length(), CollisionLayers.MaskOf(Layers.Number("weapon")), out var hit, triggers: false))
        {
            pStart += Vector3.Normalize(way) * MathF.Max(0, hit.Distance - k_BeforeWall);
            return;
        }
        pStart = end;
        pVelocity += Simulation.Gravity * pSeconds;
    }
}
