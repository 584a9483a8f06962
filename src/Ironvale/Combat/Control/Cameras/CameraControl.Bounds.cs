namespace Ironvale.Combat.Control;

/// <summary>Keeps the camera from showing what lies beyond the map, as far as possible.</summary>
public partial class CameraControl
{
    private const int k_MaxCorrections = 12;
    private const float k_SmallCorrection = 0.001f;

    /// <summary>
    /// The share of the way back to the map by which each correction moves the view. With a half, a view that crosses two
    /// opposite edges ends in the middle between them.
    /// </summary>
    private const float k_CorrectedShare = 0.5f;

    private readonly Vector3[] m_cornersIntersection = new Vector3[4];
    private readonly Vector3[] m_cornersFrustum = new Vector3[8];
    private readonly Plane[] m_FrustumPlanes = new Plane[Frustum.PlaneCount];
    private readonly List<Vector3[]> m_ResultBounds = [];

    /// <summary>
    /// Returns the desired position, moved so that the view stays within the bounds if it isn't too large for them.
    /// </summary>
    private Vector3 CheckBounds(Vector3 desired)
    {
        m_ResultBounds.Clear();
        foreach (var bounds in BoundsCamera.s_BoundsCamera)
        {
            if (BoundsCamera.pointInBounds(bounds, desired))
                m_ResultBounds.Add(bounds);
        }
        // If all corners are outside, the view is larger than the map and can't be corrected.
        if (m_ResultBounds.Count == 0 || !FindFootprint(desired) || CountCornersOutside() == 4)
            return desired;
        var moved = Vector3.Zero;
        for (var i = 0; i < k_MaxCorrections; i++)
        {
            var correction = k_CorrectedShare * FindWayBack(moved);
            if (correction.LengthSquared() < k_SmallCorrection * k_SmallCorrection)
                break;
            moved += correction;
        }
        return desired + moved;
    }

    /// <summary>
    /// Calculates where the corners of the view lie on the ground. Returns false for a camera that looks along the ground.
    /// </summary>
    private bool FindFootprint(Vector3 place)
    {
        mainCamera!.calculateFrustumOrthographic(place, m_FrustumPlanes, m_cornersFrustum);
        var forward = mainCamera!.Object.Forward;
        if (MathF.Abs(forward.Y) < 0.001f)
            return false;
        // The corners of the near face: bottom left, bottom right, top right, top left.
        ReadOnlySpan<int> order = [4, 7, 6, 5];
        for (var i = 0; i < 4; i++)
        {
            var corner = m_cornersFrustum[order[i]];
            m_cornersIntersection[i] = corner - forward * (corner.Y / forward.Y);
        }
        return true;
    }

    private int CountCornersOutside()
    {
        var count = 0;
        foreach (var corner in m_cornersIntersection)
        {
            foreach (var bounds in m_ResultBounds)
            {
                if (BoundsCamera.pointInBounds(bounds, corner with { Y = bounds[0].Y }))
                    continue;
                count++;
                break;
            }
        }
        return count;
    }

    /// <summary>Returns the movement that brings the view back over every edge that it crosses.</summary>
    private Vector3 FindWayBack(Vector3 moved)
    {
        var sum = Vector3.Zero;
        foreach (var bounds in m_ResultBounds)
        {
            var middle = (bounds[0] + bounds[1] + bounds[2] + bounds[3]) / 4;
            for (var i = 0; i < 4; i++)
            {
                var edge = bounds[(i + 1) % 4] - bounds[i];
                var inwards = Vector3.Normalize(new Vector3(edge.Z, 0, -edge.X));
                if (Vector3.Dot(middle - bounds[i], inwards) < 0)
                    inwards = -inwards;
                var depth = 0f;
                foreach (var corner in m_cornersIntersection)
                    depth = MathF.Min(depth, Vector3.Dot(corner + moved - bounds[i], inwards));
                sum -= inwards * depth;
            }
        }
        return sum;
    }
}
