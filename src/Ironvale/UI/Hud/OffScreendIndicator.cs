using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;

namespace Ironvale.UI.Hud;

/// <summary>An arrow at the edge of the screen that points at a tank or a goal outside.</summary>
public sealed class OffScreendIndicator : Component
{
    private const int k_tries = 12;

    private readonly ScreenPlace m_place = new(OverBattle.EdgeArrow);

    /// <summary>The picture on the arrow. It stays upright.</summary>
    public SceneObject? miniTankIndicator { get; set; }

    /// <summary>The pointed end of the arrow.</summary>
    public Image Tip { get; set; } = null!;

    /// <summary>
    /// Places the arrow. If something more important is there, the arrow lies beside it. Otherwise it moves along the edge to the
    /// nearest place without other arrows and tanks.
    /// </summary>
    /// <param name="tip">The wanted position of the arrow's tip in pixels.</param>
    /// <param name="direction">The direction in which the arrow points.</param>
    /// <param name="tank">The tank at which the arrow points; null if it points at something else.</param>
    public void Put(Vector2 tip, Vector2 direction, SceneObject? tank)
    {
        var rect = Object.Require<UiRect>();
        rect.Angle = MathF.Atan2(direction.Y, direction.X) * 180 / MathF.PI - 90;
        var length = rect.Height * Canvas.Of(Object)!.ScaleFactor;
        var reach = length * 0.52f;
        var toTip = direction * (length * 0.55f);
        var middle = tip - toTip;
        var area = new Rect(middle.X - reach, middle.Y - reach, 2 * reach, 2 * reach);
        var isAtSide = MathF.Min(tip.X, Window.Width - tip.X) < MathF.Min(tip.Y, Window.Height - tip.Y);
        area = FindPlace(area, toTip, (isAtSide ? Vector2.UnitY : Vector2.UnitX) * (length * 0.85f), tank);
        // The corners of the area are empty, so the next arrow may come closer.
        m_place.Take(area.AddPadding(length * -0.2f));
        rect.AnchorMin = rect.AnchorMax = (area.Centre + toTip) / new Vector2(Window.Width, Window.Height);
        miniTankIndicator?.Rotation = Quaternion.Identity;
    }

    /// <summary>Makes room for other arrows, until the arrow is placed again.</summary>
    public void Leave() => m_place.Leave();

    /// <summary>Shows only the pointed end, without the disc and its picture, so that many arrows don't fill the edge.</summary>
    public void ShowDisc(bool isShown)
    {
        Object.Require<Image>().Enabled = isShown;
        miniTankIndicator!.Active = isShown;
    }

    /// <summary>Colours the pointed end and the picture, to tell enemies from the player's side.</summary>
    public void Paint(Color color) => Tip.Color = miniTankIndicator!.Require<Image>().Color = color;

    protected override void OnDisabled() => m_place.Leave();

    private Rect FindPlace(Rect wanted, Vector2 toTip, Vector2 step, SceneObject? tank)
    {
        var screen = new Rect(0, 0, Window.Width, Window.Height);
        for (var i = 0; i < k_tries; i++)
        {
            // The factors are 0, 1, -1, 2, -2 and so on.
            var way = step * ((i + 1) / 2 * (i % 2 == 0 ? -1 : 1));
            var place = m_place.FindFree(wanted with { X = wanted.X + way.X, Y = wanted.Y + way.Y });
            if (screen.Contains(place.Centre + toTip) && m_place.IsFree(place) && !SeenUnits.IsHullIn(place, tank))
                return place;
        }
        return m_place.FindFree(wanted);
    }
}
