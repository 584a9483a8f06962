using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Profile;

namespace Ironvale.Combat.Control;

/// <summary>The sticks and buttons on the touch screen during a match.</summary>
public sealed class TouchJoystick : Singleton<TouchJoystick>
{
    private readonly List<TouchControl> m_Controls = [];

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

    /// <summary>
    /// Returns the area in pixels that the controls on one side of the screen cover, or null while none is visible there.
    /// </summary>
    public Rect? AreaAt(bool isRight)
    {
        Rect? all = null;
        foreach (var control in m_Controls)
        {
            var area = control.Rect.ScreenArea;
            if (TouchControl.AreEnabled && control.IsRunning && area.Centre.X > Window.Width / 2f == isRight)
                all = all?.Including(area) ?? area;
        }
        return all;
    }

    public void MakeVisibleInvisible(bool pVisibleRStick, bool pVisibleBtY, bool pVisibleBtB)
    {
        m_RStick?.Enabled = pVisibleRStick;
        m_ButtonY?.Enabled = pVisibleBtY;
        m_ButtonB?.Enabled = pVisibleBtB;
    }

    protected override void OnFirstFrame() => Object.GetAllInTree(m_Controls);

    private static void Apply(TouchControl? control, float size, float x, float y)
    {
        if (control?.Object.Get<MyInputModifySize>() is not { } measures)
            return;
        measures.m_SizeInInch = size;
        measures.m_OffSetInInch = new Vector2(x, y);
        measures.ApplyValues();
    }
}
