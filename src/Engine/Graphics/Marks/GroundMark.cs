namespace Ironvale.Engine.Graphics;

/// <summary>
/// A picture painted on the ground where its object stands, however uneven the ground: craters, scorch marks, rings.
/// </summary>
public sealed class GroundMark : Component
{
    internal static readonly List<GroundMark> Running = [];

    private double shownAt;
    private bool hasFaded;

    public Texture Texture { get; set; } = Sprites.Atlas.Texture;

    public Rect Region { get; set; } = Sprites.Soft;

    /// <summary>Along the object's right and forward, in metres, times the object's scale.</summary>
    public Vector2 Size { get; set; } = new(1, 1);

    public Color Colour { get; set; } = Color.White;

    /// <summary>Seconds it stays whole after it was enabled; infinity for good.</summary>
    public float FadeAfter { get; set; } = float.PositiveInfinity;

    /// <summary>Seconds it takes to fade then.</summary>
    public float FadeTime { get; set; } = 2;

    /// <summary>Once, when nothing of it is left. Without a window too.</summary>
    public Signal<GroundMark> FadedOut { get; } = new();

    /// <summary>Shows it whole again and lets the time to its fading begin anew.</summary>
    public void Reset()
    {
        shownAt = Clock.GameTime;
        hasFaded = false;
    }

    protected internal override void OnEnabled()
    {
        Running.Add(this);
        Reset();
    }

    protected internal override void OnDisabled() => Running.Remove(this);

    protected internal override void OnLateFrame()
    {
        if (hasFaded || Clock.GameTime < shownAt + FadeAfter + FadeTime)
            return;
        hasFaded = true;
        FadedOut.Raise(this);
    }

    internal void Draw(QuadList quads)
    {
        var left = shownAt + FadeAfter + FadeTime - Clock.GameTime;
        var opacity = FadeTime > 0 ? Math.Clamp((float)left / FadeTime, 0, 1) : left > 0 ? 1 : 0;
        if (opacity <= 0)
            return;
        var right = Object.Right;
        var forward = Object.Forward;
        var size = Size / 2;
        var scale = Object.Scale;
        quads.Add(
            Texture, Region, Object.Position, right * (size.X * scale.X), forward * (size.Y * scale.Z),
            QuadList.Blend(Colour.WithAlpha(Colour.A * opacity), 0));
    }
}
