using Ironvale.Engine.Graphics;

namespace Ironvale.Combat.Control;

/// <summary>Keeps the view off what lies beyond the map.</summary>
public partial class CameraControl
{
    private const int k_MaxCorrections = 4;
    private const float k_SmallCorrection = 0.000001f;
    private const float k_Clearance = 0.001f;

    private readonly Vector3[] m_cornersIntersection = new Vector3[4];
    private readonly Vector3[] m_cornersFrustum = new Vector3[8];
    private readonly Plane[] m_FrustumPlanes = new Plane[Frustum.PlaneCount];
    private readonly List<Vector3[]> m_ResultBounds = [];
    private readonly List<Vector3> m_PointsOunt = new(4);

    /// <summary>Moves a place so that the view from there stays within the bounds around where the camera wants to be.</summary>
    private Vector3 CheckBounds(Vector3 desired, Vector3 place, int depth)
    {
        m_ResultBounds.Clear();
        foreach (var bounds in BoundsCamera.s_BoundsCamera)
        {
            if (BoundsCamera.pointInBounds(bounds, desired))
                m_ResultBounds.Add(bounds);
        }
        if (m_ResultBounds.Count == 0 || !FindFootprint(place))
            return place;
        FindCornersOutside();
        // With all of them outside, the picture is larger than the map.
        if (m_PointsOunt.Count is 0 or 4)
            return place;
        var correction = FindCorrection(m_PointsOunt[0], place);
        if (correction.LengthSquared() <= k_SmallCorrection)
            return place;
        return depth == k_MaxCorrections
            ? desired
            : CheckBounds(desired, place + correction + Vector3.Normalize(correction) * k_Clearance, depth + 1);
    }

    /// <summary>Where the corners of the picture would lie on the ground. False for a camera that looks along it.</summary>
    private bool FindFootprint(Vector3 place)
    {
        mainCamera!.calculateFrustumOrthographic(place, m_FrustumPlanes, m_cornersFrustum);
        var forward = mainCamera!.Object.Forward;
        if (MathF.Abs(forward.Y) < 0.001f)
            return false;
        // Bottom left, bottom right, top right, top left.
        ReadOnlySpan<int> order = [4, 7, 6, 5];
        for (var i = 0; i < 4; i++)
        {
            var corner = m_cornersFrustum[order[i]];
            m_cornersIntersection[i] = corner - forward * (corner.Y / forward.Y);
        }
        return true;
    }

    private void FindCornersOutside()
    {
        m_PointsOunt.Clear();
        foreach (var bounds in m_ResultBounds)
        {
            foreach (var corner in m_cornersIntersection)
            {
                if (!m_PointsOunt.Contains(corner) && !BoundsCamera.pointInBounds(bounds, corner with { Y = bounds[0].Y }))
                    m_PointsOunt.Add(corner);
            }
        }
    }

    /// <summary>From a corner outside towards the middle of the picture, as far as the last edge on the way.</summary>
    private Vector3 FindCorrection(Vector3 corner, Vector3 place)
    {
        var (from, to) = (Flat(corner), Flat(place));
        var (best, nearest) = (from, float.MaxValue);
        foreach (var bounds in m_ResultBounds)
        {
            for (var i = 0; i < 4; i++)
            {
                var (a, b) = (Flat(bounds[i]), Flat(bounds[(i + 1) % 4]));
                if (!Math2d.AreLinesIntersecting(from, to, a, b, includeEnds: true))
                    continue;
                var meeting = Meeting(from, to - from, a, b - a);
                var distance = Vector2.DistanceSquared(to, meeting);
                if (distance < nearest)
                    (best, nearest) = (meeting, distance);
            }
        }
        return new Vector3(best.X - from.X, 0, best.Y - from.Y);
    }

    private static Vector2 Meeting(Vector2 from, Vector2 way, Vector2 otherFrom, Vector2 otherWay)
    {
        var across = way.X * otherWay.Y - way.Y * otherWay.X;
        var toOther = otherFrom - from;
        return from + way * ((toOther.X * otherWay.Y - toOther.Y * otherWay.X) / across);
    }

    private static Vector2 Flat(Vector3 point) => new(point.X, point.Z);
}
