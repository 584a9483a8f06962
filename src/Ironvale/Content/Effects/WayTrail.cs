using Ironvale.Engine.Graphics;
using Ironvale.Engine.Physics;
using Ironvale.Match.Objectives;

namespace Ironvale.Content.Effects;

/// <summary>Small arrows on the ground that move along the way to the nearest goal.</summary>
internal sealed class WayTrail : Component
{
    private const int Count = 12;

    // The least distance in metres from the player's tank to the first arrow, and the distance from one arrow to the next.
    private const float Start = 4;
    private const float Stride = 3.2f;

    // The speed of the arrows in metres per second.
    private const float Speed = 3;

    // The arrows are drawn this many metres nearer to the viewer than the ground, so that corn, flowers and water don't hide
    // them. A battle is drawn without perspective, so they keep their place in the picture.
    private const float Ahead = 2.5f;

    private static readonly Mesh Look = new MeshBuilder().Vary(0)
        .Plain(0x3A2A10).Facet(new(0, 0, 0.85f), new(0.85f, 0, -0.1f), new(0.85f, 0, -0.8f), new(0, 0, 0))
        .Facet(new(0, 0, 0.85f), new(0, 0, 0), new(-0.85f, 0, -0.8f), new(-0.85f, 0, -0.1f))
        .Plain(0xFFC23C).Facet(new(0, 0.05f, 0.67f), new(0.72f, 0.05f, -0.13f), new(0.72f, 0.05f, -0.52f), new(0, 0.05f, 0.18f))
        .Facet(new(0, 0.05f, 0.67f), new(0, 0.05f, 0.18f), new(-0.72f, 0.05f, -0.52f), new(-0.72f, 0.05f, -0.13f))
        .Build("way on the ground");

    private static readonly Material Shining = new("way on the ground", Surface.Transparent) { Emission = 0.75f };

    private readonly List<SceneObject> marks = [];

    protected override void OnCreated()
    {
        for (var i = 0; i < Count; i++)
        {
            var mark = new SceneObject("Mark") { Layer = GameLayers.Signs };
            mark.Add(new MeshRenderer { Mesh = Look, Material = Shining, CastsShadow = false });
            marks.Add(mark);
        }
    }

    protected override void OnLateFrame()
    {
        var way = MissionMark.Approach;
        var nearer = Camera.Main is { } camera ? camera.Object.Forward * -Ahead : Vector3.Zero;
        var moved = (float)(Clock.GameTime * Speed % Stride);
        for (var i = 0; i < Count; i++)
        {
            var metres = Start + i * Stride + moved;
            var (at, next) = (way.Ahead(metres), way.Ahead(metres + 1));
            marks[i].Active = metres < way.Length - 1 && next != at;
            if (!marks[i].Active)
                continue;
            if (Probe.Ray(at + Vector3.UnitY * 2, -Vector3.UnitY, 5, 1 << GameLayers.Ground, out var hit, triggers: false))
                at = hit.Point;
            marks[i].SetPose(at + nearer, Rotations.Look(Vectors.AlongGround(next - at)));
        }
    }

    protected override void OnDisabled() => marks.ForEach(static mark => mark.Alive()?.Active = false);
}
