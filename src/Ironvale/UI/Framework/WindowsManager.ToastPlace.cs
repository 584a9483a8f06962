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
    private const float k_belowResults = 16;

    // From the upper edge, with room for three rows below the line that tells how the match goes.
    private const float k_highY = 340;

    // What a usual message covers.
    private const float k_usualWidth = 420;

    // A tank that only drives by is soon gone.
    private const float k_stay = 0.5f;

    // From the sides of the screen.
    private const float k_toastMargin = 8;

    private float? m_toastLift;
    private UiRect? m_toastPlace;
    private bool m_isToastHigh;
    private float m_toastCovered;

    /// <summary>Lets messages stand at the left, where they cover little of a battle, or in the middle again.</summary>
    public void PutToastsAside(bool aside)
    {
        if (m_NotificationPanel is not { Object.Children: [var column, ..] } start)
            return;
        Toasts.IsAside = aside;
        m_isToastHigh = false;
        m_toastLift ??= column.Require<UiRect>().AnchoredPosition.Y;
        // Rows begin around its pivot.
        if (aside)
            start.At(Align.BottomLeft, k_sideX + start.Width / 2, k_sideY, start.Width, 0).Pivot = new Vector2(0.5f, 0);
        else
            start.At(Align.Bottom, 0, 0, start.Width, 0);
        column.Require<UiRect>().AnchoredPosition = new Vector2(0, aside ? k_sideLift : m_toastLift.Value);
    }

    /// <summary>Lets messages stand right above the screen's edge, below the results of a match.</summary>
    public void PutToastsBelowResults()
    {
        PutToastsAside(false);
        m_NotificationPanel?.Object.Children[0].Require<UiRect>().AnchoredPosition = new Vector2(0, k_belowResults);
    }

    /// <summary>In menus they stand over the middle of the panel's <see cref="ToastPlace"/>, or else of the screen.</summary>
    private void CentreToasts()
    {
        if (Toasts.IsAside || Toasts.IsEmpty || !Canvas.AreLaidOut)
            return;
        var start = m_NotificationPanel!;
        var scale = Canvas.Of(start.Object)!.ScaleFactor;
        var room = MathF.Max(0, (Window.Width / scale - start.Width) / 2 - k_toastMargin);
        var x = m_toastPlace.IsAlive() ? (m_toastPlace.ScreenArea.Centre.X - Window.Width / 2f) / scale : 0;
        start.AnchoredPosition = start.AnchoredPosition with { X = Math.Clamp(x, -room, room) };
    }

    /// <summary>
    /// Those at the side stand low, or high while the player's own tank is there: over it they fade, and couldn't be read.
    /// </summary>
    private void KeepToastsOffTank()
    {
        if (!Toasts.IsAside || !Canvas.AreLaidOut)
            return;
        var isOther = IsTankAt(m_isToastHigh) ? !IsTankAt(!m_isToastHigh) : m_isToastHigh && Toasts.IsEmpty;
        m_toastCovered = isOther ? m_toastCovered + Clock.FrameTime : 0;
        if (!isOther || !Toasts.IsEmpty && m_toastCovered < k_stay)
            return;
        m_isToastHigh = !m_isToastHigh;
        var start = m_NotificationPanel!;
        start.AnchoredPosition = start.AnchoredPosition with { Y = ToastY(m_isToastHigh) };
    }

    private bool IsTankAt(bool high)
    {
        var scale = Canvas.Of(m_NotificationPanel!.Object)!.ScaleFactor;
        return FadesOverTank.IsOwnTankIn(
            new Rect(k_sideX * scale, (ToastY(high) + k_sideLift) * scale, k_usualWidth * scale, k_toastSize * scale));
    }

    private float ToastY(bool high) => high ? m_NotificationPanel!.Object.Parent!.Require<UiRect>().Height - k_highY : k_sideY;
}
