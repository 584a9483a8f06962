namespace Ironvale.Engine.UI;

/// <summary>
/// Methods that build interface objects in the common look. Most add a child to a rectangle, so the code of a screen has the
/// structure of its layout.
/// </summary>
public static partial class Ui
{
    /// <summary>Creates a canvas over the screen, and returns its rectangle.</summary>
    public static UiRect MakeCanvas(string name = "Canvas", int order = 0, SceneObject? parent = null)
    {
        var o = new SceneObject(name, parent);
        o.Add(new Canvas { Order = order });
        return o.Require<Canvas>().Rect;
    }

    extension(UiRect parent)
    {
        /// <summary>Adds an empty rectangle that fills its parent.</summary>
        public UiRect Add(string name) => new SceneObject(name, parent.Object).Add<UiRect>().Fill();

        public Panel AddPanel(string name, PanelStyle style)
        {
            var panel = parent.Add(name).Object.Add<Panel>();
            panel.Style = style;
            return panel;
        }

        /// <summary>Adds a panel with a title, and returns the column for its content.</summary>
        public UiRect AddCard(string name, Phrase title, string icon = "")
        {
            var column = parent.AddColumn(name, Theme.Gap, Theme.Margin);
            column.Object.Add<Panel>().Style = Theme.Card;
            column.Rect.Growing();
            var head = column.Rect.AddRow("Head", 10);
            if (icon.Length > 0)
                head.Rect.AddIcon("Icon", icon, 20, Theme.Accent);
            head.Rect.AddLabel("Title", title, Theme.Heading);
            return column.Rect;
        }

        public Image AddImage(string name, Sprite? sprite = null)
        {
            var image = parent.Add(name).Object.Add<Image>();
            image.Sprite = sprite;
            return image;
        }

        public Label AddLabel(string name, Phrase text, TextLook look, Align align = Align.Left)
        {
            var label = parent.Add(name).Object.Add<Label>();
            label.Phrase = text;
            label.Face = look.Face;
            label.Size = look.Size;
            label.Color = look.Colour;
            label.Align = align;
            label.TakesPointer = false;
            return label;
        }

        public Label AddIcon(string name, string icon, float size, Color colour) =>
            parent.AddLabel(name, icon, new TextLook(FontFace.Regular, size, colour), Align.Centre);

        /// <summary>Adds a layout for children side by side.</summary>
        public RowLayout AddRow(string name, float spacing = Theme.Gap, Edges padding = default)
        {
            var row = parent.Add(name).Object.Add<RowLayout>();
            row.Spacing = spacing;
            row.Padding = padding;
            row.Align = Align.Left;
            return row;
        }

        /// <summary>Adds a layout for children one below another.</summary>
        public ColumnLayout AddColumn(string name, float spacing = Theme.Gap, Edges padding = default)
        {
            var column = parent.Add(name).Object.Add<ColumnLayout>();
            column.Spacing = spacing;
            column.Padding = padding;
            return column;
        }

        public GridLayout AddGrid(string name, Vector2 cellSize, float spacing = Theme.Gap, Edges padding = default)
        {
            var grid = parent.Add(name).Object.Add<GridLayout>();
            grid.CellSize = cellSize;
            grid.Spacing = new Vector2(spacing);
            grid.Padding = padding;
            return grid;
        }

        /// <summary>Sets the minimum size in a layout. 0 leaves the width or height to the content.</summary>
        public UiRect AtLeast(float width, float height)
        {
            var item = parent.Object.Get<LayoutItem>() ?? parent.Object.Add<LayoutItem>();
            item.MinWidth = width;
            item.MinHeight = height;
            return parent;
        }

        /// <summary>Gives the element a share of the remaining space in a row or column.</summary>
        public UiRect Growing(float share = 1)
        {
            var item = parent.Object.Get<LayoutItem>() ?? parent.Object.Add<LayoutItem>();
            item.Grow = share;
            return parent;
        }
    }
}
