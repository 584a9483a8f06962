using Ironvale.Engine.UI;
using Ironvale.UI.Hud;

namespace Ironvale.Content.Panels;

/// <summary>
/// How to drive and shoot, in rows that are read while a match begins. <see cref="UIControlsHint"/> chooses what fits the
/// device.
/// </summary>
internal static class ControlsHint
{
    // What is pressed, and the text that says what for. All in one row would be too long for narrow screens.
    private static readonly (Phrase Key, string Use)[] Driving =
    [
        (Phrase.Of("Controls.Arrows"), "Controls.Drive"), ("W A S D", "Controls.Turret"),
    ];

    private static readonly (Phrase Key, string Use)[] Weapons =
    [
        (Phrase.Of("Controls.Space"), "Controls.Fire"),
        (Phrase.Of("Controls.Click"), "Controls.FireThere"),
        ("B", "Controls.Mine"),
    ];

    private static readonly (Phrase Key, string Use)[] Pad =
    [
        (Phrase.Of("Controls.LeftStick"), "Controls.Drive"), (Phrase.Of("Controls.RightStick"), "Controls.Turret"),
        ("A", "Controls.Fire"), ("B", "Controls.Mine"),
    ];

    public static ColumnLayout AddControls(this UiRect panel)
    {
        var column = panel.AddColumn("Controls", Theme.Gap);
        column.FitsWidth = true;
        column.FitsHeight = true;
        // Short messages stand above it.
        column.Rect.At(Align.Bottom, 0, 28, 1100, 104);
        var keyboard = column.Rect.AddColumn("Keyboard", Theme.SmallGap);
        AddRow(keyboard.Rect, Driving);
        AddRow(keyboard.Rect, Weapons);
        column.Object.Add(new UIControlsHint
        {
            m_Keyboard = keyboard.Object,
            m_Pad = AddRow(column.Rect, Pad),
        });
        return column;
    }

    private static SceneObject AddRow(UiRect column, (Phrase Key, string Use)[] controls)
    {
        var row = column.AddRow("Row", 26);
        row.Align = Align.Centre;
        foreach (var (key, use) in controls)
        {
            var pair = row.Rect.AddRow("Control", 9);
            var cap = pair.Rect.AddRow("Cap", 0, new Edges(10, 4));
            cap.Object.Add(new Panel { Style = Theme.Glass with { Radius = 6, ShadowSize = 0 }, TakesPointer = false });
            cap.Rect.AddLabel("Key", key, Theme.Strong);
            pair.Rect.AddLabel("Use", Phrase.Of(use), Theme.Body);
        }
        return row.Object;
    }
}
