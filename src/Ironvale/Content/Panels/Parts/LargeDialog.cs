using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels.Parts;

/// <summary>A dialog for lists and long texts. It fills most of the screen and has a button that closes it.</summary>
internal static class LargeDialog
{
    /// <summary>The margins of the content, which leave room for the title at the top.</summary>
    public static readonly Edges Frame = new(Theme.Margin, 72, Theme.Margin, Theme.Margin);

    public static UiRect AddLargeDialog(this UiRect panel, WindowsManager windows)
    {
        var dim = panel.AddDim();
        var card = panel.AddPanel("Card", Theme.Card).Rect.At(Align.Centre, 0, 0, 880, 560);
        card.Object.Add<Entrance>().Scale = 0.94f;
        dim.Object.Add(new UICloseWindowsOnClick { m_IgnoreArea = card });
        var close = card.AddMenuButton("Close", "", Theme.SteelButton, Icons.Close);
        close.Rect.At(Align.TopRight, 14, 14, 44, 44);
        close.Clicked.Add(windows.PressBackButton);
        panel.FocusesFirst(close);
        return card;
    }

    public static Label AddDialogTitle(this UiRect card, Phrase title)
    {
        var label = card.AddLabel("Title", title, Theme.Title);
        label.Rect.At(Align.TopLeft, 28, 18, 600, 40);
        return label;
    }
}
