using Ironvale.Engine.UI;

namespace Ironvale.Content.Panels.Parts;

/// <summary>How worn a vehicle is, when it will have recovered by itself, and the button that repairs it at once.</summary>
/// <param name="Durability">From 0, worn out, to 100.</param>
/// <param name="Time">Until it has recovered.</param>
/// <param name="Repair">Says the price.</param>
internal sealed record WearBar(Slider Durability, Label Time, Button Repair)
{
    /// <summary>As wide as its parent, 48 high.</summary>
    public static WearBar Add(UiRect parent)
    {
        var row = parent.AddRow("Wear", Theme.Gap);
        row.Align = Align.Left;
        row.Stretches = false;
        row.Rect.AtLeast(0, 48);
        var left = row.Rect.AddColumn("State", 4);
        left.Align = Align.Left;
        left.Rect.Growing();
        left.Rect.AddLabel("Name", Phrase.Of("UpgradePanel.tx_condition"), Theme.Strong with { Size = 14 });
        var bar = left.Rect.AddWear("Durability");
        var time = left.Rect.AddLabel("Time", "", Theme.Body with { Size = 13 });
        // It keeps its place while it says nothing.
        time.Rect.AtLeast(0, 16);
        var repair = row.Rect.AddMenuButton("Repair", " ", Theme.SteelButton);
        repair.Rect.AtLeast(112, 44);
        return new WearBar(bar, time, repair);
    }
}
