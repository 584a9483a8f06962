using Ironvale.Combat.Control;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>
/// A plate over the battlefield that shows its whole content for some seconds after a change, fewer if an enemy is behind it, and
/// while the mouse rests on it. At other times, it shows a brief one, which covers less.
/// </summary>
public sealed class FoldingPlate : Component
{
    private const float k_foldSeconds = 0.25f;

    // The seconds in which a player reads the whole content, and in which a player sees what has changed.
    private const double k_reading = 6;
    private const double k_glance = 2.5;

    // The seconds for which the mouse must stay on the plate. A mouse that aims at something moves on sooner.
    private const float k_rest = 0.5f;

    private UiRect m_rect = null!;
    private FadesOverTank m_fading = null!;
    private double m_changedAt;
    private float m_rested;

    // 0 while the plate shows its brief content, 1 while it shows the whole one.
    private float m_share = 1;

    /// <summary>The whole content, which has the size that it needs.</summary>
    public UiGroup m_Whole { get; set; } = null!;

    /// <summary>The brief content, which has the size that it needs.</summary>
    public UiGroup m_Brief { get; set; } = null!;

    /// <summary>Shows the whole content, because something in it has changed.</summary>
    public void Unfold() => m_changedAt = Clock.GameTime;

    protected override void OnCreated()
    {
        m_rect = Object.Require<UiRect>();
        m_fading = Object.Require<FadesOverTank>();
        // The plate grows in the same frame as its content, so that no text sticks out.
        m_Whole.Object.Require<UiRect>().SizeChanged.Add(Fit);
        m_Brief.Object.Require<UiRect>().SizeChanged.Add(Fit);
    }

    protected override void OnEnabled()
    {
        m_share = 1;
        m_rested = 0;
        Unfold();
    }

    protected override void OnLateFrame()
    {
        if (!GameLoop.IsWatched)
            return;
        // The plate is invisible then.
        if (CameraControl.ShowsOpening)
            Unfold();
        // A mouse that points at something behind the plate makes the plate transparent, and doesn't unfold it.
        if (!m_rect.ScreenArea.Contains(Mouse.Position))
            m_rested = 0;
        else if (m_fading.Opacity >= 1 || m_rested >= k_rest)
            m_rested += Clock.FrameTime;
        var isNew = !Clock.HasPassed(m_changedAt, k_reading);
        if (isNew && Clock.HasPassed(m_changedAt, k_glance)
            && SeenUnits.IsEnemyIn(m_Whole.Object.Require<UiRect>().ScreenArea))
        {
            // The plate stays folded until the next change, even if the enemy leaves.
            m_changedAt = double.NegativeInfinity;
            isNew = false;
        }
        var isWhole = isNew || m_rested >= k_rest;
        m_share = Numbers.MoveTowards(m_share, isWhole ? 1 : 0, Clock.FrameTime / k_foldSeconds);
        Fit();
        // One content disappears before the other one appears, so that their texts never lie over each other.
        m_Whole.Alpha = MathF.Max(0, 2 * m_share - 1);
        m_Brief.Alpha = MathF.Max(0, 1 - 2 * m_share);
    }

    private void Fit() => m_rect.Size = Vector2.Lerp(
        m_Brief.Object.Require<UiRect>().Size, m_Whole.Object.Require<UiRect>().Size, m_share * m_share * (3 - 2 * m_share));
}
