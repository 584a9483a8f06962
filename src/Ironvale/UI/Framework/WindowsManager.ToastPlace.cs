using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.UI.Hud;

namespace Ironvale.UI.Framework;

/// <summary>Where short messages stand: in the middle of menus, and in a match where they cover little of it.</summary>
public sealed partial class WindowsManager
{
    // In canvas units from the lower left corner: beside the arrows at the edge, above the controls' hint and what the dead see.
    private const float k_sideX = 84;
    private const float k_sideY = 146;
    private const float k_sideLift = 50;

    // From the upper edge, with room for three rows below the line that tells how the match goes.
    private const float k_highY = 340;

    // From the lowest place to the highest.
    private const int k_steps = 3;

    // What a usual message covers, and as many as stand there in a lively battle.
    private const float k_usualWidth = 420;
    private const float k_usualHeight = 4 * k_toastSize;

    // A tank that only drives by is soon gone.
    private const float k_stay = 0.5f;

    // From the sides of the screen.
    private const float k_toastMargin = 8;

    private float? m_toastLift;
    private ToastPlace? m_toastPlace;
    private int m_toastStep;
    private float m_toastCovered;

    /// <summary>Lets messages stand at the left, where they cover little of a battle, or in the middle again.</summary>
    public void PutToastsAside(bool aside)
    {
        if (m_NotificationPanel is not { Object.Children: [var column, ..] } start)
            return;
        Toasts.IsAside = aside;
        m_toastStep = 0;
        m_toastLift ??= column.Require<UiRect>().AnchoredPosition.Y;
        // Rows begin around its pivot.
        if (aside)
            start.At(Align.BottomLeft, k_sideX + start.Width / 2, k_sideY, start.Width, 0).Pivot = new Vector2(0.5f, 0);
        else
            start.At(Align.Bottom, 0, 0, start.Width, 0);
        column.Require<UiRect>().AnchoredPosition = new Vector2(0, aside ? k_sideLift : m_toastLift.Value);
    }

    /// <summary>In menus they stand over the middle of the panel's <see cref="ToastPlace"/>, or else of the screen.</summary>
    private void CentreToasts()
    {
        if (Toasts.IsAside || Toasts.IsEmpty || !Canvas.AreLaidOut)
            return;
        var start = m_NotificationPanel!;
        var scale = Canvas.Of(start.Object)!.ScaleFactor;
        var room = MathF.Max(0, (Window.Width / scale - start.Width) / 2 - k_toastMargin);
        var place = m_toastPlace.IsAlive() ? m_toastPlace : null;
        var x = place is null ? 0 : (place.Object.Require<UiRect>().ScreenArea.Centre.X - Window.Width / 2f) / scale;
        start.AnchoredPosition = new Vector2(Math.Clamp(x, -room, room), place?.m_Lift ?? 0);
    }

    /// <summary>
    /// Those at the side stand as low as no tank is: over one and its name they fade, and couldn't be read. Nor do they cover
    /// what the display says in large letters, or who destroyed the player.
    /// </summary>
    private void KeepToastsOffTanks()
    {
        if (!Toasts.IsAside || !Canvas.AreLaidOut)
            return;
        m_NotificationPanel!.AnchoredPosition = m_NotificationPanel.AnchoredPosition with
        {
            X = ToastX() + m_NotificationPanel.Width / 2,
        };
        var step = FindToastStep();
        m_toastCovered = step == m_toastStep ? 0 : m_toastCovered + Clock.FrameTime;
        if (step == m_toastStep || Toasts.IsShown && m_toastCovered < k_stay)
            return;
        m_toastStep = step;
        var start = m_NotificationPanel!;
        start.AnchoredPosition = start.AnchoredPosition with { Y = ToastY(step) };
    }

    private int FindToastStep()
    {
        // Whoever reads one doesn't look for it again without need.
        if (Toasts.IsShown && !IsTaken(m_toastStep))
            return m_toastStep;
        for (var step = 0; step <= k_steps; step++)
        {
            if (!IsTaken(step))
                return step;
        }
        return m_toastStep;
    }

    private bool IsTaken(int step)
    {
        var scale = Canvas.Of(m_NotificationPanel!.Object)!.ScaleFactor;
        var lowest = new Rect(ToastX() * scale, (ToastY(step) + k_sideLift) * scale, k_usualWidth * scale, k_toastSize * scale);
        var usual = lowest with { Height = k_usualHeight * scale };
        return FadesOverTank.IsTankIn(lowest, orOther: true)
            || HUDPanel.Instance?.MessageArea?.Overlaps(usual) == true
            || KillerPlate.AreaOfShown?.Overlaps(usual) == true
            || FloatingSign.IsKillIn(usual);
    }

    /// <summary>Beside a radar that stands higher than the lowest message.</summary>
    private float ToastX()
    {
        var scale = Canvas.Of(m_NotificationPanel!.Object)!.ScaleFactor;
        var x = k_sideX;
        foreach (var detector in UIInfoGame.Instance?.Detectors ?? [])
        {
            if (detector.Object.ActiveInTree && detector.ScreenArea.MaxY / scale > k_sideY + k_sideLift)
                x = MathF.Max(x, detector.ScreenArea.MaxX / scale + k_toastMargin);
        }
        return x;
    }

    private float ToastY(int step) => float.Lerp(
        k_sideY, m_NotificationPanel!.Object.Parent!.Require<UiRect>().Height - k_highY, (float)step / k_steps);
}
