using Ironvale.Combat.Scenery;
using Ironvale.Content.Maps.Building;
using Ironvale.Engine.Graphics;

namespace Ironvale.Content.Models;

/// <summary>White water around the hull of a vehicle that drives through shallow water, and a wake behind it.</summary>
public sealed class Foam : Component
{
    /// <summary>The least depth of water, in metres, in which foam is visible.</summary>
    private const float LeastDepth = 0.12f;

    /// <summary>The vehicle's least speed, in metres per second, at which water sprays.</summary>
    private const float SpraySpeed = 1.5f;

    private static readonly Color White = Color.FromRgb(0xF2FBFF);

    private static readonly Texture Surf = new("surf", 64, 64, static painter => painter.Fill(static at =>
    {
        // Opaque except at the outer edge, which is frayed.
        var from = (at - new Vector2(0.5f)) * 2;
        var distance = MathF.Pow(MathF.Pow(from.X, 4) + MathF.Pow(from.Y, 4), 0.25f);
        var fray = 0.07f * MathF.Sin(MathF.Atan2(from.Y, from.X) * 11);
        return Color.White.WithAlpha(Math.Clamp((0.92f + fray - distance) * 5, 0, 1));
    }));

    private static readonly ParticleSettings Spray = ParticleKinds.Dust with
    {
        PerSecond = 22,
        Lifetime = new(0.35f, 0.7f),
        Speed = new(1.2f, 2.6f),
        Spread = 35,
        Size = new(0.16f, 0.34f),
        Acceleration = new(0, -6, 0),
        Drag = 0,
        SizeOverLife = Curve.Line(1, 0.5f),
        ColourOverLife = new((0, White.WithAlpha(0.85f)), (1, White.WithAlpha(0))),
    };

    // The surf, the wake and the spray are null until there is foam for the first time.
    private GroundMark? surf;
    private Trail? wake;
    private ParticleSystem? spray;
    private Vector3 last;

    /// <summary>The size of the hull in metres, from side to side and from front to back.</summary>
    public Vector2 Size { get; set; }

    protected override void OnEnabled() => last = Position;

    protected override void OnFrame()
    {
        if (!Window.IsOpen)
            return;
        var wades = Shallows.DepthAt(Position) > LeastDepth;
        if (wades && surf is null)
            Make();
        surf?.Enabled = wades;
        wake?.Enabled = wades;
        var speed = Vector3.Distance(Position, last) / MathF.Max(Clock.FrameTime, 0.001f);
        last = Position;
        spray?.Rate = wades && speed > SpraySpeed ? speed / 9 : 0;
    }

    private void Make()
    {
        surf = Object.Add(new GroundMark
        {
            Texture = Surf, Region = Rect.One, Size = Size + new Vector2(1.5f), Colour = White.WithAlpha(0.9f),
        });
        var stern = new SceneObject("Stern", Object)
        {
            LocalPosition = new Vector3(0, 0.5f, -Size.Y / 2),
            LocalRotation = Rotations.FromEuler(-55, 180, 0),
        };
        spray = stern.Add(new ParticleSystem { Settings = Spray with { Radius = Size.X / 2 }, Rate = 0 });
        wake = new SceneObject("Wake", Object) { LocalPosition = new Vector3(0, 0, -Size.Y * 0.3f) }.Add(new Trail
        {
            IsOnGround = true, Width = Size.X, EndWidth = 1.9f, Time = 1.6f, Colour = White.WithAlpha(0.6f),
        });
    }
}
