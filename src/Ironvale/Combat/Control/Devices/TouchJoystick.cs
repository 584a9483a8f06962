using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Profile;
using Ironvale.UI.Hud;

namespace Ironvale.Combat.Control;

/// <summary>The sticks and buttons on the touch screen during a match.</summary>
public sealed class TouchJoystick : Singleton<TouchJoystick>
{
    // A thumb on a stick also hides what is this many inches above the stick.
    private const float k_thumb = 0.45f;

    private readonly List<TouchControl> m_Controls = [];
    private readonly ScreenPlace m_leftThumb = new(OverBattle.Thumb);
    private readonly ScreenPlace m_rightThumb = new(OverBattle.Thumb);

    /// <summary>
    /// All controls. While a level's opening shows another place than the player's tank, they can be used but not seen.
    /// </summary>
    public UiGroup? m_Group { get; set; }

    public TouchButton? m_ButtonA { get; set; }
    public TouchButton? m_ButtonB { get; set; }
    public TouchButton? m_ButtonY { get; set; }
    public TouchStick? m_LStick { get; set; }
    public TouchStick? m_RStick { get; set; }

    /// <summary>Places the controls as the player has set them.</summary>
    public void LoadPositionAndSize()
    {
        if (PlayerDataManager.Instance is not { } player)
            return;
        Apply(m_LStick, player.LeftThumbstickSize, player.LeftthumbstickX, player.LeftthumbstickY);
        Apply(m_RStick, player.RightThumbstickSize, player.RightThumbstickX, player.RightthumbstickY);
        Apply(m_ButtonA, player.ButtonASize, player.ButtonAX, player.ButtonAY);
        Apply(m_ButtonB, player.ButtonBSize, player.ButtonBX, player.ButtonBY);
        Apply(m_ButtonY, player.ButtonYSize, player.ButtonYX, player.ButtonYY);
    }

    /// <summary>Whether a point of the screen lies on a visible button or within a stick's ring.</summary>
    public bool InsideControl(Vector2 pPos)
    {
        foreach (var control in m_Controls)
        {
            if (TouchControl.AreEnabled && control.IsRunning && control.Contains(pPos))
                return true;
        }
        return false;
    }

    public void MakeVisibleInvisible(bool pVisibleRStick, bool pVisibleBtY, bool pVisibleBtB)
    {
        m_RStick?.Enabled = pVisibleRStick;
        m_ButtonY?.Enabled = pVisibleBtY;
        m_ButtonB?.Enabled = pVisibleBtB;
    }

    protected override void OnFirstFrame() => Object.GetAllInTree(m_Controls);

    protected override void OnLateFrame()
    {
        m_Group?.Alpha = CameraControl.ShowsOpening ? 0 : 1;
        TakePlace(m_leftThumb, isRight: false);
        TakePlace(m_rightThumb, isRight: true);
    }

    protected override void OnDisabled()
    {
        m_leftThumb.Leave();
        m_rightThumb.Leave();
    }

    /// <summary>Takes the place of the visible controls on one side of the screen, and of the thumb that uses them.</summary>
    private void TakePlace(ScreenPlace thumb, bool isRight)
    {
        Rect? all = null;
        foreach (var control in m_Controls)
        {
            var area = control.Rect.ScreenArea;
            if (TouchControl.AreEnabled && control.IsRunning && area.Centre.X > Window.Width / 2f == isRight)
                all = all?.Including(area) ?? area;
        }
        if (all is { } controls)
            thumb.Take(controls with { Height = controls.Height + k_thumb * Window.DotsPerInch });
        else
            thumb.Leave();
    }

    private static void Apply(TouchControl? control, float size, float x, float y)
    {
        if (control?.Object.Get<MyInputModifySize>() is not { } measures)
            return;
        measures.m_SizeInInch = size;
        measures.m_OffSetInInch = new Vector2(x, y);
        measures.ApplyValues();
    }
}
