namespace Ironvale.Engine.Physics;

/// <summary>
/// Keeps a driven body from rising at what it drives against. Another body or an edge may stop it above its centre of mass, which
/// raises its front with every push, until it stands upright.
/// </summary>
internal sealed partial class Drive
{
    // A body lies flat on its side at a wall if the cosine of the angle between its up direction and the wall's normal is above
    // this.
    private const float Flat = 0.98f;

    /// <summary>Undoes the part of the last step's rotation that raised the body.</summary>
    private void StayLevel()
    {
        var raised = rotation;
        foreach (var normal in walls)
        {
            if (MathF.Abs(normal.Y) < Steep)
                Lower(Vector3.Normalize(normal with { Y = 0 }));
        }
        if (rotation == raised)
            return;
        // The target rotation was computed from the raised rotation, so it is changed by the same amount.
        turnTarget = rotation * Quaternion.Conjugate(raised) * turnTarget;
        body.Place(position, rotation);
    }

    private void Lower(Vector3 wall)
    {
        var up = Vector3.Transform(Vector3.UnitY, rotation);
        // If the body leans towards the wall, gravity or the code that drives it may still right it. If it lies flat on its side,
        // it can't be raised any further.
        if (Vector3.Dot(up, wall) is <= 0 or > Flat)
            return;
        var axis = Vector3.Normalize(Vector3.Cross(up, wall));
        var turn = Vector3.Dot(Turn.Between(lastRotation, rotation) - driveSpin * Clock.PhysicsStep, axis);
        if (turn > Body.Hair)
            rotation = Quaternion.Normalize(Turn.By(axis * -turn) * rotation);
        Vector3 turning = rigid.AngularVelocity;
        rigid.AngularVelocity = turning - axis * MathF.Max(Vector3.Dot(turning, axis), 0);
    }
}
