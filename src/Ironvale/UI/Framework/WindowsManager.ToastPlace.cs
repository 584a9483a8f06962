using Ironvale.Combat.Control;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.UI.Hud;

namespace Ironvale.UI.Framework;

/// <summary>Places short messages: in menus in the middle, in a match at the left, where they cover little of it.</summary>
public sealed partial class WindowsManager
{
    // The place where messages appear during a match, in canvas units from the lower left corner, and the distance that they then
    // glide up. The fight is rarely there. They are just above the panel that a destroyed player sees.
    private const float k_sideX = 84;
    private const float k_sideY = 100;
    private const float k_sideLift = 50;

    // The least distance of the messages from the sides of the screen in menus, and from a radar beside them in a match.
    private const float k_toastMargin = 8;

    // A thumb on a stick also hides what is this many inches above the stick.
    private const float k_thumb = 0.45f;

    private float? m_toastLift;
    private ToastPlace? m_toastPlace;

    /// <summary>The area that short messages cover, in pixels from the lower left corner; null without any.</summary>
    public Rect? ToastArea => m_toasts?.Area;

    /// <summary>Moves the messages to the left side for a match, or back to the middle.</summary>
    public void PutToastsAside(bool aside)
    {
        if (m_NotificationPanel is not { Object.Children: [var column, ..] } start)
            return;
        Toasts.IsAside = aside;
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
        if (Toasts.IsAside || Toasts.IsEmpty || !GameLoop.IsWatched)
            return;
        var start = m_NotificationPanel!;
        var scale = Canvas.Of(start.Object)!.ScaleFactor;
        var room = MathF.Max(0, (Window.Width / scale - start.Width) / 2 - k_toastMargin);
        var place = m_toastPlace.IsAlive() ? m_toastPlace : null;
        var x = place is null ? 0 : ((place.m_Gap ?? place.Object.Require<UiRect>()).ScreenArea.Centre.X - Window.Width / 2f) / scale;
        var edge = place is { m_Gap: not null } ? start.Object.Parent!.Require<UiRect>().Height : 0;
        start.AnchoredPosition = new Vector2(Math.Clamp(x, -room, room), edge + (place?.m_Lift ?? 0));
    }

    /// <summary>
    /// Keeps the messages of a match at their place at the left side, whatever is behind them, so that the player always finds
    /// them there. Only a radar and the controls of a touch screen move them.
    /// </summary>
    private void KeepToastsBesideRadar()
    {
        if (!Toasts.IsAside || !GameLoop.IsWatched)
            return;
        var start = m_NotificationPanel!;
        start.AnchoredPosition = new Vector2(ToastX() + start.Width / 2, ToastY());
    }

    /// <summary>The distance from the lower edge. On a touch screen the messages are above the player's thumb.</summary>
    private float ToastY()
    {
        if (TouchJoystick.Instance?.AreaAt(isRight: false) is not { } controls)
            return k_sideY;
        var thumb = (controls.MaxY + k_thumb * Window.DotsPerInch) / Canvas.Of(m_NotificationPanel!.Object)!.ScaleFactor;
        return MathF.Max(k_sideY, thumb - k_sideLift);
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
}
