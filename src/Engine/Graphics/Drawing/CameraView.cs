namespace Ironvale.Engine.Graphics.Drawing;

/// <summary>Values derived from a camera's position and settings, computed once per frame.</summary>
internal sealed class CameraView
{
    // The distance in metres up to which a perspective camera shows shadows and marks on the ground, such as tracks.
    private const float Reach = 80;

    private readonly Plane[] planes = new Plane[Frustum.PlaneCount];

    public Matrix4x4 ToPicture { get; private set; }

    public Vector3 Position { get; private set; }

    public Vector3 Right { get; private set; }

    public Vector3 Up { get; private set; }

    public Vector3 Forward { get; private set; }

    public bool IsOrthographic { get; private set; }

    public ReadOnlySpan<Plane> Planes => planes;

    /// <summary>
    /// The corners of the space that the camera sees between two heights, four at each height. For a perspective camera this
    /// space ends at <see cref="Reach"/>.
    /// </summary>
    public Vector3[] Footprint { get; } = new Vector3[8];

    public void Take(Camera camera)
    {
        ToPicture = camera.ViewMatrix * camera.ProjectionMatrix;
        var at = camera.Object;
        Position = at.Position;
        Right = at.Right;
        Up = at.Up;
        Forward = at.Forward;
        IsOrthographic = camera.IsOrthographic;
        Frustum.FillPlanes(ToPicture, planes);
    }

    public void MeasureFootprint(Camera camera, float low, float high)
    {
        var reach = IsOrthographic ? camera.Far - camera.Near : MathF.Min(camera.Far, Reach);
        for (var i = 0; i < 4; i++)
        {
            var corner = new Vector2(i % 2 * camera.PixelWidth, i / 2 * camera.PixelHeight);
            var ray = camera.ScreenToRay(corner);
            Footprint[i] = ray.At(DistanceToHeight(ray, low, reach));
            Footprint[i + 4] = ray.At(DistanceToHeight(ray, high, reach));
        }
    }

    private static float DistanceToHeight(Ray ray, float height, float reach)
    {
        var distance = (height - ray.Origin.Y) / ray.Direction.Y;
        return distance >= 0 && distance < reach ? distance : reach;
    }
}
