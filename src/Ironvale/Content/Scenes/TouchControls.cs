using Ironvale.Combat.Control;
using Ironvale.Engine.Input;
using Ironvale.Engine.UI;

namespace Ironvale.Content.Scenes;

/// <summary>The sticks and buttons for driving on a touch screen. Menus and the match's display are drawn over them.</summary>
public static class TouchControls
{
    private static readonly Vector2 LeftCorner = new(0, 0);
    private static readonly Vector2 RightCorner = new(1, 0);

    /// <summary>Places the controls. They are hidden until a player drives by touch.</summary>
    public static void Place()
    {
        var canvas = Ui.MakeCanvas();
        canvas.Object.Name = "TouchControls";
        canvas.Object.Require<Canvas>().Order = -1;
        canvas.Object.Add(new TouchJoystick
        {
            m_Group = canvas.Object.Add<UiGroup>(),
            m_LStick = canvas.AddTouchStick("LeftStick", PadStick.Left, LeftCorner),
            m_RStick = canvas.AddTouchStick("RightStick", PadStick.Right, RightCorner),
            m_ButtonA = canvas.AddTouchButton("ButtonA", PadControl.Action1, Icons.Crosshairs, RightCorner),
            m_ButtonB = canvas.AddTouchButton("ButtonB", PadControl.Action2, Icons.Bomb, RightCorner),
            m_ButtonY = canvas.AddTouchButton("ButtonY", PadControl.Action4, Icons.Up, RightCorner),
        });
        foreach (var control in canvas.Object.GetAllInTree<TouchControl>(includeInactive: true))
            control.Object.Add<MyInputModifySize>();
        canvas.Object.SurviveSceneLoads();
    }
}
