using Ironvale.Engine.UI;
using Ironvale.UI.Hud;

namespace Ironvale.Content.Panels;

/// <summary>
/// Rows that explain the controls at the beginning of a match, in the pause menu and below the options.
/// <see cref="UIControlsHint"/> chooses those that suit the device.
/// </summary>
internal static class ControlsHint
{
    // The ids of texts whose words or visibility depend on the player's vehicle and equipment.
    private const string Place = "Controls.Mine";
    private const string Change = "Controls.Change";
    private const string FireThere = "Controls.FireThere";
    private const string Turn = "Controls.Turret";
    private const string Centre = "Controls.TurretAhead";

    // The keys and the text that explains each. They are in two rows, because one would be too wide for narrow screens.
    private static readonly (Phrase Key, string Use)[][] Keyboard =
    [
        [(Phrase.Of("Controls.Arrows"), "Controls.Drive"), ("W A S D", Turn), ("B", Place), ("2", Change)],
        [(Phrase.Of("Controls.Space"), "Controls.Fire"), (Phrase.Of("Controls.Click"), FireThere), ("C", Centre)],
    ];

    private static readonly (Phrase Key, string Use)[][] Pad =
    [
        [(Phrase.Of("Controls.LeftStick"), "Controls.Drive"), (Phrase.Of("Controls.RightStick"), Turn)],
        [("A", "Controls.Fire"), ("B", Place), ("RB", Change), ("Y", Centre)],
    ];

    public static ColumnLayout AddControls(this UiRect panel, bool hasGround = false)
    {
        var column = panel.AddColumn("Controls", Theme.Gap);
        column.FitsWidth = true;
        column.FitsHeight = true;
        // The rows are low enough to leave room for the short messages above them.
        column.Rect.At(Align.Bottom, 0, 28, 1100, 104);
        var hint = new UIControlsHint();
        hint.m_Keyboard = AddRows(column.Rect, "Keyboard", Keyboard, hint);
        hint.m_Pad = AddRows(column.Rect, "Pad", Pad, hint);
        if (hasGround)
        {
            column.Padding = new Edges(24, 14);
            hint.m_Ground = column.Object.Add(new Panel { Style = Theme.Card, TakesPointer = false });
        }
        column.Object.Add(hint);
        return column;
    }

    private static SceneObject AddRows(
        UiRect parent, string name, (Phrase Key, string Use)[][] rows, UIControlsHint hint)
    {
        var column = parent.AddColumn(name, Theme.SmallGap);
        foreach (var row in rows)
            AddRow(column.Rect, row, hint);
        return column.Object;
    }

    private static void AddRow(UiRect column, (Phrase Key, string Use)[] controls, UIControlsHint hint)
    {
        var row = column.AddRow("Row", 26);
        row.Align = Align.Centre;
        foreach (var (key, use) in controls)
        {
            var pair = row.Rect.AddRow("Control", 9);
            var cap = pair.Rect.AddRow("Cap", 0, new Edges(10, 4));
            cap.Object.Add(new Panel { Style = Theme.Glass with { Radius = 6, ShadowSize = 0 }, TakesPointer = false });
            cap.Rect.AddLabel("Key", key, Theme.Strong);
            var text = pair.Rect.AddLabel("Use", Phrase.Of(use), Theme.Body);
            if (use == Place)
                hint.m_Place.Add(text);
            else if (use == Change)
                hint.m_Change.Add(pair.Object);
            else if (use == FireThere)
                hint.m_FireThere.Add(pair.Object);
            else if (use is Turn or Centre)
                hint.m_Turn.Add(pair.Object);
        }
    }
}
