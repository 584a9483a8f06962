/*
 * Draws a gamepad as a texture and builds two windows that show it. Fill places twelve buttons
 * around and below the picture, connects each to a method of one UIConfigJoystickPanel and keeps
 * it in a field of that object. FillNotice puts the same picture into a dialog whose two answers
 * lead to the set-up or back. Both need their panel to be set in the WindowsManager beforehand.
 */
using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Options;

namespace Ironvale.Content.Panels.Options;

/// <summary>
/// The actions of a gamepad around a drawing of it: those for driving on the left, those for the turret on the right.
/// The behaviour is in <see cref="UIConfigJoystickPanel"/>.
/// </summary>
internal static class GamepadPanel
{
    /// <summary>
    /// Applies to both side columns. They reach down to 24 + 300 = 324, past the start of the 520
    /// wide rows at 236, so the body needs 220 + 520 + 220 = 960 to keep them apart.
    /// </summary>
    private const float Width = 220;

    // The picture is a square, because discs are round only in square pictures. There is empty space above and below the gamepad.
    private static readonly Texture Pad = new("gamepad", 384, 384, static painter =>
    {
        var dark = Color.FromRgb(0x242E45);
        var light = Color.FromRgb(0x9DAED0);
        // These boxes are painted first, so the body, which begins at 0.25, covers all but their
        // upper edge.
        foreach (var x in (float[])[0.2f, 0.62f])
            painter.Box(new Rect(x, 0.22f, 0.18f, 0.1f), Color.FromRgb(0x3B4A6B), 0.04f);
        // Two passes make the rim: the lighter shape is 0.012 larger on each side, and the darker
        // one is painted over it. The handles, for example, are 0.244 thick at first and then
        // 0.22.
        foreach (var (edge, steel) in ((float, Color)[])[(0.012f, Color.FromRgb(0x8598BE)), (0, Color.FromRgb(0x5E7299))])
        {
            painter.Line(new(0.22f, 0.42f), new(0.13f, 0.68f), 0.22f + 2 * edge, steel)
                .Line(new(0.78f, 0.42f), new(0.87f, 0.68f), 0.22f + 2 * edge, steel)
                .Box(new Rect(0.12f - edge, 0.25f - edge, 0.76f + 2 * edge, 0.36f + 2 * edge), steel, 0.13f + edge);
        }
        foreach (var stick in (Vector2[])[new(0.25f, 0.38f), new(0.62f, 0.52f)])
            painter.Disc(stick, 0.075f, dark).Disc(stick, 0.05f, light);
        // The first two bars cross at (0.38, 0.52) and form the directional pad.
        painter.Box(new Rect(0.31f, 0.497f, 0.14f, 0.046f), dark, 0.01f).Box(new Rect(0.357f, 0.45f, 0.046f, 0.14f), dark, 0.01f)
            .Box(new Rect(0.43f, 0.355f, 0.05f, 0.024f), dark, 0.012f).Box(new Rect(0.52f, 0.355f, 0.05f, 0.024f), dark, 0.012f);
        // Neighbouring buttons are about 0.078 apart from centre to centre and 0.054 wide, so they
        // don't touch.
        foreach (var side in (Vector2[])[new(0, -1), new(0, 1), new(-1, 0), new(1, 0)])
            painter.Disc(new Vector2(0.75f, 0.38f) + side * 0.055f, 0.027f, Theme.Accent);
    });

    public static void Fill(WindowsManager windows)
    {
        var panel = windows.m_ConfigJoytickPanel!;
        var frame = new MenuFrame(panel, Phrase.Of("OptionsPanel.bb_gamepad"), Icons.Gamepad);
        var controls = frame.Body.Add("Controls").Fill(default);
        var drive = AddColumn(controls, "Drive", Align.TopLeft);
        var turret = AddColumn(controls, "Turret", Align.TopRight);
        var rest = controls.AddColumn("Weapons", 10).Rect.At(Align.Top, 0, 236, 520, 250);
        var name = controls.AddLabel("Device", "", Theme.Heading, Align.Centre);
        name.Rect.At(Align.Top, 0, 0, 480, 28);
        var picture = controls.AddImage("Pad", Pad);
        picture.TakesPointer = false;
        // Moved up by 28, the picture's empty top lies over the device name. The drawing itself
        // starts at 0.22 * 310 - 28 = 40, below the name's 28.
        picture.Rect.At(Align.Top, 0, -28, 310, 310);
        var weapons = rest.AddRow("Fire", 10).Rect;
        var others = rest.AddRow("Others", 10).Rect;
        // Created before the buttons, because they take its methods as their click actions. It
        // joins the panel only at the end, when its button and slider fields are filled.
        var options = new UIConfigJoystickPanel { m_JoystickName = name, m_Controls = controls.Object };
        options.m_bb_up = Add(drive, "Up", "JoystickUP", options.ConfigAnalogicUp);
        options.m_bb_Down = Add(drive, "Down", "JoystickDown", options.ConfigAnalogicDown);
        options.m_bb_Left = Add(drive, "Left", "JoystickLeft", options.ConfigAnalogicLeft);
        options.m_bb_Right = Add(drive, "Right", "JoystickRight", options.ConfigAnalogicRight);
        options.m_bb_TurretUp = Add(turret, "TurretUp", "JoystickTurretUp", options.ConfigTurretUp);
        options.m_bb_TurretDown = Add(turret, "TurretDown", "JoystickTurretDown", options.ConfigTurretDown);
        options.m_bb_TurretLeft = Add(turret, "TurretLeft", "JoystickTurretLeft", options.ConfigTurretLeft);
        options.m_bb_TurretRight = Add(turret, "TurretRight", "JoystickTurretRight", options.ConfigTurretRight);
        options.m_bb_Fire = Add(weapons, "FireButton", "JoystickFire", options.ConfigFire);
        options.m_bb_Mine = Add(weapons, "Mine", "JoystickMine", options.ConfigMine);
        options.m_bb_Center = Add(others, "Centre", "JoystickCenter", options.ConfigCenter);
        options.m_bb_Menu = Add(others, "Menu", "JoystickMenu", options.OnClickMenu);
        var sensibility = rest.AddRow("Sensibility", Theme.Gap);
        sensibility.Stretches = false;
        sensibility.Rect.AtLeast(0, 48);
        // The label takes the spare width and so pushes the slider to the end of the row.
        sensibility.Rect.AddLabel("Name", Phrase.Of("GamepadOptions.tx_sensibility"), Theme.Strong).Rect.Growing();
        options.m_sl_Sensibility = sensibility.Rect.AddSlider("Stick");
        options.m_sl_Sensibility.Rect.AtLeast(260, 44);
        frame.AddAction("Reset", Phrase.Of("GamepadOptions.bb_reset"), Icons.Repeat).Clicked.Add(options.OnClickReset);
        panel.FocusesFirst(options.m_bb_up);
        panel.Object.Add(options);
    }

    /// <summary>
    /// Fills the notice about a gamepad that the game doesn't know. The behaviour is in <see cref="UIUnknownJoystick"/>.
    /// </summary>
    public static void FillNotice(WindowsManager windows)
    {
        var panel = windows.m_UnknownJoystickPanel!;
        var dialog = OfferDialog.Add(
            panel, Phrase.Of("UnknownGamepad.tx_title"), Phrase.Of("UnknownGamepad.tx_text"),
            Phrase.Of("UnknownGamepad.bb_setup"), Phrase.Of("Gegal.Close"));
        var picture = dialog.Picture.AddImage("Pad", Pad);
        // The dialog decides the shape of this place, so the square picture must keep its
        // proportions here. In Fill its size is square already.
        picture.KeepsAspect = true;
        // This behaviour sits on the manager's object and reaches the panel through m_Notice. It
        // has to exist before its SetUp can be connected to the button.
        var notice = windows.Object.Add(new UIUnknownJoystick { m_Notice = panel });
        dialog.Yes.Clicked.Add(notice.SetUp);
        dialog.Later.Clicked.Add(windows.PressBackButton);
    }

    /// <summary>
    /// Four buttons of at least 54 with three gaps of 14 need 258 of the 300 units of height.
    /// </summary>
    private static UiRect AddColumn(UiRect body, string name, Align side) =>
        body.AddColumn(name, 14).Rect.At(side, 0, 24, Width, 300);

    /// <summary>
    /// The text must be the exact end of a phrase key: "JoystickUP" becomes
    /// "ConfigJoytickPanel.JoystickUP". A changed spelling, even of the prefix, would ask for
    /// another phrase.
    /// </summary>
    private static Button Add(UiRect parent, string name, string text, Action choose)
    {
        var button = parent.AddMenuButton(name, Phrase.Of("ConfigJoytickPanel." + text), Theme.SteelButton);
        button.Rect.AtLeast(0, 54).Growing();
        button.Clicked.Add(choose);
        return button;
    }
}
