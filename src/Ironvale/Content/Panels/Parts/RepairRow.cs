using Ironvale.Engine.UI;

namespace Ironvale.Content.Panels.Parts;

/// <summary>
/// What wear does to a vehicle, the time until it has recovered by itself, and the button that repairs it immediately. The
/// vehicle's picture has the bar for its wear.
/// </summary>
/// <param name="Condition">Says whether wear has an effect.</param>
/// <param name="Time">The remaining time of recovery.</param>
/// <param name="Repair">The button, which shows the price.</param>
internal sealed record RepairRow(Label Condition, Label Time, Button Repair)
{
    /// <summary>Adds the row, which is as wide as its parent and 48 canvas units high.</summary>
    public static RepairRow Add(UiRect parent)
    {
        var row = parent.AddRow("Wear", Theme.Gap);
        row.Align = Align.Left;
        row.Stretches = false;
        row.Rect.AtLeast(0, 48);
        var left = row.Rect.AddColumn("State", 4);
        left.Align = Align.Left;
        left.Rect.Growing();
        var condition = left.Rect.AddLabel("Condition", Phrase.Of("UpgradePanel.tx_condition"), Theme.Strong with { Size = 15 });
        var time = left.Rect.AddLabel("Time", "", Theme.Body with { Size = 14 });
        // The label keeps this height while it is empty.
        time.Rect.AtLeast(0, 16);
        var repair = row.Rect.AddMenuButton("Repair", " ", Theme.SteelButton);
        repair.Rect.AtLeast(112, 44);
        return new RepairRow(condition, time, repair);
    }
}
