/*
 * Builds the screen from top to bottom and hands its version label and three link buttons to a
 * UIAboutPanel on the same object, without attaching any click handlers here.
 */
using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.UI;
using Ironvale.UI.Menus;

namespace Ironvale.Content.Panels;

/// <summary>
/// The game's version, and buttons that open the privacy policy and the licences. The behaviour is in <see cref="UIAboutPanel"/>.
/// </summary>
internal static class AboutPanel
{
    public static UiRect Build(UiRect canvas)
    {
        var panel = canvas.AddScreen("About");
        new MenuFrame(panel, Phrase.Of("OptionsPanel.bb_about"), Icons.Info);
        var card = panel.AddDialog("Card", 520);
        card.Rect.AddLabel("Name", "IRONVALE", Theme.Display, Align.Centre);
        // Added before the controls exist, so its four fields are filled one by one below; a new
        // link needs such an assignment too.
        var about = panel.Object.Add<UIAboutPanel>();
        about.m_version = card.Rect.AddLabel("Version", "", Theme.Note, Align.Centre);
        var links = card.Rect.AddColumn("Links", Theme.SmallGap);
        about.m_bbPrivacyPolicy = AddLink(links.Rect, "Privacy", "AboutPanel.bb_privacy", Icons.Shield);
        about.m_bbLicence = AddLink(links.Rect, "Licence", "AboutPanel.bb_licence", Icons.Flag);
        about.m_bbLicenceThird = AddLink(links.Rect, "Third", "AboutPanel.bb_licenceThird", Icons.Users);
        panel.FocusesFirst(about.m_bbPrivacyPolicy);
        return panel;
    }

    /// <summary>
    /// The text is a phrase's key, not the words to show; the returned button goes into the
    /// component's field.
    /// </summary>
    private static Button AddLink(UiRect column, string name, string text, string icon)
    {
        var button = column.AddMenuButton(name, Phrase.Of(text), Theme.SteelButton, icon);
        button.Rect.AtLeast(0, 52);
        return button;
    }
}
