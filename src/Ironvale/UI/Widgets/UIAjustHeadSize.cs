using Ironvale.Engine.UI;

namespace Ironvale.UI.Widgets;

/// <summary>
/// Gives the columns of a table's header the same positions and widths as those of the first row. A fixed name that nothing uses.
/// </summary>
public sealed class UIAjustHeadSize : Component
{
    /// <summary>The parent of the rows.</summary>
    public UiRect? ContentRef { get; set; }

    public void ResizeHeard()
    {
        if (ContentRef is not { Object.Children: [var row, ..] })
            return;
        for (var i = 0; i < Math.Min(Object.Children.Count, row.Children.Count); i++)
        {
            var head = Object.Children[i].Require<UiRect>();
            var cell = row.Children[i].Require<UiRect>();
            head.Width = cell.Width;
            head.OffsetMin = head.OffsetMin with { X = cell.OffsetMin.X };
            head.OffsetMax = head.OffsetMax with { X = cell.OffsetMax.X };
        }
    }

    protected override void OnCreated() => Object.Require<UiRect>().SizeChanged.Add(ResizeHeard);
}
