using Ironvale.Engine.Graphics;

namespace Ironvale.UI.Hud;

/// <summary>Draws a dashed bow from whoever fired to where its object stands, and keeps to it while he drives on.</summary>
public sealed class DeadlyWay : Component
{
    private const float k_seconds = 0.35f;
    private const int k_dashes = 16;
    private const float k_dash = 0.6f;
    private const float k_lift = 1.4f;

    private readonly List<Line> m_dashes = [];
    private Vector3 m_start;
    private double m_since;

    public SceneObject? From { get; set; }

    public Color Colour { get; set; } = Color.White;

    public float Width { get; set; } = 0.3f;

    protected override void OnCreated()
    {
        for (var i = 0; i < k_dashes; i++)
            m_dashes.Add(Object.Add(new Line { Colour = Colour, Width = Width, Enabled = false }));
    }

    protected override void OnEnabled()
    {
        m_since = Clock.GameTime;
        m_start = From.Alive()?.Position ?? Position;
    }

    protected override void OnLateFrame()
    {
        var drawn = (float)(Clock.GameTime - m_since) / k_seconds;
        for (var i = 0; i < k_dashes; i++)
        {
            var line = m_dashes[i];
            line.Enabled = drawn > (float)i / k_dashes;
            line.Points.Clear();
            for (var part = 0; part <= 2; part++)
                line.Points.Add(Object.ToLocal(PointAt((i + k_dash * part / 2) / k_dashes)));
        }
    }

    private Vector3 PointAt(float share)
    {
        var height = Vector3.Distance(m_start, Position) * 0.22f;
        return Vector3.Lerp(m_start, Position, share) + Vector3.UnitY * (k_lift + height * 4 * share * (1 - share));
    }
}
