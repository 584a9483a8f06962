/*
 * Builds the menu that leads to the other option panels. Fill lays out a frame and a column, and
 * AddWay puts a button in the column for each target panel that already has content. The target
 * panels must therefore be filled first, or their buttons are left out. Fill keeps the buttons for
 * gamepad and touch, because UIConfigJoystick needs them.
 */
using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;
using Ironvale.UI.Options;

namespace Ironvale.Content.Panels.Options;

/// <summary>The list of all option panels. Rows below it explain the controls for driving and fighting.</summary>
internal static class OptionsPanel
{
    public static void Fill(WindowsManager windows)
    {
        var panel = windows.m_ConfigJoyPanel!;
        var frame = new MenuFrame(panel, Phrase.Of("OptionsPanel.title"), Icons.Gear);
        var rows = frame.Body.AddColumn("Rows", 12);
        rows.Rect.At(Align.Top, 0, 40, 520, 440);
        AddWay(rows.Rect, "Display", "OptionsPanel.bb_display", Icons.Screen, windows.m_ConfigAdvencedPanel);
        AddWay(rows.Rect, "Audio", "OptionsPanel.bb_audio", Icons.Volume, windows.m_ConfigAudioPanel);
        var pad = AddWay(rows.Rect, "Gamepad", "OptionsPanel.bb_gamepad", Icons.Gamepad, windows.m_ConfigJoytickPanel);
        var touch = AddWay(rows.Rect, "Touch", "OptionsPanel.bb_touch", Icons.Hand, windows.m_ConfigTouchPanel);
        AddWay(rows.Rect, "About", "OptionsPanel.bb_about", Icons.Info, windows.m_ConfigPanel);
        panel.AddControls(hasGround: true).Rect.At(Align.Bottom, 0, 116, 1100, 104);
        // Inactive buttons count too, so the search doesn't depend on the rows being shown.
        panel.FocusesFirst(rows.Object.GetInTree<Button>(includeInactive: true)!);
        // AddWay returns null for a target without content, and touch is dereferenced here, so the
        // touch panel must be filled by now.
        panel.Object.Add(new UIConfigJoystick
        {
            m_bb_Joystick = pad!,
            m_bb_Touch = touch!,
            m_DisableByDevices = touch!.Object.Add(
                new DisableByDevices { m_disableOnTv = true, m_disableOnNoTouchScreen = true }),
            m_UISelectOnInput = panel.Object.Require<UISelectOnInput>(),
        });
    }

    private static Button? AddWay(UiRect rows, string name, string text, string icon, UiRect? panel)
    {
        // The pattern fails both for null and for a panel with zero children, so no button leads
        // to a blank menu.
        if (panel is not { Object.Children.Count: > 0 })
            return null;
        var button = rows.AddMenuButton(name, Phrase.Of(text), Theme.SteelButton, icon);
        button.Rect.AtLeast(0, 64);
        button.Object.Require<RowLayout>().Spacing = Theme.Gap;
        button.Object.Find("Icon")!.Require<Label>().Color = Theme.Accent;
        button.Object.Find("Icon")!.Require<UiRect>().AtLeast(32, 0);
        var caption = button.Caption();
        caption.Size = Theme.Heading.Size;
        caption.Align = Align.Left;
        // The caption takes the spare width, which pushes the arrow to the end of the row.
        caption.Rect.Growing();
        button.Rect.AddIcon("Arrow", Icons.Right, 14, Theme.SoftText);
        button.Object.Add(new UIGoToPanel { m_ShowPanel = panel });
        return button;
    }
}
