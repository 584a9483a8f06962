using Ironvale.Engine.Navigation;
using Ironvale.Engine.Physics;

namespace Ironvale.Infantry;

/// <summary>
/// Lets a soldier who has stood up after a fall onto a roof jump down. Soldiers fall there from helicopters, or explosions throw
/// them there.
/// </summary>
public sealed partial class Soldier
{
    /// <summary>Metres within which the soldier looks for ground on which it can walk.</summary>
    private const int k_FarthestGround = 16;

    /// <summary>Metres per second at which the soldier jumps up, high enough to pass the edge of the roof.</summary>
    private const float k_JumpSpeed = 5;

    private IEnumerator<Wait?> JumpDown()
    {
        if (FindWayDown() is { } ground)
        {
            var start = Position;
            var gravity = -Simulation.Gravity.Y;
            var fall = MathF.Max(0, start.Y - ground.Y);
            var duration = (k_JumpSpeed + MathF.Sqrt(k_JumpSpeed * k_JumpSpeed + 2 * gravity * fall)) / gravity;
            Rotation = Rotations.Look((ground - start) with { Y = 0 }, Vector3.UnitY);
            for (var time = 0f; time < duration; time += Clock.FrameTime)
            {
                var height = start.Y + k_JumpSpeed * time - gravity * time * time / 2;
                Position = Vector3.Lerp(start, ground, time / duration) with { Y = height };
                yield return null;
                if (m_inRagdoll || health.IsDeath())
                    yield break;
            }
            m_NavMeshAgent.Teleport(ground);
        }
        FollowTree();
    }

    /// <summary>
    /// Returns the nearest walkable place without a roof or other scenery above it. Scenery that is more than a metre above the
    /// soldier's own position is ignored.
    /// </summary>
    private Vector3? FindWayDown()
    {
        for (var distance = 1; distance <= k_FarthestGround; distance++)
        {
            for (var heading = 0; heading < 360; heading += 30)
            {
                var above = Position + Vector3.Transform(new Vector3(0, 1, distance), Rotations.FromEuler(0, heading, 0));
                if (Probe.Ray(above, -Vector3.UnitY, 30, GameLayers.Scenery, out var hit, triggers: false)
                    && NavigationMesh.Current.FindNearest(hit.Point, 0.5f, out var place, m_NavMeshAgent.Radius))
                    return place;
            }
        }
        return null;
    }
}
