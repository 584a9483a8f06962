using Ironvale.Combat.Damage;
using Ironvale.Engine.Multiplayer;
using Ironvale.Engine.Physics;

namespace Ironvale.Combat.Weapons;

/// <summary>
/// Hides the delay of shots for players whose server is far away. They see, hear and feel their shots immediately. The server and
/// every client then start the projectile farther along its path, to make up for the delay.
/// </summary>
public sealed partial class Shooting
{
    // The greatest delay in seconds that is made up for. Players with a longer one have to aim ahead.
    private const float k_MostLate = 0.3f;

    // A projectile that would already be behind a wall starts this many metres in front of the wall.
    private const float k_BeforeWall = 0.3f;

    private static readonly List<Hit> Met = [];

    /// <summary>
    /// Whether this client has shown the shot when the trigger was pulled, so that it isn't shown again when the projectile
    /// appears.
    /// </summary>
    private bool AnswersTrigger => HasAuthority && !NetServer.IsActive;

    private void ShowOwnShot(Vector3 pForward)
    {
        if (!AnswersTrigger)
            return;
        PlayShot();
        if (recoilItem.IsAlive())
            ThrowBack(pForward);
    }

    /// <summary>
    /// On the server: returns how many seconds ago the client fired the shot that it reports now, but at most k_MostLate.
    /// </summary>
    private static float SecondsLate() => MathF.Min(Caller?.SecondsAway ?? 0, k_MostLate);

    /// <summary>
    /// Returns where a shot leaves the barrel: at its muzzle, or in front of the first thing into which the barrel reaches. The
    /// shot would otherwise start behind that thing and never hit it.
    /// </summary>
    private Vector3 EndOfBarrel(Vector3 pBegin, Vector3 pMuzzle)
    {
        var barrel = pMuzzle - pBegin;
        if (barrel.LengthSquared() < 1e-4f)
            return pMuzzle;
        Probe.SphereAll(pBegin, 0, barrel, barrel.Length(), CollisionLayers.MaskOf(Layers.Number("weapon")), Met);
        foreach (var hit in Met)
        {
            if (!Explosion.IsOwn(hit.Collider, Object))
                return pBegin + Vector3.Normalize(barrel) * MathF.Max(0, hit.Distance - k_BeforeWall);
        }
        return pMuzzle;
    }

    /// <summary>Moves a shot along its curve by the given time, but at most to the first obstacle.</summary>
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
