using Ironvale.Engine.Physics;

namespace Ironvale.Net;

public abstract partial class KvoNetworkBehaviour
{
    private const int k_Ground = 1 << GameLayers.Ground;

    // Metres by which the middle of a vehicle may lie below the surface on uneven ground.
    private const float k_Sunk = 0.5f;

    // Ground is searched from this height down to k_Depth metres below zero.
    private const float k_SkyHeight = 30;
    private const float k_Depth = 4;

    /// <summary>
    /// Starts a routine that checks again and again whether there is ground below the object. If there is none, the object is put
    /// onto ground above it, beside it or, failing that, in the middle of the map. Runs until the routine is stopped or the
    /// object is deactivated.
    /// </summary>
    /// <param name="interval">Seconds of game time between two checks.</param>
    /// <param name="sunk">Metres by which the object may lie below the surface.</param>
    public Routine ContinuousGroundCheck(float interval, float sunk = k_Sunk) => StartRoutine(KeepOnGround(interval, sunk));

    private IEnumerator<Wait?> KeepOnGround(float interval, float sunk)
    {
        var pause = Wait.Seconds(interval);
        while (true)
        {
            ReturnToGround(sunk);
            yield return pause;
        }
    }

    private void ReturnToGround(float sunk)
    {
        if (Probe.Ray(Position + Vector3.UnitY * sunk, -Vector3.UnitY, 30, k_Ground, out _))
            return;
        var above = Position with { Y = k_SkyHeight };
        if (!Probe.Ray(above, -Vector3.UnitY, k_SkyHeight + k_Depth, k_Ground, out var hit)
            && !Probe.Sphere(above, 5, -Vector3.UnitY, k_SkyHeight + k_Depth, k_Ground, out hit)
            && !Probe.Ray(new Vector3(0, k_SkyHeight, 0), -Vector3.UnitY, k_SkyHeight + k_Depth, k_Ground, out hit))
            return;
        Position = hit.Point;
        // With the speed of its fall the object would go through the ground again.
        if (Object.Get<Body>() is { IsKinematic: false } body)
            body.Velocity = Vector3.Zero;
    }
}
