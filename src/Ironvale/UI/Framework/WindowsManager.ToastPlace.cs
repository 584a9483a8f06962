using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.UI.Hud;

namespace Ironvale.UI.Framework;

/// <summary>Places short messages: in menus in the middle, in a match at the left, where they cover little of it.</summary>
public sealed partial class WindowsManager
{
    // The lowest place where messages appear during a match, in canvas units from the lower left corner, and the distance that
    // they then glide up. At this place they cover neither the hint for the controls nor the panel that a destroyed player sees.
    private const float k_sideX = 84;
    private const float k_sideY = 146;
    private const float k_sideLift = 50;

    // The distance of the highest place from the upper edge. There, three short messages fit below the large text with which a
    // match announces its events.
    private const float k_highY = 340;

    // The number of steps from the lowest place to the highest.
    private const int k_steps = 6;

    // The width of a usual message, and the height of the four messages that a lively match shows at the same time.
    private const float k_usualWidth = 420;
    private const float k_usualHeight = 4 * k_toastSize;

    // The seconds for which a tank or text must be at the place of the messages before they move, so that a passing tank doesn't
    // move them.
    private const float k_stay = 0.5f;

    // The least distance of the messages from the sides of the screen in menus, and from a radar beside them in a match.
    private const float k_toastMargin = 8;

    private float? m_toastLift;
    private ToastPlace? m_toastPlace;
    private int m_toastStep;
    private float m_toastCovered;

    /// <summary>Moves the messages to the left side for a match, or back to the middle.</summary>
    public void PutToastsAside(bool aside)
    {
        if (m_NotificationPanel is not { Object.Children: [var column, ..] } start)
            return;
        Toasts.IsAside = aside;
        m_toastStep = 0;
        m_toastLift ??= column.Require<UiRect>().AnchoredPosition.Y;
        // The messages begin to rise at the pivot of this rectangle.
        if (aside)
            start.At(Align.BottomLeft, k_sideX + start.Width / 2, k_sideY, start.Width, 0).Pivot = new Vector2(0.5f, 0);
        else
            start.At(Align.Bottom, 0, 0, start.Width, 0);
        column.Require<UiRect>().AnchoredPosition = new Vector2(0, aside ? k_sideLift : m_toastLift.Value);
    }

    /// <summary>
    /// Centres the messages in menus over the place that the panel marks with a <see cref="ToastPlace"/>, otherwise on the
    /// screen.
    /// </summary>
    private void CentreToasts()
    {
        if (Toasts.IsAside || Toasts.IsEmpty || !Canvas.AreLaidOut)
            return;
        var start = m_NotificationPanel!;
        var scale = Canvas.Of(start.Object)!.ScaleFactor;
        var room = MathF.Max(0, (Window.Width / scale - start.Width) / 2 - k_toastMargin);
        var place = m_toastPlace.IsAlive() ? m_toastPlace : null;
        var x = place is null ? 0 : (place.Object.Require<UiRect>().ScreenArea.Centre.X - Window.Width / 2f) / scale;
        var edge = place is { m_IsAtTop: true } ? start.Object.Parent!.Require<UiRect>().Height : 0;
        start.AnchoredPosition = new Vector2(Math.Clamp(x, -room, room), edge + (place?.m_Lift ?? 0));
    }

    /// <summary>
    /// Moves the messages at the side if they would cover the tank of a player or bot, because messages over such a tank fade and
    /// can't be read. They also avoid signs that lead the player, large texts and the name of the player's killer.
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
        // The messages stay where they are if possible, so that the player doesn't have to look for them.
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
        var lowest = new Rect(ToastX() * scale, (ToastY(step) + k_sideLift) * scale, k_usualWidth * scale, k_achievementSize * scale);
        var usual = lowest with { Height = k_usualHeight * scale };
        return FadesOverTank.IsTankIn(lowest, orOther: true)
            || LeadingSign.IsIn(lowest)
            || HUDPanel.Instance?.MessageArea?.Overlaps(usual) == true
            || KillerPlate.AreaOfShown?.Overlaps(usual) == true
            || FloatingSign.IsKillIn(usual);
    }

    /// <summary>
    /// The distance from the left edge. A radar that is higher than the lowest message moves the messages to the right.
    /// </summary>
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
