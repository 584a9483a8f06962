using Ironvale.Combat.Control;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Options;

/// <summary>
/// Lets the player arrange the controls on the touch screen. Sizes and positions are saved in inches, so that they are the same
/// for a thumb on every screen.
/// </summary>
public sealed class UIConfigTouchPanel : Component
{
    private const float k_smallest = 0.5f;
    private const float k_largest = 1.5f;
    private const float k_KnobShare = 0.5f;

    /// <summary>The width of the window, in pixels, for which the controls are placed.</summary>
    private int m_WindowWidth;

    /// <summary>The scale of all controls; 1 is their default size.</summary>
    public Slider m_Slider { get; set; } = null!;

    public UiRect m_LeftStick { get; set; } = null!;
    public UiRect m_LeftStickKnob { get; set; } = null!;
    public UiRect m_RightStick { get; set; } = null!;
    public UiRect m_RightStickKnob { get; set; } = null!;
    public UiRect m_ButtonA { get; set; } = null!;
    public UiRect m_ButtonB { get; set; } = null!;
    public UiRect m_ButtonY { get; set; } = null!;

    private static PlayerDataManager Player => PlayerDataManager.Instance!;

    private float Scale => Canvas.Of(Object)!.ScaleFactor;

    public void Load()
    {
        m_Slider.Value = Player.LeftThumbstickSize / SettingsData.C_DefaultLeftThumbstickSize;
        UpdateAllTouchSize();
        m_WindowWidth = Window.Width;
        Place(m_LeftStick, Player.LeftthumbstickX, Player.LeftthumbstickY, isLeft: true);
        Place(m_RightStick, Player.RightThumbstickX, Player.RightthumbstickY);
        Place(m_ButtonA, Player.ButtonAX, Player.ButtonAY);
        Place(m_ButtonB, Player.ButtonBX, Player.ButtonBY);
        Place(m_ButtonY, Player.ButtonYX, Player.ButtonYY);
    }

    public void Save()
    {
        TakePlaces();
        TouchJoystick.Instance?.LoadPositionAndSize();
        Player.SaveDataAsync();
    }

    public void OnClickReset()
    {
        Player.ResetTouchConfigPosition();
        Load();
    }

    public void OnValueChange(float pNewScale)
    {
        Player.LeftThumbstickSize = pNewScale * SettingsData.C_DefaultLeftThumbstickSize;
        Player.RightThumbstickSize = pNewScale * SettingsData.C_DefaultRightThumbstickSize;
        Player.ButtonASize = pNewScale * SettingsData.C_DefaultButtonASize;
        Player.ButtonBSize = pNewScale * SettingsData.C_DefaultButtonBSize;
        Player.ButtonYSize = pNewScale * SettingsData.C_DefaultButtonYSize;
        UpdateAllTouchSize();
    }

    protected override void OnCreated()
    {
        m_Slider.Maximum = k_largest;
        m_Slider.Minimum = k_smallest;
    }

    protected override void OnEnabled()
    {
        Load();
        Window.Resized += LoadAnew;
        WindowsManager.Instance!.OnBackAction!.Enqueue(Save);
        AnalyticsManager.ScreenVisit("settings", ("Option", "TouchPanel"));
    }

    protected override void OnDisabled() => Window.Resized -= LoadAnew;

    protected override void OnFirstFrame() => m_Slider.Changed.Add(OnValueChange);

    /// <summary>
    /// Places the controls again after the window has changed its size. Each keeps its distance from its corner of the screen.
    /// </summary>
    private void LoadAnew()
    {
        TakePlaces();
        StartRoutine(CoroutineUtil.CoExecuteAction(Wait.EndOfFrame, Load));
    }

    private void TakePlaces()
    {
        var left = PlaceOf(m_LeftStick, isLeft: true);
        Player.LeftthumbstickX = left.X;
        Player.LeftthumbstickY = left.Y;
        var right = PlaceOf(m_RightStick);
        Player.RightThumbstickX = right.X;
        Player.RightthumbstickY = right.Y;
        var a = PlaceOf(m_ButtonA);
        Player.ButtonAX = a.X;
        Player.ButtonAY = a.Y;
        var b = PlaceOf(m_ButtonB);
        Player.ButtonBX = b.X;
        Player.ButtonBY = b.Y;
        var y = PlaceOf(m_ButtonY);
        Player.ButtonYX = y.X;
        Player.ButtonYY = y.Y;
    }

    private void UpdateAllTouchSize()
    {
        Resize(m_LeftStick, Player.LeftThumbstickSize);
        Resize(m_LeftStickKnob, Player.LeftThumbstickSize * k_KnobShare);
        Resize(m_RightStick, Player.RightThumbstickSize);
        Resize(m_RightStickKnob, Player.RightThumbstickSize * k_KnobShare);
        Resize(m_ButtonA, Player.ButtonASize);
        Resize(m_ButtonB, Player.ButtonBSize);
        Resize(m_ButtonY, Player.ButtonYSize);
    }

    private void Resize(UiRect control, float inches) => control.Size = new Vector2(Window.DotsPerInch * inches / Scale);

    // The position is measured in inches from the lower left corner of the screen, or from the lower right one if isLeft is
    // false.
    private void Place(UiRect control, float x, float y, bool isLeft = false) =>
        control.Position = new Vector3(Window.DotsPerInch * x + (isLeft ? 0 : m_WindowWidth), Window.DotsPerInch * y, 0);

    private Vector2 PlaceOf(UiRect control, bool isLeft = false) =>
        new Vector2(control.Position.X - (isLeft ? 0 : m_WindowWidth), control.Position.Y) / Window.DotsPerInch;
}
