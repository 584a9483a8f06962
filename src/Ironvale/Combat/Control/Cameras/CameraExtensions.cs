using Ironvale.Engine.Graphics;

namespace Ironvale.Combat.Control;

/// <summary>
/// Calculates the shape of what a camera sees. Planes face inwards. Callers provide the arrays of planes, whose order is left,
/// right, bottom, top, near, far.
/// </summary>
public static class CameraExtensions
{
    private static readonly Plane[] Planes = new Plane[Frustum.PlaneCount];
    private static readonly Vector3[] Corners = new Vector3[8];

    public static void CalculateFrustumPlanes(Camera camera, Plane[] planes) =>
        CalculateFrustumPlanes(camera.ViewMatrix * camera.ProjectionMatrix, planes);

    /// <param name="worldToPicture">
    /// The view matrix times the projection matrix. Points are row vectors, to the left of the matrix.
    /// </param>
    /// <param name="planes">Receives the planes.</param>
    public static void CalculateFrustumPlanes(in Matrix4x4 worldToPicture, Plane[] planes) =>
        Frustum.FillPlanes(worldToPicture, planes);

    public static TestPlanesResults TestPlanesAABBInternalFast(Plane[] planes, Bounds box) =>
        TestPlanesAABBInternalFast(planes, box.Min, box.Max);

    /// <summary>Tests a box against planes. Without testIntersection, a box that is partly inside counts as inside.</summary>
    public static TestPlanesResults TestPlanesAABBInternalFast(
        Plane[] planes, Vector3 boundsMin, Vector3 boundsMax, bool testIntersection = false)
    {
        var result = TestPlanesResults.Inside;
        foreach (var plane in planes)
        {
            var min = plane.Normal * boundsMin;
            var max = plane.Normal * boundsMax;
            if (Sum(Vector3.Max(min, max)) + plane.D < 0)
                return TestPlanesResults.Outside;
            if (testIntersection && Sum(Vector3.Min(min, max)) + plane.D <= 0)
                result = TestPlanesResults.Intersect;
        }
        return result;
    }

    /// <summary>Whether the camera sees the whole box. The box is enlarged by the factor safeZone first.</summary>
    public static bool IsVisibleFrom(this Camera camera, Bounds box, float safeZone = 1)
    {
        CalculateFrustumPlanes(camera, Planes);
        var grown = Bounds.Around(box.Centre, box.Size * safeZone);
        return TestPlanesAABBInternalFast(Planes, grown.Min, grown.Max, testIntersection: true) == TestPlanesResults.Inside;
    }

    public static void calculateFrustumOrthographic(this Camera camera, Vector3 position, Plane[] planes) =>
        camera.calculateFrustumOrthographic(position, planes, Corners);

    /// <summary>
    /// Calculates what an orthographic camera would see from another position. The corners are those of the far face, then of the
    /// near one, each in the order bottom left, top left, top right, bottom right.
    /// </summary>
    public static void calculateFrustumOrthographic(this Camera camera, Vector3 position, Plane[] planes, Vector3[] corners)
    {
        var forward = camera.Object.Forward;
        var up = camera.Object.Up * camera.HalfHeight;
        var right = camera.Object.Right * (camera.HalfHeight * camera.Aspect);
        for (var face = 0; face < 2; face++)
        {
            var middle = position + forward * (face == 0 ? camera.Far : camera.Near);
            corners[face * 4] = middle - up - right;
            corners[face * 4 + 1] = middle + up - right;
            corners[face * 4 + 2] = middle + up + right;
            corners[face * 4 + 3] = middle - up + right;
        }
        planes[0] = Through(corners[4], corners[1], corners[0]);
        planes[1] = Through(corners[6], corners[3], corners[2]);
        planes[2] = Through(corners[7], corners[0], corners[3]);
        planes[3] = Through(corners[5], corners[2], corners[1]);
        planes[4] = new Plane(forward, -Vector3.Dot(forward, corners[4]));
        planes[5] = new Plane(-forward, Vector3.Dot(forward, corners[0]));
    }

    /// <summary>
    /// Returns the width and height in metres that the camera shows at a distance; for an orthographic camera, half of them.
    /// A fixed name that nothing uses.
    /// </summary>
    public static Vector2 CalculateScreenSizeInWorldCoords(this Camera camera, float distance)
    {
        var height = camera.IsOrthographic
            ? camera.HalfHeight
            : 2 * distance * MathF.Tan(camera.FieldOfView / 2 * Rotations.ToRadians);
        return new Vector2(height * camera.Aspect, height);
    }

    /// <summary>
    /// Returns a flat box with the size of an orthographic camera's view, around the camera's position.
    /// A fixed name that nothing uses.
    /// </summary>
    public static Bounds OrthographicBounds(this Camera camera)
    {
        var height = camera.HalfHeight * 2;
        return Bounds.Around(camera.Position, new Vector3(height * Window.Width / Window.Height, height, 0));
    }

    /// <summary>Draws the shape of the camera's view for one frame: the near face red, the far one blue.</summary>
    public static void DrawFrustum(this Camera camera)
    {
        CalculateFrustumPlanes(camera, Planes);
        DrawFrustum(camera, Planes);
    }

    public static void DrawFrustum(this Camera camera, Plane[] planes)
    {
        ReadOnlySpan<Plane> around = [planes[0], planes[2], planes[1], planes[3]];
        for (var i = 0; i < 4; i++)
        {
            var side = around[i];
            var next = around[(i + 1) % 4];
            var afterNext = around[(i + 2) % 4];
            var near = Meeting(planes[4], side, next);
            var far = Meeting(planes[5], side, next);
            DebugLines.Add(near, Meeting(planes[4], next, afterNext), new Color(1, 0, 0));
            DebugLines.Add(far, Meeting(planes[5], next, afterNext), new Color(0, 0, 1));
            DebugLines.Add(near, far, new Color(0, 1, 0));
        }
    }

    private static float Sum(Vector3 v) => v.X + v.Y + v.Z;

    private static Plane Through(Vector3 a, Vector3 b, Vector3 c)
    {
        var normal = Vector3.Normalize(Vector3.Cross(b - a, c - a));
        return new Plane(normal, -Vector3.Dot(normal, a));
    }

    private static Vector3 Meeting(Plane a, Plane b, Plane c)
    {
        var ab = Vector3.Cross(a.Normal, b.Normal);
        var bc = Vector3.Cross(b.Normal, c.Normal);
        var ca = Vector3.Cross(c.Normal, a.Normal);
        return (bc * -a.D + ca * -b.D + ab * -c.D) / Vector3.Dot(a.Normal, bc);
    }
}
