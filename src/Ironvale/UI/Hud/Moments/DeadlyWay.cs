using Ironvale.Engine.Graphics;

namespace Ironvale.UI.Hud;

/// <summary>Draws a dashed arc from the killer to the destroyed tank. The beginning of the arc follows the killer.</summary>
public sealed class DeadlyWay : Component
{
    private const float k_seconds = 0.35f;
    private const int k_dashes = 16;
    private const float k_dash = 0.6f;
    private const float k_lift = 1.4f;

    // The greatest height of the arc in metres. If it were higher, the arc from a killer outside the screen would cross the
    // screen's edge at a place that doesn't show where the killer is.
    private const float k_highest = 5;

    private readonly List<Line> m_dashes = [];
    private double m_since;

    public SceneObject? From { get; set; }

    public Color Colour { get; set; } = Color.White;

    public float Width { get; set; } = 0.3f;

    protected override void OnCreated()
    {
        for (var i = 0; i < k_dashes; i++)
            m_dashes.Add(Object.Add(new Line { Colour = Colour, Width = Width, Enabled = false }));
    }

    protected override void OnEnabled() => m_since = Clock.GameTime;

    protected override void OnLateFrame()
    {
        var start = From.Alive()?.Position ?? Position;
        var drawn = (float)(Clock.GameTime - m_since) / k_seconds;
        for (var i = 0; i < k_dashes; i++)
        {
            var line = m_dashes[i];
            line.Enabled = drawn > (float)i / k_dashes;
            line.Points.Clear();
            for (var part = 0; part <= 2; part++)
                line.Points.Add(Object.ToLocal(PointAt(start, (i + k_dash * part / 2) / k_dashes)));
        }
    }

    private Vector3 PointAt(Vector3 start, float share)
    {
        var height = MathF.Min(k_highest, Vector3.Distance(start, Position) * 0.22f);
        return Vector3.Lerp(start, Position, share) + Vector3.UnitY * (k_lift + height * 4 * share * (1 - share));
    }
}
