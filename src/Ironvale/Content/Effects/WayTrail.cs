using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Effects;

/// <summary>Small arrows on the ground that move along the way to the next objective of a level.</summary>
internal sealed class WayTrail : Component
{
    private const int Count = 12;

    // The least distance in metres from the player's tank to the first arrow, and the distance from one arrow to the next.
    private const float Start = 4;
    private const float Stride = 3.2f;

    // The speed of the arrows in metres per second.
    private const float Speed = 3;

    // The arrows lie this many metres above the ground.
    private const float Lift = 0.12f;

    private static readonly Texture Look = new("way on the ground", 128, 128, static painter => painter
        .Polygon(
            Color.FromRgb(0x3A2A10).WithAlpha(0.75f),
            new(0.5f, 0), new(1, 0.55f), new(1, 0.95f), new(0.5f, 0.5f), new(0, 0.95f), new(0, 0.55f))
        .Polygon(
            Color.FromRgb(0xFFD34C),
            new(0.5f, 0.1f), new(0.9f, 0.55f), new(0.9f, 0.76f), new(0.5f, 0.36f), new(0.1f, 0.76f), new(0.1f, 0.55f)));

    private readonly List<GroundMark> marks = [];
    private ArrowGo arrow = null!;

    protected override void OnCreated()
    {
        arrow = Object.Require<ArrowGo>();
        for (var i = 0; i < Count; i++)
        {
            var mark = new GroundMark { Texture = Look, Region = new Rect(0, 0, 1, 1), Size = new Vector2(1.7f) };
            marks.Add(new SceneObject("Mark").Add(mark));
        }
    }

    protected override void OnLateFrame()
    {
        var way = arrow.FindWay();
        var moved = (float)(Clock.GameTime * Speed % Stride);
        for (var i = 0; i < Count; i++)
        {
            var metres = Start + i * Stride + moved;
            var (at, next) = (way.Ahead(metres), way.Ahead(metres + 1));
            marks[i].Object.Active = metres < way.Length - 1 && next != at;
            if (!marks[i].Object.Active)
                continue;
            if (Probe.Ray(at + Vector3.UnitY * 2, -Vector3.UnitY, 5, 1 << GameLayers.Ground, out var hit, triggers: false))
                at = hit.Point;
            marks[i].Object.SetPose(at + Vector3.UnitY * Lift, Rotations.Look(Vectors.AlongGround(next - at)));
        }
    }

    protected override void OnDisabled() => marks.ForEach(static mark => mark.Object.Alive()?.Active = false);
}
