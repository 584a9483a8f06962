using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Maps.Life;

/// <summary>Rolls a ball of dry twigs over the land, again and again.</summary>
public sealed class Tumbling : Component
{
    private const float Radius = 0.45f;

    private float along;

    public HeightField Land { get; set; } = null!;

    /// <summary>The places where the ball appears and where it vanishes.</summary>
    public (Vector2 From, Vector2 To) Path { get; set; }

    public float Speed { get; set; } = 4;

    protected override void OnFrame()
    {
        var way = Path.To - Path.From;
        var length = way.Length();
        along = (along + Speed * (0.7f + 0.5f * MathF.Sin((float)Clock.GameTime * 0.8f)) * Clock.FrameTime) % length;
        var at = Path.From + way / length * along;
        var hop = MathF.Abs(MathF.Sin(along * 0.9f)) * 0.5f;
        var axis = new Vector3(way.Y, 0, -way.X) / length;
        Object.SetPose(
            Land.On(at.X, at.Y) + Vector3.UnitY * (Radius + hop), Quaternion.CreateFromAxisAngle(axis, along / Radius * 0.8f));
    }
}
