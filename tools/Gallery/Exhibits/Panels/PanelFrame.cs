/*
 * Builds an empty sample menu from MenuFrame, with a stage, a card, one main action and two
 * further ones, and opens it through the WindowsManager.
 */
using Ironvale.Content.Panels;
using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;

namespace Ironvale.Gallery.Exhibits.Panels;

public sealed class PanelFrame : PanelExhibit
{
    public override string About => "what all menus share: title, stage, card and actions";

    protected override void Open(WindowsManager windows)
    {
        var panel = windows.Object.Children[0].Require<UiRect>().AddScreen("Frame");
        // Inactive until ChangeTo, so that the frame is complete before it is seen.
        panel.Object.Active = false;
        var frame = new MenuFrame(panel, Phrase.Of("OptionsPanel.bb_about"), Icons.Wrench);
        frame.Stage.AddPanel("Stage", Theme.Well);
        frame.AddCard().Rect.AddLabel("Facts", "Facts", Theme.Heading);
        frame.AddMainAction("Main", Phrase.Of("MainPanel.bb_play"), Icons.Play);
        frame.AddAction("Second", "Second", Icons.Gear);
        frame.AddAction("Third", "Third");
        windows.ChangeTo(panel, saveHistory: true);
    }
}
