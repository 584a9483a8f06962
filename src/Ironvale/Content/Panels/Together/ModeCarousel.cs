/*
 * Builds a carousel of game modes inside a given rectangle. A clipped window holds the scroll
 * view, which gets its cells from the template that BuildCell fills, while the two arrows lie on
 * the parent and call the scroll view's methods. The caller receives a UIViewGameMods that refers
 * to the scroll view; the cells' names and descriptions start empty, and UICelGameMode holds the
 * references to them.
 */
using Ironvale.Engine.UI;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels.Together;

/// <summary>A carousel of game modes, each with a picture, its name and how it is won.</summary>
internal static class ModeCarousel
{
    /// <summary>
    /// The radius is the same as that of the picture in BuildCell, so that the rounded corners of
    /// both coincide.
    /// </summary>
    private static readonly PanelStyle Shade = new(Color.Black.WithAlpha(0), Color.Black.WithAlpha(0.82f), Theme.LargeRadius);

    private static readonly Template Cell = new("ModeCell", BuildCell);

    /// <summary>Adds the carousel, which fills its parent.</summary>
    public static UIViewGameMods AddModeCarousel(this UiRect parent)
    {
        var window = parent.AddImage("Modes");
        window.Color = Color.Clear;
        window.Rect.Clips = true;
        var scroller = window.Object.Add(new CarouselScroller { ItemWidth = 300 });
        var modes = window.Object.Add(new GameModeGlideScrollView
        {
            m_scrollPositionController = scroller,
            cellBase = Cell,
            CellParent = window.Rect.Add("Cells"),
            CellSpacing = 1,
            Loops = true,
        });
        // The arrows come after the scroll view because their click handlers are its methods, and
        // lie outside the window because that clips its content.
        modes.m_ArrowLeft = AddArrow(parent, "PreviousMode", Icons.Left, Align.Left, modes.PreviousScreen);
        modes.m_ArrowRigth = AddArrow(parent, "NextMode", Icons.Right, Align.Right, modes.NextScreen);
        var choice = parent.Add("Mode").Object;
        choice.Add<Widget>();
        return choice.Add(new UIViewGameMods { m_GameModeScrollSnap = modes });
    }

    private static SceneObject AddArrow(UiRect parent, string name, string icon, Align side, Action turn)
    {
        var arrow = parent.AddMenuButton(name, "", Theme.Glass, icon);
        arrow.Rect.At(side, 10, 10, 44, 56);
        // Keys and gamepads skip the arrow. UIPadMode gets the trigger hint for use with a gamepad
        // and the icon for use without one; the hint's argument is true for the right arrow and
        // false for the left.
        arrow.Navigation = new Navigation(NavigationMode.None);
        arrow.Clicked.Add(turn);
        arrow.Object.Add(new UIPadMode
        {
            m_withPad = arrow.Rect.AddTriggerHint(side == Align.Right).Object,
            m_withoutPad = arrow.Object.Find("Icon")!,
        });
        return arrow.Object;
    }

    private static void BuildCell(SceneObject cell)
    {
        var rect = cell.Add<UiRect>().Fill();
        // The invisible image and the button take clicks for the cell, so the picture and the
        // shade let the pointer through.
        cell.Add(new Image { Color = Color.Clear });
        cell.Add(new Button { Navigation = new Navigation(NavigationMode.None) });
        var picture = rect.AddImage("Picture");
        picture.Radius = Theme.LargeRadius;
        picture.TakesPointer = false;
        picture.IsCropped = true;
        var shade = rect.AddPanel("Shade", Shade);
        shade.TakesPointer = false;
        // The shade covers the lower 62 % of the cell, behind the text: in a cell 200 units high,
        // it ends 124 units above the lower edge.
        shade.Rect.AnchorMax = new Vector2(1, 0.62f);
        shade.Rect.OffsetMax = Vector2.Zero;
        var text = rect.AddColumn("Text", 2, new Edges(Theme.Margin, 12));
        text.Align = Align.BottomLeft;
        var name = text.Rect.AddLabel("Name", "", Theme.Title with { Size = 24 });
        var description = text.Rect.AddLabel("Description", "", Theme.Body with { Size = 15, Colour = Theme.Text });
        description.Wrap = true;
        cell.Add(new UICelGameMode { m_im_Mode = picture, m_ModeName = name, m_ModeDescription = description });
    }
}
