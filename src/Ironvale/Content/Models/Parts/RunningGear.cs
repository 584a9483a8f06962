using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Models;

/// <summary>Turns the wheels or the track on one side of a vehicle as fast as the ground passes below them.</summary>
public sealed class RunningGear : Component
{
    /// <summary>
    /// The largest share of <see cref="RollingMesh.Pitch"/>, the distance after which the moving mesh looks the same again, that
    /// passes in a frame. With more, wheels would seem to turn backwards.
    /// </summary>
    private const float MostOfPitch = 0.45f;

    private MeshRenderer renderer = null!;
    private Vector3 last;
    private float way;

    public RollingMesh Look { get; set; } = null!;

    public bool IsLeft { get; set; }

    /// <summary>The width of the mark that the wheels or the track leave on the ground, in metres.</summary>
    public float Width { get; set; }

    public bool IsTrack { get; set; }

    protected override void OnCreated() => renderer = Object.Require<MeshRenderer>();

    protected override void OnEnabled() => last = Position;

    protected override void OnLateFrame()
    {
        if (!Window.IsOpen)
            return;
        var passed = Vector3.Dot(Position - last, Object.Forward);
        last = Position;
        if (MathF.Abs(passed) < 1e-4f)
            return;
        var most = Look.Pitch * MostOfPitch;
        way = (way + Math.Clamp(passed, -most, most) + Look.Pitch) % Look.Pitch;
        var mesh = Look.At(way, IsLeft);
        if (renderer.Mesh != mesh)
            renderer.Mesh = mesh;
    }
}
