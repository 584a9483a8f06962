using Ironvale.Engine.UI;
using Ironvale.Match;
using Ironvale.Online.GamesRooms;
using Ironvale.Players;
using Ironvale.Services;
using Ironvale.UI.Framework;

namespace Ironvale.UI.Menus;

/// <summary>
/// The menu that the button More on the panel for quick matches opens. It offers the list of open games, a new game, and a quick
/// game through the online service that also keeps the players' achievements.
/// </summary>
public sealed class UIPlayNetwork : Component
{
    /// <summary>
    /// The button for a quick game with other users of the online service. It is hidden if there is no such service.
    /// </summary>
    public Button bb_ClickQuickGame { get; set; } = null!;

    /// <summary>The button that has the focus first if the button for a quick game is hidden.</summary>
    public Button st_SecondSelectedButton { get; set; } = null!;

    public void OnClickQuickGame() => SocialManager.RunSigned(GPlayMultiplayer.CreateQuickGame);

    /// <summary>Sets the game mode. A fixed name that nothing uses.</summary>
    /// <param name="pType">The index in the list of all modes.</param>
    public void SetGameType(int pType) => GameSettings.Instance!.SetModeIndex(pType);

    protected override void OnEnabled()
    {
        var isOffered = SocialManager.QuickGameSuport;
        bb_ClickQuickGame.Object.Active = isOffered;
        Object.Get<UISelectOnInput>()?.selectedObject = (isOffered ? bb_ClickQuickGame : st_SecondSelectedButton).Object;
    }
}
