namespace Ironvale.Engine.Graphics;

/// <summary>
/// A picture painted on the ground at its object's position, such as a crater, scorch mark or ring. It follows uneven
/// ground.
/// </summary>
public sealed class GroundMark : Component
{
    internal static readonly List<GroundMark> Running = [];

    private double shownAt;
    private bool hasFaded;

    public Texture Texture { get; set; } = Sprites.Atlas.Texture;

    public Rect Region { get; set; } = Sprites.Soft;

    /// <summary>The size along the object's right and forward, in metres. The mark also grows with the object's scale.</summary>
    public Vector2 Size { get; set; } = new(1, 1);

    public Color Colour { get; set; } = Color.White;

    /// <summary>
    /// Seconds from enabling, or from the last <see cref="Reset"/>, until the mark begins to fade; infinity if it never does.
    /// </summary>
    public float FadeAfter { get; set; } = float.PositiveInfinity;

    /// <summary>Seconds that the fading takes.</summary>
    public float FadeTime { get; set; } = 2;

    /// <summary>Raised when the mark has faded, also in a process without a window.</summary>
    public Signal<GroundMark> FadedOut { get; } = new();

    /// <summary>Shows the mark in full again, and restarts the time until it fades.</summary>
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
