using Ironvale.Engine.Physics;
using Ironvale.Net;

namespace Ironvale.Combat.Items;

/// <summary>
/// Chooses the direction from which an object on a parachute comes down: at an angle if the sky is free there, or else straight
/// from above.
/// </summary>
public sealed partial class Hotdrop
{
    private const int k_MaxDraws = 30;
    private const float k_FreeSky = 350;
    private const float k_MaxSlant = 30;

    private static readonly int s_obstacles = Layers.Mask("Default", "Powerups");

    /// <summary>On the server: sets the start and the target, before clients are shown the object.</summary>
    public void InitPositions(Vector3 to)
    {
        if (!Only.OnServer())
            return;
        m_dropTargetPosition.Value = to;
        dropStartPosition = to + FindFreeDirection() * m_dropHeight;
        Position = dropStartPosition;
        m_velocity.Value = Vector3.Normalize(to - dropStartPosition) * m_dropVelocity;
    }

    private Vector3 FindFreeDirection()
    {
        for (var draw = 0; draw < k_MaxDraws; draw++)
        {
            var slant = Rotations.FromEuler(
                RandomSource.Shared.Between(-k_MaxSlant, k_MaxSlant), RandomSource.Shared.Between(0, 360), 0);
            var direction = Vector3.Transform(Vector3.UnitY, slant);
            if (!Probe.Sphere(Position, 1, direction, k_FreeSky, s_obstacles, out _))
                return direction;
        }
        return Vector3.UnitY;
    }
}
