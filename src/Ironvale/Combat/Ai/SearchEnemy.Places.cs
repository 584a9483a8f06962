/*
 * Draws random points ahead of the unit, or behind it when it is stuck, until one is near the
 * mesh, within the bounds and reachable by a complete path. FindTarget keeps the last draw as a
 * fallback, and TryReturnToBounds tries to replace it if it lies outside the bounds. Both use the
 * same path object, so neither may rely on its earlier content.
 */
using Ironvale.Engine.Navigation;

namespace Ironvale.Combat.Ai;

/// <summary>Chooses the next place that the unit searches.</summary>
public sealed partial class SearchEnemy
{
    private const int k_Attempts = 20;
    private const float k_RangeAroundBounds = 50;

    private readonly NavigationPath m_NavMeshPath = new();

    private bool IsWithinBounds(Vector3 place) =>
        MaxBound.Value == default || MaxBound.Value.Contains(new Vector2(place.X, place.Z));

    private Vector3 FindTarget()
    {
        var ahead = m_KvoNavMesh.IsArrested() ? -Object.Forward : Object.Forward;
        var result = Object.Position;
        for (var i = 1; i <= k_Attempts; i++)
        {
            var candidate = Draw(ahead);
            var isOnMesh = NavigationMesh.Current.FindNearest(candidate, 1, out var place, Agent?.Radius ?? 0);
            result = isOnMesh ? place : candidate;
            if (isOnMesh && IsWithinBounds(candidate)
                && NavigationMesh.Current.FindPath(
                    Object.Position, place, m_NavMeshPath, radius: Agent?.Radius ?? 0) == PathStatus.Complete)
                return place;
        }
        if (!IsWithinBounds(result))
            TryReturnToBounds(ref result);
        return result;
    }

    private Vector3 Draw(Vector3 ahead)
    {
        // At a wanderRate of 0 the unit goes straight on; above 1 the random part can outweigh
        // ahead and turn it back.
        var direction = ahead + RandomSource.Shared.InSphere() * wanderRate.Value;
        return Object.Position + (direction == Vector3.Zero ? ahead : Vector3.Normalize(direction)) * wanderDistance.Value;
    }

    private void TryReturnToBounds(ref Vector3 place)
    {
        var centre = new Vector3(MaxBound.Value.Centre.X, Object.Position.Y, MaxBound.Value.Centre.Y);
        // If no attempt succeeds, place stays as it was, outside the bounds.
        KVONavMeshUtil.GetRandomPosition(
            min: 0, k_RangeAroundBounds, centre, ref place, Object.Position, sampleDistance: 1, isValid: null, m_NavMeshPath);
    }
}
