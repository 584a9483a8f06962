/*
 * Builds a large dialog with wrapped text in a scroll view, and hands the title, text and scroll
 * view to UIReadMePanel. Title and text start empty.
 */
using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;

namespace Ironvale.Content.Panels;

/// <summary>A dialog for long texts. The behaviour is in <see cref="UIReadMePanel"/>.</summary>
internal static class ReadMePanel
{
    public static UiRect Build(UiRect canvas, WindowsManager windows)
    {
        var panel = canvas.AddScreen("ReadMe", PanelTraits.IsMessage | PanelTraits.HoldsMessages);
        var card = panel.AddLargeDialog(windows);
        var scroll = card.AddScrollView("Text");
        scroll.Object.Require<UiRect>().Fill(LargeDialog.Frame);
        var text = scroll.Content!.AddLabel("Text", "", Theme.Body, Align.TopLeft);
        text.Wrap = true;
        // The padding belongs to the scrolled content rather than to the view, so it moves along
        // with the text.
        scroll.Content!.Object.Require<ColumnLayout>().Padding = Theme.Gap;
        panel.Object.Add(new UIReadMePanel { m_Title = card.AddDialogTitle(""), m_Text = text, m_ScrollRect = scroll });
        return panel;
    }
}
