using Ironvale.Engine.UI;

namespace Ironvale.Content.Panels.Parts;

/// <summary>The rows of lists. Facts are on the left, and the buttons of the row at its right end.</summary>
internal static class ListRow
{
    public const float Height = 56;

    /// <summary>The height of rows with a large picture.</summary>
    public const float HeightWithVehicle = 104;

    private static readonly PanelStyle Style = new(Color.White.WithAlpha(0.06f), Theme.SmallRadius);

    /// <summary>Adds a list of rows that can be scrolled.</summary>
    public static ScrollView AddList(this UiRect parent, string name)
    {
        var list = parent.AddScrollView(name);
        var rows = list.Content!.Object.Require<ColumnLayout>();
        rows.Spacing = Theme.SmallGap;
        rows.Padding = Theme.SmallGap;
        return list;
    }

    /// <summary>
    /// Adds a row. To align the columns of all rows, give each part a width, and call <c>Growing()</c> on the part whose text may
    /// be cut off.
    /// </summary>
    public static RowLayout AddListRow(this UiRect list, string name, float height = Height)
    {
        var row = list.AddRow(name, Theme.Gap, new Edges(Theme.Gap, 6, 6, 6));
        row.Stretches = false;
        row.Align = Align.Left;
        row.Rect.AtLeast(0, height);
        row.Object.Add<Panel>().Style = Style;
        return row;
    }

    /// <summary>Adds a button at the end of a row.</summary>
    public static Button AddRowAction(this RowLayout row, string name, Phrase text, PanelStyle style)
    {
        var button = row.Rect.AddMenuButton(name, text, style);
        button.Rect.AtLeast(100, 44);
        return button;
    }
}
