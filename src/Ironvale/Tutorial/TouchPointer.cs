using Ironvale.Combat.Control;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Profile;

namespace Ironvale.Tutorial;

/// <summary>
/// Points an arrow at a control of the touch screen, at the place that the player has chosen for it, and lays a ring around it. If
/// the player doesn't use the touch screen, nothing is shown.
/// </summary>
/// <param name="Arrow">The arrow; inactive at first.</param>
/// <param name="Marker">The ring; inactive at first.</param>
public sealed record TouchPointer(UITutorialArrow Arrow, UiRect Marker)
{
    // The ring is this many times as large as the control, so that a thumb doesn't hide it.
    private const float k_ring = 1.25f;

    public void ShowLeftStick() =>
        Show(static my => (my.LeftThumbstickSize, my.LeftthumbstickX, my.LeftthumbstickY), isLeft: true);

    public void ShowRightStick() => Show(static my => (my.RightThumbstickSize, my.RightThumbstickX, my.RightthumbstickY));

    public void ShowFire() => Show(static my => (my.ButtonASize, my.ButtonAX, my.ButtonAY));

    public void ShowSecondaryWeapon() => Show(static my => (my.ButtonBSize, my.ButtonBX, my.ButtonBY));

    public void Hide() => Arrow.Object.Active = Marker.Object.Active = false;

    /// <param name="place">
    /// Returns the control's size, and the position of its middle relative to the lower left or right corner of the screen, in
    /// inches.
    /// </param>
    /// <param name="isLeft">Whether the position is relative to the left corner.</param>
    private void Show(Func<PlayerDataManager, (float Size, float X, float Y)> place, bool isLeft = false)
    {
        if (MyInputManager.Instance?.TouchInUse() != true || PlayerDataManager.Instance is not { } player)
            return;
        var (size, x, y) = place(player);
        var dots = Window.DotsPerInch;
        var diameter = dots * size * k_ring;
        var area = new Rect(dots * x + (isLeft ? 0 : Window.Width), Window.Height - dots * y, diameter, diameter);
        UITutorial.SetPosition(Marker, area, Canvas.Of(Marker.Object)!.ScaleFactor, new Vector2(0.5f));
        Arrow.rectTransformLink = Marker;
        Arrow.Object.Active = Marker.Object.Active = true;
    }
}
