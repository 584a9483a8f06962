using Ironvale.Engine.UI;
using Ironvale.UI.Menus;

namespace Ironvale.UI.Framework;

/// <summary>Opens the panels that other code asks for by name, with what they are to show.</summary>
public sealed partial class WindowsManager
{
    /// <summary>Shows a long text, which appears a moment after the panel.</summary>
    public void ShowReadme(string text)
    {
        var readme = m_ReadmePanel!.Object.Require<UIReadMePanel>();
        readme.textReadme = "";
        KvQueueRunner.ExecuteAfterTime(0.1f, () => readme.textReadme = text);
        ChangeTo(m_ReadmePanel, saveHistory: true, hideCurrentPanel: false);
    }

    /// <summary>Tells of a new rank and the coins that come with it.</summary>
    public void ChangeToLevelUpPanel(int level, int coins, int itemCount, Sprite? item) =>
        Toast($"{Strings.GetValue("LevelUp.tx_Title", Strings.GetPatent(level))}  +{Strings.FormatWithCulture(Strings.Coin, coins)}", 6);

    /// <summary>For a player who came without a vehicle. There is no panel to choose one yet, so nothing opens.</summary>
    public void ChangeToNetworkLobbyPlayerPanel(bool savesInHistory, bool isGoingBack) { }

    /// <summary>For the end of a level, after so many seconds. There is no panel for it yet, so nothing opens.</summary>
    public void ShowSinglePlayerLevelEndPanel(float delay) { }
}
