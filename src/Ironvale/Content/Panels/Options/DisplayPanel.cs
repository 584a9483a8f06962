using Ironvale.Content.Panels.Parts;
using Ironvale.Engine.UI;
using Ironvale.UI.Framework;
using Ironvale.UI.Options;

namespace Ironvale.Content.Panels.Options;

/// <summary>
/// The options for the language, the quality of the picture and the display of the frame rate.
/// <see cref="UIConfigAdvencedPanel"/> is their behaviour.
/// </summary>
internal static class DisplayPanel
{
    public static void Fill(WindowsManager windows)
    {
        var panel = windows.m_ConfigAdvencedPanel!;
        var frame = new MenuFrame(panel, Phrase.Of("OptionsPanel.bb_display"), Icons.Screen);
        var card = frame.AddOptionCard();
        var language = card.AddOption("Language", Icons.Globe, "DisplayOptions.tx_language").AddDropdown("Languages");
        var quality = card.AddOption("Quality", Icons.Brush, "DisplayOptions.tx_quality").AddDropdown("Qualities");
        foreach (var list in (Dropdown[])[language, quality])
            list.Rect.AtLeast(0, 46).Growing();
        var rate = card.AddOption("Rate", Icons.Gauge, "DisplayOptions.tx_frameRate").AddToggle("ShowsRate", "");
        panel.Object.Add(new UIConfigAdvencedPanel { m_FPS = rate, m_Language = language, m_graphicQuality = quality });
        panel.FocusesFirst(language);
    }
}
