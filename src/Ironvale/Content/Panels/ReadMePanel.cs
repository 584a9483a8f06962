using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.UI;
using Ironvale.UI.Menus;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels;

/// <summary>Long texts, over whatever asked for them. Behaves as <see cref="UIReadMePanel"/> says.</summary>
internal static class ReadMePanel
{
    public static UiRect Build(UiRect canvas)
    {
        var panel = canvas.AddScreen("ReadMe");
        var dim = panel.AddDim();
        var card = panel.AddPanel("Card", Theme.Card);
        card.Rect.At(Align.Centre, 0, 0, 880, 560);
        card.Object.Add<Entrance>().Scale = 0.94f;
        dim.Object.Add<UICloseWindowsOnClick>().m_IgnoreArea = card.Rect;

        var scroll = card.Rect.AddScrollView("Text");
        scroll.Object.Require<UiRect>().Fill(LargeDialog.Frame);
        var text = scroll.Content!.AddLabel("Text", "", Theme.Body, Align.TopLeft);
        text.Wrap = true;
        scroll.Content!.Object.Require<ColumnLayout>().Padding = Theme.Gap;
        var close = card.Rect.AddMenuButton("Close", "", Theme.SteelButton, Icons.Close);
        close.Rect.At(Align.TopRight, 14, 14, 44, 44);
        var readme = panel.Object.Add(new UIReadMePanel { m_Title = card.Rect.AddDialogTitle(""), m_Text = text, m_ScrollRect = scroll });
        close.Clicked.Bind(readme.Close);
        panel.FocusesFirst(close);
        return panel;
    }
}
