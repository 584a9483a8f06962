using Ironvale.Engine.UI;

namespace Ironvale.Content.Panels.Parts;

/// <summary>The rows of all lists: facts from left to right, and at the end what one can do with the row.</summary>
internal static class ListRow
{
    public const float Height = 56;

    /// <summary>For rows that show a vehicle.</summary>
    public const float HeightWithVehicle = 104;

    private static readonly PanelStyle Style = new(Color.White.WithAlpha(0.06f), Theme.SmallRadius);

    /// <summary>Rows in a well that scrolls.</summary>
    public static ScrollView AddList(this UiRect parent, string name)
    {
        var list = parent.AddScrollView(name);
        var rows = list.Content!.Object.Require<ColumnLayout>();
        rows.Spacing = Theme.SmallGap;
        rows.Padding = Theme.SmallGap;
        return list;
    }

    /// <summary>Let what may be cut grow, with <c>Growing()</c>, and give the rest a width, so that rows agree.</summary>
    public static RowLayout AddListRow(this UiRect list, string name, float height = Height)
    {
        var row = list.AddRow(name, Theme.Gap, new Edges(Theme.Gap, 6, 6, 6));
        row.Stretches = false;
        row.Align = Align.Left;
        row.Rect.AtLeast(0, height);
        row.Object.Add<Panel>().Style = Style;
        return row;
    }

    /// <summary>What one does with the row.</summary>
    public static Button AddRowAction(this RowLayout row, string name, Phrase text, PanelStyle style)
    {
        var button = row.Rect.AddMenuButton(name, text, style);
        button.Rect.AtLeast(100, 44);
        return button;
    }
}
