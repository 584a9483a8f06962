/*
 * Builds the list of news, the dialog for a web page and the menu button that leads to the news.
 * The list's behaviour receives the Row template, the container for the rows and the texture of
 * the unread dot, which the menu button uses too. Both Fill methods need their panel to be set in
 * the WindowsManager beforehand.
 */
using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.Graphics;
using Ironvale.Engine.UI;
using Ironvale.Services;
using Ironvale.UI.Framework;
using Ironvale.UI.Menus;
using Ironvale.UI.Options;
using Ironvale.UI.Widgets;

namespace Ironvale.Content.Panels.Options;

/// <summary>The news and the web pages that they link to, in large dialogs.</summary>
internal static class NewsPanels
{
    /// <summary>
    /// The disc is about 19 of the 32 pixels wide, so a clear margin stays around it.
    /// </summary>
    private static readonly Texture Unread = new("unread", 32, 32, static painter =>
        painter.Disc(new(0.5f, 0.5f), 0.3f, Theme.Accent));

    /// <summary>
    /// InGameNotification is the row's link to the code that fills it: the title is its first text,
    /// the date its second, and the dot is reached through a bbIcon.
    /// </summary>
    private static readonly Template Row = new("NewsRow", static row =>
    {
        var layout = row.Add<UiRect>().AtLeast(0, ListRow.Height).Object.Add(new RowLayout
        {
            Spacing = Theme.Gap,
            Padding = new Edges(Theme.Gap, 6),
            Stretches = false,
            Align = Align.Left,
        });
        // The panel has to be added before the button, which requires it as its target graphic.
        row.Add<Panel>().Style = Theme.FlatButton;
        row.Add<Button>().TargetGraphic = row.Require<Panel>();
        // The layout measures the mark and not the dot inside it, so hiding only the dot's image
        // doesn't move the title.
        var mark = layout.Rect.Add("Mark").AtLeast(32, 32);
        var dot = mark.AddImage("Dot");
        dot.TakesPointer = false;
        var title = layout.Rect.AddLabel("Title", "", Theme.Heading);
        // Titles come in at run time, so tags in them are shown as plain text. A long title is cut
        // and leaves room for the date.
        title.Tags = false;
        title.Truncate = true;
        title.Rect.Growing();
        var date = layout.Rect.AddLabel("Date", "", Theme.Body, Align.Right);
        row.Add(new InGameNotification
        {
            m_NotificationText = title,
            m_NotificationText2 = date,
            m_Notification = mark.Object.Add(new bbIcon { rawImage = dot }),
        });
    });

    /// <summary>Fills the list of news. The behaviour is in <see cref="UIRss"/>.</summary>
    public static void FillNews(WindowsManager windows)
    {
        var panel = windows.m_RSSPanel!;
        var card = panel.AddLargeDialog(windows);
        card.AddDialogTitle(Phrase.Of("NewsPanel.title"));
        var list = card.AddList("News");
        list.Object.Require<UiRect>().Fill(LargeDialog.Frame);
        panel.Object.Add<UISelectOnInput>();
        panel.Object.Add(new UIRss { m_RSSPrefab = Row, m_Container = list.Content!, m_UreadImg = Unread });
    }

    /// <summary>Fills the dialog for web pages. The behaviour is in <see cref="UIPanelWebView"/>.</summary>
    public static void FillWebView(WindowsManager windows)
    {
        var panel = windows.m_WebViewPanel!;
        var card = panel.AddLargeDialog(windows);
        var page = card.AddScrollView("Page");
        page.Object.Require<UiRect>().Fill(LargeDialog.Frame);
        var rows = page.Content!.Object.Require<ColumnLayout>();
        rows.Spacing = Theme.Gap;
        rows.Padding = Theme.Margin;
        var title = card.AddDialogTitle("");
        title.Tags = false;
        var error = card.AddLabel("Error", Phrase.Of("WebViewPanel.tx_error"), Theme.Heading);
        error.Rect.At(Align.TopLeft, 28, 20, 740, 36);
        // The inner Add runs first, so the KvWebView is on the panel before the UIPanelWebView
        // that refers to it. Despite its name, m_topPanel holds the error label's object.
        panel.Object.Add(new UIPanelWebView
        {
            m_topPanel = error.Object,
            m_KvWebView = panel.Object.Add(new KvWebView { m_page = page, m_title = title }),
        });
    }

    /// <summary>Adds the button that opens the news.</summary>
    public static void AddNews(this UiRect row)
    {
        var button = row.AddMenuButton("News", "", Theme.Glass, Icons.News);
        button.Rect.AtLeast(46, 44);
        var icon = button.Rect.AddImage("Unread", Unread);
        icon.TakesPointer = false;
        icon.Rect.AtLeast(22, 22);
        var place = button.Rect.AddRow("Count");
        var count = place.Rect.AddLabel("Text", "", Theme.Strong);
        // The bbIcon sits on the row of the count, while its image is the dot outside that row.
        // Both parts therefore have to be built before this step.
        button.Object.Add(new bbRss
        {
            m_Button = button,
            m_Look = button.Object.Add(new UiGroup()),
            m_bbIcon = place.Object.Add(new bbIcon { m_Text = count, rawImage = icon }),
        });
    }
}
