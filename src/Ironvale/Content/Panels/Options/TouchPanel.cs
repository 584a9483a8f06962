/*
 * Builds the panel on which the touch sticks and buttons are arranged. Fill puts a bar with a size
 * slider, a reset button and a back button at the top, then adds two sticks with knobs and three
 * buttons straight to the panel. It hands the slider and these controls to one UIConfigTouchPanel,
 * whose handler the reset button calls. Sticks and buttons each carry a DraggablePanel, while the
 * knobs are only children of their sticks.
 */
using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Options;

namespace Ironvale.Content.Panels.Options;

/// <summary>
/// The arrangement of the touch controls. The player drags them where they should be in a match. The behaviour is in
/// <see cref="UIConfigTouchPanel"/>.
/// </summary>
internal static class TouchPanel
{
    // A radius above half the size makes a circle.
    private static readonly PanelStyle Ring = Theme.Glass with
    {
        Radius = 200,
        Border = Theme.Text.WithAlpha(0.5f),
        BorderWidth = 2,
    };
    private static readonly PanelStyle Knob = Theme.SteelButton with { Radius = 200 };

    public static void Fill(WindowsManager windows)
    {
        var panel = windows.m_ConfigTouchPanel!;
        var frame = new MenuFrame(panel, Phrase.Of("OptionsPanel.bb_touch"), Icons.Hand);
        var bar = frame.Body.AddRow("Size", Theme.Gap, new Edges(20, 8));
        bar.Stretches = false;
        bar.Object.Add<Panel>().Style = Theme.Card;
        bar.Rect.At(Align.Top, 0, 0, 640, 68);
        bar.Rect.AddLabel("Name", Phrase.Of("TouchOptions.tx_size"), Theme.Strong);
        var size = bar.Rect.AddSlider("Scale");
        size.Rect.AtLeast(200, 44).Growing();
        var reset = bar.Rect.AddMenuButton("Reset", Phrase.Of("GamepadOptions.bb_reset"), Theme.SteelButton);
        reset.Rect.AtLeast(110, 46);
        // This menu has its back button in the bar, because the left stick is where other menus have theirs.
        var done = bar.Rect.AddMenuButton("Done", Phrase.Of("Geral.Back"), Theme.SteelButton);
        done.Rect.AtLeast(110, 46);
        done.Clicked.Add(windows.PressBackButton);
        frame.Body.AddLabel("Hint", Phrase.Of("TouchOptions.tx_drag"), Theme.Body, Align.Centre).Rect.At(Align.Top, 0, 80, 640, 24);
        var left = AddControl(panel, "LeftStick", Ring);
        var right = AddControl(panel, "RightStick", Ring);
        // The sticks are made before this initializer because each is used twice: as a control and
        // as the parent of its knob.
        var options = panel.Object.Add(new UIConfigTouchPanel
        {
            m_Slider = size,
            m_LeftStick = left,
            m_LeftStickKnob = AddKnob(left),
            m_RightStick = right,
            m_RightStickKnob = AddKnob(right),
            m_ButtonA = AddControl(panel, "ButtonA", Knob, Icons.Crosshairs),
            m_ButtonB = AddControl(panel, "ButtonB", Knob, Icons.Bomb),
            m_ButtonY = AddControl(panel, "ButtonY", Knob, Icons.Up),
        });
        reset.Clicked.Add(options.OnClickReset);
        panel.FocusesFirst(size);
    }

    private static UiRect AddControl(UiRect panel, string name, PanelStyle style, string icon = "")
    {
        var control = panel.AddPanel(name, style);
        // The pivot in the middle makes a position mean the centre of the control, so a change of
        // size leaves that centre in place. The five controls start at the same corner with the
        // same size, and nothing in this class spreads them out.
        control.Rect.At(Align.BottomLeft, 0, 0, 50, 50).Pivot = new Vector2(0.5f);
        if (icon.Length > 0)
            control.Rect.AddIcon("Icon", icon, 20, Theme.Text);
        control.Object.Add<DraggablePanel>();
        return control.Rect;
    }

    private static UiRect AddKnob(UiRect stick)
    {
        var knob = stick.AddPanel("Knob", Knob);
        // The knob covers the middle of the stick. Because it ignores the pointer, a press there
        // can reach the stick, which has the DraggablePanel.
        knob.TakesPointer = false;
        return knob.Rect.At(Align.Centre, 0, 0, 25, 25);
    }
}
