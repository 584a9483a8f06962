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

    // The room that the messages of a match need above that place, in canvas units.
    private static readonly Vector2 s_sideRoom = new(300, 80);

    // The distance from that place to the one above it, where messages appear if an enemy is at the usual place.
    private const float k_wayAboveEnemy = 160;

    // The least distance of the messages from the sides of the screen in menus.
    private const float k_toastMargin = 8;

    private readonly ScreenPlace m_toastsTaken = new(OverBattle.News);
    private float? m_toastLift;
    private ToastPlace? m_toastPlace;
    private bool m_areToastsHigher;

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
    /// Keeps the messages of a match at their place at the left side, so that the player always finds them there. A message that
    /// would appear over an enemy appears above this place. Then it stays, whatever of the battle comes behind it. Only parts of
    /// the match's display and the player's thumb move it.
    /// </summary>
    private void KeepToastsAside()
    {
        if (!Toasts.IsAside || !GameLoop.IsWatched)
            return;
        var start = m_NotificationPanel!;
        var scale = Canvas.Of(start.Object)!.ScaleFactor;
        var place = new Vector2(k_sideX, k_sideY + k_sideLift) * scale;
        var room = s_sideRoom * scale;
        var area = new Rect(place.X, place.Y, room.X, room.Y);
        var higher = area with { Y = area.Y + k_wayAboveEnemy * scale };
        if (Toasts.IsEmpty)
            m_areToastsHigher = SeenUnits.IsEnemyIn(area) && !SeenUnits.IsEnemyIn(higher) && !SeenUnits.IsOwnTankIn(higher);
        var free = m_toastsTaken.FindFree(m_areToastsHigher ? higher : area).Position / scale;
        start.AnchoredPosition = new Vector2(free.X + start.Width / 2, free.Y - k_sideLift);
    }

    private void TakePlaceOfToasts()
    {
        if (GameLoop.IsWatched && Toasts.Area is { } area)
            m_toastsTaken.Take(area);
        else
            m_toastsTaken.Leave();
    }
}
