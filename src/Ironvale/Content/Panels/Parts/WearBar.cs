using Ironvale.Engine.UI;

namespace Ironvale.Content.Panels.Parts;

/// <summary>
/// The condition of a vehicle, the time until it has recovered by itself, and the button that repairs it immediately.
/// </summary>
/// <param name="Name">The name of the bar.</param>
/// <param name="Durability">The condition, from 0 for worn out to 100.</param>
/// <param name="Time">The remaining time of recovery.</param>
/// <param name="Repair">The button, which shows the price.</param>
internal sealed record WearBar(Label Name, Slider Durability, Label Time, Button Repair)
{
    /// <summary>Adds the bar, which is as wide as its parent and 48 canvas units high.</summary>
    public static WearBar Add(UiRect parent)
    {
        var row = parent.AddRow("Wear", Theme.Gap);
        row.Align = Align.Left;
        row.Stretches = false;
        row.Rect.AtLeast(0, 48);
        var left = row.Rect.AddColumn("State", 4);
        left.Align = Align.Left;
        left.Rect.Growing();
        var name = left.Rect.AddLabel("Name", Phrase.Of("UpgradePanel.tx_condition"), Theme.Strong with { Size = 15 });
        var bar = left.Rect.AddWear("Durability");
        var time = left.Rect.AddLabel("Time", "", Theme.Body with { Size = 14 });
        // The label keeps this height while it is empty.
        time.Rect.AtLeast(0, 16);
        var repair = row.Rect.AddMenuButton("Repair", " ", Theme.SteelButton);
        repair.Rect.AtLeast(112, 44);
        return new WearBar(name, bar, time, repair);
    }
}
